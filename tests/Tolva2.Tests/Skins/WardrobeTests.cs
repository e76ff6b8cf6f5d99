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
    public void A_surprise_is_paid_once_and_kept()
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
    public void Nothing_is_sold_when_all_are_there()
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
    public void One_deed_earns_all_that_it_is_enough_for()
    {
        _achievements.SetPersistentData(AchievementKeys.GameScore, 900, best: true);
        Assert.False(_skins.IsSkinUnlocked("BEE"));

        _achievements.SetPersistentData(AchievementKeys.GameScore, 2500, best: true);

        Assert.True(_skins.IsSkinUnlocked("BEE") && _skins.IsSkinUnlocked("ELEPHANT"));
        Assert.False(_skins.IsSkinUnlocked("CHEF"));
        var deed = _achievements.GetUnlockRequirement(_skins.GetSkinById("CHEF"))!;
        Assert.Equal((25, 50), (deed.Progress, deed.Goal));
    }

    [Fact]
    public void A_deed_that_is_switched_off_makes_its_skin_one_for_sale()
    {
        _achievements.IncrementPersistentData(AchievementKeys.Revive, 1000);

        Assert.False(_skins.IsSkinUnlocked("DONUT"));
        Assert.Contains(_skins.GetSkinById("DONUT"), _shop.GetSkinModels(SkinShopCategories.Epic));
    }

    [Theory]
    [InlineData("2026-05-05T06:00", 1)] // the next day
    [InlineData("2026-05-04T23:59", 0)] // the same one
    [InlineData("2026-05-06T00:01", 0)] // a day was missed
    public void Coming_back(string localTime, int days)
    {
        SetLocalTime("2026-05-04T20:00");
        var check = new PassiveDailyCheck();
        check.CheckDailyReward();

        SetLocalTime(localTime);
        check.CheckDailyReward();
        check.CheckDailyReward();

        Assert.Equal(days, _achievements.GetData(AchievementKeys.ConsecutiveDays));
        Assert.Equal(days == 1, _skins.IsSkinUnlocked("LADYBUG"));
    }

    [Fact]
    public void Days_in_a_row_count_again_after_a_clock_that_ran_ahead()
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
