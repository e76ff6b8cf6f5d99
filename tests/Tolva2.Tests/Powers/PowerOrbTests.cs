using Tolva2.Characters;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

public sealed class PowerOrbTests : PowerTest
{
    const int FramesToPlaceOrbs = 10 * Second;

    static SpawnablePowersManager Orbs => ServiceController.Get<SpawnablePowersManager>();

    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    public PowerOrbTests()
    {
        Config.PowersChargerType = (int)PowersChargerType.Orbs;
        GivePowers(Local, 1, PowerType.Sprinter);
        EventBus.FireGameStartedAllModes(GameMode.Default);
    }

    [Fact]
    public void Seven_power_orbs_lie_at_least_10_units_apart_and_collected_ones_are_replaced()
    {
        RunFrames(FramesToPlaceOrbs);
        Assert.Equal(Config.MaxPowerOrbs, Orbs.Orbs.Count);
        var places = Orbs.Orbs.Select(orb => orb.Position.XY()).ToArray();
        Assert.All(places, place =>
            Assert.DoesNotContain(places, other =>
                other != place && Vector2.Distance(other, place) < Config.MinPowerOrbDistance
            )
        );

        var powers = Local.Get<CharacterController>()!.PowerController;
        CollectOrb(Orbs.Orbs[0]);
        Assert.Equal(1f / Config.NumOrbsForCharge, powers.ChargeFraction, 0.001f);

        RunFrames(FramesToPlaceOrbs);
        Assert.Equal(Config.MaxPowerOrbs, Orbs.Orbs.Count);
    }

    [Fact]
    public void No_power_orbs_spawn_after_the_end_of_a_match()
    {
        RunFrames(5);
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        RunFrames(FramesToPlaceOrbs);
        Assert.Empty(Orbs.Orbs);
    }

    void CollectOrb(PowerOrbSpawnable orb)
    {
        PlaceAt(Local, orb.Position.XY());
        RunFrames(Second);
        PlaceAt(Local, Home);
        RunFrames(2);
    }
}
