using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

public sealed class KillerViewTests : RunningMatchTest
{
    [Theory]
    [InlineData(5, false)]
    [InlineData(300, true)]
    public void A_picture_of_the_killer_points_to_the_place_where_the_trail_was_cut_if_it_is_off_screen(
        float distance,
        bool isShown
    )
    {
        Bot.Position = Local.Position + new Vector3(distance, 0, 0);

        Local.Hit(Bot);
        RunFrames(Second / 2);

        var pointer = Ui!
            .CurrentScreen!.Object.GetAll<Element>()
            .SingleOrDefault(element =>
                element is { Object: { Name: "PointerToCut", IsActiveInHierarchy: true } }
            );
        Assert.Equal(isShown, pointer is not null);
        Assert.True(
            pointer is null || pointer.AnchoredPosition is { X: > 300, Y: > -100 and < 100 }
        );
    }

    [Fact]
    public void A_burst_marks_where_new_land_of_the_killer_covers_the_trail_and_a_ring_marks_the_killer()
    {
        var cut = Local.Position.XY() + new Vector2(12, 0);
        Local.Trail.Add(cut, Vector2.UnitY);

        Bot.PlayerZone!.CheckPlayersToKillInArea(Circles.MakeOutline(cut, 1), Bot);
        RunFrames(2);

        Assert.Equal(DeathReason.hit_trail, Local.DeathReason);
        var marks = Scenes
            .FindComponents<ParticleEmitter>()
            .FindAll(emitter =>
                emitter.Count > 0 && emitter.RandomStartColours?.Evaluate(0) == Palette.Danger
            );
        Assert.Contains(marks, mark => Vector2.Distance(mark.Position.XY(), cut) < 1);
        Assert.Contains(marks, mark => mark.Position == Bot.Position);
    }
}
