using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Characters;

/// <summary>
/// Settings of all heroes (characters with powers), of their levels, and of how bots use them. Loaded from characters.json; the
/// game's configuration can override parts of that file.
/// </summary>
public sealed class CharactersConfiguration
{
    /// <summary>Abbreviations that are allowed in JSON, with the full names of the properties.</summary>
    static readonly Dictionary<string, string> ShortPropertyNames = new()
    {
        ["id"] = nameof(CharacterConfig.CharacterId),
        ["vids"] = nameof(CharacterConfig.CharacterViewIds),
        ["pt"] = nameof(CharacterConfig.PowerTypes),
        ["c"] = nameof(CharacterConfig.Class),
        ["r"] = nameof(CharacterConfig.Rarity),
        ["cr"] = nameof(CharacterConfig.ChargeRequirement),
        ["ad"] = nameof(CharacterConfig.ActiveDuration),
        ["ml"] = nameof(CharacterRarityConfig.MaxLevel),
        ["el"] = nameof(CharacterRarityConfig.EvolutionsLevels),
        ["crb"] = nameof(CharacterRarityConfig.CardsRequiredBase),
        ["cri"] = nameof(CharacterRarityConfig.CardsRequiredIncrement),
        ["corb"] = nameof(CharacterRarityConfig.CoinsRequiredBaseSinkId),
        ["cori"] = nameof(CharacterRarityConfig.CoinsRequiredIncrementSinkId),
        ["cocm"] = nameof(CharacterRarityConfig.CoinsCostMultiplier),
        ["gerb"] = nameof(CharacterRarityConfig.GemsRequiredBaseSinkId),
        ["geri"] = nameof(CharacterRarityConfig.GemsRequiredIncrementSinkId),
        ["bmpd"] = nameof(BotsMainPlayerInGameDuration),
        ["bmdp"] = nameof(BotsMaxDistanceFromPlayer),
        ["btsc"] = nameof(BotsTimeCapSinceCharged),
        ["bdrc"] = nameof(BotsDiceRollChance),
        ["bdrcm"] = nameof(BotsDiceRollChanceForMainPlayer),
        ["bdcd"] = nameof(BotsDiceRollCoolDown),
        ["blsd"] = nameof(BotsLegacySkinDistributionPercent),
        ["bmns"] = nameof(BotsMaxNonOwnedSkinsDistributionCount),
    };

    /// <summary>All heroes, in the order in which menus show them. Bots never play the first one.</summary>
    public List<CharacterConfig> CharacterConfigs { get; init; } = [];

    public List<CharacterRarityConfig> RarityConfigs { get; init; } = [];

    /// <summary>Seconds from the player's start in a match until bots may use their powers.</summary>
    public float BotsMainPlayerInGameDuration { get; set; } = 3;

    /// <summary>How near another character must be for a bot to use its powers, in world units.</summary>
    public float BotsMaxDistanceFromPlayer { get; set; } = 5;

    /// <summary>Seconds after which a bot uses its charged powers even if nobody is near.</summary>
    public float BotsTimeCapSinceCharged { get; set; } = 10;

    /// <summary>Probability that a bot with charged powers uses them when another bot is near, from 0 to 1.</summary>
    public float BotsDiceRollChance { get; set; } = 0.5f;

    /// <summary>Probability that a bot with charged powers uses them when the player is near, from 0 to 1.</summary>
    public float BotsDiceRollChanceForMainPlayer { get; set; } = 0.8f;

    /// <summary>Seconds until a bot that has kept its charged powers decides again whether to use them.</summary>
    public float BotsDiceRollCoolDown { get; set; } = 3;

    /// <summary>Fraction of bots without powers, from 0 to 1. Does not count bots with heroes that the player lacks.</summary>
    public float BotsLegacySkinDistributionPercent { get; set; } = 0.6f;

    /// <summary>How many bots in a match can play heroes that the player has not unlocked.</summary>
    public int BotsMaxNonOwnedSkinsDistributionCount { get; set; } = 2;

    /// <summary>Loads characters.json, and applies the overrides from the game's configuration.</summary>
    public static CharactersConfiguration Load()
    {
        var characters = DataFiles.Load<CharactersConfiguration>("characters.json");
        var document = FeatureManager.Configuration.CharacterPowers.Config.CharactersConfigJson;
        if (document != "")
            try
            {
                characters.InitializeFromJson(document);
            }
            catch (JsonException fault)
            {
                Log.Error(
                    $"The configuration contains invalid settings for characters, which are ignored: {fault.Message}"
                );
            }
        return characters;
    }

    /// <summary>Overrides the settings that the JSON object contains. A list replaces the whole old list.</summary>
    /// <exception cref="JsonException">The text is not a JSON object, or a setting in it has the wrong type.</exception>
    public void InitializeFromJson(string json)
    {
        var document = ExpandShortPropertyNames(Json.Parse<JObject>(json) ?? []);
        ReplaceListFromJson(document, nameof(CharacterConfigs), CharacterConfigs);
        ReplaceListFromJson(document, nameof(RarityConfigs), RarityConfigs);
        using var rest = document.CreateReader();
        JsonSerializer.Create().Populate(rest, this);
    }

    public CharacterRarityConfig? GetRarityConfig(CharacterRarityType rarity) =>
        RarityConfigs.Find(row => row.Rarity == rarity);

    /// <summary>Removes heroes whose settings are invalid, and logs the reasons.</summary>
    public void RemoveInvalidCharacters()
    {
        foreach (var (config, faults) in FindInvalidCharacters())
        {
            Log.Error(
                $"A configuration of character {config.CharacterId} is invalid and ignored: {string.Join("; ", faults)}"
            );
            CharacterConfigs.Remove(config);
        }
    }

    /// <summary>Returns the heroes whose settings are invalid, each with its error messages.</summary>
    public List<(CharacterConfig Config, string[] Faults)> FindInvalidCharacters() =>
        [
            .. from config in CharacterConfigs
            let faults = GetValidationErrors(config).ToArray()
            where faults.Length > 0
            select (config, faults),
        ];

    IEnumerable<string> GetValidationErrors(CharacterConfig config)
    {
        var id = config.CharacterId;
        if (CharacterConfigs.Find(other => other.CharacterId == id) != config)
            yield return $"Duplicate characterId: {id}";
        if (id == "")
            yield return $"CharacterId is empty for characterId: {id}";
        if (config.SkinId == "")
            yield return $"CharacterViewId is empty for characterId: {id}";
        if (config.PowerTypes.Count == 0)
            yield return $"No powers defined for characterId: {id}";
        if (config.PowerTypes.Any(type => type == PowerType.None || !Enum.IsDefined(type)))
            yield return $"PowerType.None is not allowed for characterId: {id}";
        if (GetRarityConfig(config.Rarity) is not { } rarity)
            yield return $"RarityConfig not found for rarity: {config.Rarity}";
        else
        {
            if (config.PowerTypes.Count != rarity.EvolutionsLevels.Count + 1)
                yield return $"PowerTypes count mismatch for characterId: {id}. "
                    + $"Expected: {rarity.EvolutionsLevels.Count + 1}, Actual: {config.PowerTypes.Count}";
            if (rarity.MaxLevel < 1)
                yield return $"MaxLevel must be greater than 0 for rarity: {config.Rarity}";
        }
        if (config.ChargeRequirement is not > 0)
            yield return $"ChargeRequirement must be greater than 0 for characterId: {id}";
        if (config.ActiveDuration is not > 0)
            yield return $"ActivePowerDuration must be greater than 0 for characterId: {id}";
    }

    static JObject ExpandShortPropertyNames(JObject document)
    {
        var expanded = new JObject();
        foreach (var (name, value) in document)
            expanded[ShortPropertyNames.GetValueOrDefault(name, name)] = value;
        return expanded;
    }

    static void ReplaceListFromJson<T>(JObject document, string propertyName, List<T> list)
    {
        if (!document.Remove(propertyName, out var rows))
            return;
        list.Clear();
        foreach (var row in rows as JArray ?? [])
            try
            {
                list.Add(ExpandShortPropertyNames((JObject)row).ToObject<T>()!);
            }
            catch (Exception fault) when (fault is JsonException or InvalidCastException)
            {
                Log.Error(
                    $"An invalid entry in {propertyName} of the characters configuration is ignored: {row}"
                );
            }
    }
}
