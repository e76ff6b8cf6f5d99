using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Panel with seven presents, of which the player can claim one per day.</summary>
public sealed class DailyBonusSection : StackPanel
{
    const float TileSize = 116;
    const float TitleRowHeight = 84;

    static readonly TextStyle DayStyle = TextStyles.On(Palette.GiftHeader, 30) with
    {
        Wraps = false,
    };

    readonly CachedService<DailyBonusManager> _daily = new();
    readonly RewardView[] _tiles = new RewardView[DailyBonusManager.Days];
    readonly Label[] _names = new Label[DailyBonusManager.Days];

    readonly Label _title;
    readonly RaisedButton _claimButton;

    public DailyBonusSection(UiKit kit, float width)
        : base("Daily Bonus")
    {
        this.AddBackground(ControlPictures.Panel(Palette.GiftHeader, TitleRowHeight / 2));
        (Spacing, Padding) = (12, new(40, 12, 40, 12 + ControlPictures.PanelDepth));
        var style = TextStyles.On(Palette.GiftHeader, 42) with { Align = TextAlign.Start };
        _title = kit.Text("", style, TileSize, TitleRowHeight);
        _title.FillsRemainingSpace = true;
        var titleRow = kit.Row(
                _title,
                _claimButton = kit.Button("Collect", Palette.Green, Claim, 280, TitleRowHeight)
            )
            .FollowTextDirection();
        titleRow.ResizesToChildren = (false, false);
        titleRow.SetSize(new(width - Padding.Left - Padding.Right, TitleRowHeight));
        Add(titleRow);
        var days = kit.Row().FollowTextDirection();
        days.Spacing = 14;
        for (var day = 0; day < _tiles.Length; day++)
            days.Add(MakeDayTile(kit, day));
        Add(days);
    }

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
        RefreshTitleRow();
    }

    /// <summary>Makes the tile of a present, with the name of its day above it.</summary>
    StackPanel MakeDayTile(UiKit kit, int dayIndex)
    {
        var tile = new RewardView(kit, TileSize, () => OnBonusClick(dayIndex));
        tile.Object.Name = $"Day{dayIndex + 1}";
        var column = kit.Column(
            _names[dayIndex] = kit.Text("", DayStyle, TileSize),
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
        _claimButton.Object.IsActive = !_daily.Get().DailyClaimed;
        LocalizationParametersController.SetParameter("WEEK", $"{_daily.Get().WeekIndex}");
        _title.Text = LocalizationManager.GetTranslation(
            IsWeekComplete ? "SeasonPass/week_complete" : "SeasonPass/week_counter"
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
    }
}
