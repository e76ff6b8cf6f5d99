using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Boot;

public class FeatureTests : GameTest
{
    static FeatureConfiguration Features => FeatureManager.Configuration;

    [Fact]
    public void Every_default_setting_is_accepted_when_it_is_read_from_a_configuration_file()
    {
        var file = Path.Combine(TestFolder, "all.json");
        File.WriteAllText(file, Json.Serialize(Features.All.ToDictionary(Name, f => f.Settings)));

        ZandorHalvex.Configuration = new(file);
        Features.InitializeAllFeatures();

        Assert.NotEmpty(Features.All);
        Assert.Equal(
            File.ReadAllText(file),
            Json.Serialize(Features.All.ToDictionary(Name, f => f.Settings))
        );

        static string Name(Feature feature) => feature.Settings.GetType().Name;
    }

    [Fact]
    public void The_shipped_configuration_allows_offline_play_and_music()
    {
        ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile();
        Features.InitializeAllFeatures();

        Assert.False(Features.PlaneModeBlocker.IsEnabled);
        Assert.True(SettingsDataModel.Instance.IsMusicActive);
    }

    [Theory]
    [InlineData("KeySpawnLogicConfig", "GameIntervalNextKey", "-1")]
    [InlineData("LimitBotsConfig", "Opponents", "[2, 3]")]
    [InlineData("ShorterGameplayConfig", "GemCostArray", "[]")]
    [InlineData("StartingShapesConfig", "CustomPath", "\"M 0 0 L 100 0 L 12\"")]
    [InlineData("DynamicDifficultyConfig", "Json", "{ \"Looping\": [] }")]
    [InlineData("KillToWinConfig", "Crons", "[\"on Wednesdays\"]")]
    [InlineData("KilToWinConfig", "Crons", "[]")]
    public void Configuration_values_that_would_break_a_match_are_logged_and_ignored(
        string config,
        string field,
        string value
    )
    {
        var before = Json.Serialize(Features.All);
        var file = Path.Combine(TestFolder, "bad.json");
        File.WriteAllText(file, $$"""{ "{{config}}": { "{{field}}": {{value}} } }""");

        ZandorHalvex.Configuration = new(file);
        Features.InitializeAllFeatures();

        Assert.Equal(before, Json.Serialize(Features.All));
        ExpectError(config);
    }

    [Theory]
    [InlineData(true, 2, false)]
    [InlineData(true, 3, true)]
    [InlineData(false, 3, false)]
    public void A_feature_stays_disabled_until_the_player_has_started_the_configured_number_of_matches(
        bool isOn,
        int matches,
        bool isEnabled
    )
    {
        FeatureManager.Initialize(() => matches);
        Features.Haptics.Initialize(new HapticConfig { IsEnabled = isOn, FirstTimeAppearance = 3 });

        Assert.Equal(isEnabled, Features.Haptics.IsEnabled);
    }
}
