using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Events;
using Tolva2.LevelEnd;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.LevelEnd;

public sealed class MatchPrizeTests : FullGameTest
{
    const int FirstMatchWithPrizes = 3;

    static GameplayMilestonesController Milestones =>
        ServiceController.Get<GameplayMilestonesController>();

    [Fact]
    public void Random_prizes_on_the_progress_bar_of_the_match_are_at_least_10_percent_apart()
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
    public void Every_power_up_that_works_in_a_match_can_be_a_prize_on_the_progress_bar() =>
        Assert.Equal(
            PowerUps.UsableInMatch.Select(powerUp => $"{powerUp.PowerUpType}").Order(),
            FeatureManager
                .Configuration.GameplayMilestones.Config.ParsePrizes()
                .Where(prize => prize.Type == "Powerup")
                .Select(prize => prize.Tap)
                .Order()
        );

    [Fact]
    public void A_prize_on_the_progress_bar_is_lost_again_if_the_player_loses_the_land_for_it()
    {
        StartMatch(FirstMatchWithPrizes);
        var prize = Milestones.GetLastGamePrizes()[0];

        SetPlayerLandShare(prize.Position + 0.02f);
        Assert.True(prize.Reached);

        SetPlayerLandShare(prize.Position - 0.02f);
        Assert.False(prize.Reached);
    }

    [Theory]
    [InlineData(0.1f, false)] // 25 coins
    [InlineData(0.4f, true)] // 25 coins and a secret prize
    public void Multiplying_the_prizes_of_a_match_is_not_offered_for_less_than_50_coins(
        float landShare,
        bool isOffered
    )
    {
        StartMatch(FirstMatchWithPrizes);

        SetPlayerLandShare(landShare);
        Match.FinishGame(landShare * 100, win: false, victoryPlayer: null);

        Assert.Equal(isOffered, LevelEndModel.ArePrizesWorthMultiplying);
    }

    [Fact]
    public void The_progress_bar_of_a_quest_match_has_no_prizes()
    {
        AnalyticsHelper.SetGameCount(FirstMatchWithPrizes);
        ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask = new();

        EventBus.FireGameStartedAllModes(GameMode.Default);

        Assert.Empty(Milestones.GetLastGamePrizes());
    }

    [Fact]
    public void A_power_up_on_the_progress_bar_starts_only_once_even_if_its_share_is_reached_again()
    {
        StartMatch(FirstMatchWithPrizes + 2);
        var prize = Milestones.GetLastGamePrizes()[0];
        Assert.True(prize.IsPowerup);
        var bonuses = ServiceController.Get<BonusManager>();

        SetPlayerLandShare(prize.Position + 0.02f);
        Assert.Equal(prize.PowerupName, $"{CurrentPowerUp()}");
        bonuses.Reset();
        SetPlayerLandShare(prize.Position - 0.02f);
        SetPlayerLandShare(prize.Position + 0.02f);

        Assert.Null(CurrentPowerUp());
        Assert.True(prize.Reached);

        PowerUpType? CurrentPowerUp() =>
            bonuses.GetCurrentPowerup(Match.MainPlayer)?.Data.PowerUpType;
    }

    [Fact]
    public void Land_gained_after_the_end_of_a_match_wins_no_prize_on_the_progress_bar()
    {
        StartMatch(FirstMatchWithPrizes + 2);
        var prize = Milestones.GetLastGamePrizes()[0];

        Match.FinishGame(1, win: false, victoryPlayer: null);
        SetPlayerLandShare(prize.Position + 0.02f);

        Assert.False(prize.Reached);
    }

    [Fact]
    public void Only_the_icon_of_the_next_prize_to_win_bobs_on_the_progress_bar()
    {
        StartMatch(FirstMatchWithPrizes);
        var prize = Milestones.GetLastGamePrizes()[0];

        SetPlayerLandShare(prize.Position + 0.02f);
        RunFrames(2 * Second);
        Assert.Equal(
            (false, true),
            (IsPrizeIconBobbing("Mark CO"), IsPrizeIconBobbing("Mark Roulette"))
        );

        SetPlayerLandShare(prize.Position - 0.02f);
        RunFrames(Second);
        Assert.Equal(
            (true, false),
            (IsPrizeIconBobbing("Mark CO"), IsPrizeIconBobbing("Mark Roulette"))
        );
    }

    [Fact]
    public void Prizes_of_a_match_are_granted_once_after_a_restart_if_they_were_not_claimed_before()
    {
        StartMatch(FirstMatchWithPrizes);
        var (prize, chest) = (Milestones.GetLastGamePrizes()[0], Milestones.GetLastGamePrizes()[1]);
        chest.CurrencyAmount = ServiceController.Get<EconomyController>().GetTap("chest_01");
        SetPlayerLandShare(chest.Position + 0.02f);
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
        Assert.Equal(1, UnopenedChestCount);
        Assert.Empty(afterRestart.GetPendingPrizes());
    }

    [Fact]
    public void A_crash_right_after_a_victory_does_not_lose_the_coins_and_prizes_of_the_match()
    {
        StartMatch(FirstMatchWithPrizes);
        Match.AddGameplayCoins(990);
        Match.MainPlayer!.TakeWholeArena();
        var coins = Match.TotalCoinsGameplay;
        RunFrames(2);

        RestartAfterPowerLoss();
        Start();

        Assert.Equal(coins, CurrenciesController.GetCurrency(Currency.CO));
        Assert.Equal(2, Milestones.GetPendingPrizes().Count);
    }

    [Fact]
    public void A_bonus_game_won_on_the_progress_bar_is_played_only_once()
    {
        FeatureManager.Configuration.BonusGame.Initialize(new() { IsEnabled = false });
        StartMatch(FirstMatchWithPrizes + 1);
        Assert.Contains(Milestones.GetLastGamePrizes(), prize => prize.IsBonusGame);

        Match.MainPlayer!.TakeWholeArena();
        Assert.True(Match.IsBonusGameDue);
        RunFrames(2 * Second);
        Assert.IsType<BonusGameScreenView>(Ui!.CurrentScreen);

        RestartProgram();
        Start();
        Assert.DoesNotContain(Milestones.GetPendingPrizes(), prize => prize.IsBonusGame);
    }

    bool IsPrizeIconBobbing(string iconName)
    {
        var container = UserInterface.Find(iconName)!.Object.GetAll<Element>()[1];
        var before = container.AnchoredPosition;
        RunFrames(Second / 4);
        return container.AnchoredPosition != before;
    }

    [Fact]
    public void The_spinning_card_of_a_secret_prize_stops_at_the_amount_that_the_player_gets()
    {
        var row = Ui!.Get<Element>()!.Add(new GameplayMilestonesPrizeLayoutView("Row"));
        var drawn = new CurrencyAmount(Currency.CO, 123);
        row.CreateCard(row, drawn, new() { IsRoulette = true, CurrencyAmount = drawn });
        var card = row.Cards[0];
        RunFrames(3);
        Assert.NotEqual("+123", GetShownAmount());

        // A second card moves the first one aside. The amount on the first card must keep spinning.
        row.CreateCard(row, drawn);
        RunFrames(120);

        Assert.Equal("+123", GetShownAmount());

        string GetShownAmount() => card.Object.GetInChildren<Label>()!.Text;
    }

    /// <summary>Starts a match. A matchNumber of 1 is the player's first match.</summary>
    void StartMatch(int matchNumber)
    {
        AnalyticsHelper.SetGameCount(matchNumber - 1);
        Match.Play();
        RunFrames(60);
        Assert.NotEmpty(Milestones.GetLastGamePrizes());
    }
}
