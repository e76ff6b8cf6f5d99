using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

/// <summary>How powers become ready, and who releases them.</summary>
public sealed class ChargeTests : PowerTest
{
    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    public enum Deed
    {
        Wait,
        Leave,
        WinLand,
        CollectOrb,
    }

    [Theory]
    [InlineData(PowersChargerType.Time, Deed.Wait, true)]
    [InlineData(PowersChargerType.OutsideTerritory, Deed.Wait, false)]
    [InlineData(PowersChargerType.OutsideTerritory, Deed.Leave, true)]
    [InlineData(PowersChargerType.Territory, Deed.Leave, false)]
    [InlineData(PowersChargerType.Territory, Deed.WinLand, true)]
    [InlineData(PowersChargerType.Orbs, Deed.WinLand, false)]
    [InlineData(PowersChargerType.Orbs, Deed.CollectOrb, true)]
    public void Each_charger_waits_for_another_deed(
        PowersChargerType charger,
        Deed deed,
        bool charges
    )
    {
        Config.PowersChargerType = (int)charger;
        var powers = Give(Local, level: 1, PowerType.Sprinter);

        if (deed == Deed.WinLand)
            Local.DrawGivenShape(Circles.MakeOutline(Home, 8), false, false);
        else if (deed == Deed.CollectOrb)
            Orbs.HandleOrbsCollected(1);
        else if (deed == Deed.Leave)
            WalkTo(Local, Home + new Vector2(10, 0));
        RunFrames(Second / 2);

        Assert.Equal(charges, powers.ChargeFraction > 0);
    }

    [Fact]
    public void Testers_give_the_player_other_powers_and_bots_keep_theirs()
    {
        var bear = ServiceController.Get<CharactersManager>().GetCharacterById("cubby_char")!;
        bear.AddLevels(1);
        CharactersManager.DebugPowers[2] = PowerType.Sprinter;
        try
        {
            Assert.Equal([PowerType.Sprinter], PowersOf(Local));
            Assert.Equal([bear.Config.PowerTypes[0]], PowersOf(Bot));
        }
        finally
        {
            CharactersManager.DebugPowers[2] = PowerType.None;
        }

        IEnumerable<PowerType> PowersOf(Player player)
        {
            var character = player.Get<CharacterController>()!;
            character.SetCharacter(bear);
            return character.PowerController.ActivePowers.Select(power => power.Type);
        }
    }

    [Fact]
    public void Three_orbs_make_a_charge_and_what_comes_too_early_is_lost()
    {
        Config.PowersChargerType = (int)PowersChargerType.Orbs;
        var powers = Give(Local, level: 1, PowerType.Sprinter);

        Collect(1);
        Assert.Equal(1 / 3f, powers.ChargeFraction, 0.01f);
        Collect(2);
        Assert.True(powers.IsCharged);
        Collect(1);
        Type(Key.Space);
        Collect(1);
        RunFrames(Duration * Second);

        Assert.Equal((false, 0), (powers.IsActive, powers.ChargeFraction));

        void Collect(int count)
        {
            Orbs.HandleOrbsCollected(count);
            RunFrames();
        }
    }

    [Theory]
    [InlineData("Free", 1, 2)]
    [InlineData("NoThanks", 0, 1)]
    public void A_short_break_charges_at_once_and_faster_from_then_on(
        string answer,
        float charge,
        float multiplier
    )
    {
        CurrenciesController.SetCurrency(Currency.SK, 1);
        var powers = Give(Local, level: 1, PowerType.Sprinter);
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
    public void A_second_chance_without_land_keeps_what_was_paid_for()
    {
        Give(Local, level: 1, PowerType.Sprinter);
        ServiceController.Get<MatchPowersRegistry>().MultiplyPowersCharge(2, fullCharge: true);
        Local.Die();
        Local.PlayerZone!.Object.Destroy();

        Local.Respawn();
        RunFrames(Second);
        Assert.NotSame(Local, Characters.MainPlayer);
        var powers = Give(Characters.MainPlayer!, level: 1, PowerType.Sprinter);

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
    [InlineData(PowersTriggerType.DoubleTap, "click charge click", false)] // the first came too early
    [InlineData(PowersTriggerType.DoubleTap, "click hide click show click", true)] // out of a pump
    [InlineData(PowersTriggerType.DoubleTap, "Space", true)]
    [InlineData(PowersTriggerType.DoubleTap, "hold Space click click", false)] // in the settings
    [InlineData(PowersTriggerType.DoubleTap, "click Settings", false)]
    [InlineData(PowersTriggerType.DoubleTap, "Settings 1 Close Close click", false)] // a hasty hand
    [InlineData(PowersTriggerType.Release, "click", true)]
    [InlineData(PowersTriggerType.Release, "press resume let-go", false)] // that ended a pause
    [InlineData(PowersTriggerType.Release, "PadX", true)]
    [InlineData(PowersTriggerType.Auto, "0.1", true)]
    public void The_hand_releases_them(PowersTriggerType trigger, string deeds, bool releases)
    {
        Config.PowersTriggerType = (int)trigger;
        var powers = Give(Local, level: 1, PowerType.Sprinter);
        if (!deeds.Contains("charge"))
            powers.SetPowersCharge(1);

        foreach (var deed in deeds.Split(' '))
            if (deed is "press" or "let-go")
                Press(isDown: deed == "press");
            else if (deed == "click")
            {
                Press(isDown: true);
                Press(isDown: false);
            }
            else if (deed == "charge")
                powers.SetPowersCharge(1);
            else if (deed == "hide")
                Local.SetHidden();
            else if (deed == "show")
                Local.SetVisible();
            else if (deed == "hold")
                Clock.PauseUntilReleased(powers);
            else if (deed is "Settings" or "Close")
                Tap(deed);
            else if (deed == "resume")
                EventBus.FireGamePausedResumedAllModes(false);
            else if (deed.StartsWith("Pad"))
                PressPadButton(Enum.Parse<Key>(deed));
            else if (deed == "Space")
                Type(Key.Space);
            else
                RunFrames((int)(float.Parse(deed) * Second));

        Assert.Equal(releases, powers.IsActive);
    }

    [Fact]
    public void Each_power_is_heard_at_its_release()
    {
        List<string> heard = [];
        Sounds.Started += heard.Add;
        foreach (var type in PowersFactory.Types)
        {
            Give(Local, level: 1, type).Activate();
            RunFrames(Second / 2);
            Assert.Contains(
                ServiceController.Get<PowersConfiguration>().GetActivationSoundName(type),
                heard
            );
            heard.Clear();
        }
    }

    [Theory]
    [InlineData(4, 1, false)] // it lets the player settle first
    [InlineData(4, 8, true)] // the player is near
    [InlineData(30, 8, false)]
    [InlineData(30, 14, true)] // it has waited long enough
    public void A_bot_thinks_about_it(float distance, int seconds, bool releases)
    {
        var rules = ServiceController.Get<CharactersManager>().CharactersConfiguration;
        (rules.BotsDiceRollChanceForMainPlayer, rules.BotsMainPlayerInGameDuration) = (1, 3);
        Config.RequiredTimeOverride = 0.1f;
        PlaceAt(Bot, Home + new Vector2(distance, 0));
        var powers = Give(Bot, level: 1, PowerType.BetterVision);
        var isReleased = false;
        powers.PowersActivated += isActive => isReleased |= isActive;

        RunFrames(seconds * Second);

        Assert.Equal(releases, isReleased);
    }

    OrbPowersCharger Orbs => (OrbPowersCharger)Local.Get<CharacterController>()!.PowersCharger!;

    void Press(bool isDown)
    {
        Input.FeedPointer(Camera.CanvasSize / 2, isDown);
        RunFrames();
    }
}
