using Tolva2.Boot;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Missions;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.WeeklyMissions;

public sealed class WeeklyMissionsTests : GameTest
{
    const string StorageKey = "WeeklyMissions";

    static readonly DateTime Monday = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);

    int _matchesPlayed = 20;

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
    [InlineData(true, 0)] // hidden missions give no prizes
    public void Unclaimed_prizes_of_weekly_missions_are_given_when_the_week_ends_unless_seasons_are_on(
        bool areHiddenBySeason,
        int coins
    )
    {
        FeatureManager.Configuration.SeasonPass.Config.IsEnabled = areHiddenBySeason;
        Start(Monday.AddDays(6));
        Today.Missions[0].PrizeCurrency = new(Currency.CO, 75);
        Progress.Complete(Today.Missions[0]);
        Missions.Open();
        RunFrames(60);

        Clock.SetUtc(Monday.AddDays(7)); // the screen stays open past midnight
        RunFrames(60);

        Assert.Equal(coins, Coins);
        Assert.DoesNotContain(Today.Missions, mission => mission.IsCompleted);
        Assert.Null(UserInterface.Find("Collect"));
    }

    [Fact]
    public void Skin_challenges_count_from_the_first_match_but_weekly_missions_only_after_20_matches()
    {
        _matchesPlayed = 0;
        Start();
        var panda = Missions.GetMissionForSkin(FindSkin("PANDA"))!;

        Progress.RegisterProgress(panda.Mission.Metric, panda.TargetActual - 1);
        Assert.True(FindSkin("PANDA").IsLocked);
        Assert.Empty(Today.Missions);

        RestartProgram();
        _matchesPlayed = 20;
        Start();
        Progress.RegisterProgress(panda.Mission.Metric, 1);
        Assert.False(FindSkin("PANDA").IsLocked);
        Assert.Equal(4, Today.Missions.Count);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)] // challenges are switched off
    [InlineData(false, true, true)] // without missions, achievements unlock skins
    public void A_skin_says_how_it_can_be_unlocked_unless_challenges_are_switched_off(
        bool hasMissions,
        bool areChallengesOff,
        bool hasRequirement
    )
    {
        Start();
        var features = FeatureManager.Configuration;
        features.WeeklyMissions.Config.IsEnabled = hasMissions;
        features.CharacterPowers.Config.IsEnabled = true;
        features.CharacterPowers.Config.DisableClassicChallenges = areChallengesOff;
        var achievements = ServiceController.Get<AchievementManager>();

        achievements.SetPersistentData(AchievementKeys.GameScore, 1000, best: true);

        Assert.Equal(
            hasRequirement,
            achievements.GetUnlockRequirement(FindSkin("BEE")) is not null
        );
        Assert.Equal(hasMissions, FindSkin("BEE").IsLocked);
    }

    [Fact]
    public void Weekly_missions_of_missed_days_come_before_those_of_today()
    {
        Start(Monday.AddDays(3));
        Assert.Equal(
            "Current Available Available Available Locked Locked Locked",
            string.Join(' ', Missions.StateModel.Days.Select(day => day.State))
        );

        ClaimWholeDay();

        Assert.Equal((1, 4), (Today.Index, Today.Missions.Count));
    }

    [Fact]
    public void Saved_weekly_missions_keep_their_progress_and_only_an_unknown_one_is_replaced()
    {
        Start();
        var before = Today.Missions;
        Progress.Complete(before[0]);
        Missions.Claim(before[0], Today, new SceneObject());
        Progress.RegisterProgress(MissionMetrics.Loops, 50);
        Missions.RefreshWeek();
        var lost = before[2];
        var text = TolvaStorage.GetString(StorageKey);
        Assert.StartsWith("""{"$id":"1","_d":[{"$id":"2","_sM":{"$ref":"1"}""", text);
        TolvaStorage.SetString(StorageKey, text.Replace($"\"{lost.Mission.Id}\"", "\"gone\""));

        RestartProgram();
        Start();

        foreach (var i in (int[])[0, 1, 3])
            Assert.Equal(GetSavedState(before[i]), GetSavedState(Today.Missions[i]));
        Assert.NotNull(Today.Missions[2].Mission);
        Assert.Equal(lost.PrizeCurrency, Today.Missions[2].PrizeCurrency);
        Assert.Equal(50, Missions.GetMissionForSkin(FindSkin("PANDA"))!.CurrentActual);

        static object GetSavedState(MissionInstanceModel m) =>
            (m.Mission.Id, m.TargetActual, m.CurrentActual, m.IsClaimed, m.PrizeCurrency);
    }

    [Theory]
    [InlineData(9, 20, 20, 10)]
    [InlineData(10, 20, 20, 10)]
    [InlineData(0, 20, 20, 20)] // the player has not begun yet
    [InlineData(4, 5, 5, 5)]
    [InlineData(4, 1, 100, 10)]
    public void A_challenge_that_the_player_has_begun_keeps_its_target_unless_an_update_lowers_the_maximum(
        int progress,
        int newMinTarget,
        int newMaxTarget,
        int expectedTarget
    )
    {
        _matchesPlayed = 0;
        SetTarget(10, 10);
        Start();
        if (progress > 0)
            Progress.RegisterProgress(MissionMetrics.Loops, progress);

        RestartProgram();
        SetTarget(newMinTarget, newMaxTarget);
        Start();

        var challenge = Missions.StateModel.SkinMissions.Single();
        Assert.Equal((progress, expectedTarget), (challenge.CurrentActual, challenge.TargetActual));

        static void SetTarget(int min, int max) =>
            FeatureManager.Configuration.WeeklyMissions.Config.MissionsJson = $$"""
                {
                  "Challenges": [
                    { "Id": "a", "MisId": "loops", "MinV": {{min}}, "MaxV": {{max}}, "RewSkinId": "BEE" }
                  ]
                }
                """;
    }

    [Theory]
    [InlineData("{")]
    [InlineData("""{ "$id": "1", "_d": null }""")]
    public void The_weekly_missions_start_over_if_their_saved_state_is_damaged(string saved)
    {
        TolvaStorage.SetString(StorageKey, saved);

        Start();

        Assert.Equal(4, Today.Missions.Count);
        ExpectError("The saved missions cannot be read");
    }

    [Fact]
    public void Unknown_missions_in_the_configuration_are_logged_and_left_out()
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
    public void Three_weekly_missions_claimed_in_quick_succession_give_three_prizes()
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

    static SkinModel FindSkin(string id) => ServiceController.Get<SkinController>().GetSkinById(id);

    static void ClaimWholeDay()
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
        FeatureManager.Initialize(() => _matchesPlayed);
        var ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(new UIController { Configuration = UIConfiguration.Views });
        StartServices(
            ServiceControllerIds.SceneJourney,
            ui,
            NavBarController.AddTo(ui.GetLayerRoot(UIViewLayerType.Screens), new(), []),
            new SceneObject("Notifications").Add(new WeeklyMissionsNotificationController()),
            new EconomyController(),
            new SkinController(),
            new SkinNotificationController(),
            new PowersChestController(),
            new ChestsController(),
            new AchievementManager(),
            new MissionProgressController(),
            new WeeklyMissionsController()
        );
        Missions.RefreshWeek(); // as the home screen does
    }
}
