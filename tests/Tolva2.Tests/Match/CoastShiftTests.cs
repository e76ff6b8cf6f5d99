using Tolva2.Match;

namespace Tolva2.Tests.Match;

public sealed class CoastShiftTests : SquareArenaTest
{
    [Theory]
    [InlineData(1, 0, 720, 960)]
    [InlineData(-1, 0, 360, 960)]
    [InlineData(0, 1, 540, 1120)]
    [InlineData(0, -1, 540, 800)]
    public void The_view_glides_inland_while_the_player_runs_to_the_coast(
        int directionX,
        int directionY,
        float canvasX,
        float canvasY
    )
    {
        var view = ServiceController.Get<MainCameraController>();
        var direction = new Vector2(directionX, directionY);
        Vector2 RunTo(float distance)
        {
            view.Position = (direction * distance).WithZ(view.Position.Z);
            RunFrames();
            return view.Camera.GetVisibleBounds().Centre;
        }

        Assert.Equal(Vector2.Zero, RunTo(0));
        for (var distance = 1; distance <= 100; distance++)
        {
            var before = view.Camera.GetVisibleBounds().Centre;
            // The view follows at half the player's speed or faster, and never overtakes them.
            Assert.InRange(Vector2.Dot(RunTo(distance) - before, direction), 0.5f, 1.001f);
        }

        var player = view.Camera.WorldToCanvas(view.Position);
        Assert.Equal(canvasX, player.X, 1f);
        Assert.Equal(canvasY, player.Y, 1f);
    }
}
