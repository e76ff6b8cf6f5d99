namespace Tolva2.Ui;

/// <summary>
/// Base class for animations that an element plays by itself while it is active, such as hopping. When the animation stops, the
/// element returns to its normal state.
/// </summary>
public abstract class UIAnimation : Component
{
    Tween? _movement;
    Action? _restore;
    DelayedCall? _start;

    /// <summary>Seconds of one movement.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>Seconds from the activation of the element to its first movement.</summary>
    public float InitialDelay { get; init; }

    protected Element Element => Get<Element>()!;

    public void Play()
    {
        _restore ??= MakeRestoreAction();
        Stop();
        _movement = Start().On(TimeSource.Unscaled).WithTarget(this);
    }

    /// <summary>Stops the animation and returns the element to its normal state.</summary>
    public void Stop()
    {
        _movement?.Kill();
        _movement = null;
        _restore?.Invoke();
    }

    /// <summary>Starts the animation one frame later or more, because layouts must position the element first.</summary>
    protected override void OnEnabled() =>
        _start = DelayedCall.After(InitialDelay, Play, TimeSource.Unscaled, owner: this);

    protected override void OnDisabled()
    {
        _start?.Cancel();
        Stop();
    }

    /// <summary>Returns an action that restores the element to its current state. Called before the animation starts.</summary>
    protected abstract Action MakeRestoreAction();

    protected abstract Tween Start();
}

/// <summary>Makes an element hop, with pauses in between.</summary>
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

/// <summary>Fades an element to another opacity and back.</summary>
[UnusedInGame(Reason = "elements hop, float or pulse instead")]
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

/// <summary>Fades the tint of an image to white and back.</summary>
[UnusedInGame(Reason = "elements hop, float or pulse instead")]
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

/// <summary>Moves an element by an offset and back.</summary>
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

/// <summary>Swings an element around its current angle.</summary>
[UnusedInGame(Reason = "elements hop, float or pulse instead")]
public sealed class UIRotatingAnimation : UIAnimation
{
    /// <summary>How far the element turns to each side.</summary>
    public float SwingDegrees { get; init; } = 90;

    protected override Action MakeRestoreAction()
    {
        var (target, angle) = (Object, Object.LocalDegreesAboutZ);
        return () => target.LocalDegreesAboutZ = angle;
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

/// <summary>Makes an element grow and shrink.</summary>
public sealed class UIScalingAnimation : UIAnimation
{
    Vector3 _scale;

    /// <summary>Size of the element at its largest, as a multiple of its normal size.</summary>
    public float ScaleFactor { get; init; } = 1.2f;

    /// <summary>Stores the normal scale now. When the animation starts, something else may be scaling the element.</summary>
    protected override void OnCreated() => _scale = Object.LocalScale;

    protected override Action MakeRestoreAction() => () => Object.LocalScale = _scale;

    protected override Tween Start() =>
        Object
            .ScaleTo(_scale * ScaleFactor, Duration, Ease.InOutSine)
            .Loops(Tween.Endless, LoopKind.BackAndForth);
}

/// <summary>Shakes an element a few times, with pauses in between.</summary>
[UnusedInGame(Reason = "elements hop, float or pulse instead")]
public sealed class UIShakingAnimation : UIAnimation
{
    public UIShakingAnimation() => Duration = 0.2f;

    public float Interval { get; init; } = 2.5f;

    /// <summary>How far the element turns to each side, in degrees.</summary>
    public float Strength { get; init; } = 10;

    public int Count { get; init; } = 3;

    protected override Action MakeRestoreAction()
    {
        var (target, angle) = (Object, Object.LocalDegreesAboutZ);
        return () => target.LocalDegreesAboutZ = angle;
    }

    protected override Tween Start()
    {
        var (target, angle) = (Object, Object.LocalDegreesAboutZ);
        var shake = Tweens
            .FromTo(0, 1, Duration, share =>
                target.LocalDegreesAboutZ =
                    angle + MathF.Sin(share * MathF.Tau) * Strength * (1 - share)
            )
            .Ease(Ease.Linear)
            .Loops(Count);
        return Tweens.Sequence().AppendInterval(Interval).Append(shake).Loops(Tween.Endless);
    }
}
