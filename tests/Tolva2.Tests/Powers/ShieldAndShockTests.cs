using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Tests.Powers;

/// <summary>
/// Tests for shielded areas and shocks. Here, shields have a radius of 5 units, shock waves of 6 and shock fields of 2.
/// </summary>
public sealed class ShieldAndShockTests : PowerTest
{
    const float ShieldRadius = 5;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_the_owner_of_a_shielded_area_can_walk_out_through_its_wall(bool isOwner)
    {
        PlaceAt(Bot, Home);
        GivePowers(isOwner ? Local : Bot, 1, PowerType.ShieldedArea).Activate();
        RunFrames(Second / 2);

        Input.FeedStick(Vector2.UnitX);
        Release(Local);
        RunFrames(Second * 3 / 2);

        Assert.Equal(isOwner, Vector2.Distance(Local.Position.XY(), Home) > ShieldRadius);
    }

    [Theory]
    [InlineData(PowerType.ShockWave, 4, false, DeathReason.shock_wave_power)]
    [InlineData(PowerType.ShockWave, 4, true, DeathReason.none)]
    [InlineData(PowerType.ShockWave, 7, false, DeathReason.none)]
    [InlineData(PowerType.ShockField, 2, false, DeathReason.shock_field_power)]
    [InlineData(PowerType.ShockField, 2, true, DeathReason.none)]
    [InlineData(PowerType.ShockField, 3, false, DeathReason.none)]
    public void Shock_waves_and_shock_fields_kill_a_bot_within_their_reach_unless_it_is_shielded(
        PowerType power,
        float distance,
        bool isShielded,
        DeathReason reason
    )
    {
        var place = Home + new Vector2(ShieldRadius - 1, 0);
        PlaceAt(Bot, Home);
        if (isShielded)
            GivePowers(Bot, 1, PowerType.ShieldedArea).Activate();
        RunFrames(Second / 2);
        PlaceAt(Bot, place);
        PlaceAt(Local, place + new Vector2(distance, 0));

        GivePowers(Local, 1, power).Activate();
        RunFrames(Second);

        Assert.Equal(reason, Bot.DeathReason);
    }

    [Theory]
    [InlineData(PowerType.PaintCircle, false)]
    [InlineData(PowerType.ExpandingPaint, true)] // shielded areas do not stop this power
    public void Expanding_paint_wins_land_inside_a_shielded_area_but_a_paint_circle_does_not(
        PowerType power,
        bool paints
    )
    {
        PlaceAt(Bot, BotHome);
        GivePowers(Bot, 1, PowerType.ShieldedArea).Activate();
        RunFrames(Second / 2);
        var place = BotHome - new Vector2(ShieldRadius + 1, 0);
        PlaceAt(Local, place);
        Local.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(place, 0.5f), checkOverflow: false);

        GivePowers(Local, 1, power).Activate();
        RunFrames(Second * 9 / 4); // the shield lasts 3 seconds, so it is still there

        Assert.True(Local.PlayerZone.IsPointInside(place - new Vector2(2, 0)));
        Assert.Equal(
            paints,
            Local.PlayerZone.IsPointInside(BotHome - new Vector2(ShieldRadius - 1, 0))
        );
    }

    [Fact]
    public void A_shock_wave_removes_land_of_a_bot_unless_that_land_lies_in_a_shielded_area()
    {
        var (near, far) = (BotHome, BotHome + new Vector2(2, 0));
        Bot.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(BotHome, 4), checkOverflow: false);
        PlaceAt(Local, BotHome - new Vector2(6.5f, 0));
        GivePowers(Local, 1, PowerType.ShockWave).Activate();
        RunFrames(Second);
        Assert.False(Bot.PlayerZone.IsPointInside(near - new Vector2(2, 0)));
        Assert.True(Bot.PlayerZone.IsPointInside(far));

        Bot.PlayerZone.GenerateZoneMesh(Circles.MakeOutline(BotHome, 4), checkOverflow: false);
        GivePowers(Bot, 1, PowerType.ShieldedArea).Activate();
        RunFrames(Second / 2);
        GivePowers(Local, 1, PowerType.ShockWave).Activate();
        RunFrames(Second);
        Assert.True(Bot.PlayerZone.IsPointInside(near - new Vector2(2, 0)));
    }
}
