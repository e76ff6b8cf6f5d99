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

        var before = DrawMiddle();
        Extend(101);

        Assert.NotEmpty(before);
        Assert.Equal(before, DrawMiddle());

        void Extend(float length) => Local.Trail.Update(start + new Vector2(length, 0), start);

        DrawVertex[] DrawMiddle()
        {
            var list = new DrawList();
            ((Visual)fire).Draw(list);
            return
            [
                .. list
                    .Vertices.ToArray()
                    .Where(vertex => vertex.Position.X - start.X is > 70 and < 90),
            ];
        }
    }
}
