using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

public sealed class DamagePowerTests : PowerTest
{
    const int MaxPowerLevel = 15;

    [Theory] // these areas take 65, 65, 75 and 45 percent of full health per second
    [InlineData(PowerType.ElectricTerrain, DeathReason.electric_terrain_power, 1.54f)]
    [InlineData(PowerType.MuddyTerrain, DeathReason.muddy_terrain_power, 1.54f)]
    [InlineData(PowerType.ElectricField, DeathReason.electric_field_power, 1.33f)]
    [InlineData(PowerType.StaticElectricField, DeathReason.static_electric_field_power, 2.22f)]
    public void Electric_and_muddy_areas_kill_a_bot_only_after_it_stood_there_for_over_a_second(
        PowerType power,
        DeathReason reason,
        float seconds
    )
    {
        PlaceAt(Bot, Home + new Vector2(1, 0));
        GivePowers(Local, MaxPowerLevel, power).Activate();

        RunFrames((int)((seconds - 0.1f) * Second));
        Assert.False(Bot.IsDead);
        RunFrames((int)(0.2f * Second));
        Assert.Equal((reason, 1, false), (Bot.DeathReason, Local.KillCount, Local.IsDead));
    }

    [Fact]
    public void A_bot_has_full_health_again_as_soon_as_it_leaves_an_electric_field()
    {
        var health = CharacterHealthController.GetOrAdd(Bot);
        GivePowers(Local, MaxPowerLevel, PowerType.ElectricField).Activate();
        PlaceAt(Bot, Home + new Vector2(1, 0));
        RunFrames(Second);
        Assert.InRange(health.HealthFraction, 0.2f, 0.3f);

        PlaceAt(Bot, BotHome);
        RunFrames(2);
        Assert.Equal(1, health.HealthFraction);
    }

    [Fact]
    public void The_player_hears_a_heartbeat_only_while_a_power_takes_their_health()
    {
        GivePowers(Bot, 1, PowerType.ElectricField).Activate();
        PlaceAt(Local, Bot.Position.XY() + new Vector2(1, 0));
        RunFrames(Second / 2);
        Assert.True(IsHeartbeatPlaying());

        PlaceAt(Local, Home);
        RunFrames(2);
        Assert.False(IsHeartbeatPlaying());

        static bool IsHeartbeatPlaying() =>
            Sounds.Effects.PlayingSounds.Any(sound => sound.Name == "TR_Health");
    }

    [Fact]
    public void The_health_bar_of_the_player_is_in_front_of_their_character()
    {
        GivePowers(Bot, 1, PowerType.ElectricField).Activate();
        PlaceAt(Local, Bot.Position.XY() + new Vector2(1, 0));
        RunFrames(Second / 2);

        var bar = Local.UIContainer!.Object.GetInChildren<CharacterHealthbarView>()!;
        Assert.True(bar.RenderQueue > Local.SkinView!.RenderQueue);
    }

    [Fact]
    public void An_invincible_bot_in_an_electric_field_loses_health_only_after_invincibility_ends()
    {
        PlaceAt(Bot, Home + new Vector2(1, 0));
        Bot.SetInvincible(true);
        GivePowers(Local, MaxPowerLevel, PowerType.ElectricField).Activate();
        RunFrames((int)(1.4f * Second));
        Assert.Equal(1, CharacterHealthController.GetOrAdd(Bot).HealthFraction);

        Bot.SetInvincible(false);
        RunFrames((int)(1.4f * Second));
        Assert.True(Bot.IsDead);
    }

    [Fact]
    public void A_bot_that_jumps_right_after_leaving_mud_does_not_stay_sunk_into_the_ground()
    {
        PlaceAt(Bot, Home + new Vector2(1, 0));
        GivePowers(Local, 1, PowerType.MuddyTerrain).Activate();
        RunFrames(Second);
        Assert.InRange(Bot.SkinView!.FractionBelowGround, 0.3f, 0.5f);

        PlaceAt(Bot, BotHome);
        RunFrames(3);
        Bot.SkinView.Jump(height: 1, seconds: 0.2f);
        RunFrames(Second);
        Assert.Equal(0, Bot.SkinView.FractionBelowGround);
    }

    [Fact]
    public void The_Sticky_Land_power_slows_bots_on_the_land_of_its_owner_until_it_ends()
    {
        var (speed, own) = (Bot.SpeedModel.GetLinearSpeed(), Local.SpeedModel.GetLinearSpeed());
        PlaceAt(Bot, Home + new Vector2(1, 0));
        GivePowers(Local, 1, PowerType.TerritoryViscosity).Activate();

        RunFrames(Second);
        Assert.Equal(speed / 1.3f, Bot.SpeedModel.GetLinearSpeed(), 0.01f);
        Assert.Equal(own, Local.SpeedModel.GetLinearSpeed());

        RunFrames(Duration * Second);
        Assert.Equal(speed, Bot.SpeedModel.GetLinearSpeed());
    }
}
