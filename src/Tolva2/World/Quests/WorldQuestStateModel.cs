using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>The quest as it is saved, with the countries of those before it.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldQuestStateModel
{
    public const string QuestStateKeyPrefs = "WorldQuestStateModel";

    const int HistoryLength = 3;

    [JsonProperty("AQ")]
    public WorldV3ActiveQuestModel? ActiveQuest { get; set; }

    /// <summary>The oldest first.</summary>
    [JsonProperty("_qHCI", ItemConverterType = typeof(WorldAssetConverter))]
    public List<WorldV3CountryModel> QuestCountryHistory { get; } = [];

    public void Save()
    {
        TolvaStorage.SetString(QuestStateKeyPrefs, Json.SerializeWithReferences(this));
        TolvaStorage.Save();
    }

    public void AddToHistory(WorldV3CountryModel country)
    {
        QuestCountryHistory.Add(country);
        if (QuestCountryHistory.Count > HistoryLength)
            QuestCountryHistory.RemoveAt(0);
    }

    /// <summary>What was stored, without what the game has no more. A damaged document counts as none.</summary>
    public static WorldQuestStateModel Load()
    {
        var text = TolvaStorage.GetString(QuestStateKeyPrefs);
        if (text == "")
            return new();
        try
        {
            var state = Json.ParseWithReferences<WorldQuestStateModel>(text) ?? new();
            state.QuestCountryHistory.RemoveAll(country => country is null);
            if (
                state.ActiveQuest
                is { Country: null }
                    or { TaskModel: null }
                    or { TaskInstance: null }
            )
                state.ActiveQuest = null;
            return state;
        }
        catch (JsonException e)
        {
            Log.Error("The stored quest is damaged", e);
            return new();
        }
    }
}
