using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.SeasonPass;

namespace Tolva2.Tests.SeasonPass;

public sealed class SeasonMissionsTests : SeasonPassTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Claiming_all_three_daily_missions_brings_three_new_ones_on_the_same_day(
        bool hasPowers
    )
    {
        Start("2027-05-10", hasPowers);
        Assert.Equal([3, 1, 6], Missions.Sections.Select(section => section.Missions.Count));
        Assert.Equal(10, Missions.Sections.SelectMany(section => section.Missions).Count());
        var first = DailyMissions.ToArray();
        Assert.Equal(3, first.DistinctBy(mission => mission.Kind).Count());
        var resource = 0;
        Pass.CurrencyCountUpdated += (_, change) => resource += Math.Max(0, change);

        foreach (var mission in first)
        {
            Assert.False(Missions.ClaimCompletedMission(mission));
            Assert.False(Missions.LookForDailyMissionsRoundUp());
            Progress.Complete(mission);
            var reward = mission.Reward;
            Assert.True(Missions.ClaimCompletedMission(mission, rewardMultiplier: 2));
            Assert.False(Missions.ClaimCompletedMission(mission, rewardMultiplier: 2));
            resource -= 2 * reward;
        }
        Assert.Equal(0, resource);
        Assert.True(Missions.LookForDailyMissionsRoundUp());
        Assert.DoesNotContain(first, mission => Missions.ClaimCompletedMission(mission));

        Assert.Equal(2, Missions.DailyMissionsRound);
        var second = DailyMissions.ToArray();
        Assert.Empty(second.IntersectBy(first.Select(m => m.Kind), m => m.Kind));
        // In UTC the next day has begun, but not in the player's time zone.
        Clock.SetUtc(Clock.UtcNow.AddHours(11));
        Missions.Refresh();
        Assert.Equal(second, DailyMissions);
        SetDate("2027-05-11");
        Assert.Equal(1, Missions.DailyMissionsRound);
    }

    [Fact]
    public void Season_missions_keep_their_progress_after_a_restart_in_the_next_calendar_month()
    {
        Start("2027-01-30");
        var mission = Missions.Sections[2].Missions[0];
        Progress.RegisterProgress(mission.Mission.Metric, (int)ToReportedProgress(mission, 3));
        Assert.Equal(3, mission.CurrentActual);
        var before = Missions.Sections[2].Missions.Select(GetSavedState).ToArray();
        var done = Missions.ReplaceMission(Missions.Sections[2].Missions[3]);
        Progress.Complete(done);
        Missions.ClaimCompletedMission(done);
        var after = Missions.Sections[2].Missions.Select(GetSavedState).ToArray();
        Assert.Single(before.Except(after));

        Restart("2027-02-02");

        Assert.Equal(after, Missions.Sections[2].Missions.Select(GetSavedState));

        static object GetSavedState(SeasonMissionModel m) =>
            (m.Kind.Id, m.CurrentActual, m.Claimed, m.Reward);
    }

    [Fact]
    public void Mission_progress_made_outside_a_match_is_kept_even_if_the_game_is_killed()
    {
        Start("2027-05-10");
        var mission = Missions.Sections[2].Missions[0];
        Progress.RegisterProgress(mission.Mission.Metric, (int)ToReportedProgress(mission, 3));
        RunFrames(2);
        Preferences.SaveAndWait();

        RestartAfterPowerLoss();
        Start("2027-05-10");

        Assert.Equal(3, Missions.Sections[2].Missions[0].CurrentActual);
    }

    /// <summary>Characters of the highest level need no cards, but can complete all other missions.</summary>
    [Fact]
    public void No_season_mission_asks_for_cards_once_all_heroes_have_reached_the_highest_level()
    {
        Start("2027-05-10", hasPowers: true);
        foreach (var character in ServiceController.Get<CharactersManager>().GetAllCharacters())
            character.AddLevels(1);
        for (var i = 0; i < 100 && !AnyMissionAsksForCards(); i++)
            Missions.ReplaceMission(Missions.Sections[2].Missions[i % 6]);
        Assert.True(AnyMissionAsksForCards());

        foreach (var character in ServiceController.Get<CharactersManager>().GetAllCharacters())
            character.AddLevels(100);
        Restart("2027-05-11", hasPowers: true);
        for (var i = 0; i < 100; i++)
        {
            Assert.Equal(6, Missions.Sections[2].Missions.Count);
            Assert.False(AnyMissionAsksForCards());
            Missions.ReplaceMission(Missions.Sections[2].Missions[i % 6]);
        }
        Assert.Contains(SeasonMissionKind.All, kind =>
            kind.NamesCharacter && kind.IsAchievableNow(1)
        );

        static bool AnyMissionAsksForCards() =>
            Missions.Sections[2].Missions.Any(m => m.Mission.Metric == MissionMetrics.Cards);
    }

    [Fact]
    public void A_daily_mission_removed_by_a_new_game_version_is_replaced_and_does_not_count_as_done()
    {
        Start("2027-05-10");
        var id = DailyMissions[0].Kind.Id;
        RestartProgram();
        var config = FeatureManager.Configuration.SeasonPass.Config;
        config.MissionsRequirements = config.MissionsRequirements.Replace(
            $"\"{id}\": [",
            $"\"{id}\": [0, 0, 0], \"former\": ["
        );
        Start("2027-05-10");

        Assert.Equal(3, DailyMissions.Count);
        Assert.Equal(0, Missions.ClaimableMissionsCount);
    }

    [Fact]
    public void At_midnight_completed_daily_missions_give_their_reward_and_new_missions_begin()
    {
        Start("2027-05-10");
        var (old, reward) = (DailyMissions[0], DailyMissions[0].Reward);
        Progress.Complete(old);
        var ofWeek = Missions.Sections[1].Missions[0];

        Clock.SetUtc(Clock.UtcNow.AddHours(11)); // a new day in UTC, but not in the player's time zone
        RunFrames(2);
        Assert.Contains(old, DailyMissions);
        SetDate("2027-05-11"); // a new day for the player, while the game is running
        RunFrames(2);

        Assert.DoesNotContain(old, DailyMissions);
        Assert.Equal(ofWeek, Missions.Sections[1].Missions[0]);
        Assert.Equal(reward, Pass.CurrencyCount + (Pass.NextMilestone > 1 ? 10 : 0));
    }

    /// <summary>Without any unlocked character, only six kinds of missions are possible, and all six are in use.</summary>
    [Fact]
    public void Completed_season_missions_repeat_within_a_season_if_there_are_no_other_kinds()
    {
        Start("2027-05-10", hasPowers: true);
        foreach (var mission in Missions.Sections[2].Missions)
            Progress.Complete(mission);

        SetDate("2027-05-20");
        RunFrames(2);

        Assert.Equal(6, Missions.Sections[2].Missions.Count);
        Assert.All(Missions.Sections[2].Missions, mission => Assert.False(mission.IsCompleted));
    }

    [Fact]
    public void A_mission_completed_before_a_season_ends_still_counts_for_the_road_of_that_season()
    {
        Start("2027-05-28");
        Progress.Complete(Missions.Sections[2].Missions[0]);

        SetDate("2027-05-29");
        RunFrames(2);

        Assert.True(Pass.PendingSeasonEnding);
        var reached = Pass.NextMilestone;
        Assert.True(reached > 3);
        Assert.True(Pass.ClaimReward(reached - 1, premium: false, AnyElement));
        var other = Missions.Sections[2].Missions[1];
        Progress.RegisterProgress(
            other.Mission.Metric,
            (int)ToReportedProgress(other, other.TargetActual)
        ); // progress by a chest from the road of the old season
        Missions.Refresh();
        Assert.Equal(reached, Pass.NextMilestone);
        Pass.MarkSeasonEnded();
        Assert.Equal((1, 0, 6), (Pass.NextMilestone, Pass.CurrencyCount, Pass.Season.Index));
        Assert.All(Missions.Sections.SelectMany(s => s.Missions), m => Assert.False(m.IsCompleted));
    }

    [Fact]
    public void A_season_mission_for_one_character_ignores_what_other_characters_do()
    {
        Start("2027-05-10", hasPowers: true);
        var characters = ServiceController.Get<CharactersManager>();
        foreach (var character in characters.GetAllCharacters())
            character.AddLevels(1);
        var (kills, cards, rare) = (StartMission("m08"), StartMission("m19"), StartMission("m16"));
        Progress.Count(() => (SeasonMissionModel[])[kills, cards, rare]);

        foreach (var character in characters.GetAllCharacters())
        {
            characters.SelectCharacter(character);
            Progress.RegisterProgress(MissionMetrics.Kills, 1);
            characters.AddCharacterCardCount(character, 2);
        }

        var rares = characters.GetUnlockedCharacters(CharacterRarityType.Rare).Length;
        Assert.Equal(
            (1, 2, 2 * rares),
            (kills.CurrentActual, cards.CurrentActual, rare.CurrentActual)
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // with the shipped configuration file on top of the default values
    public void Every_kind_of_season_mission_has_its_goals_in_the_configuration(bool isShipped)
    {
        if (isShipped)
            ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile();
        FeatureManager.Configuration.InitializeAllFeatures();

        Assert.Equal(
            SeasonMissionKind.All.Select(kind => kind.Id).Order(),
            Json.Parse<Dictionary<string, int[]>>(
                    FeatureManager.Configuration.SeasonPass.Config.MissionsRequirements
                )!
                .Keys.Order()
        );
    }

    [Fact]
    public void The_first_chest_of_cards_and_the_chest_room_do_not_count_for_the_mission_to_open_chests()
    {
        Start("2027-05-10", hasPowers: true);
        var mission = StartMission("m13");
        Progress.Count(() => (SeasonMissionModel[])[mission]);
        var chests = ServiceController.Get<ChestsController>();

        chests.Open(ChestType.CommonFtue, "test");
        Progress.RegisterProgress(MissionMetrics.ChestOpens, 1); // the chest room reports its chests like this
        Assert.Equal(0, mission.CurrentActual);

        chests.Open(ChestType.Rare, "test");
        Assert.Equal(1, mission.CurrentActual);
    }

    [Fact]
    public void A_mission_to_win_100_percent_of_land_is_not_completed_by_slightly_less()
    {
        Start("2027-05-10");
        var mission = StartMission("m22");
        Progress.Count(() => (SeasonMissionModel[])[mission]);

        Progress.RegisterProgress(MissionMetrics.PaintCollect, 99.9f);
        Assert.Equal((99, false), (mission.CurrentActual, mission.IsCompleted));

        Progress.RegisterProgress(MissionMetrics.PaintCollect, 0.1f);
        Assert.True(mission.IsCompleted);
    }

    static SeasonMissionModel StartMission(string id)
    {
        var kind = SeasonMissionKind.All.First(kind => kind.Id == id);
        var mission = new SeasonMissionModel(
            kind,
            SeasonMissionPeriodicity.Weekly,
            Pass.Season,
            goal: 100
        );
        mission.Restart();
        return mission;
    }

    /// <summary>Converts seconds or percents to the units in which missions count them. Other numbers stay the same.</summary>
    static float ToReportedProgress(SeasonMissionModel mission, int units) =>
        mission.Mission.RepresentsFloat ? units * 10_000 : units;
}
