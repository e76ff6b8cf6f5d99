namespace Tolva2.Skins;

/// <summary>How a figure shows that something happens to it.</summary>
public sealed partial class Figure
{
    /// <summary>Leaves the ground with a twist, drawn out by the speed, and comes down where it was.</summary>
    /// <param name="height">In widths of its cube.</param>
    /// <param name="degrees">How far it is turned at the top.</param>
    /// <param name="stretch">How much longer than usual it is on its way.</param>
    public Sequence Hop(float height, float degrees, float stretch, float seconds)
    {
        var (facing, half) = (Facing, seconds / 2);
        return Tweens
            .Sequence()
            .Append(Rise(height, Ease.InCubic))
            .Join(Twist(facing, facing + degrees, Ease.OutSine))
            .Join(Stretch(-stretch, Ease.InCubic))
            .Append(Rise(0, Ease.OutCubic))
            .Join(Twist(facing + degrees, facing, Ease.InSine))
            .Join(Stretch(0, Ease.OutCubic))
            .On(Pace.Unscaled)
            .WithTarget(this);

        ValueTween<float> Rise(float to, Ease ease) =>
            Tweens.To(() => _lift, value => _lift = value, to, half).Ease(ease);

        ValueTween<float> Twist(float from, float to, Ease ease) =>
            Tweens.Number(from, to, half, value => Facing = value).Ease(ease);

        ValueTween<float> Stretch(float to, Ease ease) =>
            Tweens.To(() => _squash, value => _squash = value, to, half).Ease(ease);
    }

    /// <summary>Lights up in white, and finds its colours again.</summary>
    /// <param name="strength">1 hides them altogether at first.</param>
    public Tween Flash(float seconds, float strength)
    {
        var body = Get<FigureBody>()!;
        Tweens.Kill(body);
        return Tweens
            .Number(strength, 0, seconds, body.SetFlash)
            .Ease(Ease.InQuad)
            .WithTarget(body)
            .On(Pace.Unscaled);
    }
}
