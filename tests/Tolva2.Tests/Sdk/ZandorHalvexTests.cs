using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Sdk;

public class ZandorHalvexTests : GameTest
{
    string[] Notes => File.ReadAllLines(Path.Combine(Folder, "notes.jsonl"));

    [Fact]
    public void Matches_and_sessions_are_counted_over_launches()
    {
        Clock.SetUtc(new(2026, 5, 4, 12, 0, 0));
        ZandorHalvex.Start(Folder);
        Assert.Equal((0, 1), Counts());
        ZandorHalvex.OnGameStarted("1", new { });
        ZandorHalvex.OnGameStarted("2", new { });
        Assert.Equal((2, 1), Counts());

        Relaunch();
        ZandorHalvex.Start(Folder);
        ZandorHalvex.OnGameStarted("2", new { });

        Assert.Equal((3, 2), Counts());
        Assert.Equal(
            new DateTime(2026, 5, 4, 12, 0, 0),
            AnalyticsHelper.GetFirstAppLaunchDate()!.Value,
            TimeSpan.FromSeconds(1)
        );

        static (int, int) Counts() =>
            (AnalyticsHelper.GetGameCount(), AnalyticsHelper.GetSessionCount());
    }

    [Fact]
    public void An_error_is_noted_with_what_led_to_it()
    {
        ZandorHalvex.Start(Folder);
        ZandorHalvex.SetCrashReportingCustomData("CurrentSkinId", "SHARK");
        ZandorHalvex.LogCrashReportingMessage("Play");
        Log.Error("The floor is gone", new InvalidOperationException("hole"));
        ExpectError("The floor is gone");

        Assert.Contains("Play", Notes[^2]);
        Assert.Contains("The floor is gone", Notes[^1]);
        Assert.Contains("hole", Notes[^1]);
        Assert.Contains("\"CurrentSkinId\":\"SHARK\"", Notes[^1]);
    }

    [Fact]
    public void The_notes_stay_small()
    {
        using var log = new LocalLog(Folder, maxBytes: 1000);
        for (var i = 0; i < 500; i++)
            log.Write(new { i });

        var files = Directory.GetFiles(Folder, "notes.jsonl*");
        Assert.InRange(files.Sum(file => new FileInfo(file).Length), 1000, 2100);
        Assert.Equal("{\"i\":499}", Notes[^1]);
    }

    [Fact]
    public void A_disk_that_refuses_the_notes_holds_nobody_up()
    {
        using var log = new LocalLog(Folder, maxBytes: 0);
        Directory.CreateDirectory(Path.Combine(Folder, "notes.jsonl.previous", "in the way"));
        var othersGoOn = false;

        Log.Written += WriteFromElsewhere;
        log.Write("one");
        Log.Written -= WriteFromElsewhere;

        Assert.True(othersGoOn);

        void WriteFromElsewhere(LogEntry entry) =>
            othersGoOn = Task.Run(() => log.Write("two")).Wait(TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void A_full_disk_ends_the_notes_and_nothing_else()
    {
        const string full = "/dev/full";
        if (!File.Exists(full))
            return;
        File.CreateSymbolicLink(Path.Combine(Folder, "notes.jsonl"), full);
        ZandorHalvex.Start(Folder);

        ZandorHalvex.LogCrashReportingMessage("Play");
        Log.Error("The floor is gone");

        ExpectError("The floor is gone");
    }

    [Fact]
    public void Whoever_waits_for_an_ad_is_called_back()
    {
        List<bool> answers = [];
        ZandorHalvex.ShowInterstitial(answers.Add, false, "After_Game_Complete");
        ZandorHalvex.ShowRewardedVideo(answers.Add, "revive_1");
        ZandorHalvex.SubscribeOnRewardedVideoLoaded(answers.Add);

        Assert.Equal([false, false, false], answers);
    }
}
