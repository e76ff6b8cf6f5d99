using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>The world as it is saved: who is in it, what they own, and what they did to each other.</summary>
[JsonObject(MemberSerialization.OptIn, IsReference = false)]
public sealed class WorldV3StateModel
{
    public const string Key = "WorldStateModel";

    /// <summary>Where a world that could not be read is put aside.</summary>
    public const string DamagedKey = Key + "_damaged";

    /// <summary>The id of the last opponent.</summary>
    [JsonProperty("pIC")]
    public int PlayerIdCounter { get; set; }

    [JsonProperty("lP", Required = Required.Always)]
    public WorldV3PlayerModel LocalPlayer { get; set; } = new() { IsLocalPlayer = true };

    /// <summary>From here on the next shield is waited for.</summary>
    [JsonProperty("lSRD")]
    public DateTime LastShieldReplenishedDate
    {
        get;
        // Older worlds hold the time of the player's zone.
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

    /// <summary>The countries of the upgrades in the same order, for readers that look them up by this list.</summary>
    [JsonProperty("_cUSKI", ItemConverterType = typeof(WorldAssetConverter))]
    internal WorldV3CountryModel?[] UpgradedCountries =>
        [.. CountryUpgradeStates.Select(state => state.Country)];

    /// <summary>One for each country that the player has owned.</summary>
    [JsonProperty("_cUSV")]
    public List<WorldV3CountryUpgradeModel> CountryUpgradeStates { get; } = [];

    /// <summary>In the order in which they were unlocked.</summary>
    [JsonProperty("_uCI", ItemConverterType = typeof(WorldAssetConverter))]
    public List<WorldV3ContinentModel> UnlockedContinents { get; } = [];

    /// <summary>How often the opponents had their turn.</summary>
    [JsonProperty("rC")]
    public int OpponentTurnCount { get; set; }

    /// <summary>A world that is as it was stored is not written again.</summary>
    public void Save()
    {
        var text = Json.SerializeWithReferences(this);
        if (text != TolvaStorage.GetString(Key))
            TolvaStorage.SetString(Key, text);
    }

    /// <summary>The stored world; none where there is none yet, or where it is damaged.</summary>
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
            Log.Error("The stored world is damaged and was put aside", e);
            return null;
        }
    }

    /// <summary>Any world that was saved, here or elsewhere.</summary>
    /// <exception cref="Exception">The text is none.</exception>
    public static WorldV3StateModel Parse(string text)
    {
        var state = Json.ParseWithReferences<WorldV3StateModel>(text)
            ?? throw new InvalidDataException("There is nothing in it");
        state.RemoveMissingAssets();
        return state;
    }

    /// <summary>A country or continent may have left the map since.</summary>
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

/// <summary>Opponents who take turns; those who split off from one of them join it.</summary>
[JsonObject(MemberSerialization.OptIn, IsReference = false)]
public sealed class WorldV3AttackPoolModel
{
    [JsonProperty("p")]
    public List<WorldV3PlayerModel> Players { get; } = [];

    public int TotalCountryCount => Players.Sum(player => player.Countries.Count);
}

public enum WorldAttackLogEntryTypes
{
    /// <summary>A shield broke.</summary>
    Attack = 0,

    /// <summary>The country was lost.</summary>
    Takeover = 1,

    /// <summary>The golden shield held.</summary>
    AttackGoldenShield = 2,
}

/// <summary>What an opponent did to a country of the player.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldV3AttackLogEntryModel
{
    [JsonProperty("p")]
    public WorldV3PlayerModel Player { get; set; } = null!;

    [JsonProperty("t")]
    public WorldAttackLogEntryTypes Type { get; set; }

    [JsonProperty("_cI"), JsonConverter(typeof(WorldAssetConverter))]
    public WorldV3CountryModel Country { get; set; } = null!;
}
