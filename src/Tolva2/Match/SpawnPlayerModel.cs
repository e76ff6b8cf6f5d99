using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>How a character shall come into the arena.</summary>
public sealed record SpawnPlayerModel
{
    public bool IsBot { get; init; }
    public bool UseSpawnDelay { get; init; } = true;

    /// <summary>The spawn may be dropped by chance.</summary>
    public bool UseSpawnChance { get; init; } = true;
    public float StartZoneSizeMultiplier { get; init; } = 1;

    /// <summary>Takes a place without keeping its distance from others.</summary>
    public bool IgnoreSafeZone { get; init; }
    public Vector2? ForceSpawnPosition { get; init; }
    public Action<Player>? SpawnCallback { get; init; }
    public SkinModel? Skin { get; init; }

    /// <summary>A second try for a character that found no place; the forced place did not work.</summary>
    public SpawnPlayerModel CopyForRetry() =>
        this with
        {
            StartZoneSizeMultiplier = 1,
            ForceSpawnPosition = null,
        };
}
