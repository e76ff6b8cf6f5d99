using Tolva2.Audio;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>Home screen button that opens the experience road. New experience flies to it and is counted up.</summary>
public sealed class XPRoadMainMenuButton : ProgressBarButton
{
    const float BadgeSize = 120;
    const float CountSeconds = 1;
    const int MaxFlyingStars = 50;

    readonly Element _claimBadge;
    DelayedCall? _claimableCall;

    public XPRoadMainMenuButton(UiKit kit, XPRoadController road)
        : base(kit, "XPRoad", "Rank", BadgeSize, Palette.Green, road.Open)
    {
        Colour = Palette.Quiet;
        _claimBadge = kit.Badge(this, "!");
        // Shows the badge only for steps that the player knows of. For new ones, it appears after the animation.
        var seen = road.CachedStateOnHomeVisited.XpBalance;
        _claimBadge.Object.IsActive = road.CompletedSteps.Any(step => step.TotalXpRequired <= seen);
    }

    /// <summary>Shows the progress that the player saw last, and can animate it to the current progress.</summary>
    /// <param name="animateGain">Whether to start the animation now. False while a popup may still cover the button.</param>
    public void Show(XPRoadController road, bool animateGain)
    {
        var seen = road.CachedStateOnHomeVisited;
        // Shows the rank that the player last saw on the road, because the road celebrates a new one first.
        var rank = road.Model.GetRankModel(road.CachedStateOnXPRoadVisited.RankId)!;
        var isClaimable = road.CompletedSteps.Count > 0;
        var (before, now) = (seen.XpBalance, road.CurrentXpBalance);
        var isFull = isClaimable || road.CurrentStep == road.Model.LastStep;
        var share = isFull ? 1 : road.CurrentStepProgress;
        Icon.Picture = rank.Icon;
        Title.Text = road.Model.Steps[road.CachedStateOnXPRoadVisited.StepIndex].Title;
        _claimableCall?.Cancel();
        if (now <= before)
        {
            Count(now);
            Progress.SetFillFraction(share);
            SetClaimable(isClaimable);
            return;
        }
        Count(before);
        var wasFull = _claimBadge.Object.IsActive || seen.StepIndex == road.Model.LastStep.Index;
        Progress.SetFillFraction(wasFull ? 1 : seen.StepProgress);
        if (!animateGain)
            return;
        FlyingPictures.SendBurst(
            Icons.Experience,
            Math.Min(now - before, MaxFlyingStars),
            UserInterface.CanvasToWorld(Camera.CanvasSize / 2),
            Icon,
            arrival =>
            {
                if (arrival.IsFirst)
                    AnimateExperienceGain(before, now, share, isClaimable);
            }
        );
    }

    void AnimateExperienceGain(int startXp, int endXp, float endFillFraction, bool isClaimable)
    {
        Feedback.Play("XP_Fillbar");
        Feedback.Vibrate(CountSeconds);
        _ = Icon.PunchScale(0.2f, CountSeconds / 2).On(TimeSource.Unscaled);
        Progress.FillTo(endFillFraction, CountSeconds);
        Tweens
            .FromTo(startXp, endXp, CountSeconds, xp => Count((int)xp))
            .WithTarget(Icon)
            .On(TimeSource.Unscaled);
        _claimableCall = DelayedCall.After(
            CountSeconds,
            () => SetClaimable(isClaimable),
            TimeSource.Unscaled,
            owner: this
        );
    }

    void Count(int xp) => Progress.Label.Text = xp.ToString("N0", Localization.NumberFormat);

    void SetClaimable(bool isClaimable)
    {
        var isNew = isClaimable && !_claimBadge.Object.IsActive;
        _claimBadge.Object.IsActive = isClaimable;
        Colour = isClaimable ? Palette.Green : Palette.Quiet;
        if (!isNew)
            return;
        _claimBadge.PopIn();
        Feedback.Play("ConfettiSmall");
    }
}
