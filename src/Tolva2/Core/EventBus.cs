using System.Reflection;
using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Core;

/// <summary>
/// What happens in the whole game, for those who do not know each other. A handler that fails is logged; the others and
/// the caller go on.
/// </summary>
[UnusedInGame(
    nameof(PaintEntered),
    nameof(PaintLeft),
    nameof(CharacterChestOpened),
    Reason = "nobody needs to hear of it yet"
)]
public static class EventBus
{
    /// <summary>A pickup of the collecting event was taken.</summary>
    public static event Action? CollectToWinCollect;

    public static void FireCollectToWinPickupCollected() => Safely.Raise(CollectToWinCollect);

    public static event Action<GameMode>? GameStartedAllModes;

    public static void FireGameStartedAllModes(GameMode gameMode) =>
        Safely.Raise(GameStartedAllModes, gameMode);

    public static event Action<GameMode>? GameFinishedAllModes;

    public static void FireGameFinishedAllModes(GameMode gameMode) =>
        Safely.Raise(GameFinishedAllModes, gameMode);

    public static event Action<bool>? GamePausedResumedAllModes;

    public static void FireGamePausedResumedAllModes(bool isPaused) =>
        Safely.Raise(GamePausedResumedAllModes, isPaused);

    public static event Action<GameMode>? RevivePopupOpened;

    public static void FireRevivePopupOpened(GameMode gameMode) =>
        Safely.Raise(RevivePopupOpened, gameMode);

    public static event Action<GameMode>? ReviveSuccess;

    public static void FireReviveSuccess(GameMode gameMode) =>
        Safely.Raise(ReviveSuccess, gameMode);

    /// <summary>Another mode shall be played; with who wants to know when it is there.</summary>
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

    /// <summary>What is stored has changed so much that the game shall start again from it.</summary>
    public static event Action? GameReloadRequested;

    public static void FireGameReloadRequested() => Safely.Raise(GameReloadRequested);

    /// <summary>Somebody has news for a player who is at home already.</summary>
    public static event Action? HomeScreenInterruptionPending;

    public static void FireHomeScreenInterruptionPending() =>
        Safely.Raise(HomeScreenInterruptionPending);

    /// <summary>The player pressed the own character at home.</summary>
    public static event Action? HomeScreenCharacterClick;

    public static void FireHomeScreenCharacterClick() => Safely.Raise(HomeScreenCharacterClick);

    /// <summary>Testers went back in time; what is stored with dates may lie in the future now.</summary>
    public static event Action? ClockTurnedBack;

    public static void FireClockTurnedBack() => Safely.Raise(ClockTurnedBack);

    /// <summary>A character came into the arena, in whatever mode.</summary>
    public static event Action<PlayerBase>? PlayerSpawned;

    public static void FirePlayerSpawned(PlayerBase player) => Safely.Raise(PlayerSpawned, player);

    /// <summary>The kill count of the local player changed.</summary>
    public static event Action<PlayerBase>? LocalPlayerKilledOtherPlayer;

    public static void FireLocalPlayerKilledOtherPlayer(PlayerBase player) =>
        Safely.Raise(LocalPlayerKilledOtherPlayer, player);

    public static event Action<bool>? BreakTimePopUp;

    public static void FireBreakTimePopUp(bool opened) => Safely.Raise(BreakTimePopUp, opened);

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

    /// <summary>For a pickup in the arena (true) or for a break (false).</summary>
    public static event Action<bool>? ShowPowerupPopup;

    public static void FireShowPowerupPopup(bool isPickup) =>
        Safely.Raise(ShowPowerupPopup, isPickup);

    public static event Action<CharacterModel?>? GameStarted;

    public static void FireGameStarted(CharacterModel? character) =>
        Safely.Raise(GameStarted, character);

    public static event Action<CharacterModel?, int>? GameEnded;

    public static void FireGameEnded(CharacterModel? character, int paintedPercent) =>
        Safely.Raise(GameEnded, character, paintedPercent);

    public static event Action<CharacterModel?>? CountryComplete;

    public static void FireCountryComplete(CharacterModel? character) =>
        Safely.Raise(CountryComplete, character);

    public static event Action<bool>? PaintEntered;

    public static void FirePaintEntered(bool enemyPaint) => Safely.Raise(PaintEntered, enemyPaint);

    public static event Action<bool>? PaintLeft;

    public static void FirePaintLeft(bool enemyPaint) => Safely.Raise(PaintLeft, enemyPaint);

    /// <summary>The share of the local player changed by so many percentage points, which may be none.</summary>
    public static event Action<CharacterModel?, float>? PaintGained;

    public static void FirePaintGained(CharacterModel? character, float amount) =>
        Safely.Raise(PaintGained, character, amount);

    public static event Action<CharacterModel?, float>? PaintStolen;

    public static void FirePaintStolen(CharacterModel? character, float amount) =>
        Safely.Raise(PaintStolen, character, amount);

    public static event Action<CharacterModel?>? TowerUsed;

    public static void FireTowerUsed(CharacterModel? character) =>
        Safely.Raise(TowerUsed, character);

    public static event Action<CharacterModel?, int>? PowersActivated;

    public static void FirePowersActivated(CharacterModel? character, int powerCount) =>
        Safely.Raise(PowersActivated, character, powerCount);

    public static event Action<CharacterModel?, bool>? OpponentKilled;

    public static void FireOpponentKilled(CharacterModel? character, bool opponentWasKing) =>
        Safely.Raise(OpponentKilled, character, opponentWasKing);

    /// <summary>The local player has started a power-up in a match.</summary>
    public static event Action? PowerupUsed;

    public static void FirePowerupUsed() => Safely.Raise(PowerupUsed);

    /// <summary>With the button that did it.</summary>
    public static event Action<Element>? PowerupUpgraded;

    public static void FirePowerupUpgraded(Element upgradeButton) =>
        Safely.Raise(PowerupUpgraded, upgradeButton);

    public static event Action? CharacterChestOpened;

    public static void FireCharacterChestOpened() => Safely.Raise(CharacterChestOpened);

    public static event Action<CharacterModel, int>? CardsGained;

    public static void FireCardsGained(CharacterModel character, int count) =>
        Safely.Raise(CardsGained, character, count);

    /// <summary>A classic match is over, and nothing of it is left to do.</summary>
    public static event Action<int>? CoreMatchFinished;

    public static void FireCoreMatchFinished(int completedPercentage) =>
        Safely.Raise(CoreMatchFinished, completedPercentage);

    /// <summary>The arena has a new outline.</summary>
    public static event Action? PlaygroundRegenerated;

    public static void FirePlaygroundRegenerated() => Safely.Raise(PlaygroundRegenerated);

    /// <summary>Forgets every handler, before the game starts anew.</summary>
    public static void ResetAllEvents()
    {
        foreach (
            var handlers in typeof(EventBus).GetFields(BindingFlags.NonPublic | BindingFlags.Static)
        )
            handlers.SetValue(null, null);
    }
}
