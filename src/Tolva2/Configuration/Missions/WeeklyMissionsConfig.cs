using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

/// <summary>Missions for each day of the week.</summary>
public sealed class WeeklyMissionsConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 20),
        IEconomyFeature
{
    /// <summary>JSON that replaces data/missions.json, or an empty string.</summary>
    [JsonText(typeof(JObject))]
    public string MissionsJson = "";

    /// <summary>Prizes for completing all missions of a day, from Monday to Sunday, as IDs in data/economy.json.</summary>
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

    /// <summary>Prize for a mission without a prize of its own, as an ID in data/economy.json.</summary>
    public string Tap = "co_45";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [Tap, .. MissionTapsDays];
}
