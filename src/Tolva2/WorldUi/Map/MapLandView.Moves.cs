using Tolva2.Audio;

namespace Tolva2.WorldUi;

/// <summary>The land's animations: it rises, flashes, and fills with the player's colour.</summary>
sealed partial class MapLandView
{
    const float FillSeconds = 0.7f;
    const float ColourChangeSeconds = 0.27f;
    const float HeightChangeSeconds = 0.35f;
    const float PressSeconds = 0.08f;
    const float RiseSeconds = 0.9f;

    /// <summary>Height of raised land while it is pressed.</summary>
    const float PressedHeight = 0.7f;

    /// <summary>How much the pointer lightens the land, from 0 (not at all) to 1 (white).</summary>
    const float HoverFlashStrength = 0.2f;

    /// <summary>
    /// Height of land over time while it is unlocked, from 0 (as low as locked land) to 1 (the usual height): a little too far, and
    /// back.
    /// </summary>
    static readonly Curve RiseCurve = new((0, 0), (0.45f, 1.35f), (0.7f, 0.9f), (1, 1));

    /// <summary>Lets locked land rise to its usual height and change to a colour. Returns false if interrupted.</summary>
    public async Task<bool> Unlock(Colour colour)
    {
        Tweens.Kill(this);
        // Removes the hills of locked land.
        _top.MaterialOverrides.Clear();
        SetRenderOrder(false);
        Colour = colour;
        var (oldTop, newTop) = (_top.Tint, GetTopColour(colour));
        var (oldSide, newSide) = (_side.Tint, GetSideColour(colour));
        _ = Tweens.FromTo(0, 1, ColourChangeSeconds, SetColourProgress).WithTarget(this);
        SetColourOfBordersAndHills(colour);
        var rise = Tweens
            .FromTo(0, 1, RiseSeconds, SetRiseProgress)
            .Ease(Ease.Linear)
            .WithTarget(this);
        await rise;
        return rise.IsComplete;

        void SetColourProgress(float fraction)
        {
            _top.Tint = oldTop.Mix(newTop, fraction);
            _side.Tint = oldSide.Mix(newSide, fraction);
        }

        void SetRiseProgress(float fraction) =>
            Height = Maths.Lerp(LockedHeight, 1, RiseCurve.Evaluate(fraction));
    }

    /// <summary>Lowers raised land while it is pressed, like a button. Other land does not move.</summary>
    public void SetPressed(bool isPressed)
    {
        if (IsRaised)
            AnimateHeightTo(isPressed ? PressedHeight : RaisedHeight, PressSeconds, Ease.OutQuad);
    }

    public void SetHovered(bool isHovered) => SetFlashStrength(isHovered ? HoverFlashStrength : 0);

    /// <summary>
    /// Fills the land with the player's colour from left to right, then lets it flash. Returns false if interrupted.
    /// </summary>
    public async Task<bool> Fill()
    {
        var colour = OwnLandTones.GetColour(Shape);
        SetFill(colour, Shape.Bounds, wave: Math.Min(1.6f, Shape.Bounds.Size.X * 0.05f));
        _top.MaterialOverrides.Set("fillEdgeColour", OwnBorder);
        Feedback.Vibrate(FillSeconds);
        var run = Tweens
            .FromTo(0, 1, FillSeconds, share => SetFilledFraction(colour, share))
            .WithTarget(this);
        await run;
        if (!run.IsComplete)
            return false;
        await Wait.Seconds(0.05f);
        SetIsOwn(true);
        RemoveBeach(OwnBorder);
        if (!IsRaised)
        {
            SetRenderOrder(false);
            AnimateHeightTo(OwnHeight, HeightChangeSeconds, Ease.OutBack);
        }
        Flash();
        return true;
    }

    void SetFilledFraction(Colour fillColour, float fraction)
    {
        _top.MaterialOverrides.Set("fillAmount", fraction);
        if (!IsRaised)
            SetKeptColour(MapStyle.OwnKeptColour * fraction);
        _side.Tint = GetSideColour(Colour).Mix(fillColour, fraction);
    }

    void AnimateHeightTo(float height, float seconds, Ease ease)
    {
        _heightTween?.Kill();
        _heightTween = Tweens
            .To(() => Height, value => Height = value, height, seconds)
            .Ease(ease)
            .WithTarget(this);
    }

    void Flash() =>
        Tweens
            .Sequence()
            .Append(Tweens.FromTo(0, 1, 0.2f, SetFlashStrength))
            .AppendInterval(0.05f)
            .Append(Tweens.FromTo(1, 0, 0.3f, SetFlashStrength))
            .WithTarget(this);

    void SetFlashStrength(float strength) => _top.MaterialOverrides.Set("flash", strength);
}
