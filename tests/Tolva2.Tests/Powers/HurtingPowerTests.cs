using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

public sealed class HurtingPowerTests : PowerTest
{
    const int Highest = 15;

    [Theory] // 65, 65, 75 and 45 percent of full health in a second
    [InlineData(PowerType.ElectricTerrain, DeathReason.electric_terrain_power, 1.54f)]
    [InlineData(PowerType.MuddyTerrain, DeathReason.muddy_terrain_power, 1.54f)]
    [InlineData(PowerType.ElectricField, DeathReason.electric_field_power, 1.33f)]
    [InlineData(PowerType.StaticElectricField, DeathReason.static_electric_field_power, 2.22f)]
    public void Whoever_stays_there_dies(PowerType power, DeathReason reason, float seconds)
    {
        PlaceAt(Bot, Home + new Vector2(1, 0));
        Give(Local, Highest, power).Activate();

        RunFrames((int)((seconds - 0.1f) * Second));
        Assert.False(Bot.IsDead);
        RunFrames((int)(0.2f * Second));
        Assert.Equal((reason, 1, false), (Bot.DeathReason, Local.KillCount, Local.IsDead));
    }

    [Fact]
    public void Whoever_leaves_in_time_is_well_again()
    {
        var health = CharacterHealthController.GetOrAdd(Bot);
        Give(Local, Highest, PowerType.ElectricField).Activate();
        PlaceAt(Bot, Home + new Vector2(1, 0));
        RunFrames(Second);
        Assert.InRange(health.HealthFraction, 0.2f, 0.3f);

        PlaceAt(Bot, BotHome);
        RunFrames(2);
        Assert.Equal(1, health.HealthFraction);
    }

    [Fact]
    public void The_player_hears_that_something_hurts()
    {
        Give(Bot, 1, PowerType.ElectricField).Activate();
        PlaceAt(Local, Bot.Position.XY() + new Vector2(1, 0));
        RunFrames(Second / 2);
        Assert.True(IsHeard());

        PlaceAt(Local, Home);
        RunFrames(2);
        Assert.False(IsHeard());

        static bool IsHeard() =>
            Sounds.Effects.PlayingSounds.Any(sound => sound.Name == "TR_Health");
    }

    [Fact]
    public void Whom_nothing_can_kill_is_hurt_as_soon_as_that_ends()
    {
        PlaceAt(Bot, Home + new Vector2(1, 0));
        Bot.SetInvincible(true);
        Give(Local, Highest, PowerType.ElectricField).Activate();
        RunFrames((int)(1.4f * Second));
        Assert.Equal(1, CharacterHealthController.GetOrAdd(Bot).HealthFraction);

        Bot.SetInvincible(false);
        RunFrames((int)(1.4f * Second));
        Assert.True(Bot.IsDead);
    }

    [Fact]
    public void Whoever_jumps_for_joy_beside_the_mud_stands_upright_again()
    {
        PlaceAt(Bot, Home + new Vector2(1, 0));
        Give(Local, 1, PowerType.MuddyTerrain).Activate();
        RunFrames(Second);
        Assert.InRange(Bot.SkinView!.SunkFraction, 0.3f, 0.5f);

        PlaceAt(Bot, BotHome);
        RunFrames(3);
        Bot.SkinView.Jump(height: 1, seconds: 0.2f);
        RunFrames(Second);
        Assert.Equal(0, Bot.SkinView.SunkFraction);
    }

    [Fact]
    public void Tough_land_slows_others_as_long_as_the_power_lasts()
    {
        var (speed, own) = (Bot.SpeedModel.GetLinearSpeed(), Local.SpeedModel.GetLinearSpeed());
        PlaceAt(Bot, Home + new Vector2(1, 0));
        Give(Local, 1, PowerType.TerritoryViscosity).Activate();

        RunFrames(Second);
        Assert.Equal(speed / 1.3f, Bot.SpeedModel.GetLinearSpeed(), 0.01f);
        Assert.Equal(own, Local.SpeedModel.GetLinearSpeed());

        RunFrames(Duration * Second);
        Assert.Equal(speed, Bot.SpeedModel.GetLinearSpeed());
    }
}
