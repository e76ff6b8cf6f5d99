using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Stage;

namespace Tolva2.Bench;

/// <summary>
/// Measures five minutes of a match without drawing: how much faster than real time it runs, and how long slow frames take.
/// </summary>
static class MatchBenchmarks
{
    const double FrameSeconds = 1.0 / 60;
    const int FramesPerMinute = 3600;
    const int MeasuredMinutes = 5;

    public static void RunAll()
    {
        if (Bench.MatchesFilter("match"))
            MeasureMatch("a match", onHomeScreen: null, eachFrame: null);
        if (Bench.MatchesFilter("missions"))
            MeasureMissionUpdates();
        if (!Bench.MatchesFilter("powers"))
            return;
        MeasureMatch(
            "a match full of powers",
            PowerTestMatch.GiveEverybodyRandomPowers,
            ActivateIdlePowers
        );
        MeasureSimultaneousLandCaptures();
    }

    static void MeasureMatch(string name, Action? onHomeScreen, Action? eachFrame)
    {
        var save = StartMatchInNewSaveFolder(onHomeScreen);
        RunFrames(frames: MeasuredMinutes * FramesPerMinute);
        MeasureFrames(name, eachFrame);
        ShutDownAndDeleteSave(save);
    }

    /// <summary>Measures the two updates of missions that a frame can cause. The baseline is a frame without drawing.</summary>
    static void MeasureMissionUpdates()
    {
        var save = StartMatchInNewSaveFolder(static () => AnalyticsHelper.SetGameCount(100));
        var missions = ServiceController.Get<MissionProgressController>();
        Bench.Measure(
            "missions hear of a frame",
            () =>
            {
                missions.RegisterProgress(MissionMetrics.OutsidePlayerZone, (float)FrameSeconds);
                missions.RegisterProgress(MissionMetrics.InsideOpponentZone, (float)FrameSeconds);
            },
            baseline: static () => GameLoop.RunFrame(FrameSeconds),
            callsPerRepetition: 1000
        );
        ShutDownAndDeleteSave(save);
    }

    static void ActivateIdlePowers()
    {
        foreach (var character in ServiceController.Get<PowerOwnersRegistry>().Controllers)
            if (!character.PowerController.HasRecentlyUsedPower)
                character.PowerController.Activate();
    }

    /// <summary>Measures frames in which three characters capture land at once, each at a border with many points.</summary>
    static void MeasureSimultaneousLandCaptures()
    {
        const int Frames = 400;
        var save = StartMatchInNewSaveFolder();
        var painters = ServiceController.Get<ZoneManager>().Players.Take(3).ToArray();
        var times = new List<double>();
        for (var frame = 0; frame < 2 * Frames; frame++)
        {
            var shapes = Array.ConvertAll(painters, ResetLandAndMakeShapeToAdd);
            var start = ThreadCpuTime.Milliseconds;
            for (var i = 0; i < painters.Length; i++)
                painters[i]
                    .DrawGivenShape(
                        shapes[i],
                        showFlyingText: false,
                        killPlayersInsideCreatedZone: true
                    );
            GameLoop.RunFrame(FrameSeconds);
            if (frame >= Frames)
                times.Add(ThreadCpuTime.Milliseconds - start);
        }
        Bench.PrintNote(
            $"three who paint into land of 2,000 points: {MatchFrameTimes.FormatTimes(times)}"
        );
        ShutDownAndDeleteSave(save);

        // Returns the shape to capture. It is at another place in each frame.
        static Vector2[] ResetLandAndMakeShapeToAdd(Player player)
        {
            var place = player.Position.XY();
            player.PlayerZone!.GenerateZoneMesh(
                Polygons.Ellipse(place, 12, 9, 2000),
                checkOverflow: false
            );
            return Polygons.Ellipse(place + Maths.Direction(Clock.FrameNumber * 7) * 10, 5, 5, 20);
        }
    }

    public static string StartGameInNewSaveFolder()
    {
        var save = Directory.CreateTempSubdirectory("tolva-bench").FullName;
        GameLoop.Reset();
        Dice.Seed(5);
        SaveFolder.Open(save);
        GameScenes.LaunchGame();
        RunFrames(frames: 120);
        return save;
    }

    /// <summary>Starts a match and returns the save folder. The callback runs on the home screen, before the match.</summary>
    public static string StartMatchInNewSaveFolder(Action? onHomeScreen = null)
    {
        var save = StartGameInNewSaveFolder();
        onHomeScreen?.Invoke();
        Autopilot.SetEnabled(isOn: true);
        ServiceController.Get<HomeController>().Play();
        RunFrames(frames: 60);
        KeepCharacterCountConstant();
        return save;
    }

    public static void ShutDownAndDeleteSave(string saveFolder)
    {
        GameLoop.Shutdown();
        EventBus.ResetAllEvents();
        Preferences.Close();
        Directory.Delete(saveFolder, recursive: true);
    }

    /// <summary>
    /// Makes the player invincible and replaces dead bots at once, so that the number of characters stays the same.
    /// </summary>
    static void KeepCharacterCountConstant()
    {
        var match = ServiceController.Get<ZoneManager>();
        match.MainPlayer!.SetInvincible(true);
        match.QuickSpawnsEndTime = float.PositiveInfinity;
        var settings = FeatureManager.Configuration;
        settings.LimitBots.Initialize(new() { LimitBots_Min = 7, LimitBots_Max = 7 });
        settings.ShorterGameplay.Initialize(new() { LessRespawn = false });
        // Bots go on playing after the player has won.
        settings.Gameplay.Config.PauseBotsAfterGame = false;
    }

    public static void RunFrames(int frames)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.RunFrame(FrameSeconds);
    }

    static void MeasureFrames(string name, Action? eachFrame)
    {
        var match = ServiceController.Get<ZoneManager>();
        var frames = new MatchFrameTimes();
        match.Players.ForEach(frames.Follow);
        match.PlayerSpawn += frames.Follow;
        for (var i = 0; i < MeasuredMinutes * FramesPerMinute; i++)
            frames.Play(match.Players.Count, eachFrame);
        frames.PrintReport(name);
    }
}
