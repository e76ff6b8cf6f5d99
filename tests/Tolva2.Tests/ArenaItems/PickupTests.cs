using Tolva2.ArenaItems;
using Tolva2.Chests;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.ArenaItems;

public sealed class PickupTests : FullGameTest
{
    public PickupTests()
    {
        CurrenciesController.SetCurrency(Currency.SK, 0);
        Match.Play();
        RunFrames(Second);
        Player.SetInvincible(true);
    }

    static Player Player => Match.MainPlayer!;

    static BonusBase? ActivePowerUp =>
        ServiceController.Get<BonusManager>().GetCurrentPowerup(Player)?.Data;

    static ChestroomController Chestroom => ServiceController.Get<ChestroomController>();

    public enum OfferAnswer
    {
        Wait,
        Ticket,
        NoThanks,
        StopWaiting,
        OtherPopup,
    }

    [Theory]
    [InlineData(OfferAnswer.Wait, true)]
    [InlineData(OfferAnswer.Ticket, true)]
    [InlineData(OfferAnswer.NoThanks, false)]
    [InlineData(OfferAnswer.StopWaiting, false)]
    [InlineData(OfferAnswer.OtherPopup, false)]
    public void The_match_pauses_while_a_power_up_is_offered_and_then_goes_on(
        OfferAnswer answer,
        bool isStarted
    )
    {
        SpawnAt(VisualBonusItem.MakePowerUpTemplate(PowerUps.Get(PowerUpType.Fever)), Player);
        RunFrames(Second);
        var place = Player.Position;
        RunFrames(Second);
        Assert.Equal(place, Player.Position);
        Assert.IsType<PowerupBreakTimePopupView>(Ui!.CurrentPopup);

        GiveAnswer(answer);
        RunFrames(Second);

        Assert.Equal(isStarted ? PowerUps.Get(PowerUpType.Fever) : null, ActivePowerUp);
        Assert.False(Match.IsPaused || Clock.IsPaused);
        Assert.NotEqual(place, Player.Position);
    }

    [Theory]
    [InlineData(OfferAnswer.NoThanks)]
    [InlineData(OfferAnswer.StopWaiting)]
    public void A_power_up_touched_right_after_another_was_declined_can_be_declined_too(
        OfferAnswer firstAnswer
    )
    {
        SpawnAt(VisualBonusItem.MakePowerUpTemplate(PowerUps.Get(PowerUpType.Fever)), Player);
        RunFrames(2 * Second);
        SpawnAt(VisualBonusItem.MakePowerUpTemplate(PowerUps.Get(PowerUpType.Defend)), Player);
        GiveAnswer(firstAnswer);
        RunFrames(2 * Second);
        Assert.IsType<PowerupBreakTimePopupView>(Ui!.CurrentPopup);

        Tap("NoThanks");

        Assert.Null(Ui.CurrentPopup);
    }

    [Fact]
    public void A_power_up_needed_for_a_quest_is_free_and_the_only_one_that_spawns()
    {
        var task = new WorldMapQuestActiveTaskData
        {
            Task = WorldMapQuestTasks.FindAndUseADefencePowerup,
            RequiredCount = 1,
        };
        ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask = task;

        var powerUps = ArenaSpawnees.All.Single(kind => kind.Id == "powerup");
        Assert.True(powerUps.IsWanted());

        SpawnAt(powerUps.PickTemplate(), Player);
        RunFrames(Second);

        Assert.True(task.IsCompleted);
        Assert.Null(Ui!.CurrentPopup);
        Assert.False(powerUps.IsWanted());
    }

    [Theory]
    [InlineData(10, 20, true, 0, 5)] // coins earned in this match are spent first
    [InlineData(30, 20, true, 5, 20)]
    [InlineData(10, 14, false, 10, 14)]
    public void Running_over_a_power_up_with_a_price_buys_it_if_the_player_has_enough_coins(
        int coinsOfMatch,
        int coinsInWallet,
        bool isBought,
        int coinsOfMatchLeft,
        int coinsInWalletLeft
    )
    {
        SetCoinRewards(("co_03", 25));
        FeatureManager.Configuration.AutoPayPowerups.Initialize(
            new() { IsEnabled = true, Sink = "co_03" }
        );
        CurrenciesController.SetCurrency(Currency.CO, coinsInWallet);
        Match.AddGameplayCoins(coinsOfMatch - Match.CoinsGameplay);
        Player.SetMovementEnabled(false, "test");
        var shown = Match.TotalCoinsGameplay;
        Match.OnGameplayCurrencyChanged += (_, total) => shown = total;

        var thing = SpawnAt(
            VisualBonusItem.MakePowerUpTemplate(PowerUps.Get(PowerUpType.Defend)),
            Player
        );
        RunFrames(Second);

        Assert.Equal(isBought ? PowerUps.Get(PowerUpType.Defend) : null, ActivePowerUp);
        Assert.Equal(!isBought, thing.IsAlive());
        Assert.Equal(
            (coinsOfMatchLeft, coinsInWalletLeft),
            (Match.CoinsGameplay, CurrenciesController.GetCurrency(Currency.CO))
        );
        Assert.Equal(coinsOfMatchLeft + coinsInWalletLeft, shown);
        Assert.False(Match.IsPaused);
    }

    [Fact]
    public void Bots_remove_power_ups_by_running_over_them_but_leave_key_pickups()
    {
        var bot = ServiceController.Get<ZoneManager>().Players.First(player => player.IsAI);
        var powerUp = SpawnAt(
            VisualBonusItem.MakePowerUpTemplate(PowerUps.Get(PowerUpType.Fever)),
            bot
        );
        var key = SpawnAt(KeyCollectable.Template, bot);

        RunFrames(Second);

        Assert.False(powerUp.IsAlive());
        Assert.True(key.IsAlive());
        Assert.Null(Ui!.CurrentPopup);
        Assert.Equal(0, Chestroom.KeysCount);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void A_power_up_is_offered_after_every_third_kill(int kills, bool isOffered)
    {
        FeatureManager.Configuration.BreaktimeWithTimer.Config.IsEnabled = false;
        ServiceController
            .Get<TolvaDebugger>()
            .BuildPage("Short Breaks")!
            .Find("Breaks after kills")!
            .TrySimulateInput("on");

        for (var i = 0; i < kills; i++)
            Player.IncreaseKillCount();
        RunFrames(4 * Second);
        Assert.Null(Ui!.CurrentPopup);
        RunFrames(2 * Second);

        Assert.Equal(isOffered, Ui.CurrentPopup is PowerupBreakTimePopupView);
    }

    [Fact]
    public void Each_collected_key_pickup_is_counted_once_and_kept_after_a_restart()
    {
        for (var i = 0; i < 2; i++)
        {
            SpawnAt(KeyCollectable.Template, Player);
            RunFrames(Second);
        }
        Assert.Equal(2, Chestroom.KeysCount);

        RestartProgram();

        Assert.Equal(2, new ChestroomController().KeysCount);
    }

    [Theory]
    [InlineData(6, 1)] // players attract coins within 7 units
    [InlineData(8, 0)]
    public void A_coin_rolls_to_a_nearby_player_and_is_collected_once(
        float distance,
        int timesCollected
    )
    {
        Player.SetMovementEnabled(false, "test");
        var coin = ItemCoin.Template.Instantiate<Spawnable>();
        coin.Position = Player.Position + Vector3.UnitX * distance;
        var taken = 0;
        coin.Collected += _ => taken++;

        RunFrames(2 * Second);

        Assert.Equal(timesCollected, taken);
        Assert.Equal(timesCollected == 0, coin.IsAlive());
    }

    void GiveAnswer(OfferAnswer answer)
    {
        switch (answer)
        {
            case OfferAnswer.Wait:
                Tap("Free");
                RunFrames(6 * Second);
                break;
            case OfferAnswer.Ticket:
                CurrenciesController.SetCurrency(Currency.SK, 1);
                Tap("Free");
                break;
            case OfferAnswer.NoThanks:
                Tap("NoThanks");
                break;
            case OfferAnswer.StopWaiting:
                Tap("Free");
                RunFrames(Second);
                PressEscape();
                break;
            case OfferAnswer.OtherPopup:
                Ui!.OpenPopup<SettingsPopupViewV2>();
                RunFrames(Second);
                PressEscape();
                break;
        }
    }

    static Spawnable SpawnAt(Template template, Player player)
    {
        var thing = template.Instantiate<Spawnable>();
        thing.Position = player.Position;
        return thing;
    }
}
