using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

/// <summary>Settings for heroes, the characters with powers: how powers charge, and what cards and chests cost.</summary>
public sealed class CharacterPowersConfig()
    : OptionalFeatureConfig(isEnabled: false),
        IEconomyFeature
{
    const int RarityCount = 4;

    /// <summary>What charges the player's powers: 0 time, 1 new land, 2 time outside the own land, 3 collected orbs.</summary>
    public int PowersChargerType = 0;

    /// <summary>How the player uses powers: 0 by releasing the mouse button, 1 by a double click, 2 automatically.</summary>
    public int PowersTriggerType = 1;

    /// <summary>How much of the first chest's animation is skipped, from 0 (nothing) to 4 (all of it).</summary>
    public int FtueChestSequenceType = 0;

    /// <summary>JSON that overrides parts of data/characters.json, or an empty string.</summary>
    [JsonText(typeof(JObject))]
    public string CharactersConfigJson = "";

    /// <summary>JSON that replaces the levels of all powers in data/powers.json, or an empty string.</summary>
    [JsonText(typeof(JObject))]
    public string PowersConfigJson = "";

    /// <summary>JSON with the contents of chests that hold cards, or an empty string for the default contents.</summary>
    [JsonText(typeof(JObject))]
    public string ChestsConfigJson = "";
    public int FreeDealsCooldownInMinutes = 24 * 60;

    /// <summary>
    /// Gifts in the shop, as IDs in data/economy.json. The first one replaces the free cards if no hero needs cards. The second
    /// one is for players who wait a few seconds.
    /// </summary>
    [MinLength(2)]
    public string[] FreeDealsTaps = ["co_03", "co_07"];
    public int FreeDealCardAmount = 1;

    /// <summary>Chances that the free cards in the shop are common, rare, epic or legendary, in this order.</summary>
    [Length(RarityCount, RarityCount)]
    public int[] FreeCardsRarityRates = [85, 15, 0, 0];

    /// <summary>How many cards the player can buy at once in the shop, by rarity from common to legendary.</summary>
    [Length(RarityCount, RarityCount)]
    public int[] PaidCardOffersAmount = [100, 75, 55, 25];

    /// <summary>Prices of the cards in the shop by rarity, as IDs in data/economy.json.</summary>
    [Length(RarityCount, RarityCount)]
    public string[] PaidCardOffersSinks = ["ge_07", "ge_08", "ge_34", "ge_32"];

    /// <summary>Prices of chests in the shop by rarity, as IDs in data/economy.json.</summary>
    [Length(RarityCount, RarityCount)]
    public string[] ChestBuySinks = ["ge_06", "ge_09", "ge_35", "ge_36"];

    /// <summary>How many times as fast powers charge after the player has waited a few seconds for it.</summary>
    public float BreaktimeMultiplier = 2;
    public bool ShowAreaOfEffect = true;
    public bool DisableClassicChallenges = false;
    public int MaxPowerOrbs = 7;
    public int MinPowerOrbDistance = 10;

    [Limits(1)]
    public int NumOrbsForCharge = 3;
    public bool OrbsSpawnInZones = false;

    /// <summary>Seconds that every hero needs to charge its powers. 0 uses the values in data/characters.json.</summary>
    public float RequiredTimeOverride = 0;

    /// <summary>Whether a new skin without powers replaces the selected hero as soon as the player wins the skin.</summary>
    public bool ClassicAutoEquip = false;

    /// <summary>Whether the player changes to a new hero as soon as they win it.</summary>
    public bool CharAutoEquip = false;

    IEnumerable<string> IEconomyFeature.DebugTapIds => FreeDealsTaps;

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [.. PaidCardOffersSinks, .. ChestBuySinks];
}
