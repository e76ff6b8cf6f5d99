using Newtonsoft.Json;

namespace Tolva2.Configuration;

/// <summary>Goals of the achievements, such as the number of kills for each.</summary>
public sealed class ObjectivesConfig : FeatureConfig
{
    [JsonText(typeof(ObjectivesData))]
    public string Json = """
        {
          "entries": [
            { "Key": "CoverMap_1", "Value": 10 },
            { "Key": "CoverMap_2", "Value": 25 },
            { "Key": "CoverMap_3", "Value": 50 },
            { "Key": "CoverMap_4", "Value": 80 },
            { "Key": "CoverMap_5", "Value": 100 },
            { "Key": "ConsecutiveDays_1", "Value": 1 },
            { "Key": "ConsecutiveDays_2", "Value": 3 },
            { "Key": "ConsecutiveDays_3", "Value": 7 },
            { "Key": "KillPlayers_1", "Value": 10 },
            { "Key": "KillPlayers_2", "Value": 25 },
            { "Key": "KillPlayers_3", "Value": 50 },
            { "Key": "Kingslayer", "Value": 1 },
            { "Key": "TripleKill", "Value": 3 },
            { "Key": "TimeOutsideZone_1", "Value": 5 },
            { "Key": "TimeOutsideZone_2", "Value": 10 },
            { "Key": "TimeOutsideZone_3", "Value": 15 },
            { "Key": "CoverMapNoKill_1", "Value": 10 },
            { "Key": "CoverMapNoKill_2", "Value": 25 },
            { "Key": "CoverMapNoKill_3", "Value": 50 },
            { "Key": "Revive_1", "Value": 10 },
            { "Key": "Revive_2", "Value": -1 }
          ]
        }
        """;

    Dictionary<string, int>? _objectives;

    /// <summary>The goal of each achievement, by its id.</summary>
    [JsonIgnore]
    public IReadOnlyDictionary<string, int> Objectives =>
        _objectives ??= Engine
            .Json.Parse<ObjectivesData>(Json)!
            .Entries.DistinctBy(entry => entry.Key)
            .ToDictionary(entry => entry.Key, entry => entry.Value);
}

public sealed record ObjectivesData(ObjectiveData[] Entries);

public sealed record ObjectiveData(string Key, [property: Limits(-1)] int Value);
