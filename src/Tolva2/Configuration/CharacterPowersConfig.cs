using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

/// <summary>Characters with powers: how they charge, and what their cards and chests cost.</summary>
public sealed class CharacterPowersConfig()
    : OptionalFeatureConfig(isEnabled: false),
        IEconomyFeature
{
    const int RarityCount = 4;

    /// <summary>The charger of the player: 0 by time.</summary>
    public int PowersChargerType = 0;

    /// <summary>The trigger of the player: 1 by a double tap.</summary>
    public int PowersTriggerType = 1;

    /// <summary>How much of the first chest is shown: 0 all of it, 4 nothing.</summary>
    public int FtueChestSequenceType = 0;

    /// <summary>Replaces the characters that the game knows, as the next two replace powers and chests.</summary>
    [JsonText(typeof(JObject))]
    public string CharactersConfigJson = "";

    [JsonText(typeof(JObject))]
    public string PowersConfigJson = "";

    [JsonText(typeof(JObject))]
    public string ChestsConfigJson = "";
    public int FreeDealsCooldownInMinutes = 24 * 60;

    /// <summary>What comes in the place of free cards, and what comes for a break.</summary>
    [MinLength(2)]
    public string[] FreeDealsTaps = ["co_03", "co_07"];
    public int FreeDealCardAmount = 1;

    /// <summary>By rarity, from common to legendary, like the next three.</summary>
    [Length(RarityCount, RarityCount)]
    public int[] FreeCardsRarityRates = [85, 15, 0, 0];

    [Length(RarityCount, RarityCount)]
    public int[] PaidCardOffersAmount = [100, 75, 55, 25];

    [Length(RarityCount, RarityCount)]
    public string[] PaidCardOffersSinks = ["ge_07", "ge_08", "ge_34", "ge_32"];

    [Length(RarityCount, RarityCount)]
    public string[] ChestBuySinks = ["ge_06", "ge_09", "ge_35", "ge_36"];

    /// <summary>So many times as fast after a break.</summary>
    public float BreaktimeMultiplier = 2;
    public bool ShowAreaOfEffect = true;
    public bool DisableClassicChallenges = false;
    public int MaxPowerOrbs = 7;
    public int MinPowerOrbDistance = 10;

    [Limits(1)]
    public int NumOrbsForCharge = 3;
    public bool OrbsSpawnInZones = false;

    /// <summary>Seconds to charge any character; 0 leaves it to the character.</summary>
    public float RequiredTimeOverride = 0;
    public bool ClassicAutoEquip = false;
    public bool CharAutoEquip = false;

    IEnumerable<string> IEconomyFeature.DebugTapIds => FreeDealsTaps;

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [.. PaidCardOffersSinks, .. ChestBuySinks];
}
