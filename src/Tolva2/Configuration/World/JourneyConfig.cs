namespace Tolva2.Configuration;

/// <summary>Settings for the journey, in which the player conquers countries in a fixed order. It replaces the map.</summary>
[SameLength(nameof(CountryCompletionTaps), nameof(CountryCompletionGoals))]
[SameLength(nameof(EnemyCountryPoints), nameof(AttackIntervalMinutesPoints))]
public sealed class JourneyConfig() : OptionalFeatureConfig(isEnabled: false), IEconomyFeature
{
    /// <summary>Whether the next match starts directly after a conquest, without the home screen in between.</summary>
    public bool TransitionToGame = true;

    /// <summary>Whether the player has to click after a conquest before the next match starts.</summary>
    public bool TapRequired = false;

    /// <summary>Reward for each of the <see cref="CountryCompletionGoals"/>, as an ID in data/economy.json.</summary>
    public string[] CountryCompletionTaps =
    [
        "chest_01",
        "chest_02",
        "chest_02",
        "chest_02",
        "chest_03",
    ];

    /// <summary>How many countries the player must own for each of the rewards.</summary>
    [Ascending, Limits(1)]
    public int[] CountryCompletionGoals = [3, 10, 25, 75, 148];

    /// <summary>JSON list of country codes that replaces data/country-order.json, or an empty string.</summary>
    [JsonText(typeof(string[]))]
    public string CountryOrderJson = "";

    /// <summary>How many opponents there are. Each one needs a name and a profile picture of its own.</summary>
    [Limits(1, 40)]
    public int InitialEnemyCount = 9;
    public int InitialEnemyCountryCount = 44;

    /// <summary>
    /// For each of these numbers of countries that opponents own, <see cref="AttackIntervalMinutesPoints"/> has an entry.
    /// Opponents never own fewer countries than the first number, or more than the last.
    /// </summary>
    [Ascending]
    public float[] EnemyCountryPoints = [6, 60, 140];

    /// <summary>
    /// Minutes between two attacks for each entry of <see cref="EnemyCountryPoints"/>. For numbers of countries between two
    /// entries, the time is interpolated.
    /// </summary>
    [Limits(1)]
    public float[] AttackIntervalMinutesPoints = [60, 1800, 2200];

    /// <summary>How many of the remaining countries each opponent gets at the beginning, in percent.</summary>
    [Limits(0, 100)]
    public int EnemySpawnCountryDistribution = 40;

    /// <summary>Chance of each opponent in turn to get a country that the player loses, in percent.</summary>
    [Limits(0, 100)]
    public int EnemyGetCountryChance = 50;

    IEnumerable<string> IEconomyFeature.DebugTapIds => CountryCompletionTaps;
}
