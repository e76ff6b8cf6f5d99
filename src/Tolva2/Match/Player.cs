namespace Tolva2.Match;

/// <summary>A character in the arena, steered by the player or by a bot.</summary>
[StandIn("the characters of a match")]
public sealed partial class Player : Component
{
    public bool IsLocalPlayer => false;

    public DeathReason DeathReason => DeathReason.none;

    public int KillCount => 0;

    /// <summary>How often the character went into hiding, as a pump makes it do.</summary>
    public int PumpUsed => 0;

    public string SkinId => "";

    /// <summary>The share of the arena in percent.</summary>
    public float ZonePercent => 0;

    public float PercentLost => 0;

    public int NumberOfZoneSizeChanges => 0;

    public bool IsCountingForBreakTime() => false;
}
