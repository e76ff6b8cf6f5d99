using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Animates the children of a stack to their new places, and the stack itself to its new size.</summary>
sealed class StackGlide(Stack stack)
{
    /// <summary>Changes up to this many canvas units are not animated: they come from children that grow gradually.</summary>
    const float SmallStep = 50;

    readonly List<Way> _ways = [];
    int _round;

    /// <summary>Returns the current place of a child, or the current size of the stack, on the way to the goal.</summary>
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

    /// <summary>Repeats the layout in each frame until all children have arrived at their places.</summary>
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
