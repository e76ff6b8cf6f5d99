using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Screens;
using Tolva2.Tests.Screens;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.World;

/// <summary>Tests for what happens between the end of a match and the home screen. The matches are not played.</summary>
public sealed class CountryProgressTests : FullGameTest
{
    const int MaxAnimationFrames = 60 * 8;

    static WorldDataModel Data => WorldDataModel.Instance;

    [Theory]
    [InlineData(40, 0, 41)]
    [InlineData(40, 34, 74)]
    [InlineData(0, 99, 99)]
    public void Each_match_adds_its_land_percentage_to_the_country_progress_but_at_least_1_percent(
        int progressBefore,
        int landPercent,
        int progressAfter
    )
    {
        Data.CurrentCountryProgressInt = progressBefore;

        EventBus.FireCoreMatchFinished(landPercent);

        Assert.Equal(
            ("us", progressAfter),
            (Data.CurrentCountryCode, Data.CurrentCountryProgressInt)
        );
        Assert.IsType<LevelEndScreenView>(Ui!.CurrentScreen);
        RunFrames(MaxAnimationFrames);
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
    }

    [Fact]
    public void Country_progress_beyond_100_percent_is_paid_to_the_player_in_coins()
    {
        Data.CurrentCountryProgressInt = 95;

        EventBus.FireCoreMatchFinished(15);

        var world = ServiceController.Get<WorldSimulationController>();
        Assert.Equal("us", Assert.Single(world.LocalPlayer.Countries).Code);
        var surplus = 10 * ServiceController.Get<EconomyController>().GetTap("co_01").Quantity;
        Assert.Equal(surplus, CurrenciesController.GetCurrency(Currency.CO));
        RunFrames(MaxAnimationFrames);
        Tap("Collect");
        RunFrames(MaxAnimationFrames);

        Assert.IsType<WorldScreenView>(Ui!.CurrentScreen);
        Assert.Equal(surplus, CurrenciesController.GetCurrency(Currency.CO));
    }

    [Fact]
    public void A_player_who_owns_the_whole_world_returns_straight_to_the_home_screen_after_a_match()
    {
        Data.IsInWorldCompletedMode = true;
        var world = ServiceController.Get<WorldSimulationController>();
        world.StateModel.AttackPools.Clear();
        foreach (var country in WorldAssets.Countries)
            world.SetCountryOwner(country, world.LocalPlayer);

        EventBus.FireCoreMatchFinished(50);

        Assert.True(Data.IsInWorldCompletedMode);
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
    }

    [Fact]
    public void The_home_screen_still_opens_if_the_screen_after_a_match_fails_with_an_error()
    {
        Ui!.GetScreenSync<LevelEndScreenView>()!.Prizes = null!;

        EventBus.FireCoreMatchFinished(34);
        RunFrames(MaxAnimationFrames);

        ExpectError("cannot be shown");
        Assert.Equal(34, Data.CurrentCountryProgressInt);
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
    }

    [Fact]
    public void The_world_map_still_opens_if_the_prize_animation_after_a_match_fails_with_an_error()
    {
        Data.CurrentCountryProgressInt = 95;
        EventBus.FireCoreMatchFinished(15);
        RunFrames(MaxAnimationFrames);

        Ui!.GetScreenSync<LevelEndScreenView>()!.Prizes = null!;
        Tap("Collect");
        RunFrames(MaxAnimationFrames);

        ExpectError("cannot be shown");
        Assert.IsType<WorldScreenView>(Ui!.CurrentScreen);
    }
}
