using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>
/// Panel with seven presents, of which the player can claim one per day. In a tall window, the row of presents collapses after
/// that, to leave more room for the missions.
/// </summary>
public sealed class DailyBonusSection : StackPanel
{
    const float TileSize = 116;
    const float NameHeight = 36;
    const float TitleRowHeight = 84;
    const float ClaimWidth = 280;
    const float CornerRadius = 40;

    /// <summary>Free space above and below the title row.</summary>
    const float HeaderMargin = 12;

    /// <summary>How long the claimed present stays visible with its check mark before the row collapses.</summary>
    const float SecondsBeforeCollapse = 0.8f;

    readonly CachedService<DailyBonusManager> _daily = new();
    readonly RewardView[] _tiles = new RewardView[DailyBonusManager.Days];
    readonly Label[] _names = new Label[DailyBonusManager.Days];
    readonly FontsizeSynchronizer _nameSizes;

    readonly Label _title;
    readonly Steps _claimedDaysProgress;
    readonly RaisedButton _claimButton;
    readonly Element _days;
    readonly Image _background;

    public DailyBonusSection(UiKit kit, float width)
        : base("Daily Bonus")
    {
        var style = TextStyles.On(Palette.GiftHeader, 42) with { Align = TextAlign.Start };
        _title = kit.Text("", style, 0, TitleRowHeight);
        (_title.ResizesToText, _title.FillsRemainingSpace) = (false, true);
        var titleRow = kit.Row(
                _title,
                _claimedDaysProgress = kit.Steps(_tiles.Length, Palette.Green, 44, 30),
                _claimButton = kit.Button(
                    "Collect",
                    Palette.Green,
                    Claim,
                    ClaimWidth,
                    TitleRowHeight
                )
            )
            .FollowTextDirection();
        titleRow.ResizesToChildren = (false, false);
        titleRow.SetSize(new(width - 80, TitleRowHeight));
        var days = kit.Row().FollowTextDirection();
        days.Spacing = 14;
        for (var day = 0; day < _tiles.Length; day++)
            days.Add(MakeDayTile(kit, day));
        _nameSizes = Object.Add(new FontsizeSynchronizer(_names));
        var parts = kit.Column(titleRow, _days = days);
        parts.Spacing = 18;
        var panel = kit.HorizontalPanel(width, parts);
        panel.Padding = panel.Padding with
        {
            Top = HeaderMargin,
            Bottom = HeaderMargin + ControlPictures.PanelDepth,
        };
        _background = panel.AddBackground(ControlPictures.Panel(Palette.GiftHeader, CornerRadius));
        _background.Object.SiblingIndex = 1; // in front of the white panel
        Add(panel);
    }

    public bool CollapsesAfterClaim { get; set; }

    bool IsWeekComplete =>
        _daily.Get() is { DailyClaimed: true, CurrentDayIndex: DailyBonusManager.Days - 1 };

    public void Setup()
    {
        var daily = _daily.Get();
        for (var day = 0; day < _tiles.Length; day++)
        {
            _tiles[day].SetReward(daily.GetBonus(day));
            _tiles[day].SetState(GetDayState(day));
            _names[day].Text = GetDayName(day);
        }
        _nameSizes.Refresh();
        RefreshTitleRow();
        CollapseOrExpand();
    }

    /// <summary>Makes the tile of a present, with the name of its day above it.</summary>
    Element MakeDayTile(UiKit kit, int dayIndex)
    {
        var tile = new RewardView(kit, TileSize, () => OnBonusClick(dayIndex));
        tile.Object.Name = $"Day{dayIndex + 1}";
        var name = TextStyles.Strong with { Size = 30, MinFontSize = 20, Wraps = false };
        var column = kit.Column(
            _names[dayIndex] = kit.Text("", name, TileSize, NameHeight),
            _tiles[dayIndex] = tile
        );
        column.Spacing = 0;
        return column;
    }

    /// <summary>Returns "Day 1" to "Day 6". The last day has the number of the week instead, such as "Week 3".</summary>
    string GetDayName(int dayIndex)
    {
        LocalizationParametersController.SetParameter("DAY", $"{dayIndex + 1}");
        LocalizationParametersController.SetParameter("WEEK", $"{_daily.Get().WeekIndex}");
        return LocalizationManager.GetTranslation(
            dayIndex == DailyBonusManager.Days - 1 ? "SeasonPass/week" : "SeasonPass/day"
        );
    }

    void RefreshTitleRow()
    {
        var daily = _daily.Get();
        _claimButton.Object.IsActive = !daily.DailyClaimed;
        _claimedDaysProgress.Show(daily.CurrentDayIndex + (daily.DailyClaimed ? 1 : 0));
        LocalizationParametersController.SetParameter("WEEK", $"{daily.WeekIndex}");
        _title.Text = LocalizationManager.GetTranslation(
            IsWeekComplete ? "SeasonPass/week_complete" : "SeasonPass/week_counter"
        );
    }

    void CollapseOrExpand()
    {
        var isCollapsed = CollapsesAfterClaim && _daily.Get().DailyClaimed;
        _days.Object.IsActive = !isCollapsed;
        // The title of a complete week is long, and says the same.
        _claimedDaysProgress.Object.IsActive = isCollapsed && !IsWeekComplete;
        _background.Picture = isCollapsed
            ? ControlPictures.Panel(Palette.GiftHeader, CornerRadius)
            : ControlPictures.PanelWithHeader(
                Palette.GiftHeader,
                CornerRadius,
                TitleRowHeight + 2 * HeaderMargin
            );
    }

    RewardState GetDayState(int dayIndex)
    {
        var (today, isClaimed) = (_daily.Get().CurrentDayIndex, _daily.Get().DailyClaimed);
        return dayIndex < today || (dayIndex == today && isClaimed) ? RewardState.Claimed
            : dayIndex == today ? RewardState.Claimable
            : RewardState.Closed;
    }

    void OnBonusClick(int dayIndex)
    {
        if (_daily.Get().DailyClaimed)
        {
            Feedback.Play("Tap_Locked");
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast("SeasonPass/day_completed_toast", "Come back tomorrow!");
        }
        else if (dayIndex == _daily.Get().CurrentDayIndex)
            Claim();
    }

    void Claim()
    {
        var tile = _tiles[_daily.Get().CurrentDayIndex];
        if (_daily.Get().ClaimDailyBonus(tile).Currency == Currency.None)
            return;
        tile.SetState(RewardState.Claimed, animate: true);
        RefreshTitleRow();
        DelayedCall.After(
            SecondsBeforeCollapse,
            CollapseOrExpand,
            TimeSource.Unscaled,
            owner: this
        );
    }
}
