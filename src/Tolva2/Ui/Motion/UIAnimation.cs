namespace Tolva2.Ui;

/// <summary>
/// A movement that an element makes by itself for as long as it is seen. It begins from the element's rest and leaves the
/// element there.
/// </summary>
public abstract class UIAnimation : Component
{
    Tween? _movement;
    Action? _restore;
    DelayedCall? _start;

    /// <summary>Seconds of one movement.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>Seconds from when the element comes into sight to the first movement.</summary>
    public float InitialDelay { get; init; }

    protected Element Element => Get<Element>()!;

    public void Play()
    {
        _restore ??= MakeRestoreAction();
        Stop();
        _movement = Start().On(TimeSource.Unscaled).WithTarget(this);
    }

    /// <summary>Ends the movement; the element is as before it.</summary>
    public void Stop()
    {
        _movement?.Kill();
        _movement = null;
        _restore?.Invoke();
    }

    /// <summary>At the earliest a frame later, when layouts have put the element into its place.</summary>
    protected override void OnEnabled() =>
        _start = DelayedCall.After(InitialDelay, Play, TimeSource.Unscaled, owner: this);

    protected override void OnDisabled()
    {
        _start?.Cancel();
        Stop();
    }

    /// <summary>Answers what puts the element back as it is now.</summary>
    protected abstract Action MakeRestoreAction();

    protected abstract Tween Start();
}

/// <summary>Hops, and rests between the hops.</summary>
public sealed class UIBumpAnimation : UIAnimation
{
    public UIBumpAnimation() => Duration = 0.5f;

    public float Height { get; init; } = 20;

    public float Pause { get; init; } = 1.5f;

    protected override Action MakeRestoreAction()
    {
        var (element, place) = (Element, Element.AnchoredPosition);
        return () => element.AnchoredPosition = place;
    }

    protected override Tween Start()
    {
        var hop = Element
            .GlideTo(Element.AnchoredPosition + new Vector2(0, Height), Duration / 2)
            .Ease(Ease.InCubic)
            .Loops(2, LoopKind.BackAndForth);
        return Tweens.Sequence().Append(hop).AppendInterval(Pause).Loops(Tween.Endless);
    }
}

/// <summary>Fades to another visibility and back.</summary>
[UnusedInGame(Reason = "what calls for the player shines or hops")]
public sealed class UIFadingAnimation : UIAnimation
{
    public float Alpha { get; init; } = 1;

    protected override Action MakeRestoreAction()
    {
        var (element, alpha) = (Element, Element.Alpha);
        return () => element.Alpha = alpha;
    }

    protected override Tween Start() =>
        Element
            .FadeTo(Alpha, Duration / 2)
            .Ease(Ease.InCubic)
            .Loops(Tween.Endless, LoopKind.BackAndForth);
}

/// <summary>Turns white and back.</summary>
[UnusedInGame(Reason = "what calls for the player shines or hops")]
public sealed class UIFlashingAnimation : UIAnimation
{
    protected override Action MakeRestoreAction()
    {
        var (image, tint) = (Get<Image>()!, Get<Image>()!.Tint);
        return () => image.Tint = tint;
    }

    protected override Tween Start()
    {
        var image = Get<Image>()!;
        return Tweens
            .To(() => image.Tint, tint => image.Tint = tint, Colour.White, Duration / 2)
            .Loops(Tween.Endless, LoopKind.BackAndForth);
    }
}

/// <summary>Swings up and down, or from side to side.</summary>
public sealed class UIFloatingAnimation : UIAnimation
{
    public Vector2 Offset { get; init; } = new(0, 10);

    protected override Action MakeRestoreAction()
    {
        var (element, place) = (Element, Element.AnchoredPosition);
        return () => element.AnchoredPosition = place;
    }

    protected override Tween Start() =>
        Element
            .GlideTo(Element.AnchoredPosition + Offset, Duration)
            .Ease(Ease.InOutSine)
            .Loops(Tween.Endless, LoopKind.BackAndForth);
}

/// <summary>Swings about its own angle.</summary>
[UnusedInGame(Reason = "what calls for the player shines or hops")]
public sealed class UIRotatingAnimation : UIAnimation
{
    /// <summary>In degrees, to both sides.</summary>
    public float SwingDegrees { get; init; } = 90;

    protected override Action MakeRestoreAction()
    {
        var (thing, angle) = (Object, Object.LocalDegreesAboutZ);
        return () => thing.LocalDegreesAboutZ = angle;
    }

    protected override Tween Start()
    {
        var angle = Object.LocalDegreesAboutZ;
        return Object
            .RotateTo(angle + SwingDegrees, Duration, Ease.InOutSine)
            .From(angle - SwingDegrees)
            .Loops(Tween.Endless, LoopKind.BackAndForth);
    }
}

/// <summary>Grows and shrinks.</summary>
public sealed class UIScalingAnimation : UIAnimation
{
    Vector3 _scale;

    /// <summary>In shares of the own size.</summary>
    public float ScaleFactor { get; init; } = 1.2f;

    /// <summary>Later, something else may be growing the element just then.</summary>
    protected override void OnCreated() => _scale = Object.LocalScale;

    protected override Action MakeRestoreAction() => () => Object.LocalScale = _scale;

    protected override Tween Start() =>
        Object
            .ScaleTo(_scale * ScaleFactor, Duration, Ease.InOutSine)
            .Loops(Tween.Endless, LoopKind.BackAndForth);
}

/// <summary>Shakes a few times, and waits before it does so again.</summary>
[UnusedInGame(Reason = "what calls for the player shines or hops")]
public sealed class UIShakingAnimation : UIAnimation
{
    public UIShakingAnimation() => Duration = 0.2f;

    public float Interval { get; init; } = 2.5f;

    /// <summary>In degrees.</summary>
    public float Strength { get; init; } = 10;

    public int Count { get; init; } = 3;

    protected override Action MakeRestoreAction()
    {
        var (thing, angle) = (Object, Object.LocalDegreesAboutZ);
        return () => thing.LocalDegreesAboutZ = angle;
    }

    protected override Tween Start()
    {
        var (thing, angle) = (Object, Object.LocalDegreesAboutZ);
        var shake = Tweens
            .FromTo(0, 1, Duration, share =>
                thing.LocalDegreesAboutZ =
                    angle + MathF.Sin(share * MathF.Tau) * Strength * (1 - share)
            )
            .Ease(Ease.Linear)
            .Loops(Count);
        return Tweens.Sequence().AppendInterval(Interval).Append(shake).Loops(Tween.Endless);
    }
}
