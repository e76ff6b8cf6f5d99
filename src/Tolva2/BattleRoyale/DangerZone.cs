namespace Tolva2.BattleRoyale;

/// <summary>The safe circle, and the ring of lava that closes in on it. Beyond the lava there is nothing.</summary>
public sealed class DangerZone
{
    Vector2 _finalCentre;

    /// <summary>From 0, the whole arena, to 1.</summary>
    public float Progress { get; private set; }

    public float SafeRadius { get; private set; } = Config.ArenaRadius;

    public float OuterRadius => SafeRadius + Config.DangerRingWidth;

    public Vector2 SafeCentre { get; private set; }

    /// <summary>Where it will be safe in the end.</summary>
    public Vector2 FinalSafeCentre => _finalCentre;

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    /// <summary>The end lies on the other side of the arena, so that nobody can just stay at home.</summary>
    public void PickFinalSafeCentre(Vector2 playerStart)
    {
        var distance = Config.ArenaRadius - Config.DangerMinEdgeOffset - Config.DangerRingWidth;
        _finalCentre =
            Maths.Direction(playerStart.AngleInDegrees() + 90 + Dice.Game.Between(0, 180))
            * distance;
    }

    /// <param name="seconds">Since the match has begun.</param>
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

    /// <summary>Nobody gets beyond the lava.</summary>
    public Vector2 ClampToOuterRadius(Vector2 position)
    {
        var way = position - SafeCentre;
        return way.LengthSquared() <= OuterRadius * OuterRadius
            ? position
            : SafeCentre + Vector2.Normalize(way) * OuterRadius;
    }
}
