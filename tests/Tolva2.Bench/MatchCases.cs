using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Stage;

namespace Tolva2.Bench;

/// <summary>Minutes of a match without drawing: how much faster than real time it runs, and what its slow frames cost.</summary>
static class MatchCases
{
    const double Frame = 1.0 / 60;
    const int FramesAMinute = 3600;
    const int Minutes = 5;

    public static void All()
    {
        if (Bench.Wants("match"))
            Play("a match", prepare: null, eachFrame: null);
        if (Bench.Wants("powers"))
            Play("a match full of powers", PowersStage.EmpowerEverybody, KeepPowersAtWork);
    }

    static void Play(string name, Action? prepare, Action? eachFrame)
    {
        var save = Begin(prepare);
        PlayFor(frames: Minutes * FramesAMinute);
        Measure(name, eachFrame);
        End(save);
    }

    static void KeepPowersAtWork()
    {
        foreach (var character in ServiceController.Get<MatchPowers>()!.Controllers)
            if (!character.PowerController.IsActive)
                character.PowerController.Activate();
    }

    /// <summary>Answers where the match is saved.</summary>
    public static string Begin(Action? prepare = null)
    {
        var save = Directory.CreateTempSubdirectory("tolva-bench").FullName;
        GameLoop.Reset();
        Dice.Seed(5);
        SaveFolder.Open(save);
        GameScenes.Begin();
        PlayFor(frames: 120);
        prepare?.Invoke();
        Autopilot.Set(isOn: true);
        ServiceController.Get<HomeController>()!.Play();
        PlayFor(frames: 60);
        KeepTheArenaFull();
        return save;
    }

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
        var match = ServiceController.Get<ZoneManager>()!;
        match.MainPlayer!.SetInvincible(true);
        match.EndOfQuickSpawns = float.PositiveInfinity;
        var settings = FeatureManager.Configuration;
        settings.LimitBots.Initialize(new() { LimitBots_Min = 7, LimitBots_Max = 7 });
        settings.ShorterGameplay.Initialize(new() { LessRespawn = false });
    }

    static void PlayFor(int frames)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.Frame(Frame);
    }

    static void Measure(string name, Action? eachFrame)
    {
        var (captures, characters) = (0, 0);
        var match = ServiceController.Get<ZoneManager>()!;
        match.Players.ForEach(Follow);
        match.PlayerSpawn += Follow;
        var (steady, capturing) = (new List<double>(), new List<double>());
        var bytes = new List<long>();
        for (var i = 0; i < Minutes * FramesAMinute; i++)
        {
            var (capturesBefore, bytesBefore) = (captures, GC.GetAllocatedBytesForCurrentThread());
            var start = ThreadTime.Milliseconds;
            GameLoop.Frame(Frame);
            eachFrame?.Invoke();
            var time = ThreadTime.Milliseconds - start;
            characters += match.Players.Count;
            (captures == capturesBefore ? steady : capturing).Add(time);
            if (captures == capturesBefore)
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - bytesBefore);
        }
        var factor = Minutes * 60_000 / (steady.Sum() + capturing.Sum());
        bytes.Sort();
        Bench.Note(
            $"{name} with {(float)characters / (Minutes * FramesAMinute):0.0} characters: {factor:0} times as fast as real time"
        );
        Bench.Note($"steady frames: {Spread(steady)}, median {bytes[bytes.Count / 2]} bytes");
        Bench.Note($"{capturing.Count} with captures: {Spread(capturing)}");

        void Follow(Player player) => player.EnteredZone += (_, isOwn) => captures += isOwn ? 1 : 0;
    }

    static string Spread(List<double> times)
    {
        times.Sort();
        return $"median {times[times.Count / 2]:0.000} ms, 99 % below {times[times.Count * 99 / 100]:0.00} ms, "
            + $"the slowest {times[^1]:0.00} ms";
    }
}
