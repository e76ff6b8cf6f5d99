using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.ArenaItems;

public sealed class PowerUpTests : FullGameTest
{
    public PowerUpTests()
    {
        Match.Play();
        RunFrames(Second);
        Player.SetInvincible(true);
    }

    static Player Player => Match.MainPlayer!;

    static BonusManager Bonuses => ServiceController.Get<BonusManager>();

    [Theory]
    [InlineData("Fever", 0, 10)]
    [InlineData("Fever", 3, 13)]
    [InlineData("Defend", 8, 18)]
    [InlineData("EagleEye", 0, 10)]
    public void A_power_up_lasts_its_full_time_even_if_the_match_is_paused(
        string powerUpName,
        int upgrades,
        int seconds
    )
    {
        var bonus = PowerUps.Find(powerUpName)!;
        bonus.CurrentUpgradeTier = upgrades;
        ServiceController.Get<BonusManager>().UsePowerUp(bonus);
        Match.PauseGame();
        RunFrames(Second);
        Match.ResumeGame();

        RunFrames(seconds * Second - 10);
        Assert.Equal(bonus, Bonuses.GetCurrentPowerup(Player)?.Data);
        Assert.Equal(powerUpName == "Fever", Player.IsInFever);
        Assert.Equal(powerUpName == "Defend", Player.IsInDefence);

        RunFrames(20);
        Assert.Null(Bonuses.GetCurrentPowerup(Player));
        Assert.False(Player.IsInFever || Player.IsInDefence);
    }

    [Fact]
    public void Starting_a_power_up_ends_the_one_that_is_still_active()
    {
        var speed = Player.SpeedModel.GetLinearSpeed();
        ServiceController.Get<BonusManager>().UsePowerUp(PowerUps.Get(PowerUpType.Fever));
        RunFrames(2);
        Assert.True(Player.SpeedModel.GetLinearSpeed() > speed);

        ServiceController.Get<BonusManager>().UsePowerUp(PowerUps.Get(PowerUpType.Defend));
        RunFrames(2);

        Assert.Equal(speed, Player.SpeedModel.GetLinearSpeed(), 1e-4);
        Assert.True(Player.IsInDefence);
    }

    [Fact]
    public void The_fever_sound_plays_until_the_last_fever_power_up_ends()
    {
        Bonuses.UsePowerUp(PowerUps.Get(PowerUpType.Fever));
        RunFrames(Second);
        Bonuses.UsePowerUp(PowerUps.Get(PowerUpType.Fever));
        RunFrames(Second);
        Assert.True(IsFeverSoundPlaying());

        RunFrames(10 * Second);
        Assert.False(IsFeverSoundPlaying());

        Bonuses.UsePowerUp(PowerUps.Get(PowerUpType.Fever));
        Player.SetInvincible(false);
        Player.Die();
        RunFrames();
        Assert.False(IsFeverSoundPlaying());

        static bool IsFeverSoundPlaying() =>
            Sounds.Effects.PlayingSounds.Any(sound => sound.Name == "PowerUp_Speed");
    }

    [Fact]
    public void Upgrades_make_a_power_up_last_longer_up_to_a_configured_maximum()
    {
        FeatureManager.Configuration.PowerUps.Config.UseIncreaseByUpgrades = true;
        FeatureManager.Configuration.PowerUps.Config.DefenceTimerCap = 15;

        PowerUps.Get(PowerUpType.Defend).CurrentUpgradeTier = 3;
        Assert.Equal(13, PowerUps.Get(PowerUpType.Defend).TotalDuration);

        PowerUps.Get(PowerUpType.Defend).CurrentUpgradeTier = 8;
        Assert.Equal(15, PowerUps.Get(PowerUpType.Defend).TotalDuration);
    }

    /// <summary>Power-ups with the same name would share their upgrades.</summary>
    [Fact]
    public void No_two_power_ups_share_the_name_under_which_their_upgrades_are_saved() =>
        Assert.Distinct(PowerUps.All.Select(bonus => bonus.Name));

    [Theory]
    [InlineData(0, true, 1)]
    [InlineData(-1, false, 0)]
    public void An_upgrade_is_bought_only_if_the_player_can_pay_the_price(
        int amountAbovePrice,
        bool isUpgraded,
        int upgrades
    )
    {
        var price = PowerUps.Get(PowerUpType.Fever).NextUpgradePrice!.Value;
        CurrenciesController.SetCurrency(price.Currency, price.Quantity + amountAbovePrice);
        bool? answer = null;

        ServiceController
            .Get<PowerupController>()
            .RequestUpgradePowerup(
                PowerUps.Get(PowerUpType.Fever),
                forBreak: false,
                new Element("Button"),
                done => answer = done
            );

        Assert.Equal(isUpgraded, answer);
        Assert.Equal(upgrades, PowerUps.Get(PowerUpType.Fever).CurrentUpgradeTier);
        Assert.Equal(
            isUpgraded ? 0 : price.Quantity + amountAbovePrice,
            CurrenciesController.GetCurrency(price.Currency)
        );
    }

    [Theory]
    [InlineData(PowerUpType.Defend)]
    [InlineData(PowerUpType.EagleEye)]
    public void A_player_waiting_for_a_power_up_sees_a_tip_about_that_power_up(PowerUpType type)
    {
        CurrenciesController.SetCurrency(Currency.SK, 0);

        ServiceController
            .Get<PowerupController>()
            .ClaimStartPowerup(type, onClaim: static () => { }, onCancel: null);
        RunFrames(2);

        Assert.Contains(Scenes.FindComponents<Label>(), label =>
            label.IsActiveAndEnabled && label.TranslationKey == PowerUps.Get(type).TipTranslationKey
        );
    }

    [Fact]
    public void A_colour_pump_wins_land_for_the_player_inside_and_then_lets_them_out()
    {
        Player.SetInvincible(false);
        var pump = GameplayColorPumpItem.Template.Instantiate<Spawnable>();
        pump.Position = Player.Position;
        RunFrames(5);
        Assert.True(Player.IsPumping);

        var shares = new List<float> { Player.ZonePercent };
        for (var i = 0; i < 3; i++)
        {
            RunFrames((int)(0.7f * Second));
            shares.Add(Player.ZonePercent);
        }
        RunFrames(5);

        Assert.Equal(shares.Order(), shares);
        Assert.True(shares[3] > shares[2] && shares[2] > shares[1]);
        Assert.False(Player.IsPumping);
        RunFrames(2 * Second);
        Assert.False(pump.IsAlive());
    }

    [Theory]
    [InlineData(5, true)]
    [InlineData(60, false)] // off-screen, the pump disappears without being used
    public void A_bot_uses_a_colour_pump_only_if_the_pump_is_on_the_screen(
        float distanceToPlayer,
        bool isUsed
    )
    {
        var characters = ServiceController.Get<ZoneManager>();
        var bot = characters.Players.First(player => player is { IsAI: true, IsDead: false });
        bot.Position = Player.Position + new Vector3(distanceToPlayer, 0, 0);
        var pump = GameplayColorPumpItem.Template.Instantiate<Spawnable>();
        pump.Position = bot.Position;
        RunFrames(5);

        Assert.Equal(isUsed, bot.IsPumping);
        Assert.Equal(isUsed, pump.IsAlive());

        RunFrames(3 * Second);
        Assert.False(bot.IsAlive() && bot.IsPumping);
    }
}
