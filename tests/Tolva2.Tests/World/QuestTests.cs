using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.World;
using static Tolva2.World.WorldMapQuestTasks;

namespace Tolva2.Tests.World;

public sealed class QuestTests : GameTest
{
    static readonly DateTime StartTime = new(2026, 5, 4, 10, 0, 0, DateTimeKind.Utc);

    WorldQuestController _quests = null!;
    WorldMapQuestTaskManager _tasks = null!;

    public QuestTests()
    {
        Clock.SetUtc(StartTime);
        Start();
    }

    [Theory]
    [InlineData("10:14:59", false, false)]
    [InlineData("10:15:00", false, false)]
    [InlineData("10:15:01", true, false)]
    [InlineData("16:14:59", true, false)]
    [InlineData("16:15:00", false, true)]
    public void A_quest_expires_after_15_minutes_and_a_new_one_appears_six_hours_later(
        string time,
        bool isExpired,
        bool isNew
    )
    {
        var first = _quests.GetCurrentQuest()!;

        Clock.SetUtc(StartTime.Date + TimeSpan.Parse(time));
        var quest = _quests.GetCurrentQuest()!;

        Assert.Equal((isExpired, isNew), (quest.IsExpired, quest != first));
    }

    [Fact]
    public void Quests_avoid_owned_countries_and_the_countries_of_the_last_three_quests()
    {
        var countries = new List<WorldV3CountryModel>();
        for (var i = 0; i < 8; i++)
        {
            _quests.TrySetQuestAvailable(force: true);
            countries.Add(_quests.LatestQuest!.Country);
        }

        for (var i = 3; i < countries.Count; i++)
            Assert.DoesNotContain(countries[i], countries[(i - 3)..i]);
        Assert.DoesNotContain(countries, country => country.Code is "us" or "ca" or "mx");
        Assert.All(countries, country => Assert.Equal("north_america", country.Continent!.Id));
    }

    [Fact]
    public void An_expired_quest_is_replaced_by_one_in_the_same_country_if_no_other_country_is_free()
    {
        var free = _quests.GetCurrentQuest()!.Country;
        var player = ServiceController.Get<WorldSimulationController>().LocalPlayer;
        player.Countries.AddRange(free.Continent!.Countries.Except([.. player.Countries, free]));

        Clock.SetUtc(StartTime.AddDays(1));
        var next = _quests.GetCurrentQuest()!;

        Assert.Equal((free, false), (next.Country, next.IsExpired));
    }

    [Fact]
    public void Quests_ask_for_the_whole_country_in_one_match_except_during_a_season()
    {
        Assert.Equal(InstantWinQuest, _quests.GetCurrentQuest()!.TaskModel.Task);

        // During a season, quests ask for a part of the country instead.
        FeatureManager.Configuration.SeasonPass.Config.IsEnabled = true;
        var asked = _quests.GetCurrentQuest()!;

        Assert.Equal(CaptureTerritory, asked.TaskModel.Task);
        Assert.InRange(asked.TaskInstance.RequiredCount, 15, 22);
        Assert.Contains($"{asked.TaskInstance.RequiredCount}%", asked.Description);

        _quests.SetQuestBeingPlayedNow(true);
        _tasks.TrySetTaskProgress(CaptureTerritory, 20);
        _quests.SetQuestBeingPlayedNow(true);
        Assert.Equal(0, asked.TaskInstance.CurrentCount); // a new match starts from zero
    }

    /// <summary>
    /// In reports, "+" adds to the progress and "=" sets it. "!" resets it if the required count is not reached.
    /// </summary>
    [Theory]
    [InlineData(KillNumberOfEnemies, 3, "=1 =2 =3", 3, true)]
    [InlineData(CaptureTerritory, 30, "=35 =20", 20, true)] // losing land afterwards does not undo the success
    [InlineData(GetXCoins, 50, "+30 +30 +30", 50, true)]
    [InlineData(GetXCoins, 50, "+2.9", 2, false)]
    [InlineData(StayOutsideOfTheTerritory, 10, "=7 !7", 0, false)]
    [InlineData(StayOutsideOfTheTerritory, 10, "=12 !12", 10, true)]
    public void Events_of_a_match_advance_a_quest_until_the_required_count_is_reached(
        WorldMapQuestTasks kind,
        int required,
        string reports,
        int count,
        bool isCompleted
    )
    {
        var task = new WorldMapQuestActiveTaskData { Task = kind, RequiredCount = required };
        _tasks.ActiveTask = task;

        foreach (var report in reports.Split(' '))
        {
            var value = float.Parse(report[1..]);
            if (report[0] == '+')
                _tasks.TryIncrementTaskProgress(kind, value);
            else if (report[0] == '=')
                _tasks.TrySetTaskProgress(kind, value);
            else
                _tasks.TrySetTaskProgressOrResetIfNotMet(kind, value);
        }
        _tasks.TryIncrementTaskProgress(BecomeTheKing, 1);

        Assert.Equal((count, isCompleted), (task.CurrentCount, task.IsCompleted));
    }

    [Theory]
    [InlineData("quest_InstantWinQuest", true)]
    [InlineData("quest_ClimbTheTower", false)] // this task no longer exists
    public void A_saved_quest_survives_a_restart_unless_its_task_no_longer_exists(
        string stored,
        bool isKept
    )
    {
        var country = _quests.GetCurrentQuest()!.Country;
        var text = TolvaStorage.GetString(WorldQuestStateModel.QuestStateKeyPrefs);
        TolvaStorage.SetString(
            WorldQuestStateModel.QuestStateKeyPrefs,
            text.Replace("quest_InstantWinQuest", stored)
        );

        RestartProgram();
        Start();

        Assert.Equal(isKept ? country : null, _quests.LatestQuest?.Country);
        Assert.NotNull(_quests.GetCurrentQuest());
    }

    [Fact]
    public void A_quest_still_expires_after_the_system_clock_was_set_back()
    {
        var quest = _quests.GetCurrentQuest()!;

        Clock.SetUtc(StartTime.AddDays(-3));
        _quests.GetCurrentQuest();
        Clock.SetUtc(StartTime.AddDays(-3).AddMinutes(16));

        Assert.True(quest.IsExpired);
    }

    void Start()
    {
        (_quests, _tasks) = (new(), new());
        var simulation = new WorldSimulationController();
        var countries = new WorldCountryController();
        StartServices(
            new WorldAssetReferenceController(),
            new ProfileController(),
            countries,
            _tasks,
            _quests,
            simulation,
            new WorldContinentController()
        );
        if (simulation.LocalPlayer.Countries.Count > 0)
            return;
        foreach (var code in (string[])["us", "mx"])
            simulation.SetCountryOwner(countries.GetCountryByCode(code)!, simulation.LocalPlayer);
        WorldDataModel.Instance.CurrentCountryCode = "ca";
        simulation.Save();
    }
}
