using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Stage;
using Tolva2.TeamBattle;

namespace Tolva2.Bench;

/// <summary>Matches of events without drawing, in which nobody dies.</summary>
static class EventMatchBenchmarks
{
    /// <summary>The first half of them only warms up.</summary>
    const int Matches = 8;
    const int MatchesBefore = 40;
    const int MaxMatchFrames = 90 * 60;

    public static void All()
    {
        if (Bench.MatchesFilter("two teams"))
            Play("two teams", GameMode.TeamBattle, static () =>
                ServiceController.Get<TeamBattleGameplay>().IsEnded
            );
        if (Bench.MatchesFilter("fifty in the lava"))
            Play("fifty in the lava", GameMode.BattleRoyale, static () => false);
    }

    /// <summary>A match that has gone on for a while. Answers where it is saved.</summary>
    public static string StartMatchInNewSaveFolder(GameMode mode)
    {
        var save = StartGameInNewSaveFolder();
        EventBus.PlayerSpawned += static player => player.SetInvincible(true);
        SwitchToMode(mode);
        MatchBenchmarks.RunFrames(frames: 1200);
        return save;
    }

    /// <summary>Nobody meets an event before so many matches.</summary>
    static string StartGameInNewSaveFolder()
    {
        var save = MatchBenchmarks.StartGameInNewSaveFolder();
        AnalyticsHelper.SetGameCount(MatchesBefore);
        Autopilot.Set(isOn: true);
        return save;
    }

    static void Play(string name, GameMode mode, Func<bool> isOver)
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

    /// <summary>Until the player's character has arrived, or the player is back home.</summary>
    static void SwitchToMode(GameMode mode)
    {
        ServiceController.Get<GameManager>().SetGameModeWithTransition(mode);
        MatchBenchmarks.RunFrames(frames: 600);
    }
}
