using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Sdk;

namespace Tolva2.SeasonPass;

/// <summary>
/// Gives the player a present on each day on which they play, in cycles of seven presents. After missed days, the cycle continues
/// with the next present. A new season does not restart it.
/// </summary>
public sealed class DailyBonusManager : IService
{
    public const int Days = 7;

    const string DateKey = "sp_db_date";
    const string DayKey = "sp_db_index";
    const string WeekKey = "sp_db_week";

    readonly CachedService<ITimeController> _time = new();

    public event Action? OnDailyClaimed;

    public bool DailyClaimed =>
        HasEverClaimedBonus && LastBonusClaimDate == _time.Get().LocalNow.Date;

    /// <summary>Index of today's present in the cycle, from 0 to 6, whether or not the player has claimed it.</summary>
    public int CurrentDayIndex =>
        HasEverClaimedBonus ? (TolvaStorage.GetInt(DayKey) + (DailyClaimed ? 0 : 1)) % Days : 0;

    /// <summary>Number of the current cycle of seven presents, starting at 1.</summary>
    public int WeekIndex
    {
        get
        {
            var hasNewWeekBegun = CurrentDayIndex < TolvaStorage.GetInt(DayKey);
            return TolvaStorage.GetInt(WeekKey, 1) + (hasNewWeekBegun ? 1 : 0);
        }
    }

    static bool HasEverClaimedBonus => TolvaStorage.HasKey(DateKey);

    static DateTime LastBonusClaimDate => TolvaStorage.GetDate(DateKey).Date;

    static SeasonPassConfig Config => FeatureManager.Configuration.SeasonPass.Config;

    public CurrencyAmount GetBonus(int dayIndex) =>
        ChestsAdapter.ResolvePrize(Config.DailyBonus[dayIndex]);

    /// <summary>Gives the player today's present and returns it. Returns an empty amount if it was already claimed.</summary>
    public CurrencyAmount ClaimDailyBonus(Element flightSource)
    {
        if (DailyClaimed)
            return default;
        var (day, week) = (CurrentDayIndex, WeekIndex);
        TolvaStorage.SetInt(DayKey, day);
        TolvaStorage.SetInt(WeekKey, week);
        TolvaStorage.SetDate(DateKey, _time.Get().LocalNow);
        var bonus = GetBonus(day);
        SeasonPrizeGranter.GrantPrize(bonus, Placement.season_pass_daily_bonus, flightSource);
        TrackingHelper.TrackDailyBonusClaimed(day + Days * (week - 1) + 1);
        Safely.Raise(OnDailyClaimed);
        return bonus;
    }
}
