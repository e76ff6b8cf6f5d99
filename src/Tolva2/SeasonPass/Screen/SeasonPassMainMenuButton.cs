using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Home screen button that opens the season. It shows the season's name, the next milestone and the time left.</summary>
public sealed class SeasonPassMainMenuButton : ProgressBarButton
{
    readonly TimerView _time;
    readonly NavBarNotificationView _badge;

    /// <summary>Number of the next milestone, on the picture of a shell.</summary>
    readonly Label _milestoneNumber;

    public SeasonPassMainMenuButton(UiKit kit, Action onClick)
        : base(
            kit,
            "SeasonPass",
            "SeasonPass/season",
            iconSize: 130,
            Palette.Gold,
            onClick,
            lastLine: MakeTimeLabel(kit)
        )
    {
        _time = Object.GetInChildren<TimerView>(includeInactive: true)!;
        Icon.Add(_milestoneNumber = kit.PlainText("", TextStyles.Headline with { Size = 56 }));
        Add(_badge = new NavBarNotificationView(kit));
        _badge.AnchoredPosition = UiKit.BadgeOffset;
    }

    /// <summary>Updates the season, the player's progress and the badge on the button.</summary>
    /// <param name="claimableCount">How many rewards the player can claim. The badge shows this number.</param>
    public void Show(SeasonPassManager pass, int claimableCount)
    {
        Icon.Picture = SeasonViewConfig.ViewConfigForSeason(pass.Season).CurrencyIcon;
        Title.Text = SeasonPassScreenHeader.GetSeasonName(pass.Season);
        Colour = claimableCount > 0 ? Palette.Green : Palette.Amber;
        Progress.SetFillFraction(pass.NextMilestoneFraction);
        Progress.Label.Text = $"{pass.CurrencyCount}/{pass.NextMilestoneGoal}";
        _milestoneNumber.Text = $"{pass.NextMilestone}";
        _time.Initialize(pass.CurrentSeasonEnd, pulse: false, setTextOnExpiration: true);
        _badge.SetCount(claimableCount, max: 100);
        _badge.Set(claimableCount > 0, NotificationIconType.Default);
    }

    static Label MakeTimeLabel(UiKit kit)
    {
        var label = kit.PlainText("", TextStyles.Numbers with { Size = 26 }, TextWidth);
        label.Object.Add(new TimerView());
        return label;
    }
}
