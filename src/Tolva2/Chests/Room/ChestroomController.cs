using Tolva2.Debugging;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Chests;

/// <summary>Keeps the keys that the player has found, and opens the room of chests once there are enough.</summary>
public sealed class ChestroomController : IHomeScreenInterrupter, IDebuggable, IDisposable
{
    public const int KeysNeededToOpen = 3;

    const string KeysCountStorageKey = "Zandor_Total_Collected_Key";
    const string LastCollectedStorageKey = "Zandor_Last_Collected_Key_Level";
    const string UnusedChestroomKeysStorageKey = "Zandor_Bought_Key";
    const string RoomsOpenedStorageKey = "ChestRoomsOpenedCount";

    public event Action? OnKeyCollected;

    public static bool IsEnabled => FeatureManager.Configuration.ChestroomV2.IsEnabled;

    public int KeysCount
    {
        get => TolvaStorage.GetInt(KeysCountStorageKey);
        private set => TolvaStorage.SetInt(KeysCountStorageKey, value);
    }

    /// <summary>Until the room opens.</summary>
    public int MissingKeys => KeysNeededToOpen - KeysCount;

    /// <summary>How many matches had been begun when the last one was found.</summary>
    public int LastCollectedKey => TolvaStorage.GetInt(LastCollectedStorageKey);

    /// <summary>Brought to the room or paid for there, and not used yet.</summary>
    internal static int UnusedChestroomKeys
    {
        get => TolvaStorage.GetInt(UnusedChestroomKeysStorageKey);
        set => TolvaStorage.SetInt(UnusedChestroomKeysStorageKey, value);
    }

    internal static int ChestRoomsOpenedCount
    {
        get => TolvaStorage.GetInt(RoomsOpenedStorageKey);
        set => TolvaStorage.SetInt(RoomsOpenedStorageKey, value);
    }

    public void OnServiceInitialize()
    {
        // The game ended while the player was in the room.
        if (UnusedChestroomKeys > 0)
            (KeysCount, UnusedChestroomKeys) = (KeysCount + UnusedChestroomKeys, 0);
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Chestroom", order: -45);
    }

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Add 1 Key", () => ComputeKeyCollected(AnalyticsHelper.GetGameCount()));
        group.ButtonField("Reset Keys", ResetKeys);
        group.LabelField("Key Match", () => ShouldSpawnKey() ? "yes" : "no");
    }

    /// <summary>Whether this match is one of those that the configuration gives a key.</summary>
    public static bool ShouldSpawnKey()
    {
        var matches = AnalyticsHelper.GetGameCount();
        var interval = FeatureManager.Configuration.ChestroomV2.Config.KeySpawnInterval;
        return IsEnabled
            && matches > 0
            && interval != 0
            && matches % interval == 0
            && ServiceController.TryGet<WorldQuestController>()
                is not { IsQuestBeingPlayedNow: true };
    }

    public void ComputeKeyCollected(int currentLevel)
    {
        TolvaStorage.SetInt(LastCollectedStorageKey, currentLevel);
        KeysCount++;
        ServiceController
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.Keys, 1);
        Safely.Raise(OnKeyCollected);
    }

    /// <summary>Opens the room if there are enough keys. All of them are spent, but for those in hand when the game ends there.</summary>
    public bool CheckAndShow()
    {
        if (!IsEnabled || MissingKeys > 0)
            return false;
        (KeysCount, UnusedChestroomKeys) = (0, KeysNeededToOpen);
        ServiceController.Get<UIController>().OpenScreenSync<ChestroomScreenView>();
        return true;
    }

    void ResetKeys() => KeysCount = 0;
}
