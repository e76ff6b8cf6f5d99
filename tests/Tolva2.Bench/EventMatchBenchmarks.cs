using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Stage;
using Tolva2.TeamBattle;

namespace Tolva2.Bench;

/// <summary>Measures matches in the modes of events, without drawing. No character can die in them.</summary>
static class EventMatchBenchmarks
{
    /// <summary>Number of matches. The first half is only a warm-up.</summary>
    const int Matches = 8;
    const int MatchesBefore = 40;
    const int MaxMatchFrames = 90 * 60;

    public static void RunAll()
    {
        if (Bench.MatchesFilter("two teams"))
            MeasureMatch("two teams", GameMode.TeamBattle, static () =>
                ServiceController.Get<TeamBattleGameplay>().IsEnded
            );
        if (Bench.MatchesFilter("fifty in the lava"))
            MeasureMatch("fifty in the lava", GameMode.BattleRoyale, static () => false);
    }

    /// <summary>Starts a match in this mode, runs the first 20 seconds and returns the save folder.</summary>
    public static string StartMatchInNewSaveFolder(GameMode mode)
    {
        var save = StartGameInNewSaveFolder();
        EventBus.PlayerSpawned += static player => player.SetInvincible(true);
        SwitchToMode(mode);
        MatchBenchmarks.RunFrames(frames: 1200);
        return save;
    }

    /// <summary>Starts the game for a player with enough matches to take part in events, and returns the save folder.</summary>
    static string StartGameInNewSaveFolder()
    {
        var save = MatchBenchmarks.StartGameInNewSaveFolder();
        AnalyticsHelper.SetGameCount(MatchesBefore);
        Autopilot.SetEnabled(isOn: true);
        return save;
    }

    static void MeasureMatch(string name, GameMode mode, Func<bool> isOver)
    {
        var (frames, players) = (new MatchFrameTimes(), 0);
        var save = StartGameInNewSaveFolder();
        EventBus.PlayerSpawned += PrepareSpawnedPlayer;
        for (var match = 0; match < Matches; match++)
        {
            if (match == Matches / 2)
                frames = new();
            players = 0;
            SwitchToMode(mode);
            for (var i = 0; i < MaxMatchFrames && !isOver(); i++)
                frames.Play(players);
            SwitchToMode(GameMode.Default);
        }
        frames.PrintReport(name);
        MatchBenchmarks.ShutDownAndDeleteSave(save);

        void PrepareSpawnedPlayer(PlayerBase player)
        {
            players++;
            player.SetInvincible(true);
            frames.Follow(player);
        }
    }

    /// <summary>Changes the mode and waits until the transition is over.</summary>
    static void SwitchToMode(GameMode mode)
    {
        ServiceController.Get<GameManager>().SetGameModeWithTransition(mode);
        MatchBenchmarks.RunFrames(frames: 600);
    }
}
