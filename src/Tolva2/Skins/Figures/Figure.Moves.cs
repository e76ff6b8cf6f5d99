namespace Tolva2.Skins;

/// <summary>What a figure does for joy, or when something happens to it.</summary>
public sealed partial class Figure
{
    /// <summary>In widths of its cube.</summary>
    const float Jump = 0.42f;
    const float JumpSeconds = 0.5f;

    const float Squash = 0.16f;
    const float SquashSeconds = 0.4f;

    /// <summary>Jumps twice, and turns around once.</summary>
    public Sequence Cheer()
    {
        Tweens.Kill(_body);
        (_lift, _squash) = (0, 0);
        return Tweens
            .Sequence()
            .Append(Leap(Jump))
            .Join(Twist(Facing, Facing + 360, Ease.InOutQuad, JumpSeconds))
            .Append(Leap(Jump / 2))
            .On(Pace.Unscaled)
            .WithTarget(_body)
            .OnComplete(Land);
    }

    /// <summary>Leaves the ground with a twist, drawn out by the speed, and comes down where it was.</summary>
    /// <param name="height">In widths of its cube.</param>
    /// <param name="degrees">How far it is turned at the top.</param>
    /// <param name="stretch">How much longer than usual it is on its way.</param>
    public Sequence Hop(float height, float degrees, float stretch, float seconds)
    {
        var (facing, half) = (Facing, seconds / 2);
        return Tweens
            .Sequence()
            .Append(Rise(height, Ease.InCubic, half))
            .Join(Twist(facing, facing + degrees, Ease.OutSine, half))
            .Join(Stretch(-stretch, Ease.InCubic))
            .Append(Rise(0, Ease.OutCubic, half))
            .Join(Twist(facing + degrees, facing, Ease.InSine, half))
            .Join(Stretch(0, Ease.OutCubic))
            .On(Pace.Unscaled)
            .WithTarget(this);

        ValueTween<float> Stretch(float to, Ease ease) =>
            Tweens.To(() => _squash, value => _squash = value, to, half).Ease(ease);
    }

    /// <summary>Lights up in white, and finds its colours again.</summary>
    /// <param name="strength">1 hides them altogether at first.</param>
    public Tween Flash(float seconds, float strength)
    {
        Tweens.Kill(_body);
        return Tweens
            .Number(strength, 0, seconds, _body.SetFlash)
            .Ease(Ease.InQuad)
            .WithTarget(_body)
            .On(Pace.Unscaled);
    }

    void Land()
    {
        _effects.Impact();
        Tweens
            .Number(Squash, 0, SquashSeconds, value => _squash = value)
            .Ease(Ease.OutElastic, overshoot: 1)
            .On(Pace.Unscaled)
            .WithTarget(_body);
    }

    Sequence Leap(float height) =>
        Tweens
            .Sequence()
            .Append(Rise(height, Ease.OutQuad, JumpSeconds / 2))
            .Append(Rise(0, Ease.InQuad, JumpSeconds / 2));

    ValueTween<float> Rise(float height, Ease ease, float seconds) =>
        Tweens.To(() => _lift, value => _lift = value, height, seconds).Ease(ease);

    ValueTween<float> Twist(float from, float to, Ease ease, float seconds) =>
        Tweens.Number(from, to, seconds, value => Facing = value).Ease(ease);
}
