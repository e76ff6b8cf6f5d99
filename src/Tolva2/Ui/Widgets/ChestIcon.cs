namespace Tolva2.Ui;

/// <summary>An icon of a chest that flies to the middle before the chest opens.</summary>
public sealed class ChestIcon : Component
{
    const float FlyingSize = 400;

    /// <summary>Above everything but what the chest opens into.</summary>
    const int FlyingOrder = 200;

    Action? _onArrival;
    (Vector3 Position, Vector3 Scale, float Angle)? _rest;

    /// <param name="onComplete">Called once, when the icon has arrived or was switched off on its way.</param>
    public void PrepareForChestOpening(float duration, Action? onComplete)
    {
        var icon = Get<Element>()!;
        _rest ??= (Object.LocalPosition, Object.LocalScale, Object.LocalAngle);
        _onArrival = onComplete;
        icon.Order = FlyingOrder;
        Tweens.Kill(this);
        var scale = FlyingSize / Math.Max(1, icon.Width);
        this.ScaleTo(scale, duration, Ease.InCubic).On(Pace.Unscaled);
        this.TurnTo(0, duration, Ease.InCubic).On(Pace.Unscaled);
        this.MoveTo(Vector3.Zero, duration, Ease.InCubic).On(Pace.Unscaled).OnComplete(Arrive);
    }

    /// <summary>Puts the icon back where it was.</summary>
    public void ResetState()
    {
        if (_rest is not var (position, scale, angle))
            return;
        (Object.LocalPosition, Object.LocalScale, Object.LocalAngle) = (position, scale, angle);
        Get<Element>()!.Order = null;
        _rest = null;
    }

    protected override void OnDisabled()
    {
        Tweens.Kill(this);
        Arrive();
    }

    void Arrive()
    {
        var onArrival = _onArrival;
        _onArrival = null;
        onArrival?.Invoke();
    }
}
