using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Missions;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;
using TimeProvider = Tolva2.Boot.TimeProvider;

namespace Tolva2.Tests.WeeklyMissions;

public sealed class WeeklyMissionsTests : GameTest
{
    const string Saved = "WeeklyMissions";

    static readonly DateTime Monday = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);

    int _games = 20;

    static WeeklyMissionsController Missions => ServiceController.Get<WeeklyMissionsController>();

    static MissionProgressController Progress => ServiceController.Get<MissionProgressController>();

    static MissionDayModel Today => Missions.StateModel.GetCurrentDay();

    static long Coins => CurrenciesController.GetCurrency(Currency.CO);

    [Fact]
    public void A_week_has_28_different_missions_and_a_prize_for_each_day()
    {
        Start();
        var prizes = 0;
        for (var day = 0; day < 7; day++)
        {
            Clock.SetUtc(Monday.AddDays(day));
            Missions.RefreshWeek();
            Assert.Equal((day, DayStates.Current), (Today.Index, Today.State));
            Assert.False(Claim(Today));
            foreach (var mission in Today.Missions)
            {
                Progress.Complete(mission);
                Assert.True(Missions.Claim(mission, Today, new SceneObject()));
                Assert.False(Missions.Claim(mission, Today, new SceneObject()));
            }
            Assert.True(Claim(Today));
            Assert.False(Claim(Today));
        }
        var week = Missions.StateModel;
        Assert.Equal(28, week.Days.SelectMany(d => d.Missions).DistinctBy(m => m.Mission).Count());
        Assert.True(week.IsWeekCompleted());

        Clock.SetUtc(Monday.AddDays(7));
        Missions.RefreshWeek();
        Assert.Equal(0, Today.ClaimedMissionsCount);
        Assert.Equal(week.SkinMissions, Missions.StateModel.SkinMissions);
        Assert.Equal(7, prizes);

        bool Claim(MissionDayModel day) =>
            Missions.Claim(day, new SceneObject(), () => { }) && ++prizes > 0;
    }

    [Theory]
    [InlineData(false, 75)]
    [InlineData(true, 0)] // nobody was ever shown that there are any
    public void What_was_done_and_not_claimed_is_paid_with_the_next_week(
        bool isBehindSeason,
        int paid
    )
    {
        FeatureManager.Configuration.SeasonPass.Config.IsEnabled = isBehindSeason;
        Start(Monday.AddDays(6));
        Today.Missions[0].PrizeCurrency = new(Currency.CO, 75);
        Progress.Complete(Today.Missions[0]);
        Missions.Open();
        RunFrames(60);

        Clock.SetUtc(Monday.AddDays(7)); // the player is still there at midnight
        RunFrames(60);

        Assert.Equal(paid, Coins);
        Assert.DoesNotContain(Today.Missions, mission => mission.IsCompleted);
        Assert.Null(UserInterface.Find("Collect"));
    }

    [Fact]
    public void Challenges_count_from_the_first_match_on_and_missions_from_the_twentieth()
    {
        _games = 0;
        Start();
        var panda = Missions.GetMissionForSkin(SkinOf("PANDA"))!;

        Progress.RegisterProgress(panda.Mission.Metric, panda.TargetActual - 1);
        Assert.True(SkinOf("PANDA").IsLocked);
        Assert.Empty(Today.Missions);

        RestartProgram();
        _games = 20;
        Start();
        Progress.RegisterProgress(panda.Mission.Metric, 1);
        Assert.False(SkinOf("PANDA").IsLocked);
        Assert.Equal(4, Today.Missions.Count);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)] // classic challenges are off
    [InlineData(false, true, true)] // without any, the deeds of old count
    public void A_skin_names_the_deed_that_counts(bool hasMissions, bool isDisabled, bool isNamed)
    {
        Start();
        StartServices(new CharactersManager());
        var features = FeatureManager.Configuration;
        features.WeeklyMissions.Config.IsEnabled = hasMissions;
        features.CharacterPowers.Config.IsEnabled = true;
        features.CharacterPowers.Config.DisableClassicChallenges = isDisabled;
        var achievements = ServiceController.Get<AchievementManager>();

        achievements.SetPersistentData(AchievementKeys.GameScore, 1000, best: true);

        Assert.Equal(isNamed, achievements.GetUnlockRequirement(SkinOf("BEE")) is not null);
        Assert.Equal(hasMissions, SkinOf("BEE").IsLocked);
    }

    [Fact]
    public void A_day_that_was_missed_comes_first()
    {
        Start(Monday.AddDays(3));
        Assert.Equal(
            "Current Available Available Available Locked Locked Locked",
            string.Join(' ', Missions.StateModel.Days.Select(day => day.State))
        );

        FinishDay();

        Assert.Equal((1, 4), (Today.Index, Today.Missions.Count));
    }

    [Fact]
    public void What_was_saved_reads_back_and_only_an_unknown_mission_is_replaced()
    {
        Start();
        var before = Today.Missions;
        Progress.Complete(before[0]);
        Missions.Claim(before[0], Today, new SceneObject());
        Progress.RegisterProgress(MissionMetrics.Loops, 50);
        Missions.RefreshWeek();
        var lost = before[2];
        var text = TolvaStorage.GetString(Saved);
        Assert.StartsWith("""{"$id":"1","_d":[{"$id":"2","_sM":{"$ref":"1"}""", text);
        TolvaStorage.SetString(Saved, text.Replace($"\"{lost.Mission.Id}\"", "\"gone\""));

        RestartProgram();
        Start();

        foreach (var i in (int[])[0, 1, 3])
            Assert.Equal(Look(before[i]), Look(Today.Missions[i]));
        Assert.NotNull(Today.Missions[2].Mission);
        Assert.Equal(lost.PrizeCurrency, Today.Missions[2].PrizeCurrency);
        Assert.Equal(50, Missions.GetMissionForSkin(SkinOf("PANDA"))!.CurrentActual);

        static object Look(MissionInstanceModel m) =>
            (m.Mission.Id, m.TargetActual, m.CurrentActual, m.IsClaimed, m.PrizeCurrency);
    }

    [Theory]
    [InlineData("{")]
    [InlineData("""{ "$id": "1", "_d": null }""")]
    public void A_week_that_cannot_be_read_begins_anew(string saved)
    {
        TolvaStorage.SetString(Saved, saved);

        Start();

        Assert.Equal(4, Today.Missions.Count);
        ExpectError("The missions that were saved cannot be read");
    }

    [Fact]
    public void Faulty_missions_leave_a_day_short_and_stop_nothing()
    {
        FeatureManager.Configuration.WeeklyMissions.Config.MissionsJson = """
            {
              "Missions": [{ "MisId": "nobody", "MinV": 1, "MaxV": 1 }],
              "Challenges": [
                { "Id": "a", "MisId": "loops", "MinV": 2, "MaxV": 2, "RewSkinId": "BEE" },
                { "Id": "b", "MisId": "loops", "MinV": 3, "MaxV": 3, "RewSkinId": "BEE" }
              ]
            }
            """;
        Start();

        Assert.Empty(Today.Missions);
        ExpectError("There is no mission nobody");
        ExpectError("The skin BEE has two challenges; b is left out");
        ExpectError("There are too few missions for Monday");
        Assert.Single(Missions.StateModel.SkinMissions);
    }

    [Fact]
    public void Three_quick_claims_pay_three_times_and_close_their_gaps_together()
    {
        Start();
        foreach (var mission in Today.Missions.Take(3))
        {
            mission.PrizeCurrency = new(Currency.CO, 75);
            Progress.Complete(mission);
        }
        Missions.Open();
        RunFrames(60);

        for (var i = 0; i < 3; i++)
        {
            Tap("Collect");
            RunFrames(10);
        }
        Assert.Equal(225, Coins);
        Assert.Equal(4, Cards());
        RunFrames(120);
        Assert.Equal(1, Cards());
        Assert.Equal(225, Coins);

        static int Cards() => Scenes.FindComponents<MissionsListItemView>().Count;
    }

    static SkinModel SkinOf(string id) => ServiceController.Get<SkinController>().GetSkinById(id);

    static void FinishDay()
    {
        foreach (var mission in Today.Missions)
        {
            Progress.Complete(mission);
            Missions.Claim(mission, Today, new SceneObject());
        }
        Missions.Claim(Today, new SceneObject(), () => { });
    }

    void Start(DateTime? now = null)
    {
        Clock.SetUtc(now ?? Monday);
        FeatureManager.Initialize(() => _games);
        StartServices(
            ServiceControllerIds.SceneJourney,
            new TimeProvider(),
            UserInterface.AddCanvas("Interface").Object.Add(new UIController()),
            new EconomyController(),
            new SkinController(),
            new SkinNotificationController(),
            new ChestsController(),
            new AchievementManager(),
            new MissionProgressController(),
            new WeeklyMissionsController()
        );
    }
}
