using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>Animates a button: it shrinks while it is pressed, springs back, and shakes its lock icon if it is locked.</summary>
public sealed class UIButtonView : Component
{
    const float StepSeconds = 0.15f;
    const float ShrinkScale = 0.9f;
    const float ReleaseScale = 1.1f;
    const float HighlightedScale = 1.05f;
    const float ShakeSeconds = 0.5f;
    const float ShakeWidth = 10;

    Vector3 _restingScale;
    bool _isHeld;

    /// <summary>The icon that shakes when the locked button is clicked, or null.</summary>
    public Element? LockIcon { get; init; }

    public HapticGroups HapticGroup { get; init; } = HapticGroups.UiDefaultClick;

    /// <summary>Whether the button shrinks when it is pressed. False for buttons that show a press in another way.</summary>
    public bool IsScaled { get; init; } = true;

    Button Button => Get<Button>()!;

    protected override void OnCreated()
    {
        _restingScale = Object.LocalScale;
        Button.Pressed += OnPressed;
        Button.HighlightChanged += OnHighlightChanged;
        Button.LockedClick += ShakeLock;
    }

    /// <summary>Resets the scale, in case the button disappears while it is pressed.</summary>
    protected override void OnDisabled()
    {
        if (!_isHeld && !Tweens.IsTweening(this))
            return;
        _isHeld = false;
        Tweens.Kill(this);
        Object.LocalScale = _restingScale;
    }

    void OnPressed(bool isPressed)
    {
        if (!IsScaled || isPressed == _isHeld || (isPressed && Button.IsLocked))
            return;
        _isHeld = isPressed;
        Get<UIAnimation>()?.Stop();
        Tweens.Kill(this);
        if (isPressed)
            ScaleTo(ShrinkScale);
        else
            ScaleTo(ReleaseScale).OnComplete(ReturnToRestingScale);
    }

    void OnHighlightChanged(bool isHighlighted)
    {
        if (!IsScaled || _isHeld)
            return;
        Get<UIAnimation>()?.Stop();
        Tweens.Kill(this);
        ReturnToRestingScale();
    }

    /// <summary>Scales the button to its normal size, or slightly larger while it is highlighted.</summary>
    void ReturnToRestingScale()
    {
        if (Button.IsHighlighted)
            ScaleTo(HighlightedScale);
        else
            ScaleTo(1).OnComplete(RestartAnimation);
    }

    void ShakeLock()
    {
        if (LockIcon is null)
            return;
        Tweens.Kill(LockIcon, complete: true);
        LockIcon.PunchPosition(new(ShakeWidth, 0, 0), ShakeSeconds).On(TimeSource.Unscaled);
    }

    void RestartAnimation() => Get<UIAnimation>()?.Play();

    Tween ScaleTo(float scale) =>
        Tweens
            .To(
                () => Object.LocalScale,
                value => Object.LocalScale = value,
                _restingScale * scale,
                StepSeconds
            )
            .Ease(Ease.InOutSine)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
}
