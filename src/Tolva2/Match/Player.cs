using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>A character in the arena, steered by the player or by a bot.</summary>
[StandIn("the characters of a match")]
public sealed partial class Player : Component, IPlayer
{
    public const int LocalPlayerID = 1;

    /// <summary>1 for the local player, 2 and more for bots.</summary>
    public int OwnerID { get; set; }

    public bool IsLocalPlayer => OwnerID == LocalPlayerID;

    public bool IsAI { get; set; }

    public bool IsDead { get; private set; }

    public bool IsInFever { get; set; }

    /// <summary>A shield protects the character and its land.</summary>
    public bool IsInDefence { get; set; }

    public DeathReason DeathReason { get; private set; }

    public int KillCount => 0;

    /// <summary>How often the character went into hiding, as a pump makes it do.</summary>
    public int PumpUsed => 0;

    public string SkinId => "";

    /// <summary>The share of the arena in percent.</summary>
    public float ZonePercent => 0;

    public float PercentLost => 0;

    public int NumberOfZoneSizeChanges => 0;

    public List<Vector2> Points { get; } = [];

    public PlayerSpeedModel SpeedModel { get; } = new();

    public int ViscosityEffectId { get; set; } = -1;

    public bool IsCountingForBreakTime() => false;

    /// <summary>Measures the land again.</summary>
    public void SetPercent() { }

    /// <summary>Leaves land that ceases to be.</summary>
    public void ForceZoneExit(Zone zone) => zone.OnPlayerExit(this);

    /// <summary>Paints the trail over; without a colour it gets its own back.</summary>
    public void ShowTrailColour(Colour? colour) { }

    public void Die(
        bool playDestroyFx = true,
        bool countKill = true,
        DeathReason deathReason = DeathReason.none,
        IPlayer? killer = null,
        bool checkOverlapBeforeTakingZone = false,
        IReadOnlyList<IReadOnlyList<Vector2>>? additionalSubjects = null,
        IReadOnlyList<IReadOnlyList<Vector2>>? additionalClips = null,
        bool isTakingTerritory = true
    )
    {
        if (IsDead)
            return;
        IsDead = true;
        DeathReason = deathReason;
    }
}
