namespace Tolva2.Match;

/// <summary>A character as powers, towers and land see it, whatever the mode.</summary>
public interface IPlayer
{
    Vector3 Position { get; }

    bool IsDead { get; }

    /// <summary>The trail since the character left its land.</summary>
    List<Vector2> Points { get; }

    /// <summary>
    /// Kills the character. The killer takes its land, with the additional outlines, unless it must touch that land and does
    /// not.
    /// </summary>
    void Die(
        bool playDestroyFx = true,
        bool countKill = true,
        DeathReason deathReason = DeathReason.none,
        IPlayer? killer = null,
        bool checkOverlapBeforeTakingZone = false,
        IReadOnlyList<IReadOnlyList<Vector2>>? additionalSubjects = null,
        IReadOnlyList<IReadOnlyList<Vector2>>? additionalClips = null,
        bool isTakingTerritory = true
    );
}
