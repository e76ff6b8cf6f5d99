using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

public sealed class PowerCleanupTests : PowerTest
{
    public enum PowerEnding
    {
        TimeRanOut,
        ActivatedTwice,
        DiedAndRevived,
        ChangedCharacter,
    }

    public static TheoryData<PowerType> All => [.. PowersFactory.Types];

    [Theory]
    [MemberData(nameof(All))]
    public void A_power_leaves_no_effect_behind_when_it_ends_or_its_owner_dies_or_changes_character(
        PowerType type
    )
    {
        foreach (var end in Enum.GetValues<PowerEnding>())
        {
            PlaceAt(Local, Home);
            RunFrames(Second);
            var before = DescribePowerEffects();
            var powers = GivePowers(Local, level: 1, type);
            powers.Activate();
            RunFrames(Second / 2);
            if (end == PowerEnding.ActivatedTwice)
                powers.Activate();
            else if (end == PowerEnding.ChangedCharacter)
                Local.Get<CharacterController>()!.SetCharacter(null);
            else if (end == PowerEnding.DiedAndRevived)
            {
                Local.Die();
                RunFrames(Second);
                Local.Respawn();
                PlaceAt(Local, Home);
            }
            RunFrames((Duration + 2) * Second);

            Assert.Equal((end, before), (end, DescribePowerEffects()));
        }
    }

    string DescribePowerEffects() =>
        string.Join(
            "; ",
            $"speed {Local.SpeedModel.GetLinearSpeed():0.00} {Bot.SpeedModel.GetLinearSpeed():0.00}",
            $"turning {Local.SpeedModel.GetAngularSpeed():0.00} {Bot.SpeedModel.GetAngularSpeed():0.00}",
            $"size {Local.CurrentScale:0.00} {Local.BodyCollider.Radius:0.00}",
            $"touch {Local.BodyCollider.Enabled} {Local.TrailCollider.Enabled}",
            $"view {ServiceController.Get<MainCameraController>().Camera.Size:0.0}",
            $"things {Scenes.FindComponents<Collider>().Count(IsEnabledPowerCollider)}"
        );

    static bool IsEnabledPowerCollider(Collider collider) =>
        collider.Enabled && collider.Object.Layer == MatchPhysicsLayers.Power;
}
