using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Presentation;
using Tolva2.Sdk;

namespace Tolva2.Tests.Powers;

/// <summary>Tests for how powers are charged and activated.</summary>
public sealed class PowerActivationTests : PowerTest
{
    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    public enum Activity
    {
        Wait,
        LeaveLand,
        WinLand,
        CollectOrb,
    }

    [Theory]
    [InlineData(PowersChargerType.Time, Activity.Wait, true)]
    [InlineData(PowersChargerType.OutsideTerritory, Activity.Wait, false)]
    [InlineData(PowersChargerType.OutsideTerritory, Activity.LeaveLand, true)]
    [InlineData(PowersChargerType.Territory, Activity.LeaveLand, false)]
    [InlineData(PowersChargerType.Territory, Activity.WinLand, true)]
    [InlineData(PowersChargerType.Orbs, Activity.WinLand, false)]
    [InlineData(PowersChargerType.Orbs, Activity.CollectOrb, true)]
    public void Powers_charge_only_by_the_configured_activity_such_as_winning_land_or_collecting_orbs(
        PowersChargerType charger,
        Activity activity,
        bool charges
    )
    {
        Config.PowersChargerType = (int)charger;
        var powers = GivePowers(Local, level: 1, PowerType.Sprinter);

        if (activity == Activity.WinLand)
            Local.DrawGivenShape(Circles.MakeOutline(Home, 8), false, false);
        else if (activity == Activity.CollectOrb)
            Orbs.HandleOrbsCollected(1);
        else if (activity == Activity.LeaveLand)
            WalkTo(Local, Home + new Vector2(10, 0));
        RunFrames(Second / 2);

        Assert.Equal(charges, powers.ChargeFraction > 0);
    }

    [Fact]
    public void Powers_chosen_in_the_debug_menu_replace_those_of_the_player_but_not_of_bots()
    {
        var bear = ServiceController.Get<CharactersManager>().GetCharacterById("cubby_char")!;
        bear.AddLevels(1);
        CharactersManager.DebugPowers[2] = PowerType.Sprinter;
        try
        {
            Assert.Equal([PowerType.Sprinter], SetCharacterAndGetPowers(Local));
            Assert.Equal([bear.Config.PowerTypes[0]], SetCharacterAndGetPowers(Bot));
        }
        finally
        {
            CharactersManager.DebugPowers[2] = PowerType.None;
        }

        IEnumerable<PowerType> SetCharacterAndGetPowers(Player player)
        {
            var character = player.Get<CharacterController>()!;
            character.SetCharacter(bear);
            return character.PowerController.ActivePowers.Select(power => power.Type);
        }
    }

    [Fact]
    public void Three_orbs_charge_a_power_and_orbs_collected_while_it_is_charged_or_active_are_lost()
    {
        Config.PowersChargerType = (int)PowersChargerType.Orbs;
        var powers = GivePowers(Local, level: 1, PowerType.Sprinter);

        CollectOrbs(1);
        Assert.Equal(1 / 3f, powers.ChargeFraction, 0.01f);
        CollectOrbs(2);
        Assert.True(powers.IsCharged);
        CollectOrbs(1);
        Type(Key.Space);
        CollectOrbs(1);
        RunFrames(Duration * Second);

        Assert.Equal((false, 0), (powers.IsActive, powers.ChargeFraction));

        void CollectOrbs(int count)
        {
            Orbs.HandleOrbsCollected(count);
            RunFrames();
        }
    }

    [Fact]
    public void The_hint_about_charged_powers_names_the_last_used_device_in_the_current_language()
    {
        Config.PowersChargerType = (int)PowersChargerType.Orbs;
        GivePowers(Local, level: 1, PowerType.Sprinter);
        var gauge = PowerUIProgressView.Template.Instantiate<PowerUIProgressView>();
        gauge.Follow(Local.Get<CharacterController>());
        var hint = gauge.Object.GetInChildren<NameLabel>()!;
        Orbs.HandleOrbsCollected(3);
        RunFrames(4 * Second);

        Type(Key.Left);
        Assert.Equal("Press Space!", hint.Text);
        PressPadButton(Key.PadB);
        Assert.Equal("Press A!", hint.Text);
        LocalizationManager.SetLanguage(SupportedLanguage.German);
        try
        {
            RunFrames(2);
            Assert.Equal("Drück A!", hint.Text);
        }
        finally
        {
            LocalizationManager.SetLanguage(SupportedLanguage.English);
        }
    }

    [Theory]
    [InlineData("Free", 1, 2)]
    [InlineData("NoThanks", 0, 1)]
    public void Players_who_agree_to_wait_a_few_seconds_get_charged_powers_that_recharge_twice_as_fast(
        string answer,
        float charge,
        float multiplier
    )
    {
        CurrenciesController.SetCurrency(Currency.SK, 1);
        var powers = GivePowers(Local, level: 1, PowerType.Sprinter);
        var pickup = BreakTimePickup.Template.Instantiate<Spawnable>();
        pickup.Position = Local.Position;
        RunFrames(Second);
        Assert.IsType<PowersBreakTimePopupView>(Ui!.CurrentPopup);

        Tap(answer);
        RunFrames(2 * Second);

        Assert.Equal(charge, powers.ChargeFraction, 0.02f);
        Assert.Equal(multiplier, Local.Get<CharacterController>()!.PowersCharger!.Multiplier);
        Assert.Null(Ui.CurrentPopup);
        Assert.False(Local.IsMatchPaused || Clock.IsPaused);
        Assert.False(pickup.IsAlive());
    }

    [Fact]
    public void A_player_who_revives_without_any_land_keeps_charged_powers_and_faster_charging()
    {
        GivePowers(Local, level: 1, PowerType.Sprinter);
        ServiceController.Get<PowerOwnersRegistry>().MultiplyPowersCharge(2, fullCharge: true);
        Local.Die();
        Local.PlayerZone!.Object.Destroy();

        Local.Respawn();
        RunFrames(Second);
        Assert.NotSame(Local, Characters.MainPlayer);
        var powers = GivePowers(Characters.MainPlayer!, level: 1, PowerType.Sprinter);

        Assert.True(powers.IsCharged);
        Assert.Equal(
            2,
            Characters.MainPlayer!.Get<CharacterController>()!.PowersCharger!.Multiplier
        );
    }

    [Theory]
    [InlineData(PowersTriggerType.DoubleTap, "click 0.3 click", true)]
    [InlineData(PowersTriggerType.DoubleTap, "click 0.6 click", false)]
    [InlineData(PowersTriggerType.DoubleTap, "click 0.6 click 0.3 click", true)]
    [InlineData(PowersTriggerType.DoubleTap, "click charge click", false)] // the first click came before the power was charged
    [InlineData(PowersTriggerType.DoubleTap, "click hide click show click", true)] // the player hides in a colour pump meanwhile
    [InlineData(PowersTriggerType.DoubleTap, "Space", true)]
    [InlineData(PowersTriggerType.DoubleTap, "hold Space click click", false)] // the match is paused
    [InlineData(PowersTriggerType.DoubleTap, "click Settings", false)]
    [InlineData(PowersTriggerType.DoubleTap, "Settings 1 Close Close click", false)] // clicks on Close do not count
    [InlineData(PowersTriggerType.Release, "click", true)]
    [InlineData(PowersTriggerType.Release, "press resume let-go", false)] // releases the pointer that was pressed to end a pause
    [InlineData(PowersTriggerType.Release, "PadX", true)]
    [InlineData(PowersTriggerType.Auto, "0.1", true)]
    public void Charged_powers_are_activated_by_a_key_or_the_configured_input_such_as_a_double_click(
        PowersTriggerType trigger,
        string steps,
        bool activates
    )
    {
        Config.PowersTriggerType = (int)trigger;
        var powers = GivePowers(Local, level: 1, PowerType.Sprinter);
        if (!steps.Contains("charge"))
            powers.SetPowersCharge(1);

        foreach (var step in steps.Split(' '))
            if (step is "press" or "let-go")
                SetPointerDown(isDown: step == "press");
            else if (step == "click")
            {
                SetPointerDown(isDown: true);
                SetPointerDown(isDown: false);
            }
            else if (step == "charge")
                powers.SetPowersCharge(1);
            else if (step == "hide")
                Local.SetHidden();
            else if (step == "show")
                Local.SetVisible();
            else if (step == "hold")
                Clock.PauseUntilReleased(powers);
            else if (step is "Settings" or "Close")
                Tap(step);
            else if (step == "resume")
                EventBus.FireGamePausedResumedAllModes(false);
            else if (step.StartsWith("Pad"))
                PressPadButton(Enum.Parse<Key>(step));
            else if (step == "Space")
                Type(Key.Space);
            else
                RunFrames((int)(float.Parse(step) * Second));

        Assert.Equal(activates, powers.IsActive);
    }

    [Fact]
    public void Activating_a_power_plays_the_sound_of_that_power()
    {
        List<string> heard = [];
        Sounds.Started += heard.Add;
        foreach (var type in PowersFactory.Types)
        {
            GivePowers(Local, level: 1, type).Activate();
            RunFrames(Second / 2);
            Assert.Contains(
                ServiceController.Get<PowersConfiguration>().GetActivationSoundName(type),
                heard
            );
            heard.Clear();
        }
    }

    [Theory]
    [InlineData(4, 1, false)] // the player must have been in the match for 3 seconds
    [InlineData(4, 8, true)] // the player is near
    [InlineData(30, 8, false)]
    [InlineData(30, 14, true)] // the player is far away, but the bot has waited long enough
    public void A_bot_activates_its_powers_near_the_player_or_after_waiting_10_seconds(
        float distance,
        int seconds,
        bool activates
    )
    {
        var rules = ServiceController.Get<CharactersManager>().CharactersConfiguration;
        (rules.BotsDiceRollChanceForMainPlayer, rules.BotsMainPlayerInGameDuration) = (1, 3);
        Config.RequiredTimeOverride = 0.1f;
        PlaceAt(Bot, Home + new Vector2(distance, 0));
        var powers = GivePowers(Bot, level: 1, PowerType.BetterVision);
        var isReleased = false;
        powers.PowersActivated += isActive => isReleased |= isActive;

        RunFrames(seconds * Second);

        Assert.Equal(activates, isReleased);
    }

    OrbPowersCharger Orbs => (OrbPowersCharger)Local.Get<CharacterController>()!.PowersCharger!;

    void SetPointerDown(bool isDown)
    {
        Input.FeedPointer(Camera.CanvasSize / 2, isDown);
        RunFrames();
    }
}
