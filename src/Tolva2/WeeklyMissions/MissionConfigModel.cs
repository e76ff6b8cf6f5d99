using Newtonsoft.Json;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Missions;

namespace Tolva2.WeeklyMissions;

/// <summary>What missions there are: those that days are drawn from, and the challenges, each with a skin of its own.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MissionConfigModel
{
    /// <summary>Stands for the usual prize.</summary>
    const string DefaultPrizeTapId = "mission_reward";

    /// <summary>Monday stands first.</summary>
    [JsonProperty]
    public int[] MissionCountPerDay { get; init; } = [4, 4, 4, 4, 4, 4, 4];

    [JsonProperty("Missions")]
    public MissionSingleConfigModel[] PossibleMissions { get; init; } = [];

    [JsonProperty]
    public MissionSingleConfigModel[] Challenges { get; init; } = [];

    static WeeklyMissionsConfig Config => FeatureManager.Configuration.WeeklyMissions.Config;

    /// <summary>Those of the configuration where it names any that can be read, else those of the game.</summary>
    public static MissionConfigModel Load()
    {
        if (Json.TryParse<MissionConfigModel>(Config.MissionsJson, out var configured))
            return configured.WithoutInvalidMissions();
        if (Config.MissionsJson != "")
            Log.Error("The missions of the configuration cannot be read");
        return DataFiles.Load<MissionConfigModel>("missions.json").WithoutInvalidMissions();
    }

    /// <summary>What is won when all missions of a day are done.</summary>
    public static CurrencyAmount GetDayPrize(int day) => GetPrize(Config.MissionTapsDays[day]);

    /// <summary>A new mission of every kind in the pool.</summary>
    public IEnumerable<MissionInstanceModel> GenerateMissions() =>
        PossibleMissions.Select(entry => new MissionInstanceModel(entry));

    public bool Exists(MissionSingleConfigModel entry) =>
        Array.Exists(PossibleMissions, known => known.MissionId == entry.MissionId);

    internal static CurrencyAmount GetPrize(string tapId) =>
        ChestsAdapter.ResolvePrize(tapId == DefaultPrizeTapId ? Config.Tap : tapId);

    /// <summary>Without what nobody could count, and with one challenge for each skin.</summary>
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

/// <summary>A mission as it is configured. Its target is drawn between two values.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MissionSingleConfigModel
{
    /// <summary>By this, a challenge is known again after a start.</summary>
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

    /// <summary>Targets are multiples of this.</summary>
    [JsonProperty("Roun")]
    public int Rounding { get; init; } = 1;

    /// <summary>Where there is nothing to choose, chance is not asked, and matches go on as they would.</summary>
    internal int RollTarget()
    {
        var value = MinValue < MaxValue ? Dice.Game.Next(MinValue, MaxValue + 1) : MinValue;
        return Math.Max(1, EconomyController.Round(value, Rounding));
    }
}
