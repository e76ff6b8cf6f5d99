using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Match;

/// <summary>A bonus game that can be played after a victory, before the match ends.</summary>
/// <param name="Play">Starts the bonus game. It must run the given action when it is over.</param>
public sealed record BonusGameHook(Func<bool> IsDue, Action<Action> Play);

/// <summary>How a match ends: rewards are saved first, then events are raised, and the world map is updated last.</summary>
public sealed partial class GameplayController : IHomeScreenInterrupter
{
    /// <summary>
    /// Key of a saved number that exists from a victory until the end of its match: 1 if a quest was won, otherwise 0.
    /// </summary>
    const string VictoryKey = "Match.Victory";

    const float VictoryDelay = 1;

    KillerInfoStruct _killer;

    /// <summary>Ends the match after the bonus game. Null if the match is not about to end.</summary>
    Action? _pendingCleanUp;

    public BonusGameHook? BonusGame { get; set; }

    /// <summary>Whether the player has won the match, and a bonus game follows before the match ends.</summary>
    public bool IsBonusGameDue =>
        MainPlayer is { IsVictorious: true } && BonusGame?.IsDue() is true;

    /// <summary>The player's share of the arena at the end of the last match, in whole percent and at least 1.</summary>
    public int LastCompletedPercent { get; private set; }

    /// <summary>What analytics report about the character that killed the player.</summary>
    public readonly record struct KillerInfoStruct(
        string CharacterId,
        int CharacterLevel,
        bool IsPowerActive
    );

    public void FinishGame(float fillPercentage, bool win, Player? victoryPlayer)
    {
        if (!IsInGame || _pendingCleanUp is not null)
            return;
        // For a victory, SaveVictory has already called RecordMatchResult.
        if (!TolvaStorage.HasKey(VictoryKey))
            RecordMatchResult(fillPercentage, win);
        MoveMatchCoinsToWallet();
        ServiceController.Get<BonusManager>().Reset();
        _pendingCleanUp = () => CleanUpAndExit(victoryPlayer);
        if (IsBonusGameDue)
            BonusGame!.Play(RunPendingMatchCleanUp);
        else
            RunPendingMatchCleanUp();
    }

    /// <summary>
    /// Called on the home screen. Ends a won match if the game was closed before that. Returns true if another screen opens.
    /// </summary>
    public bool CheckAndShow()
    {
        if (!TolvaStorage.HasKey(VictoryKey))
            return false;
        ServiceController
            .Get<WorldQuestController>()
            .SetQuestBeingPlayedNow(TolvaStorage.GetInt(VictoryKey) != 0);
        LastCompletedPercent = WorldDataModel.FullProgress;
        TolvaStorage.DeleteKey(VictoryKey);
        EventBus.FireGameEnded(CharactersManager.SelectedHero, LastCompletedPercent);
        EventBus.FireCoreMatchFinished(LastCompletedPercent);
        // If the player owns the whole world, no other screen opens.
        return ServiceController.Get<UIController>().CurrentScreen is not { IsHomeScreen: true };
    }

    void RecordMatchResult(float fillPercentage, bool win)
    {
        LastCompletedPercent = (int)MathF.Floor(MathF.Max(fillPercentage, 1));
        GameplayTrackingHelper.TrackGameFinished(win, LastCompletedPercent, _killer);
        ZandorHalvex.SetCrashReportingCustomData("game_count", $"{AnalyticsHelper.GetGameCount()}");
    }

    /// <summary>
    /// Ends the match after the bonus game, or when the player closes the game during it. A second call does nothing.
    /// </summary>
    void RunPendingMatchCleanUp()
    {
        var cleanUp = _pendingCleanUp;
        _pendingCleanUp = null;
        cleanUp?.Invoke();
    }

    void CleanUpAndExit(Player? victoryPlayer)
    {
        TolvaStorage.DeleteKey(VictoryKey);
        IsWaitingForRevive = false;
        _camera.Get().EnhanceVision(null, 0);
        ServiceController.Get<MinimapCameraController>().Disable();
        Safely.Raise(OnGameFinish);
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        EventBus.FireGameEnded(CharactersManager.SelectedHero, LastCompletedPercent);
        IsInGame = false;
        // Otherwise bots would go on playing behind the next screen.
        if (BotSpawnHelper.PauseBotsAfterGame)
            this.PauseGame();
        _inMatchMetrics.Stop();
        _outOfMatchMetrics.Start();
        Safely.Raise(OnGameEndScreen);
        victoryPlayer.AliveOrNull()?.KillPlayer(fromVictory: true);
        EventBus.FireCoreMatchFinished(LastCompletedPercent);
    }

    /// <summary>
    /// Removes pickups and buildings for the celebration. The victory is saved one frame later, after the coins for the last kill
    /// were added.
    /// </summary>
    void OnLocalPlayerWinning(Player player)
    {
        ServiceController.Get<SpawnManager>().RemoveSpawnedObjects();
        DelayedCall.NextFrame(SaveVictory, owner: player);
        DelayedCall.After(
            VictoryDelay,
            () => CelebrateVictory(player),
            TimeSource.Unscaled,
            owner: player
        );
    }

    void SaveVictory()
    {
        var isQuest = ServiceController.Get<WorldQuestController>().IsQuestBeingPlayedNow;
        TolvaStorage.SetInt(VictoryKey, isQuest ? 1 : 0);
        RecordMatchResult(WorldDataModel.FullProgress, win: true);
        MoveMatchCoinsToWallet();
        ServiceController.Get<GameplayMilestonesController>().SaveReachedPrizes();
    }

    /// <summary>Plays the victory animation, unless a bonus game follows. That has a celebration of its own.</summary>
    void CelebrateVictory(Player player)
    {
        if (IsBonusGameDue)
            player.WinFinish();
        else
            ServiceController.Get<InstantWinController>().ShowCountryInstantWin(player.WinFinish);
    }

    void OnLocalPlayerWon(Player player) => FinishGame(player.ZonePercent, win: true, player);

    void OnLocalPlayerLost(Player player) =>
        FinishGame(player.ZonePercent, win: false, victoryPlayer: null);

    /// <summary>Ends the match when the game is closed, so that the player keeps their coins and their victory.</summary>
    void OnAppQuitting()
    {
        RunPendingMatchCleanUp();
        FinishGame(MainPlayer?.ZonePercent ?? 0, win: false, victoryPlayer: null);
    }

    void OnLocalPlayerDying(PlayerBase player, PlayerBase? killer) =>
        _killer = killer switch
        {
            null => default,
            _ when killer == player => default,
            { Character: { IsLegacy: false } character } => new(
                character.Config.CharacterId,
                character.Level,
                killer.HasRecentlyUsedPower
            ),
            _ => new("Classic", 0, false),
        };
}
