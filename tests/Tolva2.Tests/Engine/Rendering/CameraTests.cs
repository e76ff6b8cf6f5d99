namespace Tolva2.Tests.Engine;

public class CameraTests : EngineTest
{
    const float CanvasWidth = 1080;

    [Theory]
    [InlineData(null, 0, 0)]
    [InlineData(null, 25f, 0)] // rotated camera
    [InlineData(60f, 0, 0)]
    [InlineData(60f, 0, -30)] // tilted camera, as on the world map
    public void Converting_a_world_position_to_the_screen_and_back_returns_the_same_position(
        float? fieldOfView,
        float rollDegrees,
        float tiltDegrees
    )
    {
        var camera = AddCamera(fieldOfView);
        camera.Object.LocalRotation = Maths.EulerRotation(tiltDegrees, 0, rollDegrees);
        var place = new Vector3(3, -2, 4);

        var back = camera.CanvasToWorld(camera.WorldToCanvas(place), place.Z);

        Assert.True(Vector3.Distance(place, back) < 0.001f, $"{back}");
    }

    [Fact]
    public void The_world_x_axis_points_right_and_the_y_axis_points_up_on_the_screen()
    {
        var camera = AddCamera(fieldOfView: null);

        Assert.Equal(CanvasWidth / 2, camera.WorldToCanvas(Vector3.Zero).X, 0.01f);
        Assert.Equal(new Vector2(0.5f, 1), camera.WorldToViewport(new(0, camera.Size, 0)));
        Assert.True(camera.WorldToCanvas(Vector3.UnitX).X > CanvasWidth / 2);
    }

    [Theory]
    [InlineData(null, 5.5f, 0, true)] // the left edge of the rectangle is just in view
    [InlineData(null, 7, 0, false)]
    [InlineData(null, 0, 100, true)] // without perspective, the distance does not matter
    [InlineData(60f, 12, 0, false)]
    [InlineData(60f, 12, 30, true)] // with perspective, the camera sees more at a greater distance
    [InlineData(60f, 0, -40, false)] // behind the camera
    public void A_camera_detects_whether_a_rectangle_is_in_view(
        float? fieldOfView,
        float x,
        float z,
        bool isInView
    )
    {
        var camera = AddCamera(fieldOfView);

        Assert.Equal(isInView, camera.IsInView(Bounds.Around(new(x, 0), 0.5f), z));
    }

    [Theory]
    [InlineData(0, 4, 3)]
    [InlineData(-20, 4, 3)]
    [InlineData(-20, -9, -7)]
    public void Converting_a_globe_position_to_the_screen_and_back_returns_the_same_position(
        float tiltDegrees,
        float x,
        float y
    )
    {
        var camera = AddCamera(60);
        camera.GlobeRadius = 15;
        camera.Object.LocalRotation = Maths.EulerRotation(tiltDegrees, 0, 0);
        var place = new Vector3(x, y, 0);

        var back = camera.CanvasToWorld(camera.WorldToCanvas(place));

        Assert.True(Vector3.Distance(place, back) < 0.01f, $"{back}");
    }

    [Fact]
    public void A_place_on_the_far_side_of_a_globe_does_not_count_as_in_view()
    {
        var camera = AddCamera(60);
        camera.GlobeRadius = 5;
        var behind = new Vector3(12, 0, 0);

        Assert.False(camera.IsInView(Bounds.Around(behind.XY(), 1)));
        Assert.True(camera.IsBeyondHorizon(behind));
        Assert.True(camera.IsInView(Bounds.Around(Vector2.Zero, 1)));
    }

    static Camera AddCamera(float? fieldOfView) =>
        new SceneObject { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 10, FieldOfViewDegrees = fieldOfView }
        );
}
