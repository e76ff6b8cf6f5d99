using Tolva2.Tests.Core;

namespace Tolva2.Tests.Sdk;

public class RemoteConfigurationTests : GameTest
{
    [Fact]
    public void A_configuration_file_changes_only_the_settings_that_it_contains()
    {
        var first = WriteConfigurationFile(
            """{ "TentConfig": { "Poles": 5, "Sizes": [1], "Name": "Big" } }"""
        );
        var second = WriteConfigurationFile(
            """{ "TentConfig": { "Sizes": [7, 8.5], "Kind": "Cold", "Doors": [] } }"""
        );

        var tent = new ConfigurationOverrides(first, second).Create<TentConfig>();

        Assert.Equal((5, "Big", Season.Cold, true), (tent.Poles, tent.Name, tent.Kind, tent.IsDry));
        Assert.Equal([7f, 8.5f], tent.Sizes);
        Assert.Equal("[]", tent.Doors);
        Assert.Equal(3, new ConfigurationOverrides(first).Create<Unnamed>().Value);
    }

    [Theory]
    [InlineData("IsDry", "1")]
    [InlineData("IsDry", "\"yes\"")]
    [InlineData("Poles", "2.5")]
    [InlineData("Poles", "\"4\"")]
    [InlineData("Poles", "99999999999")]
    [InlineData("Poles", "null")]
    [InlineData("Poles", "0")]
    [InlineData("Height", "\"high\"")]
    [InlineData("Height", "1e99")]
    [InlineData("Height", "-0.1")]
    [InlineData("Height", "2000")]
    [InlineData("Name", "null")]
    [InlineData("Name", "\"\"")]
    [InlineData("Name", "5")]
    [InlineData("Kind", "\"Lukewarm\"")]
    [InlineData("Kind", "9")]
    [InlineData("Sizes", "3")]
    [InlineData("Sizes", "[]")]
    [InlineData("Sizes", "[1, -2]")]
    [InlineData("Sizes", "[1, 2000]")]
    [InlineData("Colours", "[]")]
    [InlineData("Plan", "\"{ \"")]
    [InlineData("Plan", "\"[1]\"")]
    [InlineData("Plan", "{ \"Width\": -1 }")]
    [InlineData("Page", "\"file:///etc/passwd\"")]
    [InlineData("Sizes", "[1, \"two\"]")]
    [InlineData("Door", "[]")]
    [InlineData("Door", "{ \"Width\": \"wide\" }")]
    [InlineData("Widow", "1")]
    public void An_invalid_value_in_a_configuration_file_is_logged_and_the_default_is_kept(
        string field,
        string value
    )
    {
        var file = WriteConfigurationFile($$"""{ "TentConfig": { "{{field}}": {{value}} } }""");

        var tent = new ConfigurationOverrides(file).Create<TentConfig>();

        Assert.Equal(Json.Serialize(new TentConfig()), Json.Serialize(tent));
        ExpectError(field);
    }

    [Theory]
    [InlineData(
        "PrizesJsonV2",
        "{ \"prizes\": [{ \"tap\": \"ge_01\", \"range\": { \"X\": 0.5 } }] }",
        true
    )]
    [InlineData("PrizesJsonV2", "{ \"Gifts\": [] }", false)]
    [InlineData(
        "PredefinedPrizesV2Json",
        "[{ \"Prizes\": [{ \"Tap\": null, \"IsRoulette\": true }] }]",
        true
    )]
    public void Match_prizes_in_a_configuration_file_replace_the_defaults_only_if_they_are_valid(
        string field,
        string value,
        bool isAccepted
    )
    {
        var file = WriteConfigurationFile(
            $$"""{ "GameplayMilestonesConfig": { "{{field}}": {{value}} } }"""
        );
        var usual = new GameplayMilestonesConfig();

        var config = new ConfigurationOverrides(file).Create<GameplayMilestonesConfig>();

        if (!isAccepted)
            ExpectError(field);
        Assert.Equal(isAccepted, Json.Serialize(usual) != Json.Serialize(config));
        Assert.All(config.ParsePrizes(), prize =>
            Assert.True(prize is { Tap: not "", Range.X: > 0 })
        );
        Assert.DoesNotContain(null, ((IEconomyFeature)config).DebugTapIds);
    }

    [Fact]
    public void An_unreadable_configuration_file_is_logged_and_all_defaults_are_kept()
    {
        var tent = new ConfigurationOverrides(
            WriteConfigurationFile("{ \"TentConfig\": ")
        ).Create<TentConfig>();

        Assert.Equal(4, tent.Poles);
        ExpectError("could not be read");
    }

    string WriteConfigurationFile(string json)
    {
        var file = Path.Combine(TestFolder, $"{Guid.NewGuid()}.json");
        File.WriteAllText(file, json);
        return file;
    }

    enum Season
    {
        Warm,
        Cold,
    }

    sealed class Door
    {
        public int Width = 1;
    }

    [SameLength(nameof(Sizes), nameof(Colours))]
    sealed class TentConfig
    {
        public bool IsDry = true;

        [Limits(1, 100)]
        public int Poles = 4;
        public float Height = 2.5f;
        public string Name = "Small";
        public Season Kind = Season.Warm;
        public List<float> Sizes = [2, 3];
        public string[] Colours = ["red", "blue"];

        [JsonText(typeof(Door))]
        public string Plan = "";

        [JsonText(typeof(Door[]), CanBeEmpty = true)]
        public string Doors = "[{}]";

        [WebAddress]
        public string Page = "";
        public Door Door = new();
    }

    sealed class Unnamed
    {
        public int Value = 3;
    }
}
