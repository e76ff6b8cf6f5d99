namespace Tolva2.BattleRoyale;

/// <summary>The safe circle, and the ring of lava that closes in on it. Beyond the lava there is nothing.</summary>
public sealed class DangerZone
{
    Vector2 _end;

    /// <summary>From 0, the whole arena, to 1.</summary>
    public float Progress { get; private set; }

    public float FreeRadius { get; private set; } = Config.ArenaRadius;

    public float OuterRadius => FreeRadius + Config.DangerRingWidth;

    public Vector2 Centre { get; private set; }

    /// <summary>Where it will be safe in the end.</summary>
    public Vector2 End => _end;

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    /// <summary>The end lies on the other side of the arena, so that nobody can just stay at home.</summary>
    public void PlaceEnd(Vector2 start)
    {
        var distance = Config.ArenaRadius - Config.DangerMinEdgeOffset - Config.DangerRingWidth;
        _end = Maths.Direction(start.AngleInDegrees() + 90 + Dice.Game.Between(0, 180)) * distance;
    }

    /// <param name="seconds">Since the match has begun.</param>
    public void Update(float seconds)
    {
        Progress = Math.Clamp(
            (seconds - Config.DangerShrinkDelaySeconds) / Config.DangerShrinkDurationSeconds,
            0,
            1
        );
        FreeRadius = Maths.Lerp(Config.ArenaRadius, Config.DangerMinRadius, Progress);
        Centre = _end * Progress;
    }

    public bool Contains(Vector2 place) =>
        Vector2.DistanceSquared(place, Centre) > FreeRadius * FreeRadius;

    /// <summary>Nobody gets beyond the lava.</summary>
    public Vector2 Hold(Vector2 place)
    {
        var way = place - Centre;
        return way.LengthSquared() <= OuterRadius * OuterRadius
            ? place
            : Centre + Vector2.Normalize(way) * OuterRadius;
    }
}
