namespace Tolva2.Events;

/// <summary>Saved progress in the event in which the player collects objects in the arena.</summary>
public sealed class CollectToWinDataModel : AbstractDataModel<CollectToWinDataModel>
{
    protected override string KeyPrefix => "summer_event";

    public bool IsEventActive
    {
        get => GetBool("IsEventActive");
        set => SetBool("IsEventActive", value);
    }

    /// <summary>Whether the player has come home with collected objects before. Analytics count this once per event.</summary>
    public bool HasIntroBeenDone
    {
        get => GetBool("HasIntroBeenDone");
        set => SetBool("HasIntroBeenDone", value);
    }

    public int CurrentCollectibleCount
    {
        get => GetInt("CurrentCollectibleCount");
        set => SetInt("CurrentCollectibleCount", value);
    }

    /// <summary>How many objects the player had collected when they last opened the event's screen.</summary>
    public int LastSeenCollectibleCount
    {
        get => GetInt("LastSeenCollectibleCount");
        set => SetInt("LastSeenCollectibleCount", value);
    }

    /// <summary>How many objects the last rewarded goal required, or 0 if the player has received no reward yet.</summary>
    public int LastClaimedMilestoneCollectibleCount
    {
        get => GetInt("LastClaimedCollectibleCount");
        set => SetInt("LastClaimedCollectibleCount", value);
    }
}
