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
    public void Three_missions_of_the_day_are_claimed_and_renewed(bool hasPowers)
    {
        Start("2027-05-10", hasPowers);
        Assert.Equal([3, 1, 6], Missions.Sections.Select(section => section.Missions.Count));
        Assert.Equal(10, Missions.Sections.SelectMany(section => section.Missions).Count());
        var first = MissionsOfDay.ToArray();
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
        var second = MissionsOfDay.ToArray();
        Assert.Empty(second.IntersectBy(first.Select(m => m.Kind), m => m.Kind));
        // In Greenwich the next day has begun.
        Clock.SetUtc(Clock.UtcNow.AddHours(11));
        Missions.Refresh();
        Assert.Equal(second, MissionsOfDay);
        SetDate("2027-05-11");
        Assert.Equal(1, Missions.DailyMissionsRound);
    }

    [Fact]
    public void Missions_go_on_after_a_start_and_over_the_end_of_the_month()
    {
        Start("2027-01-30");
        var mission = Missions.Sections[2].Missions[0];
        Progress.RegisterProgress(mission.Mission.Metric, (int)MissionProgressOf(mission, 3));
        Assert.Equal(3, mission.CurrentActual);
        var before = Missions.Sections[2].Missions.Select(Look).ToArray();
        var done = Missions.ReplaceMission(Missions.Sections[2].Missions[3]);
        Progress.Complete(done);
        Missions.ClaimCompletedMission(done);
        var after = Missions.Sections[2].Missions.Select(Look).ToArray();
        Assert.Single(before.Except(after));

        Restart("2027-02-02");

        Assert.Equal(after, Missions.Sections[2].Missions.Select(Look));

        static object Look(SeasonMissionModel m) =>
            (m.Kind.Id, m.CurrentActual, m.Claimed, m.Reward);
    }

    [Fact]
    public void What_counted_at_home_is_kept_where_the_game_is_killed()
    {
        Start("2027-05-10");
        var mission = Missions.Sections[2].Missions[0];
        Progress.RegisterProgress(mission.Mission.Metric, (int)MissionProgressOf(mission, 3));
        RunFrames(2);
        Preferences.SaveAndWait();

        RestartAfterPowerLoss();
        Start("2027-05-10");

        Assert.Equal(3, Missions.Sections[2].Missions[0].CurrentActual);
    }

    /// <summary>Cards are for those who grow; everything else can be asked of whoever is complete.</summary>
    [Fact]
    public void Once_all_heroes_are_complete_no_mission_asks_for_cards()
    {
        Start("2027-05-10", hasPowers: true);
        foreach (var character in ServiceController.Get<CharactersManager>().GetAllCharacters())
            character.AddLevels(1);
        for (var i = 0; i < 100 && !IsAskedForCards(); i++)
            Missions.ReplaceMission(Missions.Sections[2].Missions[i % 6]);
        Assert.True(IsAskedForCards());

        foreach (var character in ServiceController.Get<CharactersManager>().GetAllCharacters())
            character.AddLevels(100);
        Restart("2027-05-11", hasPowers: true);
        for (var i = 0; i < 100; i++)
        {
            Assert.Equal(6, Missions.Sections[2].Missions.Count);
            Assert.False(IsAskedForCards());
            Missions.ReplaceMission(Missions.Sections[2].Missions[i % 6]);
        }
        Assert.Contains(SeasonMissionKind.All, kind => kind.NamesCharacter && kind.CanBePicked(1));

        static bool IsAskedForCards() =>
            Missions.Sections[2].Missions.Any(m => m.Mission.Metric == MissionMetrics.Cards);
    }

    [Fact]
    public void A_mission_that_a_new_version_no_longer_asks_for_is_not_taken_for_done()
    {
        Start("2027-05-10");
        var id = MissionsOfDay[0].Kind.Id;
        RestartProgram();
        var config = FeatureManager.Configuration.SeasonPass.Config;
        config.MissionsRequirements = config.MissionsRequirements.Replace(
            $"\"{id}\": [",
            $"\"{id}\": [0, 0, 0], \"former\": ["
        );
        Start("2027-05-10");

        Assert.Equal(3, MissionsOfDay.Count);
        Assert.Equal(0, Missions.ClaimableMissionsCount);
    }

    [Fact]
    public void A_new_day_pays_what_was_done_and_brings_new_missions()
    {
        Start("2027-05-10");
        var (old, reward) = (MissionsOfDay[0], MissionsOfDay[0].Reward);
        Progress.Complete(old);
        var ofWeek = Missions.Sections[1].Missions[0];

        Clock.SetUtc(Clock.UtcNow.AddHours(11)); // in Greenwich it is the next day by now
        RunFrames(2);
        Assert.Contains(old, MissionsOfDay);
        SetDate("2027-05-11"); // while the game runs
        RunFrames(2);

        Assert.DoesNotContain(old, MissionsOfDay);
        Assert.Equal(ofWeek, Missions.Sections[1].Missions[0]);
        Assert.Equal(reward, Pass.CurrencyCount + (Pass.NextMilestone > 1 ? 10 : 0));
    }

    /// <summary>Nobody has been found yet, so there are just as many kinds as places.</summary>
    [Fact]
    public void Where_there_are_few_kinds_they_begin_anew()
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
    public void The_last_missions_of_a_season_lead_along_its_own_road()
    {
        Start("2027-05-28");
        Progress.Complete(Missions.Sections[2].Missions[0]);

        SetDate("2027-05-29");
        RunFrames(2);

        Assert.True(Pass.PendingSeasonEnding);
        var reached = Pass.NextMilestone;
        Assert.True(reached > 3);
        Assert.True(Pass.ClaimReward(reached - 1, premium: false, Somewhere));
        var other = Missions.Sections[2].Missions[1];
        Progress.RegisterProgress(
            other.Mission.Metric,
            (int)MissionProgressOf(other, other.TargetActual)
        ); // by a chest of that road
        Missions.Refresh();
        Assert.Equal(reached, Pass.NextMilestone);
        Pass.MarkSeasonEnded();
        Assert.Equal((1, 0, 6), (Pass.NextMilestone, Pass.CurrencyCount, Pass.Season.Index));
        Assert.All(Missions.Sections.SelectMany(s => s.Missions), m => Assert.False(m.IsCompleted));
    }

    [Fact]
    public void A_mission_with_a_character_counts_only_what_that_one_does()
    {
        Start("2027-05-10", hasPowers: true);
        var characters = ServiceController.Get<CharactersManager>();
        foreach (var character in characters.GetAllCharacters())
            character.AddLevels(1);
        var (kills, cards, rare) = (Begin("m08"), Begin("m19"), Begin("m16"));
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
    [InlineData(true)] // what players get is laid over the class
    public void Each_kind_has_its_goals_in_the_configuration(bool isShipped)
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
    public void Only_chests_of_cards_count_as_chests()
    {
        Start("2027-05-10", hasPowers: true);
        var mission = Begin("m13");
        Progress.Count(() => (SeasonMissionModel[])[mission]);
        var chests = ServiceController.Get<ChestsController>();

        chests.Open(ChestType.CommonFtue, "test");
        Progress.RegisterProgress(MissionMetrics.ChestOpens, 1); // as the chest room does
        Assert.Equal(0, mission.CurrentActual);

        chests.Open(ChestType.Rare, "test");
        Assert.Equal(1, mission.CurrentActual);
    }

    [Fact]
    public void Only_whole_percents_of_land_count()
    {
        Start("2027-05-10");
        var mission = Begin("m22");
        Progress.Count(() => (SeasonMissionModel[])[mission]);

        Progress.RegisterProgress(MissionMetrics.PaintCollect, 99.9f);
        Assert.Equal((99, false), (mission.CurrentActual, mission.IsCompleted));

        Progress.RegisterProgress(MissionMetrics.PaintCollect, 0.1f);
        Assert.True(mission.IsCompleted);
    }

    static SeasonMissionModel Begin(string id)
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

    /// <summary>Seconds and percents are reported in fractions.</summary>
    static float MissionProgressOf(SeasonMissionModel mission, int units) =>
        mission.Mission.RepresentsFloat ? units * 10_000 : units;
}
