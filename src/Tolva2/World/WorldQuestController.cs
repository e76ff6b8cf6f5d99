namespace Tolva2.World;

/// <summary>Offers a country that is won by doing something in a match.</summary>
[StandIn("quests")]
public sealed class WorldQuestController : IService
{
    public bool IsQuestBeingPlayedNow => false;

    /// <summary>Only looks, since it is asked while countries change hands.</summary>
    public WorldV3ActiveQuestModel? CurrentQuest => null;
}

[StandIn("quests")]
public sealed record WorldV3ActiveQuestModel(WorldV3CountryModel Country)
{
    public bool IsStarted => false;

    /// <summary>Won, or too late.</summary>
    public bool IsOver => true;
}
