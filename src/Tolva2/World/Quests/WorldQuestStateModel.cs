using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>Saved state of the quests: the latest quest, and the countries of the quests before it.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldQuestStateModel
{
    public const string QuestStateKeyPrefs = "WorldQuestStateModel";

    const int HistoryLength = 3;

    [JsonProperty("AQ")]
    public WorldV3ActiveQuestModel? ActiveQuest { get; set; }

    /// <summary>Countries of the last few quests, the oldest first. New quests avoid these countries.</summary>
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

    /// <summary>
    /// Returns the saved state, or an empty one if there is none or if it is damaged. Leaves out countries and tasks that no
    /// longer exist.
    /// </summary>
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
            Log.Error("The saved quests are damaged; the game continues without them", e);
            return new();
        }
    }
}
