namespace Tolva2.Events;

/// <summary>What is stored of the collecting that runs.</summary>
public sealed class CollectToWinDataModel : AbstractDataModel<CollectToWinDataModel>
{
    protected override string KeyPrefix => "summer_event";

    public bool IsEventActive
    {
        get => GetBool("IsEventActive");
        set => SetBool("IsEventActive", value);
    }

    /// <summary>The player came home with the first things.</summary>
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

    /// <summary>The count when the player last saw it on the screen.</summary>
    public int LastSeenCollectibleCount
    {
        get => GetInt("LastSeenCollectibleCount");
        set => SetInt("LastSeenCollectibleCount", value);
    }

    /// <summary>The goal that was paid last.</summary>
    public int LastClaimedMilestoneCollectibleCount
    {
        get => GetInt("LastClaimedCollectibleCount");
        set => SetInt("LastClaimedCollectibleCount", value);
    }
}
