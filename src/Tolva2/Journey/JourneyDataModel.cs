using Newtonsoft.Json;

namespace Tolva2.Journey;

/// <summary>The saved state of the journey.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class JourneyDataModel
{
    public const string JourneyDataKey = "JourneyDataModel";

    /// <summary>Storage key for a copy of a saved journey that could not be loaded.</summary>
    public const string DamagedKey = JourneyDataKey + "_damaged";

    /// <summary>Value of <see cref="PendingRewardIndex"/> if no reward is waiting for the player.</summary>
    public const int NoReward = -1;

    /// <summary>Progress at which the player conquers a country, in percent.</summary>
    public const int FullProgress = 100;

    /// <summary>Maximum length of <see cref="PendingCaptures"/>. Older attacks are deleted.</summary>
    public const int MaxPendingCaptures = 100;

    /// <summary>Codes of the countries that the player owns, the newest last.</summary>
    [JsonProperty("_pC")]
    public List<string> PlayerCountries { get; set; } = [];

    /// <summary>Index of the current country in the configured order, if <see cref="IsFollowingOrder"/> is true.</summary>
    [JsonProperty("_cP")]
    public int CurrentCountryOrderIndex { get; set; }

    /// <summary>Code of the country that the player is conquering, or null if there is none.</summary>
    [JsonProperty("_cCC")]
    public string? CurrentCountryCode { get; set; }

    /// <summary>Whether the journey has not begun yet, or the player has continued on the world map.</summary>
    public bool HasNoCurrentCountry => string.IsNullOrEmpty(CurrentCountryCode);

    /// <summary>How much of the current country is filled, in percent.</summary>
    [JsonProperty("_cCP")]
    public int CurrentCountryProgress { get; set; }

    /// <summary>Index of the goal whose reward the player has earned but not received, or <see cref="NoReward"/>.</summary>
    [JsonProperty("_pRI")]
    public int PendingRewardIndex { get; set; } = NoReward;

    /// <summary>Hash of the configured order for which <see cref="IsFollowingOrder"/> was determined.</summary>
    [JsonProperty("_lOH")]
    public string? LastOrderHash { get; set; }

    /// <summary>Whether the player conquers the countries in the configured order.</summary>
    [JsonProperty("_iFO")]
    public bool IsFollowingOrder { get; set; }

    /// <summary>Whether the player has owned every country, so that opponents now try to take them.</summary>
    [JsonProperty("_iIWL")]
    public bool IsInWorldLeague { get; set; }

    [JsonProperty("_iWLIC")]
    public bool IsWorldLeagueIntroCompleted { get; set; }

    /// <summary>Whether the player's latest progress is in the journey, and not transferred to the world map yet.</summary>
    [JsonProperty("_iIJ")]
    public bool IsInJourney { get; set; }

    /// <summary>Codes of the countries that opponents own, the newest last.</summary>
    [JsonProperty("_eC")]
    public List<string> EnemyCountries { get; private set; } = [];

    [JsonProperty("_eP")]
    public List<JourneyProfileModel> EnemyProfiles { get; private set; } = [];

    /// <summary>
    /// Codes of all countries in the order in which the player conquered them before the world league. The opponents take them in
    /// the same order.
    /// </summary>
    [JsonProperty("_fCO")]
    public List<string> FinishedCountryOrder { get; set; } = [];

    /// <summary>Attacks that the player has not seen yet, the newest last.</summary>
    [JsonProperty("_peC")]
    public List<JourneyCaptureModel> PendingCaptures { get; private set; } = [];

    /// <summary>Time until which the attacks of the opponents have been simulated.</summary>
    [JsonProperty("_lEA")]
    public DateTime LastEnemyAction { get; set; }

    [JsonProperty("_eL")]
    public bool EnableLogs { get; set; }

    /// <summary>Not used. It exists so that the value is not lost when a saved journey is loaded and saved again.</summary>
    [JsonProperty("_nSEPT")]
    internal DateTime NextShuffleEnemyProfilesTime { get; set; }

    [JsonProperty("_cCGS")]
    public int CurrentCountryGamesStarted { get; set; }

    /// <summary>Number of conquests, including countries that the player lost and conquered again.</summary>
    [JsonProperty("_tCCC")]
    public int TotalCountriesConqueredCount { get; set; }

    /// <summary>Loads the saved journey. Returns a new one if there is none, or if it is damaged.</summary>
    public static JourneyDataModel Load()
    {
        var text = TolvaStorage.GetString(JourneyDataKey);
        if (text == "")
            return new();
        try
        {
            return Parse(text);
        }
        catch (Exception e)
        {
            TolvaStorage.SetString(DamagedKey, text);
            Log.Error(
                "The saved journey is damaged; the game keeps a copy of it and starts a new one",
                e
            );
            return new();
        }
    }

    /// <summary>Reads a journey from text that <see cref="Save"/> returned.</summary>
    /// <exception cref="JsonException">The text is not a saved journey.</exception>
    public static JourneyDataModel Parse(string text) =>
        Json.Parse<JourneyDataModel>(text) ?? throw new JsonException("There is nothing in it");

    /// <summary>Saves the journey, and returns the saved text.</summary>
    public string Save()
    {
        var text = Json.Serialize(this);
        if (text != TolvaStorage.GetString(JourneyDataKey))
            TolvaStorage.SetString(JourneyDataKey, text);
        return text;
    }

    /// <summary>Writes to the log if a tester has enabled this in the debug menu.</summary>
    public void LogIfEnabled(string text)
    {
        if (EnableLogs)
            Log.Warning($"[Journey] {text}");
    }

    /// <summary>Returns the owner of each country, by country code. Countries that nobody owns are missing.</summary>
    public Dictionary<string, JourneyOwnerModel> GetCountryOwners()
    {
        var owners = new Dictionary<string, JourneyOwnerModel>();
        Add(PlayerCountries, new(JourneyOwnerTypes.Player), "player");
        foreach (var enemy in EnemyProfiles)
            Add(enemy.Countries, new(JourneyOwnerTypes.Opponent, enemy), "enemy");
        return owners;

        void Add(List<string> codes, JourneyOwnerModel owner, string kind)
        {
            foreach (var code in codes)
                if (!owners.TryAdd(code, owner))
                    Log.Error(
                        $"Country {code} is already in the dictionary (while mapping {kind} countries)"
                    );
        }
    }
}
