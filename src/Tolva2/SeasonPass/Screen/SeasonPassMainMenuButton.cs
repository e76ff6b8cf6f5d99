using Tolva2.Screens;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>Home screen button that opens the season. It shows the season's name, the next milestone and the time left.</summary>
public sealed class SeasonPassMainMenuButton : ProgressBarButton
{
    const float SnailSize = 130;
    const float TimeHeight = 54;
    const float MilestoneSize = 46;

    /// <summary>Free space between the progress bar and the number of the next milestone.</summary>
    const float MilestoneDistance = 4;

    readonly TimerView _time;
    readonly NavBarNotificationView _badge;
    readonly Label _milestoneNumber;

    public SeasonPassMainMenuButton(UiKit kit, Action onClick)
        : base(
            kit,
            "SeasonPass",
            "SeasonPass/season",
            SnailSize,
            Palette.Gold,
            onClick,
            elementBelow: MakeTimeLabel(kit)
        )
    {
        _time = Object.GetInChildren<TimerView>(includeInactive: true)!;
        var gauge = new Element("Gauge");
        gauge.SetSize(Progress.Size);
        Add(gauge.At(Bottom, y: Progress.AnchoredPosition.Y));
        Progress.Width -= MilestoneSize + MilestoneDistance;
        gauge.Add(Progress.At(new(0, 0.5f)));
        var milestone = kit.Icon(ControlPictures.Pill(Palette.Ink, MilestoneSize), MilestoneSize);
        gauge.Add(milestone.At(new(1, 0.5f)));
        milestone.Add(
            _milestoneNumber = kit.PlainText(
                "",
                TextStyles.Numbers with
                {
                    Size = 26,
                },
                MilestoneSize - 12
            )
        );
        Add(_badge = new NavBarNotificationView(kit));
        _badge.AnchoredPosition = UiKit.BadgeOffset;
    }

    /// <summary>Updates the season, the player's progress and the badge on the button.</summary>
    /// <param name="claimableCount">How many rewards the player can claim. The badge shows this number.</param>
    public void Show(SeasonPassManager pass, int claimableCount)
    {
        Icon.Picture = SeasonViewConfig.ViewConfigForSeason(pass.Season).SnailPicture;
        Title.Text = SeasonPassScreenHeader.GetSeasonName(pass.Season);
        Colour = claimableCount > 0 ? Palette.Green : Palette.Quiet;
        Progress.SetFillFraction(pass.NextMilestoneFraction);
        Progress.Label.Text = $"{pass.CurrencyCount}/{pass.NextMilestoneGoal}";
        _milestoneNumber.Text = $"{pass.NextMilestone}";
        _time.Initialize(pass.CurrentSeasonEnd, pulse: false, setTextOnExpiration: true);
        _badge.SetCount(claimableCount, max: 100);
        _badge.Set(claimableCount > 0, NotificationIconType.Default);
    }

    static Image MakeTimeLabel(UiKit kit)
    {
        var pill = kit.Icon(ControlPictures.Pill(Palette.Ink, TimeHeight), TimeHeight);
        pill.SetSize(new(ButtonWidth, TimeHeight));
        var text = kit.PlainText("", TextStyles.Numbers with { Size = 28 }, ButtonWidth - 40);
        text.Object.Add(new TimerView());
        pill.Add(text);
        return pill;
    }
}
