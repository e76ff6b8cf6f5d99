namespace Tolva2.Engine;

/// <summary>Animates the children of a stack panel to their new places, and the panel itself to its new size.</summary>
sealed class StackPanelAnimator(StackPanel stack)
{
    /// <summary>Changes up to this many canvas units are not animated: they come from children that grow gradually.</summary>
    const float MaxInstantChange = 50;

    readonly List<Motion> _motions = [];
    int _round;

    /// <summary>Returns the current place of a child, or the current size of the panel, on the way to the goal.</summary>
    public Vector2 AnimateTowards(Element element, Vector2 goal)
    {
        var way = GetMotion(element);
        if (way.Round < _round - 1)
        {
            way.From = goal;
            way.Goal = goal;
        }
        way.Round = _round;
        var step = goal - way.Goal;
        if (step.Length() > MaxInstantChange)
        {
            way.From = GetCurrentPosition(way);
            way.Begin = Clock.UnscaledTime;
            KeepUpdatingLayout();
        }
        else
            way.From += step;
        way.Goal = goal;
        return GetCurrentPosition(way);
    }

    public void BeginLayoutPass()
    {
        _motions.RemoveAll(static way => way.Part.IsDestroyed);
        _round++;
    }

    Motion GetMotion(Element element)
    {
        foreach (var known in _motions)
            if (known.Part == element)
                return known;
        var way = new Motion(element);
        _motions.Add(way);
        return way;
    }

    Vector2 GetCurrentPosition(Motion motion)
    {
        var share = Math.Clamp(
            (Clock.UnscaledTime - motion.Begin) / stack.LayoutAnimationSeconds,
            0,
            1
        );
        return Vector2.Lerp(motion.From, motion.Goal, Easing.Evaluate(Ease.OutCubic, share, 1));
    }

    /// <summary>Repeats the layout in each frame until all children have arrived at their places.</summary>
    void KeepUpdatingLayout()
    {
        Tweens.Kill(this);
        Tweens
            .FromTo(0, 1, stack.LayoutAnimationSeconds, static _ =>
                UserInterface.NeedsLayout = true
            )
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    sealed class Motion(Element element)
    {
        public readonly Element Part = element;
        public Vector2 From;
        public Vector2 Goal;
        public float Begin = float.NegativeInfinity;
        public int Round = int.MinValue;
    }
}
