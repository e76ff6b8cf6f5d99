using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Sdk;

public class ZandorHalvexTests : GameTest
{
    string[] Notes => File.ReadAllLines(Path.Combine(TestFolder, "notes.jsonl"));

    [Fact]
    public void The_numbers_of_matches_and_sessions_are_kept_after_a_restart()
    {
        Clock.SetUtc(new(2026, 5, 4, 12, 0, 0));
        ZandorHalvex.Start(TestFolder);
        Assert.Equal((0, 1), GetGameAndSessionCounts());
        ZandorHalvex.OnGameStarted("1", new { });
        ZandorHalvex.OnGameStarted("2", new { });
        Assert.Equal((2, 1), GetGameAndSessionCounts());

        RestartProgram();
        ZandorHalvex.Start(TestFolder);
        ZandorHalvex.OnGameStarted("2", new { });

        Assert.Equal((3, 2), GetGameAndSessionCounts());
        Assert.Equal(
            new DateTime(2026, 5, 4, 12, 0, 0),
            AnalyticsHelper.GetFirstAppLaunchDate()!.Value,
            TimeSpan.FromSeconds(1)
        );

        static (int, int) GetGameAndSessionCounts() =>
            (AnalyticsHelper.GetGameCount(), AnalyticsHelper.GetSessionCount());
    }

    [Fact]
    public void An_error_is_written_to_the_analytics_notes_with_its_exception_and_crash_report_data()
    {
        ZandorHalvex.Start(TestFolder);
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
    public void The_oldest_analytics_notes_are_deleted_when_the_files_reach_their_maximum_size()
    {
        using var log = new LocalLog(TestFolder, maxBytes: 1000);
        for (var i = 0; i < 500; i++)
            log.Write(new { i });

        var files = Directory.GetFiles(TestFolder, "notes.jsonl*");
        Assert.InRange(files.Sum(file => new FileInfo(file).Length), 1000, 2100);
        Assert.Equal("{\"i\":499}", Notes[^1]);
    }

    [Fact]
    public void A_failure_to_write_the_analytics_notes_does_not_block_other_threads()
    {
        using var log = new LocalLog(TestFolder, maxBytes: 0);
        Directory.CreateDirectory(Path.Combine(TestFolder, "notes.jsonl.previous", "in the way"));
        var othersGoOn = false;

        Log.Written += WriteFromOtherThread;
        log.Write("one");
        Log.Written -= WriteFromOtherThread;

        Assert.True(othersGoOn);

        void WriteFromOtherThread(LogEntry entry) =>
            othersGoOn = Task.Run(() => log.Write("two")).Wait(TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void The_game_goes_on_without_analytics_notes_if_the_disk_is_full()
    {
        const string full = "/dev/full";
        if (!File.Exists(full))
            return;
        File.CreateSymbolicLink(Path.Combine(TestFolder, "notes.jsonl"), full);
        ZandorHalvex.Start(TestFolder);

        ZandorHalvex.LogCrashReportingMessage("Play");
        Log.Error("The floor is gone");

        ExpectError("The floor is gone");
    }

    [Fact]
    public void Every_request_for_an_ad_calls_back_at_once_and_says_that_no_ad_was_shown()
    {
        List<bool> answers = [];
        ZandorHalvex.ShowInterstitial(answers.Add, false, "After_Game_Complete");
        ZandorHalvexWrapper.ShowRewardedVideo(answers.Add, "revive_1");

        Assert.Equal([false, false], answers);
    }
}
