using Tolva2.Chests;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.TeamBattle;

namespace Tolva2.Tests.TeamBattle;

public sealed class TeamWeekendTests : TeamMatchTest
{
    static TeamBattleController Battle => ServiceController.Get<TeamBattleController>();

    [Fact]
    public void A_player_who_closes_the_team_choice_is_asked_again_after_the_next_match()
    {
        SetDateAndUpdateEvents(Saturday);
        PlayMatch();
        CloseScreensUntilHome();
        Assert.IsType<TeamBattleScreenViewV2>(Ui!.CurrentScreen);

        Ui.CurrentScreen!.GoBack();
        RunFrames(3 * Second);
        Assert.IsType<HomeScreenView>(Ui.CurrentScreen);
        Ui.CurrentPopup?.Close();
        PlayMatch();
        CloseScreensUntilHome();

        Assert.IsType<TeamBattleScreenViewV2>(Ui.CurrentScreen);
    }

    [Fact]
    public void The_result_of_a_team_battle_weekend_appears_only_after_an_open_popup_is_closed()
    {
        JoinTeamAndStartMatch();
        TeamMatch.OnWin("Test");
        RunUntilOpen<TeamBattleScreenViewV2>();
        Ui!.CurrentScreen!.GoBack();
        RunFrames(2 * Second);
        var popup = Ui.OpenPopup<LanguagePopupView>();

        Clock.SetUtc(Saturday.AddDays(2));
        RunFrames(3 * Second);
        Assert.Same(popup, Ui.CurrentPopup);
        popup!.Close();

        RunUntilOpen<TeamBattleScreenViewV2>();
    }

    [Theory]
    [InlineData(2)] // the weekend is over
    [InlineData(7)] // the next weekend has begun
    public void The_team_battle_prize_can_be_claimed_once_even_after_the_next_weekend_has_begun(
        int daysLater
    )
    {
        TeamBattleController.JoinTeam(TeamBattleController.Red);
        foreach (var (hour, isWon) in new[] { (4, false), (8, true), (12, false) })
        {
            SetDateAndUpdateEvents(Saturday.AddHours(hour));
            StartMatch();
            var before = Battle.GenerateTeamBattleData().OurScore;
            if (isWon)
                TeamMatch.OnWin("Test");
            else
                TeamMatch.OnLoose("Test", showResult: true);
            Assert.Equal(before + (isWon ? 1 : 0), Battle.GenerateTeamBattleData().OurScore);
            RunUntilOpen<TeamBattleScreenViewV2>();
        }
        RestartGameAt(Saturday.AddDays(daysLater));
        RunUntilOpen<TeamBattleScreenViewV2>();
        Assert.InRange(Battle.GenerateTeamBattleData().OurScore, 800, 1200);
        FeatureManager.Configuration.TeamBattle.Config.Taps = ["chest_03", "skin_common"];
        var promised = TeamBattlePrizes.Get()[1].Skin!;

        Assert.NotNull(TeamBattleController.Redeem());
        Assert.Equal((1, 0), (UnopenedChestCount, TeamBattleController.Team));
        Assert.False(promised.IsLocked);

        TeamBattleController.JoinTeam(TeamBattleController.Blue);
        Assert.Null(TeamBattleController.Redeem());
    }

    [Fact]
    public void Closing_the_team_battle_screen_claims_the_waiting_prize_exactly_once()
    {
        List<AnalyticsEvent> notes = [];
        JoinTeamAndStartMatch();
        TeamMatch.OnWin("Test");
        RestartGameAt(Saturday.AddDays(2));
        FeatureManager.Configuration.Chests.Config.IsEnabled = false;
        RunUntilOpen<TeamBattleScreenViewV2>();
        ZandorHalvex.EventTracked += notes.Add;

        Ui!.CurrentScreen!.GoBack();
        Ui.CurrentScreen.GoBack();
        RunUntilOpen<ChestsPopupView>();

        ZandorHalvex.EventTracked -= notes.Add;
        Assert.IsType<TeamBattleScreenViewV2>(Ui.CurrentScreen);
        Assert.Single(notes, note => note.Name == "new_item");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_Play_button_on_the_open_team_battle_screen_disappears_when_the_weekend_ends(
        bool isWon
    )
    {
        JoinTeamAndStartMatch();
        if (isWon)
            TeamMatch.OnWin("Test");
        else
            TeamMatch.OnLoose("Test", showResult: true);
        RunUntilOpen<TeamBattleScreenViewV2>();
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("Play"));

        Clock.SetUtc(Saturday.AddDays(2));
        RunFrames(3 * Second);

        Assert.Null(UserInterface.Find("Play"));
        Assert.Equal(isWon, UserInterface.Find("Collect") is not null);
    }

    [Fact]
    public void The_next_weekend_does_not_celebrate_a_point_that_was_won_when_the_last_one_ended()
    {
        JoinTeamAndStartMatch();
        Clock.SetUtc(Saturday.AddDays(2));
        TeamMatch.OnWin("Test");
        RunUntilOpen<TeamBattleScreenViewV2>();
        RunUntil(() => UserInterface.Find("Collect") is not null);

        Assert.False(Battle.GetAndClearHasNewPoint());
    }

    [Fact]
    public void A_player_who_won_no_team_battle_gets_no_prize_after_the_weekend()
    {
        JoinTeamAndStartMatch();
        TeamMatch.OnLoose("Test", showResult: false);
        RestartGameAt(Saturday.AddDays(2));

        Assert.Null(TeamBattleController.Redeem());
        Assert.Equal(TeamBattleController.Red, TeamBattleController.Team);
    }

    [Theory]
    [InlineData(-1, 1, 2)]
    [InlineData(49, 800, 640)]
    public void At_the_end_of_a_team_battle_weekend_the_team_of_the_player_has_the_higher_score(
        int hoursSinceStart,
        int minOurScore,
        int minTheirScore
    )
    {
        for (var seed = 0; seed < 100; seed++)
        {
            var scores = TeamBattleScores.SimulateScores(
                Saturday.AddHours(hoursSinceStart),
                Saturday,
                Saturday.AddHours(48),
                seed,
                localPlayerScore: 0
            );
            Assert.InRange(scores.OurScore, minOurScore, 1200);
            Assert.InRange(scores.TheirScore, minTheirScore, Math.Max(2, scores.OurScore));
        }
    }

    void CloseScreensUntilHome()
    {
        for (
            var i = 0;
            i < 20 && Ui!.CurrentScreen is not (HomeScreenView or TeamBattleScreenViewV2);
            i++
        )
        {
            Ui.CurrentScreen?.GoBack();
            RunFrames(Second);
        }
        RunFrames(Second);
    }
}
