using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Match;

public sealed class DifficultyTests : FullGameTest
{
    const int Unlimited = int.MaxValue;

    static DynamicDifficultyController Difficulty =>
        ServiceController.Get<DynamicDifficultyController>();

    [Theory]
    [InlineData(2, Unlimited, 3, 3)] // last tier for beginners
    [InlineData(3, Unlimited, 10, 4)]
    [InlineData(4, Unlimited, 12, 5)]
    [InlineData(5, Unlimited, 15, 5)] // first repeated tier, with a larger arena
    [InlineData(8, Unlimited, 27, 7)]
    [InlineData(7, 6, 22.5f, 6)]
    [InlineData(99, 6, 22.5f, 6)] // once the bots reach their maximum, the arena stops growing too
    public void After_the_last_difficulty_tier_the_tiers_repeat_with_larger_arenas_and_more_bots(
        int conqueredCountries,
        int maxBots,
        float size,
        float bots
    )
    {
        var settings = new DynamicDifficultySettingsModel
        {
            Onboarding = [Tier(1, 1), Tier(2, 2), Tier(3, 3)],
            Looping = [Tier(10, 4), Tier(12, 5)],
            MapSizeLoopMultiplier = 1.5f,
            MaxBotsLoopAddend = 1,
            MaxBotsUpperLimit = maxBots,
        };

        Assert.Equal(Tier(size, bots), settings.GetTier(conqueredCountries));

        static DynamicDifficultyTierModel Tier(float size, float bots) =>
            new() { MapSize = size, MaxBots = bots };
    }

    [Fact]
    public void Conquering_countries_brings_larger_arenas_with_more_bots()
    {
        var config = FeatureManager.Configuration.DynamicLevels.Config;
        (config.IsEnabled, config.PowerupCountryFirstTimeAppearance) = (true, 2);
        Difficulty.OnServiceInitialize();
        ServiceController.Get<CountryShapesController>().RebuildCountryShape(force: true);
        var (area, bots) = (Arena.SurfaceArea, Bots.MaxBotsCount);
        Assert.False(Difficulty.IsPowerupsUnlocked);

        ServiceController.Get<WorldJourneyAdapter>().TotalCountriesConqueredCount = 1;
        ServiceController
            .Get<TolvaDebugger>()
            .BuildPage("Dynamic Difficulty")!
            .Find("Increment Country Level")!
            .TrySimulateInput(null);

        Assert.True(Arena.SurfaceArea > 1.5f * area);
        Assert.Equal(bots + 2, Bots.MaxBotsCount);
        Assert.True(Difficulty.IsPowerupsUnlocked);
    }

    [Fact]
    public void The_loaded_arena_keeps_its_size_when_dynamic_difficulty_is_switched_on()
    {
        var (area, scale) = (Arena.SurfaceArea, Size.GetScaleFactor());

        FeatureManager.Configuration.DynamicLevels.Config.IsEnabled = true;
        Difficulty.OnServiceInitialize();

        Assert.NotEqual(scale, Size.GetScaleFactor());
        Assert.Equal(area, Arena.SurfaceArea);
    }

    [Theory]
    [InlineData(25, 0.4f, 4)]
    [InlineData(75, 0.6f, 2)]
    [InlineData(100, 0.7f, 1)]
    public void New_bots_appear_more_often_the_more_land_the_player_owns(
        float landPercent,
        float spawnRate,
        float spawnInterval
    )
    {
        var config = new BotSpawnPerProgressConfig();

        Assert.Equal(spawnRate, config.GetBotSpawnRate(landPercent), 0.001f);
        Assert.Equal(spawnInterval, config.GetBotSpawnInterval(landPercent), 0.001f);
    }

    static PlaygroundView Arena => ServiceController.Get<PlaygroundView>();

    static AbstractLevelSizeController Size => ServiceController.Get<AbstractLevelSizeController>();

    static AbstractBotsController Bots => ServiceController.Get<AbstractBotsController>();
}
