using System.Globalization;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.XPRoad;

/// <summary>The way from the home screen to the road. What was earned since the last visit flies in and is counted.</summary>
public sealed class XPRoadMainMenuButton : PressButton
{
    const float ButtonWidth = 176;
    const float BodyHeight = 150;
    const float BadgeSize = 116;
    const float BarHeight = 50;
    const float CountSeconds = 1;
    const int MostStars = 50;

    Image _badge = null!;
    Bar _bar = null!;
    Element _claim = null!;
    Call? _arrival;

    protected override Picture Look => Surface.Button(Colour, BodyHeight, IsPressed);

    public static XPRoadMainMenuButton Make(Kit kit, Action click)
    {
        var size = new Vector2(ButtonWidth, BodyHeight + BarHeight / 2);
        var button = Make<XPRoadMainMenuButton>("XPRoad", size, Palette.You, click);
        button.Body.Stretch(new(0, 0, 0, BarHeight / 2));
        button.Face.Padding = new(0, 0, 0, BarHeight);
        button.With(button._badge = kit.Icon(Icons.Experience, BadgeSize));
        button.Add(button._bar = kit.Bar("Experience", Palette.Gain, ButtonWidth + 8, BarHeight));
        button._bar.At(Bottom);
        button._claim = kit.Badge(button, "!");
        return button;
    }

    /// <summary>Begins with what the player saw last, and lets the rest arrive.</summary>
    public void Show(XPRoadController road)
    {
        var seen = road.CachedStateOnHomeVisited;
        // A new rank is seen on the road first.
        var rank = road.Model.GetRankModel(road.CachedStateOnXPRoadVisited.RankId)!;
        var isClaimable = road.CompletedSteps.Count > 0;
        var (before, now) = (seen.XpBalance, road.CurrentXpBalance);
        var share = isClaimable ? 1 : road.CurrentStepProgress;
        _badge.Picture = rank.Icon;
        _arrival?.Cancel();
        if (now <= before)
        {
            Count(now);
            _bar.SetShare(share);
            SetClaimable(isClaimable);
            return;
        }
        Count(before);
        _bar.SetShare(seen.StepProgress);
        Flights.Burst(
            Icons.Experience,
            Math.Min(now - before, MostStars),
            Interface.ToWorld(Camera.Canvas / 2),
            _badge,
            arrival =>
            {
                if (arrival.IsFirst)
                    CountUp(before, now, share, isClaimable);
            }
        );
    }

    /// <summary>The picture has its size already.</summary>
    protected override void Arrange() { }

    void CountUp(int before, int now, float share, bool isClaimable)
    {
        Feedback.Play("XP_Fillbar");
        _ = _badge.Punch(0.2f, CountSeconds / 2).On(Pace.Unscaled);
        _bar.FillTo(share, CountSeconds);
        Tweens
            .Number(before, now, CountSeconds, xp => Count((int)xp))
            .WithTarget(_badge)
            .On(Pace.Unscaled);
        _arrival = Call.After(
            CountSeconds,
            () => SetClaimable(isClaimable),
            Pace.Unscaled,
            owner: this
        );
    }

    void Count(int xp) => _bar.Label.Text = xp.ToString("N0", Texts.Numbers);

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
