using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

/// <summary>Whatever a power changes is as before when it is over, however that came.</summary>
public sealed class FootprintTests : PowerTest
{
    public enum End
    {
        InTime,
        StartedTwice,
        DiedAndCameBack,
        PlaysSomebodyElse,
    }

    public static TheoryData<PowerType> All => [.. PowersFactory.Types];

    [Theory]
    [MemberData(nameof(All))]
    public void Nothing_is_left_of_a_power(PowerType type)
    {
        foreach (var end in Enum.GetValues<End>())
        {
            PlaceAt(Local, Home);
            RunFrames(Second);
            var before = Footprint();
            var powers = Give(Local, level: 1, type);
            powers.Activate();
            RunFrames(Second / 2);
            if (end == End.StartedTwice)
                powers.Activate();
            else if (end == End.PlaysSomebodyElse)
                Local.Get<CharacterController>()!.SetCharacter(null);
            else if (end == End.DiedAndCameBack)
            {
                Local.Die();
                RunFrames(Second);
                Local.Respawn();
                PlaceAt(Local, Home);
            }
            RunFrames((Duration + 2) * Second);

            Assert.Equal((end, before), (end, Footprint()));
        }
    }

    string Footprint() =>
        string.Join(
            "; ",
            $"speed {Local.SpeedModel.GetLinearSpeed():0.00} {Bot.SpeedModel.GetLinearSpeed():0.00}",
            $"turning {Local.SpeedModel.GetAngularSpeed():0.00} {Bot.SpeedModel.GetAngularSpeed():0.00}",
            $"size {Local.CurrentScale:0.00} {Local.BodyCollider.Radius:0.00}",
            $"touch {Local.BodyCollider.Enabled} {Local.TrailCollider.Enabled}",
            $"view {ServiceController.Get<MainCameraController>().Camera.Size:0.0}",
            $"things {Scenes.FindComponents<Collider>().Count(IsInTheWay)}"
        );

    static bool IsInTheWay(Collider collider) =>
        collider.Enabled && collider.Object.Layer == MatchLayers.Power;
}
