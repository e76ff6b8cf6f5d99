using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

/// <summary>Missions for each day of the week.</summary>
public sealed class WeeklyMissionsConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 20),
        IEconomyFeature
{
    /// <summary>Replaces the missions that the game knows.</summary>
    [JsonText(typeof(JObject))]
    public string MissionsJson = "";

    /// <summary>For all missions of a day; Monday stands first.</summary>
    [Length(7, 7)]
    public string[] MissionTapsDays =
    [
        "chest_01",
        "chest_02",
        "chest_01",
        "chest_02",
        "chest_01",
        "chest_02",
        "chest_03",
    ];

    /// <summary>For a mission that names no reward of its own.</summary>
    public string Tap = "co_45";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [Tap, .. MissionTapsDays];
}
