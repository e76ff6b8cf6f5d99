using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Lets the parts of a stack, and its own size, take their time to where the layout wants them.</summary>
sealed class StackGlide(Stack stack)
{
    /// <summary>What grows by itself, frame by frame, takes such steps. They are followed at once.</summary>
    const float SmallStep = 50;

    readonly List<Way> _ways = [];
    int _round;

    /// <summary>Where a part is on its way to its place. One that was not there before begins at its place.</summary>
    public Vector2 Towards(Element part, Vector2 goal)
    {
        var way = WayOf(part);
        if (way.Round < _round - 1)
            (way.From, way.Goal) = (goal, goal);
        way.Round = _round;
        var step = goal - way.Goal;
        if (step.Length() > SmallStep)
        {
            (way.From, way.Begin) = (PlaceOn(way), Clock.UnscaledTime);
            KeepMoving();
        }
        else
            way.From += step;
        way.Goal = goal;
        return PlaceOn(way);
    }

    public void BeginRound()
    {
        _ways.RemoveAll(static way => way.Part.IsDestroyed);
        _round++;
    }

    Way WayOf(Element part)
    {
        foreach (var known in _ways)
            if (known.Part == part)
                return known;
        var way = new Way(part);
        _ways.Add(way);
        return way;
    }

    Vector2 PlaceOn(Way way)
    {
        var share = Math.Clamp((Clock.UnscaledTime - way.Begin) / stack.GlideSeconds, 0, 1);
        return Vector2.Lerp(way.From, way.Goal, Easing.Evaluate(Ease.OutCubic, share, 1));
    }

    /// <summary>The layout looks again in each frame until all have arrived.</summary>
    void KeepMoving()
    {
        Tweens.Kill(this);
        Tweens
            .Number(0, 1, stack.GlideSeconds, static _ => Interface.NeedsLayout = true)
            .WithTarget(this)
            .On(Pace.Unscaled);
    }

    sealed class Way(Element part)
    {
        public readonly Element Part = part;
        public Vector2 From;
        public Vector2 Goal;
        public float Begin = float.NegativeInfinity;
        public int Round = int.MinValue;
    }
}
