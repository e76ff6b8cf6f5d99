/*
 * Plays four matches in each of two event modes and reports the frames of a mode together. For
 * each match, Play enters the mode, asks a callback for the characters, follows them and runs
 * frames until the match is over or the limit is reached. It then returns to the default mode, so
 * that the next match starts with a transition again.
 */
using Tolva2.BattleRoyale;
using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.TeamBattle;

namespace Tolva2.Bench;

/// <summary>Matches of events without drawing, in which nobody dies.</summary>
static class EventMatchCases
{
    const int Matches = 4;
    /// <summary>
    /// 90 seconds at 60 frames a second, or 5,400 frames.
    /// </summary>
    const int LongestMatch = 90 * 60;

    public static void All()
    {
        if (Bench.Wants("two teams"))
            Play(
                "two teams",
                GameMode.TeamBattle,
                static () => [.. ServiceController.Get<TeamBattleZoneManager>()!.Everybody],
                static () => ServiceController.Get<TeamBattleGameplay>()!.IsEnded
            );
        if (Bench.Wants("fifty in the lava"))
            Play(
                "fifty in the lava",
                GameMode.BattleRoyale,
                static () => [.. ServiceController.Get<BattleRoyaleZoneManager>()!.Players],
                static () => false
            );
    }

    static void Play(
        string name,
        GameMode mode,
        Func<PlayerBase[]> everybody,
        Func<bool> isOver
    )
    {
        var frames = new MatchFrames();
        var save = MatchCases.ComeHome();
        for (var match = 0; match < Matches; match++)
        {
            Enter(mode);
            // Asked for after the transition, because the callbacks need the zone manager of the
            // mode.
            var players = everybody();
            foreach (var player in players)
            {
                player.SetInvincible(true);
                frames.Follow(player);
            }
            for (var i = 0; i < LongestMatch && !isOver(); i++)
                frames.Play(players.Length);
            Enter(GameMode.Default);
        }
        frames.Tell(name);
        MatchCases.End(save);
    }

    /// <summary>Until the player's character has arrived, or the player is back home.</summary>
    static void Enter(GameMode mode)
    {
        var game = ServiceController.Get<GameManager>()!;
        game.SetGameModeWithTransition(mode);
        // Ten seconds of game time, which bypass MatchFrames and so stay out of the report.
        MatchCases.PlayFor(frames: 600);
    }
}
