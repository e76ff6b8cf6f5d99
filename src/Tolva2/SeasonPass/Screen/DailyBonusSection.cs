using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.SeasonPass;

/// <summary>Seven presents, of which one can be taken each day.</summary>
public sealed class DailyBonusSection : Stack
{
    const float TileSize = 122;
    const float NameHeight = 38;
    const float GlideSecondsOfParts = 0.2f;

    readonly CachedService<DailyBonusManager> _daily = new();
    readonly RewardView[] _tiles = new RewardView[DailyBonusManager.Days];
    readonly Label[] _names = new Label[DailyBonusManager.Days];

    Label _title = null!;
    PressButton _claim = null!;

    public static DailyBonusSection Make(Kit kit, float width)
    {
        var section = New<DailyBonusSection>("Daily Bonus");
        section.GlideSeconds = GlideSecondsOfParts;
        var days = kit.Row().InReadingOrder();
        days.Spacing = 10;
        for (var day = 0; day < section._tiles.Length; day++)
            days.Add(section.MakeDay(kit, day));
        section._claim = kit.Button("Collect", Palette.Gain, section.Claim, 420, 110);
        var panel = kit.Panel(
            width,
            kit.Column(
                section._title = kit.Text("", Lettering.Strong with { Size = 38 }, width - 80, 54),
                days,
                section._claim
            )
        );
        section.Add(panel);
        return section;
    }

    public void Setup()
    {
        var daily = _daily.Get();
        ShowTitle();
        _claim.Object.IsActive = !daily.DailyClaimed;
        for (var day = 0; day < _tiles.Length; day++)
        {
            _tiles[day].SetReward(daily.GetBonus(day));
            _tiles[day].SetState(StateOf(day));
            _names[day].Text = NameOf(day);
        }
    }

    /// <summary>The present, and its day above it.</summary>
    Element MakeDay(Kit kit, int day)
    {
        var tile = RewardView.Make(kit, TileSize, () => Press(day));
        tile.Object.Name = $"Day {day + 1}";
        var name = Lettering.Strong with { Size = 30, SmallestSize = 16, Wraps = false };
        var column = kit.Column(
            _names[day] = kit.Text("", name, TileSize, NameHeight),
            _tiles[day] = tile
        );
        column.Spacing = 0;
        return column;
    }

    /// <summary>The last day completes the week, and bears its number.</summary>
    string NameOf(int day)
    {
        LocalizationParametersController.SetParameter("DAY", $"{day + 1}");
        LocalizationParametersController.SetParameter("WEEK", $"{_daily.Get().WeekIndex}");
        return LocalizationManager.GetTranslation(
            day == DailyBonusManager.Days - 1 ? "SeasonPass/week" : "SeasonPass/day"
        );
    }

    void ShowTitle()
    {
        var daily = _daily.Get();
        var isComplete =
            daily is { DailyClaimed: true, CurrentDayIndex: DailyBonusManager.Days - 1 };
        LocalizationParametersController.SetParameter("WEEK", $"{daily.WeekIndex}");
        _title.Text = LocalizationManager.GetTranslation(
            isComplete ? "SeasonPass/week_complete" : "SeasonPass/week_counter"
        );
    }

    RewardState StateOf(int day)
    {
        var (today, isClaimed) = (_daily.Get().CurrentDayIndex, _daily.Get().DailyClaimed);
        return day < today || (day == today && isClaimed) ? RewardState.Taken
            : day == today ? RewardState.Ready
            : RewardState.Closed;
    }

    void Press(int day)
    {
        if (_daily.Get().DailyClaimed)
        {
            Feedback.Play("Tap_Locked");
            ServiceController
                .TryGet<ToastController>()
                ?.ShowLocalizedToast("SeasonPass/day_completed_toast", "Come back tomorrow!");
        }
        else if (day == _daily.Get().CurrentDayIndex)
            Claim();
    }

    void Claim()
    {
        var tile = _tiles[_daily.Get().CurrentDayIndex];
        if (_daily.Get().ClaimDailyBonus(tile).Currency == Currency.None)
            return;
        tile.SetState(RewardState.Taken, animate: true);
        ShowTitle();
        _claim.Object.IsActive = false;
    }
}
