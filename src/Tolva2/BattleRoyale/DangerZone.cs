namespace Tolva2.BattleRoyale;

/// <summary>The lava around the safe area in a battle royale. It closes in during the match, and nobody can pass it.</summary>
public sealed class DangerZone
{
    Vector2 _finalCentre;

    /// <summary>How far the lava has closed in: from 0, when the whole arena is safe, to 1.</summary>
    public float Progress { get; private set; }

    public float SafeRadius { get; private set; } = Config.ArenaRadius;

    public float OuterRadius => SafeRadius + Config.DangerRingWidth;

    public Vector2 SafeCentre { get; private set; }

    /// <summary>Centre of the area that stays safe until the end of the match.</summary>
    public Vector2 FinalSafeCentre => _finalCentre;

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    /// <summary>Picks where the safe area will end: on the opposite side of the arena, so that the player has to move.</summary>
    public void PickFinalSafeCentre(Vector2 playerStart)
    {
        var distance = Config.ArenaRadius - Config.DangerMinEdgeOffset - Config.DangerRingWidth;
        _finalCentre =
            Maths.Direction(playerStart.AngleInDegrees() + 90 + Dice.Game.Between(0, 180))
            * distance;
    }

    /// <summary>Moves the lava to where it is at this time of the match.</summary>
    /// <param name="seconds">Seconds since the start of the match.</param>
    public void Update(float seconds)
    {
        Progress = Math.Clamp(
            (seconds - Config.DangerShrinkDelaySeconds) / Config.DangerShrinkDurationSeconds,
            0,
            1
        );
        SafeRadius = Maths.Lerp(Config.ArenaRadius, Config.DangerMinRadius, Progress);
        SafeCentre = _finalCentre * Progress;
    }

    public bool Contains(Vector2 position) =>
        Vector2.DistanceSquared(position, SafeCentre) > SafeRadius * SafeRadius;

    /// <summary>Returns the position or, if it is beyond the lava, the nearest point on the lava's outer edge.</summary>
    public Vector2 ClampToOuterRadius(Vector2 position)
    {
        var offset = position - SafeCentre;
        return offset.LengthSquared() <= OuterRadius * OuterRadius
            ? position
            : SafeCentre + Vector2.Normalize(offset) * OuterRadius;
    }
}
