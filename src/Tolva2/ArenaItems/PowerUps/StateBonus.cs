using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>A power-up that a character has now.</summary>
public sealed class StateBonus(BonusBase data, Player player)
{
    public BonusBase Data => data;

    public Player Player => player;

    /// <summary>In seconds.</summary>
    public float Duration { get; } = data.TotalDuration;

    public float TimeLeft { get; internal set; } = data.TotalDuration;

    /// <summary>From 1 down to 0.</summary>
    public float Share => Math.Clamp(TimeLeft / Duration, 0, 1);
}
