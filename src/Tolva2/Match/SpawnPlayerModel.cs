using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>Options for a character that is about to enter the arena.</summary>
public sealed record SpawnPlayerModel
{
    public bool IsBot { get; init; }
    public bool UseSpawnDelay { get; init; } = true;

    /// <summary>Whether the bot may be left out at random, if the configuration asks for fewer bots.</summary>
    public bool UseSpawnChance { get; init; } = true;
    public float StartZoneSizeMultiplier { get; init; } = 1;

    /// <summary>False kills others in the safe zone around the player's start. True looks for a free position instead.</summary>
    public bool IgnoreSafeZone { get; init; }
    public Vector2? ForceSpawnPosition { get; init; }
    public Action<Player>? SpawnCallback { get; init; }
    public SkinModel? Skin { get; init; }

    /// <summary>Returns the options for another attempt, after no free position was found.</summary>
    public SpawnPlayerModel CopyForRetry() =>
        this with
        {
            StartZoneSizeMultiplier = 1,
            ForceSpawnPosition = null,
        };
}
