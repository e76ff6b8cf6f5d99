using Tolva2.Debugging;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Chests;

/// <summary>Counts the keys that the player finds. If there are enough, opens the chest room, a screen with prizes.</summary>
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

    /// <summary>How many more keys the player needs to open the chest room.</summary>
    public int MissingKeys => KeysNeededToOpen - KeysCount;

    /// <summary>How many matches the player had started when they found their last key.</summary>
    public int LastCollectedKey => TolvaStorage.GetInt(LastCollectedStorageKey);

    /// <summary>Keys left in the open chest room. They are saved, so that the player gets them back if the game ends.</summary>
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
        // The game ended in the chest room, so the player gets the unused keys back.
        if (UnusedChestroomKeys > 0)
            (KeysCount, UnusedChestroomKeys) = (KeysCount + UnusedChestroomKeys, 0);
        ServiceController.Get<TolvaDebugger>().Add(this, "Chestroom", order: -45);
    }

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Add 1 Key", () => ComputeKeyCollected(AnalyticsHelper.GetGameCount()));
        group.ButtonField("Reset Keys", ResetKeys);
        group.LabelField("Key Match", () => ShouldSpawnKey() ? "yes" : "no");
    }

    /// <summary>
    /// Whether the debug menu says that this match has a key. <see cref="KeySpawnLogicConfig"/> controls real keys.
    /// </summary>
    public static bool ShouldSpawnKey()
    {
        var matches = AnalyticsHelper.GetGameCount();
        var interval = FeatureManager.Configuration.ChestroomV2.Config.KeySpawnInterval;
        return IsEnabled
            && matches > 0
            && interval != 0
            && matches % interval == 0
            && !ServiceController.Get<WorldQuestController>().IsQuestBeingPlayedNow;
    }

    public void ComputeKeyCollected(int currentLevel)
    {
        TolvaStorage.SetInt(LastCollectedStorageKey, currentLevel);
        KeysCount++;
        ServiceController.Get<MissionProgressController>().RegisterProgress(MissionMetrics.Keys, 1);
        Safely.Raise(OnKeyCollected);
    }

    /// <summary>
    /// Called on the home screen. If the player has enough keys, opens the chest room and returns true. This uses up all keys,
    /// even if there are more than needed.
    /// </summary>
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
