using Tolva2.Audio;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>The way from the home screen to the road. What was earned since the last visit flies in and is counted.</summary>
public sealed class XPRoadMainMenuButton : ProgressBarButton
{
    const float BadgeSize = 116;
    const float CountSeconds = 1;
    const int MaxFlyingStars = 50;

    Element _claimBadge = null!;
    DelayedCall? _claimableCall;

    public static XPRoadMainMenuButton Make(UiKit kit, XPRoadController road)
    {
        var button = Make<XPRoadMainMenuButton>(kit, "XPRoad", BadgeSize, Palette.Green, road.Open);
        button._claimBadge = kit.Badge(button, "!");
        // It called already for what waited here the last time.
        var seen = road.CachedStateOnHomeVisited.XpBalance;
        button._claimBadge.Object.IsActive = road.CompletedSteps.Any(step =>
            step.TotalXpRequired <= seen
        );
        return button;
    }

    /// <summary>Begins with what the player saw last.</summary>
    /// <param name="animateGain">Nothing covers the button, so the rest arrives now.</param>
    public void Show(XPRoadController road, bool animateGain)
    {
        var seen = road.CachedStateOnHomeVisited;
        // A new rank is seen on the road first.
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
        if (!isNew)
            return;
        _claimBadge.PopIn();
        Feedback.Play("ConfettiSmall");
    }
}
