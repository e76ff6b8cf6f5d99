/*
 * Plays matches on autopilot at a fixed step and measures ordinary frames, frames full of powers,
 * mission updates and simultaneous captures. Each case starts with Begin, which opens a temporary
 * save, launches the game and enters a match, and finishes with End, which deletes that save. The
 * game loop, services and events are static and shared, so a case must end before the next begins.
 */
using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Stage;

namespace Tolva2.Bench;

/// <summary>Minutes of a match without drawing: how much faster than real time it runs, and what its slow frames cost.</summary>
static class MatchCases
{
    /// <summary>
    /// Game time in seconds that each frame advances, however long the frame really takes.
    /// </summary>
    const double Frame = 1.0 / 60;
    const int FramesAMinute = 3600;
    const int Minutes = 5;

    public static void All()
    {
        if (Bench.Wants("match"))
            Play("a match", prepare: null, eachFrame: null);
        if (Bench.Wants("missions"))
            CountMissions();
        if (!Bench.Wants("powers"))
            return;
        Play("a match full of powers", PowersStage.EmpowerEverybody, KeepPowersAtWork);
        PaintTogether();
    }

    static void Play(string name, Action? prepare, Action? eachFrame)
    {
        var save = Begin(prepare);
        // Five minutes, or 18,000 frames, pass unmeasured, so that the measured ones start in a
        // match that is well under way.
        PlayFor(frames: Minutes * FramesAMinute);
        Measure(name, eachFrame);
        End(save);
    }

    /// <summary>A frame tells missions and challenges of it at most twice; beside it runs the frame itself, which nobody draws.</summary>
    static void CountMissions()
    {
        // Begin runs this callback between the launch and the start of the match.
        var save = Begin(static () => AnalyticsHelper.SetGameCount(100));
        var missions = ServiceController.Get<MissionProgressController>();
        Bench.Case(
            "missions hear of a frame",
            () =>
            {
                // Both metrics get the length of one frame, about 0.0167 seconds, which is also
                // what the baseline advances.
                missions.RegisterProgress(MissionMetrics.OutsidePlayerZone, (float)Frame);
                missions.RegisterProgress(MissionMetrics.InsideOpponentZone, (float)Frame);
            },
            baseline: static () => GameLoop.RunFrame(Frame),
            rounds: 1000
        );
        End(save);
    }

    /// <summary>
    /// MatchFrames.Play calls this after the frame but before it reads the clock again, so the time
    /// for activating powers counts too.
    /// </summary>
    static void KeepPowersAtWork()
    {
        foreach (var character in ServiceController.Get<MatchPowersRegistry>().Controllers)
            if (!character.PowerController.HasRecentlyUsedPower)
                character.PowerController.Activate();
    }

    /// <summary>Three characters paint in the same frame, each at the border of land with many points.</summary>
    static void PaintTogether()
    {
        const int Frames = 400;
        var save = Begin();
        var painters = ServiceController.Get<ZoneManager>().Players.Take(3).ToArray();
        var times = new List<double>();
        // The first 400 frames are a warm-up, and only the times of the second 400 are kept.
        for (var frame = 0; frame < 2 * Frames; frame++)
        {
            // Land and shapes are made before the clock starts, so only the painting and the frame
            // itself are timed.
            var shapes = Array.ConvertAll(painters, Settle);
            var start = ThreadTime.Milliseconds;
            for (var i = 0; i < painters.Length; i++)
                painters[i]
                    .DrawGivenShape(
                        shapes[i],
                        showFlyingText: false,
                        killPlayersInsideCreatedZone: true
                    );
            GameLoop.RunFrame(Frame);
            if (frame >= Frames)
                times.Add(ThreadTime.Milliseconds - start);
        }
        Bench.Note($"three who paint into land of 2,000 points: {MatchFrames.Spread(times)}");
        End(save);

        // Answers what it will paint, somewhere else each time.
        static Vector2[] Settle(Player player)
        {
            var place = player.Position.XY();
            // Land is generated anew around the player's current place, so each capture meets a
            // border of 2,000 points.
            player.PlayerZone!.GenerateZoneMesh(
                Polygons.Ellipse(place, 12, 9, 2000),
                checkOverflow: false
            );
            // The centre of the shape lies 10 from that of the land and moves on by 7 degrees with
            // each frame number. The shape crosses the border in each direction: along x it spans
            // 5 to 15 where the land ends at 12, along y 5 to 15 where it ends at 9.
            return Polygons.Ellipse(place + Maths.Direction(Clock.FrameNumber * 7) * 10, 5, 5, 20);
        }
    }

    /// <summary>Answers where the game is saved.</summary>
    public static string BeginAtHome()
    {
        var save = Directory.CreateTempSubdirectory("tolva-bench").FullName;
        GameLoop.Reset();
        // The fixed seed comes before the launch, so that runs draw the same random numbers and
        // can be compared.
        Dice.Seed(5);
        // Opened before the launch, so that the game starts with an empty save.
        SaveFolder.Open(save);
        GameScenes.LaunchGame();
        PlayFor(frames: 120);
        return save;
    }

    /// <summary>Answers where the match is saved.</summary>
    public static string Begin(Action? prepare = null)
    {
        var save = BeginAtHome();
        prepare?.Invoke();
        Autopilot.Set(isOn: true);
        ServiceController.Get<HomeController>().Play();
        PlayFor(frames: 60);
        // Has to wait until the match runs, because it needs the zone manager and its main player.
        KeepTheArenaFull();
        return save;
    }

    /// <summary>
    /// The order matters: the folder goes last, after the game has stopped and the preferences are
    /// closed, since Windows refuses to delete a file that is still open.
    /// </summary>
    public static void End(string save)
    {
        GameLoop.Shutdown();
        EventBus.ResetAllEvents();
        Preferences.Close();
        Directory.Delete(save, recursive: true);
    }

    /// <summary>The player never dies, and six bots are there, since others come at once for the dead.</summary>
    static void KeepTheArenaFull()
    {
        var match = ServiceController.Get<ZoneManager>();
        match.MainPlayer!.SetInvincible(true);
        // This time never comes, so quick spawns last for the whole match.
        match.QuickSpawnsEndTime = float.PositiveInfinity;
        var settings = FeatureManager.Configuration;
        // Equal limits leave the game no range to choose from.
        settings.LimitBots.Initialize(new() { LimitBots_Min = 7, LimitBots_Max = 7 });
        settings.ShorterGameplay.Initialize(new() { LessRespawn = false });
        // Whoever has won looks on.
        settings.Gameplay.Config.PauseBotsAfterGame = false;
    }

    public static void PlayFor(int frames)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.RunFrame(Frame);
    }

    static void Measure(string name, Action? eachFrame)
    {
        var match = ServiceController.Get<ZoneManager>();
        var frames = new MatchFrames();
        // Characters who are already there come from the list, later ones through the event.
        match.Players.ForEach(frames.Follow);
        match.PlayerSpawn += frames.Follow;
        for (var i = 0; i < Minutes * FramesAMinute; i++)
            frames.Play(match.Players.Count, eachFrame);
        frames.Tell(name);
    }
}
