using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Match;

/// <summary>What can be played between a victory and the end of its match.</summary>
/// <param name="Play">Ends the match by the call that it is given.</param>
public sealed record BonusGameHook(Func<bool> IsDue, Action<Action> Play);

/// <summary>How a match ends: first everything earned is stored, then the others hear of it, last of all the map.</summary>
public sealed partial class GameplayController : IHomeScreenInterrupter
{
    /// <summary>Stored from a victory to the end of its match. Not 0 where that is a quest's.</summary>
    const string VictoryKey = "Match.Victory";

    KillerInfoStruct _killer;

    /// <summary>What is left to do once the bonus round is over.</summary>
    Action? _pendingCleanUp;

    public BonusGameHook? BonusGame { get; set; }

    /// <summary>The match is won, and a round for prizes follows before it ends.</summary>
    public bool IsBonusGameDue =>
        MainPlayer is { IsVictorious: true } && BonusGame?.IsDue() is true;

    /// <summary>The whole percent of the last match, at least 1.</summary>
    public int LastCompletedPercent { get; private set; }

    /// <summary>Who killed the local player.</summary>
    public readonly record struct KillerInfoStruct(
        string CharacterId,
        int CharacterLevel,
        bool IsPowerActive
    );

    public void FinishGame(float fillPercentage, bool win, Player? victoryPlayer)
    {
        if (!IsInGame || _pendingCleanUp is not null)
            return;
        // A victory was noted when it was stored.
        if (!TolvaStorage.HasKey(VictoryKey))
            RecordResult(fillPercentage, win);
        MoveMatchCoinsToWallet();
        ServiceController.TryGet<BonusManager>()?.Reset();
        _pendingCleanUp = () => CleanUpAndExit(victoryPlayer);
        if (IsBonusGameDue)
            BonusGame!.Play(RunPendingMatchCleanUp);
        else
            RunPendingMatchCleanUp();
    }

    /// <summary>The game was killed between a victory and the end of its match, which comes now.</summary>
    public bool CheckAndShow()
    {
        if (!TolvaStorage.HasKey(VictoryKey))
            return false;
        ServiceController
            .TryGet<WorldQuestController>()
            ?.SetQuestBeingPlayedNow(TolvaStorage.GetInt(VictoryKey) != 0);
        LastCompletedPercent = WorldDataModel.FullProgress;
        TolvaStorage.DeleteKey(VictoryKey);
        EventBus.FireGameEnded(CharactersManager.SelectedHero, LastCompletedPercent);
        EventBus.FireCoreMatchFinished(LastCompletedPercent);
        // Who owns the world is shown nothing, and greeted on.
        return ServiceController.Get<UIController>().CurrentScreen is not { IsHomeScreen: true };
    }

    void RecordResult(float fillPercentage, bool win)
    {
        LastCompletedPercent = (int)MathF.Floor(MathF.Max(fillPercentage, 1));
        GameplayTrackingHelper.TrackGameFinished(win, LastCompletedPercent, _killer);
        ZandorHalvex.SetCrashReportingCustomData("game_count", $"{AnalyticsHelper.GetGameCount()}");
    }

    /// <summary>Whoever asks first, the round or a player who closes the game in it.</summary>
    void RunPendingMatchCleanUp()
    {
        var ending = _pendingCleanUp;
        _pendingCleanUp = null;
        ending?.Invoke();
    }

    void CleanUpAndExit(Player? victoryPlayer)
    {
        TolvaStorage.DeleteKey(VictoryKey);
        IsWaitingForRevive = false;
        _camera.TryGet()?.EnhanceVision(null, 0);
        ServiceController.TryGet<MinimapCameraController>()?.Disable();
        Safely.Raise(OnGameFinish);
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        EventBus.FireGameEnded(CharactersManager.SelectedHero, LastCompletedPercent);
        IsInGame = false;
        // Whatever the player sees next, the others do not play on behind it.
        if (BotSpawnHelper.PauseBotsAfterGame)
            this.PauseGame();
        _inMatchMetrics.Stop();
        _outOfMatchMetrics.Start();
        Safely.Raise(OnGameEndScreen);
        victoryPlayer.AliveOrNull()?.KillPlayer(fromVictory: true);
        EventBus.FireCoreMatchFinished(LastCompletedPercent);
    }

    /// <summary>Nothing stands in the way of the celebration. The last loop is still being paid.</summary>
    void OnLocalPlayerWinning(Player player)
    {
        ServiceController.TryGet<SpawnManager>()?.RemoveSpawnedObjects();
        DelayedCall.NextFrame(SaveVictory, owner: player);
    }

    void SaveVictory()
    {
        var isQuest =
            ServiceController.TryGet<WorldQuestController>() is { IsQuestBeingPlayedNow: true };
        TolvaStorage.SetInt(VictoryKey, isQuest ? 1 : 0);
        RecordResult(WorldDataModel.FullProgress, win: true);
        MoveMatchCoinsToWallet();
        ServiceController.TryGet<GameplayMilestonesController>()?.SaveReachedPrizes();
    }

    void OnLocalPlayerWon(Player player) => FinishGame(player.ZonePercent, win: true, player);

    void OnLocalPlayerLost(Player player) =>
        FinishGame(player.ZonePercent, win: false, victoryPlayer: null);

    /// <summary>Who closes the game during a match keeps what that has brought so far, and a victory stays one.</summary>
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
