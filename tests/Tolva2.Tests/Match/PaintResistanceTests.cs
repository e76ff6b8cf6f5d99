using Tolva2.Match;

namespace Tolva2.Tests.Match;

public sealed class PaintResistanceTests : PlayerAndBotTest
{
    [Fact]
    public void A_character_is_faster_on_its_own_land_and_slower_on_the_land_of_others()
    {
        // The game adds this component only when a character spawns, but the player spawned before the feature was enabled.
        Local.Object.Add(new PaintResistance { Player = Local });
        FeatureManager.Configuration.PaintResistance.Initialize(new() { IsEnabled = true });
        var speed = Local.SpeedModel.GetLinearSpeed();
        var turning = Local.SpeedModel.GetAngularSpeed();
        var outside = Home + new Vector2(0, 12);
        WalkTo(Local, outside);

        AssertSpeedAt(Home, 1.25f, 0.75f);
        AssertSpeedAt(outside, 1, 1);
        AssertSpeedAt(BotHome, 0.75f, 0.75f);
        AssertSpeedAt(outside, 1, 1);

        void AssertSpeedAt(Vector2 position, float speedFactor, float turningFactor)
        {
            PlaceAt(Local, position);
            RunFrames(3 * Second / 2);
            Assert.Equal(speed * speedFactor, Local.SpeedModel.GetLinearSpeed(), 0.01f);
            Assert.Equal(turning * turningFactor, Local.SpeedModel.GetAngularSpeed(), 0.01f);
        }
    }
}
