using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Settings for the chest room: a screen with chests that the player opens with keys found in matches.</summary>
public sealed class ChestroomV2Config()
    : OptionalFeatureConfig(firstTimeAppearance: 3),
        IEconomyFeature
{
    /// <summary>
    /// Only affects the line "Key Match" in the debug menu. <see cref="KeySpawnLogicConfig"/> controls real keys.
    /// </summary>
    [Limits(-1)]
    public int KeySpawnInterval = 2;

    /// <summary>Prizes, as IDs in data/economy.json. The last one is the main prize if the player has all skins.</summary>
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

    /// <summary>Main prize if the game has heroes, as an ID in data/economy.json. Otherwise it is a skin.</summary>
    public string CharactersBestPrizeTap = "chest_common";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [.. Taps, CharactersBestPrizeTap];
}
