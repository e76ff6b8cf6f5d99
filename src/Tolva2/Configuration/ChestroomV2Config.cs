using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>A room full of chests that opens with keys.</summary>
public sealed class ChestroomV2Config()
    : OptionalFeatureConfig(firstTimeAppearance: 3),
        IEconomyFeature
{
    /// <summary>Matches from one key to the next; 0 for none, and -1 for one in each match.</summary>
    [Limits(-1)]
    public int KeySpawnInterval = 2;

    /// <summary>One for each chest but the best. Who has every skin finds the last one there.</summary>
    [MinLength(1)]
    public string[] Taps =
    [
        "co_03",
        "co_03",
        "co_03",
        "co_04",
        "co_04",
        "co_07",
        "ge_01",
        "ge_03",
        "ge_30",
    ];

    /// <summary>The best prize once characters have powers.</summary>
    public string CharactersBestPrizeTap = "chest_common";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [.. Taps, CharactersBestPrizeTap];
}
