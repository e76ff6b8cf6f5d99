using Tolva2.Economy;
using Tolva2.Missions;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Wardrobe;

namespace Tolva2.Tests.Skins;

public sealed class WardrobeTests : GameTest
{
    readonly SkinController _skins = new();
    readonly AchievementManager _achievements = new();
    readonly SkinShopController _shop;

    public WardrobeTests()
    {
        FeatureManager.Configuration.WeeklyMissions.Config.IsEnabled = false;
        StartServices(
            _skins,
            new EconomyController(),
            _achievements,
            new Tolva2.Boot.TimeProvider()
        );
        _shop = ServiceController.Get<SkinShopController>();
    }

    [Fact]
    public void A_random_common_skin_costs_250_coins_and_is_kept_after_a_restart()
    {
        Assert.Null(_shop.Buy(SkinShopCategories.Common));

        CurrenciesController.SetCurrency(Currency.CO, 600);
        var first = _shop.Buy(SkinShopCategories.Common)!;
        var second = _shop.Buy(SkinShopCategories.Common)!;

        Assert.Equal(600 - 250 - 250, CurrenciesController.GetCurrency(Currency.CO));
        Assert.NotEqual(first, second);
        Assert.Null(_shop.Buy(SkinShopCategories.Common));
        Assert.Equal(second, _skins.GetCurrentSkin());
        RestartProgram();
        var later = new SkinController();
        Assert.True(later.IsSkinUnlocked(first.Id) && later.IsSkinUnlocked(second.Id));
    }

    [Fact]
    public void Epic_skins_are_no_longer_for_sale_once_the_player_has_all_of_them()
    {
        CurrenciesController.SetCurrency(Currency.GE, 10_000);
        while (_shop.Buy(SkinShopCategories.Epic) is not null) { }

        Assert.Null(_shop.GetPrice(SkinShopCategories.Epic));
        Assert.All(_shop.GetSkinModels(SkinShopCategories.Epic), skin =>
            Assert.False(skin.IsLocked)
        );
        Assert.Null(_shop.GetPrice(SkinShopCategories.Rare));
    }

    [Fact]
    public void Owning_25_percent_of_the_arena_unlocks_all_skins_that_require_25_percent_or_less()
    {
        _achievements.SetPersistentData(AchievementKeys.GameScore, 900, best: true);
        Assert.False(_skins.IsSkinUnlocked("BEE"));

        _achievements.SetPersistentData(AchievementKeys.GameScore, 2500, best: true);

        Assert.True(_skins.IsSkinUnlocked("BEE") && _skins.IsSkinUnlocked("ELEPHANT"));
        Assert.False(_skins.IsSkinUnlocked("CHEF"));
        var requirement = _achievements.GetUnlockRequirement(_skins.GetSkinById("CHEF"))!;
        Assert.Equal((25, 50), (requirement.Progress, requirement.Goal));
    }

    [Fact]
    public void A_skin_whose_achievement_is_switched_off_is_sold_instead()
    {
        _achievements.IncrementPersistentData(AchievementKeys.Revive, 1000);

        Assert.False(_skins.IsSkinUnlocked("DONUT"));
        Assert.Contains(_skins.GetSkinById("DONUT"), _shop.GetSkinModels(SkinShopCategories.Epic));
    }

    [Theory]
    [InlineData("2026-05-05T06:00", 1)] // next day
    [InlineData("2026-05-04T23:59", 0)] // same day
    [InlineData("2026-05-06T00:01", 0)] // the day after the next: one day was missed
    public void Returning_on_the_next_calendar_day_unlocks_a_skin_but_not_after_a_missed_day(
        string localTime,
        int consecutiveDays
    )
    {
        SetLocalTime("2026-05-04T20:00");
        var check = new PassiveDailyCheck();
        check.CheckDailyReward();

        SetLocalTime(localTime);
        check.CheckDailyReward();
        check.CheckDailyReward();

        Assert.Equal(consecutiveDays, _achievements.GetData(AchievementKeys.ConsecutiveDays));
        Assert.Equal(consecutiveDays == 1, _skins.IsSkinUnlocked("LADYBUG"));
    }

    [Fact]
    public void Days_played_in_a_row_are_counted_again_after_a_clock_that_was_years_ahead_is_corrected()
    {
        var check = new PassiveDailyCheck();
        foreach (var day in new[] { "2031-01-01", "2026-05-04", "2026-05-05" })
        {
            SetLocalTime(day);
            check.CheckDailyReward();
        }

        Assert.Equal(1, _achievements.GetData(AchievementKeys.ConsecutiveDays));
    }

    static void SetLocalTime(string time) =>
        Clock.SetUtc(
            DateTime
                .SpecifyKind(
                    DateTime.Parse(time, System.Globalization.CultureInfo.InvariantCulture),
                    DateTimeKind.Local
                )
                .ToUniversalTime()
        );
}
