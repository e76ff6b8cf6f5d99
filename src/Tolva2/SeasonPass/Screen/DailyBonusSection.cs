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
    const float GlideSecondsOfParts = 0.2f;

    readonly CachedService<DailyBonusManager> _daily = new();
    readonly RewardView[] _tiles = new RewardView[DailyBonusManager.Days];

    Label _title = null!;
    PressButton _claim = null!;

    public static DailyBonusSection Make(Kit kit, float width)
    {
        var section = New<DailyBonusSection>("Daily Bonus");
        section.GlideSeconds = GlideSecondsOfParts;
        var days = kit.Row().InReadingOrder();
        days.Spacing = 10;
        for (var day = 0; day < section._tiles.Length; day++)
            days.Add(section.MakeTile(kit, day));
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
        LocalizationParametersController.SetParameter("WEEK", $"{daily.WeekIndex}");
        _title.Text = LocalizationManager.GetTranslation("SeasonPass/week_counter");
        _claim.Object.IsActive = !daily.DailyClaimed;
        for (var day = 0; day < _tiles.Length; day++)
        {
            _tiles[day].SetReward(daily.GetBonus(day));
            _tiles[day].SetState(StateOf(day));
        }
    }

    RewardView MakeTile(Kit kit, int day)
    {
        var tile = RewardView.Make(kit, TileSize, () => Press(day));
        tile.Object.Name = $"Day {day + 1}";
        return _tiles[day] = tile;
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
        _claim.Object.IsActive = false;
    }
}
