using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>Runs the power-ups of a match.</summary>
[StandIn("the power-ups of a match")]
public sealed class BonusManager : IService
{
    public int PowerupsUsed => 0;

    /// <summary>The name of the power-up that the character has now.</summary>
    public string? GetCurrentPowerupTitle(Player player) => null;

    /// <summary>Whether a shield protects the character.</summary>
    public bool IsDefended(Player player) => false;

    public void Add(StateBonus bonus) { }

    public void Reset() { }

    public void OnServiceInitialize() { }
}
