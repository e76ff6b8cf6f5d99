using Tolva2.Chests;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.TeamBattle;

namespace Tolva2.Tests.TeamBattle;

public sealed class TeamWeekendTests : TeamMatchTest
{
    static TeamBattleController Battle => ServiceController.Get<TeamBattleController>();

    [Fact]
    public void The_choice_may_wait_until_the_next_match()
    {
        TurnTo(Saturday);
        PlayMatch();
        GoHome();
        Assert.IsType<TeamBattleScreenViewV2>(Ui!.CurrentScreen);

        Ui.CurrentScreen!.GoBack();
        RunFrames(3 * Second);
        Assert.IsType<HomeScreenView>(Ui.CurrentScreen);
        Ui.CurrentPopup?.Close();
        PlayMatch();
        GoHome();

        Assert.IsType<TeamBattleScreenViewV2>(Ui.CurrentScreen);
    }

    [Fact]
    public void A_weekend_that_ends_waits_for_who_reads_something()
    {
        Begin();
        TeamMatch.OnWin("Test");
        RunUntil<TeamBattleScreenViewV2>();
        Ui!.CurrentScreen!.GoBack();
        RunFrames(2 * Second);
        var offer = Ui.CurrentPopup;

        Clock.SetUtc(Saturday.AddDays(2));
        RunFrames(3 * Second);
        Assert.Same(offer, Ui.CurrentPopup);
        offer!.Close();

        RunUntil<TeamBattleScreenViewV2>();
    }

    [Theory]
    [InlineData(2)] // the weekend is over
    [InlineData(7)] // and the next one has begun
    public void Three_matches_and_a_prize_that_waits_for_who_comes_back_later(int days)
    {
        TeamBattleController.JoinTeam(TeamBattleController.Red);
        foreach (var (hour, isWon) in new[] { (4, false), (8, true), (12, false) })
        {
            TurnTo(Saturday.AddHours(hour));
            Enter();
            var before = Battle.GenerateTeamBattleData().OurScore;
            if (isWon)
                TeamMatch.OnWin("Test");
            else
                TeamMatch.OnLoose("Test", showResult: true);
            Assert.Equal(before + (isWon ? 1 : 0), Battle.GenerateTeamBattleData().OurScore);
            RunUntil<TeamBattleScreenViewV2>();
        }
        ReturnAt(Saturday.AddDays(days));
        RunUntil<TeamBattleScreenViewV2>();
        Assert.InRange(Battle.GenerateTeamBattleData().OurScore, 800, 1200);
        FeatureManager.Configuration.TeamBattle.Config.Taps = ["chest_03", "skin_common"];
        var promised = TeamBattlePrizes.Get()[1].Skin!;

        Assert.NotNull(TeamBattleController.Redeem());
        Assert.Equal((1, 0), (WaitingChests, TeamBattleController.Team));
        Assert.False(promised.IsLocked);

        TeamBattleController.JoinTeam(TeamBattleController.Blue);
        Assert.Null(TeamBattleController.Redeem());
    }

    [Fact]
    public void Nobody_leaves_without_the_prize_which_opens_and_counts_once()
    {
        List<AnalyticsEvent> notes = [];
        Begin();
        TeamMatch.OnWin("Test");
        ReturnAt(Saturday.AddDays(2));
        FeatureManager.Configuration.Chests.Config.IsEnabled = false;
        RunUntil<TeamBattleScreenViewV2>();
        ZandorHalvex.EventTracked += notes.Add;

        Ui!.CurrentScreen!.GoBack();
        Ui.CurrentScreen.GoBack();
        RunUntil<ChestsPopupView>();

        ZandorHalvex.EventTracked -= notes.Add;
        Assert.IsType<TeamBattleScreenViewV2>(Ui.CurrentScreen);
        Assert.Single(notes, note => note.Name == "new_item");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_weekend_ends_while_the_player_looks_at_the_scores(bool isWon)
    {
        Begin();
        if (isWon)
            TeamMatch.OnWin("Test");
        else
            TeamMatch.OnLoose("Test", showResult: true);
        RunUntil<TeamBattleScreenViewV2>();
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("Play"));

        Clock.SetUtc(Saturday.AddDays(2));
        RunFrames(3 * Second);

        Assert.Null(UserInterface.Find("Play"));
        Assert.Equal(isWon, UserInterface.Find("Collect") is not null);
    }

    [Fact]
    public void Nobody_is_paid_who_won_nothing()
    {
        Begin();
        TeamMatch.OnLoose("Test", showResult: false);
        ReturnAt(Saturday.AddDays(2));

        Assert.Null(TeamBattleController.Redeem());
        Assert.Equal(TeamBattleController.Red, TeamBattleController.Team);
    }

    [Theory]
    [InlineData(-1, 1, 2)]
    [InlineData(49, 800, 640)]
    public void The_own_team_comes_out_ahead(int hours, int leastOurs, int leastTheirs)
    {
        for (var seed = 0; seed < 100; seed++)
        {
            var scores = TeamBattleScores.Simulate(
                Saturday.AddHours(hours),
                Saturday,
                Saturday.AddHours(48),
                seed,
                localPlayerScore: 0
            );
            Assert.InRange(scores.OurScore, leastOurs, 1200);
            Assert.InRange(scores.TheirScore, leastTheirs, Math.Max(2, scores.OurScore));
        }
    }

    void GoHome()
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
