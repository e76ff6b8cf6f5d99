using Tolva2.Presentation;

namespace Tolva2.Tests.Presentation;

public sealed class FeverFireTests : RunningMatchTest
{
    [Fact]
    public void The_flames_along_a_long_trail_stay_in_place_when_it_grows()
    {
        Local.IsInFever = true;
        RunFrames(Second / 2);
        var fire = Scenes.FindComponents<BurningTrailView>().Single(view => view.Player == Local);
        var start = Local.Position.XY();
        Local.Trail.Clear();
        Extend(5);
        Extend(100);

        var flames = GetCorners().Where(corner => corner.X - start.X is > 70 and < 90).ToList();
        Extend(101);
        var flamesLater = GetCorners();

        Assert.NotEmpty(flames);
        // If the flames jumped, they would move by half a unit, the distance between two points of the trail.
        Assert.All(flames, corner =>
            Assert.Contains(flamesLater, later => Vector3.Distance(corner, later) < 0.3f)
        );

        void Extend(float length) => Local.Trail.Update(start + new Vector2(length, 0), start);

        Vector3[] GetCorners()
        {
            var list = new DrawList();
            ((Visual)fire).Draw(list);
            return [.. list.Vertices.ToArray().Select(vertex => vertex.Position)];
        }
    }
}
