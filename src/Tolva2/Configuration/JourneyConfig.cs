namespace Tolva2.Configuration;

/// <summary>A campaign over the countries, in place of the map.</summary>
[SameLength(nameof(CountryCompletionTaps), nameof(CountryCompletionGoals))]
[SameLength(nameof(EnemyCountryPoints), nameof(AttackIntervalMinutesPoints))]
public sealed class JourneyConfig() : OptionalFeatureConfig(isEnabled: false), IEconomyFeature
{
    /// <summary>A conquest leads into the next match.</summary>
    public bool TransitionToGame = true;

    public bool TapRequired = false;

    /// <summary>The reward of each goal below.</summary>
    public string[] CountryCompletionTaps =
    [
        "chest_01",
        "chest_02",
        "chest_02",
        "chest_02",
        "chest_03",
    ];

    /// <summary>Countries owned.</summary>
    [Ascending, Limits(1)]
    public int[] CountryCompletionGoals = [3, 10, 25, 75, 148];

    /// <summary>Country codes; replaces the order that the game knows.</summary>
    [JsonText(typeof(string[]))]
    public string CountryOrderJson = "";

    /// <summary>Each has a name and a face of its own.</summary>
    [Limits(1, 40)]
    public int InitialEnemyCount = 9;
    public int InitialEnemyCountryCount = 44;

    /// <summary>With so many countries, enemies wait as long as below; in between, the times glide.</summary>
    [Ascending]
    public float[] EnemyCountryPoints = [6, 60, 140];

    [Limits(1)]
    public float[] AttackIntervalMinutesPoints = [60, 1800, 2200];

    [Limits(0, 100)]
    public int EnemySpawnCountryDistribution = 40;

    [Limits(0, 100)]
    public int EnemyGetCountryChance = 50;

    IEnumerable<string> IEconomyFeature.DebugTapIds => CountryCompletionTaps;
}
