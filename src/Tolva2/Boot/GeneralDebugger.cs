using Tolva2.Debugging;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Debug page for the language, the numbers of matches and sessions, skins, and restarting the game.</summary>
public sealed class GeneralDebugger : IService, IDebuggable
{
    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "General", order: -99);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.EnumField(
            "Language",
            LocalizationManager.CurrentLanguage,
            LanguageManager.Choose,
            () => LocalizationManager.CurrentLanguage
        );
        group.SpinnerField(
            "Match Count",
            AnalyticsHelper.GetGameCount(),
            AnalyticsHelper.SetGameCount,
            AnalyticsHelper.GetGameCount
        );
        group.SpinnerField(
            "Session Count",
            AnalyticsHelper.StoredSessionCount,
            AnalyticsHelper.StoreSessionCount,
            () => AnalyticsHelper.StoredSessionCount
        );
        group.ToggleField("Offline", !FlightModeController.IsNetworkAvailable(), isOffline =>
            FlightModeController.IsNetworkAvailable = () => !isOffline
        );
        group.ButtonField("Older Settings", () =>
            ServiceController.Get<UIController>().OpenPopup<SettingsPopupView>()
        );
        group.ButtonField("Unlock All Skins", UnlockAllSkins);
        group.ButtonField("Delete Player Prefs", DeleteProgressAndReload);
        group.ButtonField("Reload Game", GameSceneLoader.ReloadGame);
        group.ButtonField("Print Current Screens", LogViewStates);
    }

    static void UnlockAllSkins()
    {
        var skins = ServiceController.Get<SkinController>();
        foreach (var skin in skins.GetAllShopSkins())
            skins.UnlockSkinById(skin.Id, "debug", ignoreNotification: true);
    }

    /// <summary>Deletes all progress and restarts the game, as if it had never been played on this computer.</summary>
    static void DeleteProgressAndReload()
    {
        TolvaStorage.DeleteStorage();
        TolvaStorage.Save();
        GameSceneLoader.ReloadGame();
    }

    static void LogViewStates() =>
        Log.Warning(
            string.Join(
                '\n',
                Scenes
                    .FindComponents<UIView>()
                    .Select(view =>
                        $"{view.Name} - isOpen: {view.IsOpen} - isContentActive: {view.Content.Object.IsActiveInHierarchy}"
                    )
                    .Prepend("Current Screens:")
            )
        );
}
