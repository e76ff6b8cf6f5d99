using Newtonsoft.Json;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Missions;

namespace Tolva2.WeeklyMissions;

/// <summary>All missions from which the game chooses those of a day, and the challenges, each of which unlocks a skin.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MissionConfigModel
{
    /// <summary>Prize id that most missions have. It stands for the prize in <see cref="WeeklyMissionsConfig.Tap"/>.</summary>
    const string DefaultPrizeTapId = "mission_reward";

    /// <summary>Number of missions for each day of the week, from Monday to Sunday.</summary>
    [JsonProperty]
    public int[] MissionCountPerDay { get; init; } = [4, 4, 4, 4, 4, 4, 4];

    [JsonProperty("Missions")]
    public MissionSingleConfigModel[] PossibleMissions { get; init; } = [];

    [JsonProperty]
    public MissionSingleConfigModel[] Challenges { get; init; } = [];

    static WeeklyMissionsConfig Config => FeatureManager.Configuration.WeeklyMissions.Config;

    /// <summary>Loads the missions from the configuration, or from data/missions.json if it has no valid ones.</summary>
    public static MissionConfigModel Load()
    {
        if (Json.TryParse<MissionConfigModel>(Config.MissionsJson, out var configured))
            return configured.WithoutInvalidMissions();
        if (Config.MissionsJson != "")
            Log.Error("The configured missions cannot be read; missions.json is used");
        return DataFiles.Load<MissionConfigModel>("missions.json").WithoutInvalidMissions();
    }

    /// <summary>Returns the prize for claiming all missions of a day, where 0 is Monday.</summary>
    public static CurrencyAmount GetDayPrize(int day) => GetPrize(Config.MissionTapsDays[day]);

    /// <summary>Returns a new mission for each of the <see cref="PossibleMissions"/>.</summary>
    public IEnumerable<MissionInstanceModel> GenerateMissions() =>
        PossibleMissions.Select(entry => new MissionInstanceModel(entry));

    public bool Exists(MissionSingleConfigModel entry) =>
        Array.Exists(PossibleMissions, known => known.MissionId == entry.MissionId);

    internal static CurrencyAmount GetPrize(string tapId) =>
        ChestsAdapter.ResolvePrize(tapId == DefaultPrizeTapId ? Config.Tap : tapId);

    /// <summary>Returns a copy without missions of unknown kinds, and with only one challenge for each skin.</summary>
    MissionConfigModel WithoutInvalidMissions()
    {
        var skins = new HashSet<string>();
        return new()
        {
            MissionCountPerDay = MissionCountPerDay,
            PossibleMissions = Array.FindAll(PossibleMissions, HasKnownMissionId),
            Challenges = Array.FindAll(Challenges, entry =>
                HasKnownMissionId(entry) && IsNew(entry)
            ),
        };

        bool IsNew(MissionSingleConfigModel entry)
        {
            if (skins.Add(entry.SkinPrizeId))
                return true;
            Log.Error(
                $"The skin {entry.SkinPrizeId} has two challenges; {entry.ConfigId} is left out"
            );
            return false;
        }
    }

    static bool HasKnownMissionId(MissionSingleConfigModel entry) =>
        MissionModel.Exists(entry.MissionId);
}

/// <summary>Configuration of a mission or a challenge. Its target is a random number between two values.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MissionSingleConfigModel
{
    /// <summary>Id of a challenge, by which its saved progress is found. Must not change.</summary>
    [JsonProperty("Id")]
    public string ConfigId { get; init; } = "";

    [JsonProperty("MisId")]
    public string MissionId { get; init; } = "";

    [JsonProperty("RewTapId")]
    public string CurrencyPrizePlacementId { get; init; } = "";

    [JsonProperty("RewSkinId")]
    public string SkinPrizeId { get; init; } = "";

    [JsonProperty("MinV")]
    public int MinValue { get; init; }

    [JsonProperty("MaxV")]
    public int MaxValue { get; init; }

    /// <summary>The target is rounded to a multiple of this number.</summary>
    [JsonProperty("Roun")]
    public int Rounding { get; init; } = 1;

    /// <summary>Returns a random target. If there is only one possible value, uses no random number.</summary>
    internal int RollTarget()
    {
        var value = MinValue < MaxValue ? Dice.Game.Next(MinValue, MaxValue + 1) : MinValue;
        return Math.Max(1, EconomyController.Round(value, Rounding));
    }
}
