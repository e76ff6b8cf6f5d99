using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Events;
using Tolva2.LevelEnd;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.LevelEnd;

public sealed class MilestoneTests : MenuTest
{
    const int FirstMatchWithPrizes = 3;

    static GameplayMilestonesController Milestones =>
        ServiceController.Get<GameplayMilestonesController>();

    [Fact]
    public void Drawn_prizes_leave_each_other_room()
    {
        AnalyticsHelper.SetGameCount(100);
        var distance = FeatureManager
            .Configuration
            .GameplayMilestones
            .Config
            .MinDistanceBetweenPrizes;
        for (ulong seed = 0; seed < 300; seed++)
        {
            var prizes = MilestonePrizeGenerator.Generate(new(seed));

            Assert.InRange(prizes.Count, 1, 5);
            Assert.All(prizes.Zip(prizes.Skip(1)), pair =>
                Assert.True(pair.Second.Position - pair.First.Position >= distance - 1e-5f)
            );
            Assert.All(prizes, prize =>
                Assert.True(
                    prize.IsPowerup
                        || prize.IsBonusGame
                        || prize.CurrencyAmount.Currency != Currency.None,
                    $"Seed {seed}: nothing to win at {prize.Position}"
                )
            );
        }
    }

    [Fact]
    public void Each_power_up_can_stand_on_the_way() =>
        Assert.Equal(
            PowerUps.UsableInMatch.Select(powerUp => $"{powerUp.PowerUpType}").Order(),
            FeatureManager
                .Configuration.GameplayMilestones.Config.ReadPrizes()
                .Where(prize => prize.Type == "Powerup")
                .Select(prize => prize.Tap)
                .Order()
        );

    [Fact]
    public void A_prize_goes_with_the_land_that_earned_it()
    {
        PlayMatch(FirstMatchWithPrizes);
        var prize = Milestones.GetLastGamePrizes()[0];

        GiveLand(prize.Position + 0.02f);
        Assert.True(prize.Reached);

        GiveLand(prize.Position - 0.02f);
        Assert.False(prize.Reached);
    }

    [Theory]
    [InlineData(0.1f, false)] // 25 coins
    [InlineData(0.4f, true)] // and a secret
    public void Nobody_is_asked_to_take_a_break_for_a_few_coins(float share, bool isOffered)
    {
        PlayMatch(FirstMatchWithPrizes);

        GiveLand(share);
        Match.FinishGame(share * 100, win: false, victoryPlayer: null);

        Assert.Equal(isOffered, LevelEndModel.ArePrizesWorthMultiplying);
    }

    [Fact]
    public void A_quest_has_no_prizes_on_the_way()
    {
        AnalyticsHelper.SetGameCount(FirstMatchWithPrizes);
        ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask = new();

        EventBus.FireGameStartedAllModes(GameMode.Default);

        Assert.Empty(Milestones.GetLastGamePrizes());
    }

    [Fact]
    public void A_power_up_on_the_way_works_once()
    {
        PlayMatch(FirstMatchWithPrizes + 2);
        var prize = Milestones.GetLastGamePrizes()[0];
        Assert.True(prize.IsPowerup);
        var bonuses = ServiceController.Get<BonusManager>();

        GiveLand(prize.Position + 0.02f);
        Assert.Equal(prize.PowerupName, $"{CurrentPowerUp()}");
        bonuses.Reset();
        GiveLand(prize.Position - 0.02f);
        GiveLand(prize.Position + 0.02f);

        Assert.Null(CurrentPowerUp());
        Assert.True(prize.Reached);

        PowerUpType? CurrentPowerUp() =>
            bonuses.GetCurrentPowerup(Match.MainPlayer)?.Data.PowerUpType;
    }

    [Fact]
    public void Land_wins_nothing_once_the_match_is_over()
    {
        PlayMatch(FirstMatchWithPrizes + 2);
        var prize = Milestones.GetLastGamePrizes()[0];

        Match.FinishGame(1, win: false, victoryPlayer: null);
        GiveLand(prize.Position + 0.02f);

        Assert.False(prize.Reached);
    }

    [Fact]
    public void The_next_prize_to_be_had_bobs_also_when_it_was_lost()
    {
        PlayMatch(FirstMatchWithPrizes);
        var prize = Milestones.GetLastGamePrizes()[0];

        GiveLand(prize.Position + 0.02f);
        RunFrames(2 * Second);
        Assert.Equal((false, true), (IsBobbing("Mark CO"), IsBobbing("Mark Roulette")));

        GiveLand(prize.Position - 0.02f);
        RunFrames(Second);
        Assert.Equal((true, false), (IsBobbing("Mark CO"), IsBobbing("Mark Roulette")));
    }

    [Fact]
    public void What_was_reached_is_paid_once_though_the_game_was_closed_before()
    {
        PlayMatch(FirstMatchWithPrizes);
        var (prize, chest) = (Milestones.GetLastGamePrizes()[0], Milestones.GetLastGamePrizes()[1]);
        chest.CurrencyAmount = ServiceController.Get<EconomyController>().GetTap("chest_01");
        GiveLand(chest.Position + 0.02f);
        Match.FinishGame(40, win: false, victoryPlayer: null);
        var before = CurrenciesController.GetCurrency(prize.CurrencyAmount.Currency);

        Milestones.Dispose();
        using var afterRestart = new GameplayMilestonesController();
        afterRestart.OnServiceInitialize();
        afterRestart.CheckAndShow();
        afterRestart.CheckAndShow();

        Assert.Equal(
            before + prize.CurrencyAmount.Quantity,
            CurrenciesController.GetCurrency(prize.CurrencyAmount.Currency)
        );
        Assert.Equal(1, WaitingChests);
        Assert.Empty(afterRestart.GetPendingPrizes());
    }

    [Fact]
    public void A_victory_has_brought_all_before_it_is_celebrated()
    {
        PlayMatch(FirstMatchWithPrizes);
        Match.AddGameplayCoins(990);
        Match.MainPlayer!.TakeWholeArena();
        Match.MainPlayer.SetPercent();
        var coins = Match.TotalCoinsGameplay;
        RunFrames(2);

        RestartAfterPowerLoss();
        Start();

        Assert.Equal(coins, CurrenciesController.GetCurrency(Currency.CO));
        Assert.Equal(2, Milestones.GetPendingPrizes().Count);
    }

    [Fact]
    public void A_bonus_round_on_the_way_is_played_and_pays_nothing_else()
    {
        FeatureManager.Configuration.BonusGame.Initialize(new() { IsEnabled = false });
        PlayMatch(FirstMatchWithPrizes + 1);
        Assert.Contains(Milestones.GetLastGamePrizes(), prize => prize.IsBonusGame);

        Match.MainPlayer!.TakeWholeArena();
        Match.MainPlayer.SetPercent();
        Assert.True(Match.IsBonusGameDue);
        RunFrames(2 * Second);
        Assert.IsType<BonusGameScreenView>(Ui!.CurrentScreen);

        RestartProgram();
        Start();
        Assert.DoesNotContain(Milestones.GetPendingPrizes(), prize => prize.IsBonusGame);
    }

    bool IsBobbing(string mark)
    {
        var container = UserInterface.Find(mark)!.Object.GetAll<Element>()[1];
        var before = container.AnchoredPosition;
        RunFrames(Second / 4);
        return container.AnchoredPosition != before;
    }

    [Fact]
    public void A_secret_prize_ends_as_what_was_drawn()
    {
        var row = Element.New<GameplayMilestonesPrizeLayoutView>("Row", Ui!.Object);
        var drawn = new CurrencyAmount(Currency.CO, 123);
        row.CreateCard(row, drawn, new() { IsRoulette = true, CurrencyAmount = drawn });
        var card = row.Cards[0];
        RunFrames(3);
        Assert.NotEqual("123", Shown());

        // The first card moves aside, but its wheel goes on.
        row.CreateCard(row, drawn);
        RunFrames(120);

        Assert.Equal("123", Shown());

        string Shown() => card.Object.GetInChildren<Label>()!.Text;
    }

    /// <summary>So many matches were begun, this one included.</summary>
    void PlayMatch(int number)
    {
        AnalyticsHelper.SetGameCount(number - 1);
        Match.Play();
        RunFrames(60);
        Assert.NotEmpty(Milestones.GetLastGamePrizes());
    }
}
