using System.Reflection;
using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Core;

/// <summary>
/// Events for the whole game, so that classes can react to each other without a reference. If a handler throws, the error is
/// logged, and the other handlers are still called.
/// </summary>
[UnusedInGame(
    nameof(PaintEntered),
    nameof(PaintLeft),
    nameof(CharacterChestOpened),
    Reason = "no code has to react to them yet"
)]
public static class EventBus
{
    /// <summary>Raised when the player takes one of the pickups that have to be collected for an event.</summary>
    public static event Action? CollectToWinCollect;

    public static void FireCollectToWinPickupCollected() => Safely.Raise(CollectToWinCollect);

    public static event Action<GameMode>? GameStartedAllModes;

    public static void FireGameStartedAllModes(GameMode gameMode) =>
        Safely.Raise(GameStartedAllModes, gameMode);

    public static event Action<GameMode>? GameFinishedAllModes;

    public static void FireGameFinishedAllModes(GameMode gameMode) =>
        Safely.Raise(GameFinishedAllModes, gameMode);

    /// <summary>Raised with true when a match is paused, and with false when it continues.</summary>
    public static event Action<bool>? GamePausedResumedAllModes;

    public static void FireGamePausedResumedAllModes(bool isPaused) =>
        Safely.Raise(GamePausedResumedAllModes, isPaused);

    public static event Action<GameMode>? RevivePopupOpened;

    public static void FireRevivePopupOpened(GameMode gameMode) =>
        Safely.Raise(RevivePopupOpened, gameMode);

    public static event Action<GameMode>? ReviveSuccess;

    public static void FireReviveSuccess(GameMode gameMode) =>
        Safely.Raise(ReviveSuccess, gameMode);

    /// <summary>Raised to ask for a match in another mode. The callback runs once that mode is on screen.</summary>
    public static event Action<GameMode, Action?>? GameModeRequested;

    public static void FireGameModeRequested(
        GameMode mode,
        Action? onTransitionInCompleted = null
    ) => Safely.Raise(GameModeRequested, mode, onTransitionInCompleted);

    public static event Action<IGameModeController>? GameModeLoaded;

    public static void FireGameModeLoaded(IGameModeController controller) =>
        Safely.Raise(GameModeLoaded, controller);

    public static event Action? SettingsClick;

    public static void FireSettingsClick() => Safely.Raise(SettingsClick);

    /// <summary>Raised to reload the whole game, for example after the player has deleted the account.</summary>
    public static event Action? GameReloadRequested;

    public static void FireGameReloadRequested() => Safely.Raise(GameReloadRequested);

    /// <summary>Raised when there is something new to show on the home screen, which may already be open.</summary>
    public static event Action? HomeScreenInterruptionPending;

    public static void FireHomeScreenInterruptionPending() =>
        Safely.Raise(HomeScreenInterruptionPending);

    public static event Action? HomeScreenCharacterClick;

    public static void FireHomeScreenCharacterClick() => Safely.Raise(HomeScreenCharacterClick);

    /// <summary>Raised when a tester has set the clock back. Saved dates may be in the future then.</summary>
    public static event Action? ClockTurnedBack;

    public static void FireClockTurnedBack() => Safely.Raise(ClockTurnedBack);

    /// <summary>Raised when any character, human or bot, appears in the arena. This happens in all game modes.</summary>
    public static event Action<PlayerBase>? PlayerSpawned;

    public static void FirePlayerSpawned(PlayerBase player) => Safely.Raise(PlayerSpawned, player);

    /// <summary>Raised when the player has killed another character. The argument is the player's own character.</summary>
    public static event Action<PlayerBase>? LocalPlayerKilledOtherPlayer;

    public static void FireLocalPlayerKilledOtherPlayer(PlayerBase player) =>
        Safely.Raise(LocalPlayerKilledOtherPlayer, player);

    /// <summary>Raised with true when a popup interrupts the match with an offer, and with false when it closes.</summary>
    public static event Action<bool>? BreakTimePopUp;

    public static void FireBreakTimePopUp(bool opened) => Safely.Raise(BreakTimePopUp, opened);

    /// <summary>Raised with true when the bonus game after a victory starts, and with false when it ends.</summary>
    public static event Action<bool>? BonusGameplayStartEnd;

    public static void FireOnBonusGameGameplayStartEnd(bool isStarting) =>
        Safely.Raise(BonusGameplayStartEnd, isStarting);

    public static event Action<CharacterModel>? CharacterSelected;

    public static void FireCharacterSelected(CharacterModel character) =>
        Safely.Raise(CharacterSelected, character);

    public static event Action<CharacterModel>? CharacterLevelChanged;

    public static void FireCharacterLevelChanged(CharacterModel character) =>
        Safely.Raise(CharacterLevelChanged, character);

    public static event Action<CharacterModel>? CharacterCardCountChanged;

    public static void FireCharacterCardCountChanged(CharacterModel character) =>
        Safely.Raise(CharacterCardCountChanged, character);

    public static event Action? CharacterPowersDiscovered;

    public static void FireCharacterPowersDiscovered() => Safely.Raise(CharacterPowersDiscovered);

    /// <summary>Raised when a popup offers a power-up, with true if the player has found a pickup in the arena.</summary>
    public static event Action<bool>? ShowPowerupPopup;

    public static void FireShowPowerupPopup(bool isPickup) =>
        Safely.Raise(ShowPowerupPopup, isPickup);

    /// <summary>Raised when a match starts, except in Battle Royale. The hero is null if the player has a classic skin.</summary>
    public static event Action<CharacterModel?>? GameStarted;

    public static void FireGameStarted(CharacterModel? character) =>
        Safely.Raise(GameStarted, character);

    public static event Action<CharacterModel?, int>? GameEnded;

    public static void FireGameEnded(CharacterModel? character, int paintedPercent) =>
        Safely.Raise(GameEnded, character, paintedPercent);

    public static event Action<CharacterModel?>? CountryComplete;

    public static void FireCountryComplete(CharacterModel? character) =>
        Safely.Raise(CountryComplete, character);

    /// <summary>Raised when the player enters land, with true if it belongs to an opponent.</summary>
    public static event Action<bool>? PaintEntered;

    public static void FirePaintEntered(bool enemyPaint) => Safely.Raise(PaintEntered, enemyPaint);

    /// <summary>Raised when the player leaves land, with true if it belongs to an opponent.</summary>
    public static event Action<bool>? PaintLeft;

    public static void FirePaintLeft(bool enemyPaint) => Safely.Raise(PaintLeft, enemyPaint);

    /// <summary>Raised when the player's share of the arena may have changed, with the change in percentage points.</summary>
    public static event Action<CharacterModel?, float>? PaintGained;

    public static void FirePaintGained(CharacterModel? character, float amount) =>
        Safely.Raise(PaintGained, character, amount);

    /// <summary>Raised when the player takes land from others, with its share of the arena in percent.</summary>
    public static event Action<CharacterModel?, float>? PaintStolen;

    public static void FirePaintStolen(CharacterModel? character, float amount) =>
        Safely.Raise(PaintStolen, character, amount);

    /// <summary>Raised when the player enters a colour pump or a tower.</summary>
    public static event Action<CharacterModel?>? TowerUsed;

    public static void FireTowerUsed(CharacterModel? character) =>
        Safely.Raise(TowerUsed, character);

    public static event Action<CharacterModel?, int>? PowersActivated;

    public static void FirePowersActivated(CharacterModel? character, int powerCount) =>
        Safely.Raise(PowersActivated, character, powerCount);

    public static event Action<CharacterModel?, bool>? OpponentKilled;

    public static void FireOpponentKilled(CharacterModel? character, bool opponentWasKing) =>
        Safely.Raise(OpponentKilled, character, opponentWasKing);

    /// <summary>Raised when the player starts a power-up during a match.</summary>
    public static event Action? PowerupUsed;

    public static void FirePowerupUsed() => Safely.Raise(PowerupUsed);

    /// <summary>Raised when the player has upgraded a power-up, with the element from which the gained stars fly up.</summary>
    public static event Action<Element>? PowerupUpgraded;

    public static void FirePowerupUpgraded(Element source) => Safely.Raise(PowerupUpgraded, source);

    public static event Action? CharacterChestOpened;

    public static void FireCharacterChestOpened() => Safely.Raise(CharacterChestOpened);

    public static event Action<CharacterModel, int>? CardsGained;

    public static void FireCardsGained(CharacterModel character, int count) =>
        Safely.Raise(CardsGained, character, count);

    /// <summary>Raised after a match in the normal mode, with the player's share of the arena in percent.</summary>
    public static event Action<int>? CoreMatchFinished;

    public static void FireCoreMatchFinished(int completedPercentage) =>
        Safely.Raise(CoreMatchFinished, completedPercentage);

    /// <summary>Raised when the arena gets a new shape, usually that of another country.</summary>
    public static event Action? PlaygroundRegenerated;

    public static void FirePlaygroundRegenerated() => Safely.Raise(PlaygroundRegenerated);

    /// <summary>Removes all handlers before the game is reloaded.</summary>
    public static void ResetAllEvents()
    {
        foreach (
            var handlers in typeof(EventBus).GetFields(BindingFlags.NonPublic | BindingFlags.Static)
        )
            handlers.SetValue(null, null);
    }
}
