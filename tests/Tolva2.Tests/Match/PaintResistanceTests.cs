using Tolva2.Match;

namespace Tolva2.Tests.Match;

public sealed class PaintResistanceTests : EncounterTest
{
    [Fact]
    public void A_character_is_faster_on_its_own_land_and_slower_on_the_land_of_others()
    {
        // Like a bot that came before the first match that has it.
        Local.Object.Add(new PaintResistance { Player = Local });
        FeatureManager.Configuration.PaintResistance.Initialize(new() { IsEnabled = true });
        var speed = Local.SpeedModel.GetLinearSpeed();
        var turning = Local.SpeedModel.GetAngularSpeed();
        var outside = Home + new Vector2(0, 12);
        Walk(Local, outside);

        Expect(Home, 1.25f, 0.75f);
        Expect(outside, 1, 1);
        Expect(BotHome, 0.75f, 0.75f);
        Expect(outside, 1, 1);

        void Expect(Vector2 place, float linear, float angular)
        {
            Put(Local, place);
            RunFrames(3 * Second / 2);
            Assert.Equal(speed * linear, Local.SpeedModel.GetLinearSpeed(), 0.01f);
            Assert.Equal(turning * angular, Local.SpeedModel.GetAngularSpeed(), 0.01f);
        }
    }
}
