using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>An active power-up of a character, with the time that is left.</summary>
public sealed class StateBonus(BonusBase data, Player player)
{
    public BonusBase Data => data;

    public Player Player => player;

    /// <summary>How long the power-up lasts in all, in seconds.</summary>
    public float Duration { get; } = data.TotalDuration;

    public float TimeLeft { get; internal set; } = data.TotalDuration;

    /// <summary>Fraction of the power-up's time that is left: 1 at the start, 0 at the end.</summary>
    public float TimeLeftFraction => Math.Clamp(TimeLeft / Duration, 0, 1);
}
