using Tolva2.Characters;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

public sealed class PowerOrbTests : PowerTest
{
    const int TimeToPlace = 10 * Second;

    static SpawnablePowersManager Orbs => ServiceController.Get<SpawnablePowersManager>();

    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    public PowerOrbTests()
    {
        Config.PowersChargerType = (int)PowersChargerType.Orbs;
        Give(Local, 1, PowerType.Sprinter);
        EventBus.FireGameStartedAllModes(GameMode.Default);
    }

    [Fact]
    public void Orbs_lie_apart_and_are_replaced_when_they_are_taken()
    {
        RunFrames(TimeToPlace);
        Assert.Equal(Config.MaxPowerOrbs, Orbs.Orbs.Count);
        var places = Orbs.Orbs.Select(orb => orb.Position.XY()).ToArray();
        Assert.All(places, place =>
            Assert.DoesNotContain(places, other =>
                other != place && Vector2.Distance(other, place) < Config.MinPowerOrbDistance
            )
        );

        var powers = Local.Get<CharacterController>()!.PowerController;
        Take(Orbs.Orbs[0]);
        Assert.Equal(1f / Config.NumOrbsForCharge, powers.ChargeFraction, 0.001f);

        RunFrames(TimeToPlace);
        Assert.Equal(Config.MaxPowerOrbs, Orbs.Orbs.Count);
    }

    [Fact]
    public void Nothing_is_laid_after_the_end_of_a_match()
    {
        RunFrames(5);
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        RunFrames(TimeToPlace);
        Assert.Empty(Orbs.Orbs);
    }

    void Take(PowerOrbSpawnable orb)
    {
        PlaceAt(Local, orb.Position.XY());
        RunFrames(Second);
        PlaceAt(Local, Home);
        RunFrames(2);
    }
}
