using Tolva2.Missions;

namespace Tolva2.Chests;

/// <summary>Keeps the keys that the player has found, until there is a room of chests to open with them.</summary>
public sealed class ChestroomController : IService
{
    public const int KeysNeededToOpen = 3;

    const string CountKey = "Zandor_Total_Collected_Key";
    const string LastKey = "Zandor_Last_Collected_Key_Level";

    public event Action? OnKeyCollected;

    public int KeysCount => Preferences.GetInt(CountKey);

    /// <summary>How many matches had been begun when the last one was found.</summary>
    public int LastCollectedKey => Preferences.GetInt(LastKey);

    public void ComputeKeyCollected(int currentLevel)
    {
        Preferences.Set(LastKey, currentLevel);
        Preferences.Set(CountKey, KeysCount + 1);
        ServiceController
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.Keys, 1);
        Safely.Raise(OnKeyCollected, nameof(OnKeyCollected));
    }
}
