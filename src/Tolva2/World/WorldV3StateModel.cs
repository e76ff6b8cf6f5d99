using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>
/// The saved state of the world map: the player and the opponents with their countries, the attacks on the player, and the
/// unlocked continents.
/// </summary>
[JsonObject(MemberSerialization.OptIn, IsReference = false)]
public sealed class WorldV3StateModel
{
    public const string Key = "WorldStateModel";

    /// <summary>Key under which a copy of a damaged world is stored.</summary>
    public const string DamagedKey = Key + "_damaged";

    /// <summary>Id of the opponent who was created last.</summary>
    [JsonProperty("pIC")]
    public int PlayerIdCounter { get; set; }

    [JsonProperty("lP", Required = Required.Always)]
    public WorldV3PlayerModel LocalPlayer { get; set; } = new() { IsLocalPlayer = true };

    /// <summary>When the countdown to the player's next free shield started.</summary>
    [JsonProperty("lSRD")]
    public DateTime LastShieldReplenishedDate
    {
        get;
        // Older saves contain local time.
        set => field = value.ToUniversalTime();
    } = new(0, DateTimeKind.Utc);

    [JsonProperty("aP")]
    public List<WorldV3AttackPoolModel> AttackPools { get; } = [];

    /// <summary>Attacks that the player has seen, the oldest first.</summary>
    [JsonProperty("aLHE")]
    public List<WorldV3AttackLogEntryModel> AttackLogHistoryEntries { get; } = [];

    /// <summary>Attacks that the player has not seen yet, the oldest first.</summary>
    [JsonProperty("_aLPES")]
    public List<WorldV3AttackLogEntryModel> AttackLogPendingEntries { get; } = [];

    public bool WasPlayerAttacked =>
        AttackLogHistoryEntries.Count + AttackLogPendingEntries.Count > 0;

    /// <summary>
    /// Countries of the <see cref="CountryUpgradeStates"/>, in the same order. The game only writes this list, because it belongs
    /// to the format of saved worlds.
    /// </summary>
    [JsonProperty("_cUSKI", ItemConverterType = typeof(WorldAssetConverter))]
    internal WorldV3CountryModel?[] UpgradedCountries =>
        [.. CountryUpgradeStates.Select(state => state.Country)];

    /// <summary>Upgrade levels of all countries that the player owns or has owned.</summary>
    [JsonProperty("_cUSV")]
    public List<WorldV3CountryUpgradeModel> CountryUpgradeStates { get; } = [];

    /// <summary>The unlocked continents, in the order in which they were unlocked.</summary>
    [JsonProperty("_uCI", ItemConverterType = typeof(WorldAssetConverter))]
    public List<WorldV3ContinentModel> UnlockedContinents { get; } = [];

    [JsonProperty("rC")]
    public int OpponentTurnCount { get; set; }

    /// <summary>Stores the world, unless nothing has changed since it was last stored.</summary>
    public void Save()
    {
        var text = Json.SerializeWithReferences(this);
        if (text != TolvaStorage.GetString(Key))
            TolvaStorage.SetString(Key, text);
    }

    /// <summary>Returns the saved world, or null if there is none or if it is damaged.</summary>
    public static WorldV3StateModel? Load()
    {
        var text = TolvaStorage.GetString(Key);
        if (text == "")
            return null;
        try
        {
            return Parse(text);
        }
        catch (Exception e)
        {
            TolvaStorage.SetString(DamagedKey, text);
            Log.Error(
                "The saved world map is damaged; the game keeps a copy of it and creates a new one",
                e
            );
            return null;
        }
    }

    /// <summary>Reads a world from JSON, for example one that was saved on another device.</summary>
    /// <exception cref="Exception">The text does not contain a valid world.</exception>
    public static WorldV3StateModel Parse(string text)
    {
        var state = Json.ParseWithReferences<WorldV3StateModel>(text)
            ?? throw new InvalidDataException("There is nothing in it");
        state.RemoveMissingAssets();
        return state;
    }

    /// <summary>Removes references to countries and continents that no longer exist.</summary>
    void RemoveMissingAssets()
    {
        foreach (var player in AttackPools.SelectMany(pool => pool.Players).Append(LocalPlayer))
            player.Countries.RemoveAll(country => country is null);
        CountryUpgradeStates.RemoveAll(state => state.Country is null);
        AttackLogPendingEntries.RemoveAll(entry => entry.Country is null);
        AttackLogHistoryEntries.RemoveAll(entry => entry.Country is null);
        List<WorldV3ContinentModel> unlocked =
        [
            .. UnlockedContinents.Where(continent => continent is not null).Distinct(),
        ];
        UnlockedContinents.Clear();
        UnlockedContinents.AddRange(unlocked);
    }
}

/// <summary>
/// Group of opponents who share the attacks of a turn. It starts with one opponent. If that one grows too large and is split up,
/// the new opponent joins the same group.
/// </summary>
[JsonObject(MemberSerialization.OptIn, IsReference = false)]
public sealed class WorldV3AttackPoolModel
{
    [JsonProperty("p")]
    public List<WorldV3PlayerModel> Players { get; } = [];

    public int TotalCountryCount => Players.Sum(player => player.Countries.Count);
}

public enum WorldAttackLogEntryTypes
{
    /// <summary>An opponent broke a shield of the player.</summary>
    Attack = 0,

    /// <summary>An opponent took a country from the player.</summary>
    Takeover = 1,

    /// <summary>The golden shield stopped an attack.</summary>
    AttackGoldenShield = 2,
}

/// <summary>Entry in the log of attacks on the player's countries.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldV3AttackLogEntryModel
{
    [JsonProperty("p")]
    public required WorldV3PlayerModel Player { get; init; }

    [JsonProperty("t")]
    public WorldAttackLogEntryTypes Type { get; set; }

    [JsonProperty("_cI"), JsonConverter(typeof(WorldAssetConverter))]
    public required WorldV3CountryModel Country { get; init; }
}
