namespace Tolva2.Skins;

/// <summary>The character's animations: it cheers, hops and flashes.</summary>
public sealed partial class CharacterFigure
{
    /// <summary>Height of the first jump when the character cheers, in widths of its cube.</summary>
    const float JumpHeight = 0.42f;
    const float JumpSeconds = 0.5f;

    const float Squash = 0.16f;
    const float SquashSeconds = 0.4f;

    /// <summary>Makes the character jump twice and turn around once.</summary>
    public Sequence Cheer()
    {
        Tweens.Kill(_body, complete: true);
        (_heightAboveGround, _squash) = (0, 0);
        return Tweens
            .Sequence()
            .Append(JumpUpAndDown(JumpHeight))
            .Join(
                Tweens
                    .FromTo(-360, 0, JumpSeconds, value => _jumpTurnDegrees = value)
                    .Ease(Ease.InOutQuad)
            )
            .Append(JumpUpAndDown(JumpHeight / 2))
            .On(TimeSource.Unscaled)
            .WithTarget(_body)
            .OnComplete(PlayLandingSquash);
    }

    /// <summary>Makes the character jump once. It turns and stretches on the way up, and turns back on the way down.</summary>
    /// <param name="height">Height of the jump, in widths of the character's cube.</param>
    /// <param name="twistDegrees">How far the character has turned at the highest point.</param>
    /// <param name="stretchFraction">How much taller the character is at the highest point. 0.1 means 10 percent.</param>
    public Sequence Hop(float height, float twistDegrees, float stretchFraction, float seconds)
    {
        var half = seconds / 2;
        return Tweens
            .Sequence()
            .Append(AnimateHeightTo(height, Ease.InCubic, half))
            .Join(AnimateTurnTo(twistDegrees, Ease.OutSine, half))
            .Join(AnimateSquashTo(-stretchFraction, Ease.InCubic, half))
            .Append(AnimateHeightTo(0, Ease.OutCubic, half))
            .Join(AnimateTurnTo(0, Ease.InSine, half))
            .Join(AnimateSquashTo(0, Ease.OutCubic, half))
            .On(TimeSource.Unscaled)
            .WithTarget(_body);
    }

    /// <summary>Lets a crown fall onto the character's head.</summary>
    /// <param name="height">Height from which the crown falls, in widths of the character's cube.</param>
    public Tween DropCrown(float height, float seconds)
    {
        (HasCrown, CrownHeight) = (true, height);
        return Tweens
            .To(() => CrownHeight, value => CrownHeight = value, 0, seconds)
            .Ease(Ease.InQuad)
            .WithTarget(_body)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Turns the character white, and fades back to its colours, fast at first so that the face is soon visible.</summary>
    /// <param name="strength">How white the character is at first, from 0 to 1.</param>
    public Tween Flash(float seconds, float strength)
    {
        _flash?.Kill();
        return _flash = Tweens
            .FromTo(strength, 0, seconds, _body.SetFlash)
            .Ease(Ease.OutCubic)
            .WithTarget(_body)
            .On(TimeSource.Unscaled);
    }

    void PlayLandingSquash()
    {
        _effects.Impact();
        Tweens
            .FromTo(Squash, 0, SquashSeconds, value => _squash = value)
            .Ease(Ease.OutElastic, overshoot: 1)
            .On(TimeSource.Unscaled)
            .WithTarget(_body);
    }

    Sequence JumpUpAndDown(float height) =>
        Tweens
            .Sequence()
            .Append(AnimateHeightTo(height, Ease.OutQuad, JumpSeconds / 2))
            .Append(AnimateHeightTo(0, Ease.InQuad, JumpSeconds / 2));

    ValueTween<float> AnimateHeightTo(float height, Ease ease, float seconds) =>
        Tweens
            .To(() => _heightAboveGround, value => _heightAboveGround = value, height, seconds)
            .Ease(ease);

    ValueTween<float> AnimateTurnTo(float degrees, Ease ease, float seconds) =>
        Tweens
            .To(() => _jumpTurnDegrees, value => _jumpTurnDegrees = value, degrees, seconds)
            .Ease(ease);

    ValueTween<float> AnimateSquashTo(float squash, Ease ease, float seconds) =>
        Tweens.To(() => _squash, value => _squash = value, squash, seconds).Ease(ease);
}
