using Newtonsoft.Json;

namespace Tolva2.Journey;

/// <summary>The whole campaign, as it is saved.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class JourneyDataModel
{
    public const string JourneyDataKey = "JourneyDataModel";

    /// <summary>Where a campaign that could not be read is put aside.</summary>
    public const string DamagedKey = JourneyDataKey + "_damaged";

    /// <summary>There is no reward that waits.</summary>
    public const int NoReward = -1;

    /// <summary>A country that is filled whole, in percent.</summary>
    public const int FullProgress = 100;

    /// <summary>Of more than that, the oldest are forgotten.</summary>
    public const int MaxPendingCaptures = 100;

    /// <summary>The codes of what the player owns, the newest last.</summary>
    [JsonProperty("_pC")]
    public List<string> PlayerCountries { get; set; } = [];

    /// <summary>The place of the current country in the given order, while that leads.</summary>
    [JsonProperty("_cP")]
    public int CurrentCountryOrderIndex { get; set; }

    /// <summary>The next match is played for this country.</summary>
    [JsonProperty("_cCC")]
    public string? CurrentCountryCode { get; set; }

    /// <summary>It has not begun, or the player went on elsewhere.</summary>
    public bool HasNoCurrentCountry => string.IsNullOrEmpty(CurrentCountryCode);

    /// <summary>How far it is filled, from 0 to 100.</summary>
    [JsonProperty("_cCP")]
    public int CurrentCountryProgress { get; set; }

    /// <summary>The goal whose reward was earned and not handed out yet.</summary>
    [JsonProperty("_pRI")]
    public int PendingRewardIndex { get; set; } = NoReward;

    /// <summary>The order of countries for which <see cref="IsFollowingOrder"/> was decided.</summary>
    [JsonProperty("_lOH")]
    public string? LastOrderHash { get; set; }

    /// <summary>The given order says which country comes next.</summary>
    [JsonProperty("_iFO")]
    public bool IsFollowingOrder { get; set; }

    /// <summary>The player has owned every country, and others want them back.</summary>
    [JsonProperty("_iIWL")]
    public bool IsInWorldLeague { get; set; }

    [JsonProperty("_iWLIC")]
    public bool IsWorldLeagueIntroCompleted { get; set; }

    /// <summary>The journey was on when the game was played last.</summary>
    [JsonProperty("_iIJ")]
    public bool IsInJourney { get; set; }

    /// <summary>The codes of what any enemy owns, the newest last.</summary>
    [JsonProperty("_eC")]
    public List<string> EnemyCountries { get; private set; } = [];

    [JsonProperty("_eP")]
    public List<JourneyProfileModel> EnemyProfiles { get; private set; } = [];

    /// <summary>The order in which the player conquered the world. The enemies take it in the same order.</summary>
    [JsonProperty("_fCO")]
    public List<string> FinishedCountryOrder { get; set; } = [];

    /// <summary>What enemies took and the player has not seen yet, the newest last.</summary>
    [JsonProperty("_peC")]
    public List<JourneyCaptureModel> PendingCaptures { get; private set; } = [];

    /// <summary>Up to here the enemies have used their time.</summary>
    [JsonProperty("_lEA")]
    public DateTime LastEnemyAction { get; set; }

    [JsonProperty("_eL")]
    public bool EnableLogs { get; set; }

    /// <summary>Nothing reads it, but saved campaigns carry it along.</summary>
    [JsonProperty("_nSEPT")]
    internal DateTime NextShuffleEnemyProfilesTime { get; set; }

    [JsonProperty("_cCGS")]
    public int CurrentCountryGamesStarted { get; set; }

    /// <summary>With those that were lost in between and taken again.</summary>
    [JsonProperty("_tCCC")]
    public int TotalCountriesConqueredCount { get; set; }

    /// <summary>The stored campaign; a new one where there is none yet, or where it is damaged.</summary>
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
            Log.Error("The stored journey is damaged and was put aside", e);
            return new();
        }
    }

    /// <exception cref="JsonException">The text is no campaign.</exception>
    public static JourneyDataModel Parse(string text) =>
        Json.Parse<JourneyDataModel>(text) ?? throw new JsonException("There is nothing in it");

    /// <summary>Answers the text that was stored.</summary>
    public string Save()
    {
        var text = Json.Serialize(this);
        if (text != TolvaStorage.GetString(JourneyDataKey))
            TolvaStorage.SetString(JourneyDataKey, text);
        return text;
    }

    /// <summary>Tells what happens in the campaign, for testers who want to follow it.</summary>
    public void LogIfEnabled(string text)
    {
        if (EnableLogs)
            Log.Warning($"[Journey] {text}");
    }

    /// <summary>Who owns which country, by its code. What is missing belongs to nobody.</summary>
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
