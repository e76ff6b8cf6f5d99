using Tolva2.Audio;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>The way from the home screen to the road. What was earned since the last visit flies in and is counted.</summary>
public sealed class XPRoadMainMenuButton : ProgressButton
{
    const float BadgeSize = 116;
    const float CountSeconds = 1;
    const int MostStars = 50;

    Element _claim = null!;
    DelayedCall? _arrival;

    public static XPRoadMainMenuButton Make(Kit kit, XPRoadController road)
    {
        var button = Make<XPRoadMainMenuButton>(kit, "XPRoad", BadgeSize, Palette.Green, road.Open);
        button._claim = kit.Badge(button, "!");
        // It called already for what waited here the last time.
        var seen = road.CachedStateOnHomeVisited.XpBalance;
        button._claim.Object.IsActive = road.CompletedSteps.Any(step =>
            step.TotalXpRequired <= seen
        );
        return button;
    }

    /// <summary>Begins with what the player saw last.</summary>
    /// <param name="isSeen">Nothing covers the button, so the rest arrives now.</param>
    public void Show(XPRoadController road, bool isSeen)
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
        _arrival?.Cancel();
        if (now <= before)
        {
            Count(now);
            Progress.SetFillFraction(share);
            SetClaimable(isClaimable);
            return;
        }
        Count(before);
        var wasFull = _claim.Object.IsActive || seen.StepIndex == road.Model.LastStep.Index;
        Progress.SetFillFraction(wasFull ? 1 : seen.StepProgress);
        if (!isSeen)
            return;
        FlyingPictures.SendBurst(
            Icons.Experience,
            Math.Min(now - before, MostStars),
            UserInterface.CanvasToWorld(Camera.CanvasSize / 2),
            Icon,
            arrival =>
            {
                if (arrival.IsFirst)
                    CountUp(before, now, share, isClaimable);
            }
        );
    }

    void CountUp(int before, int now, float share, bool isClaimable)
    {
        Feedback.Play("XP_Fillbar");
        Feedback.Vibrate(CountSeconds);
        _ = Icon.PunchScale(0.2f, CountSeconds / 2).On(TimeSource.Unscaled);
        Progress.FillTo(share, CountSeconds);
        Tweens
            .FromTo(before, now, CountSeconds, xp => Count((int)xp))
            .WithTarget(Icon)
            .On(TimeSource.Unscaled);
        _arrival = DelayedCall.After(
            CountSeconds,
            () => SetClaimable(isClaimable),
            TimeSource.Unscaled,
            owner: this
        );
    }

    void Count(int xp) => Progress.Label.Text = xp.ToString("N0", Localization.NumberFormat);

    void SetClaimable(bool isClaimable)
    {
        var isNew = isClaimable && !_claim.Object.IsActive;
        _claim.Object.IsActive = isClaimable;
        if (!isNew)
            return;
        _claim.PopIn();
        Feedback.Play("ConfettiSmall");
    }
}
