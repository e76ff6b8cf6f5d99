namespace Tolva2.Tests.Engine;

public sealed class MapCameraControllerTests : InterfaceTest
{
    static readonly Vector2 Middle = Camera.CanvasSize / 2;

    readonly Camera _camera;
    readonly MapCameraController _map;
    readonly List<Vector2> _taps = [];

    public MapCameraControllerTests()
    {
        _camera = new SceneObject("Camera")
        {
            LocalPosition = new(0, -30, -100),
            LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -0.3f),
        }.Add(new Camera { FieldOfView = 40 });
        _map = Element.New<MapCameraController>("Map", Canvas.Object);
        (_map.Camera, _map.CameraHeightRange) = (_camera, (50, 200));
        _map.Tapped += _taps.Add;
        Run();
    }

    [Fact]
    public void A_dragged_map_follows_the_pointer_and_then_glides_on_until_its_limits()
    {
        var (from, to) = (new Vector2(300, 600), new Vector2(700, 900));
        var held = At(from);
        for (var i = 0; i <= 5; i++)
            Point(Vector2.Lerp(from, to, i / 5f), isDown: true);
        AssertNear(held, At(to));

        Point(to, isDown: false);
        Run(Second / 2);
        Assert.True(_camera.WorldToCanvas(held.WithZ(0)).X > to.X + 50);

        _map.PanLimits = Bounds.Around(Vector2.Zero, 5);
        Touch(from, to);
        Run(Second);
        Assert.True(_map.PanLimits.Grown(0.1f).Contains(At(Middle)));
        Assert.Empty(_taps);
    }

    [Theory]
    [InlineData(1, 82)]
    [InlineData(-2, 148.7f)]
    [InlineData(50, 50)]
    [InlineData(-50, 200)]
    public void The_mouse_wheel_zooms_the_map_towards_the_pointer_within_its_limits(
        float notches,
        float height
    )
    {
        var place = new Vector2(200, 1500);
        var held = At(place);

        Input.FeedPointer(place, isDown: false, notches);
        Run(2 * Second);

        Assert.Equal(height, _map.CameraHeight, tolerance: 1);
        AssertNear(held, At(place));
    }

    [Theory]
    [InlineData(true, true, 15, 1)]
    [InlineData(true, true, 200, 0)] // that was a pull
    [InlineData(false, true, 15, 1)] // the map is held, but can be tapped
    [InlineData(true, false, 0, 0)]
    public void A_tap_reports_its_map_position_unless_it_was_a_drag_or_taps_are_off(
        bool moves,
        bool taps,
        float slip,
        int count
    )
    {
        (_map.AllowsPanAndZoom, _map.IsTappable) = (moves, taps);
        var place = new Vector2(300, 700);

        Touch(place, place + new Vector2(slip, 0));

        Assert.Equal(count, _taps.Count);
        if (count > 0)
            AssertNear(At(place + new Vector2(slip, 0)), _taps[0]);
    }

    [Fact]
    public void The_gamepad_stick_moves_the_map_unless_a_popup_covers_it()
    {
        var left = Pin("Left", new(-8, 0));
        Pin("Right", new(8, 0));
        Run();
        Type(Key.Left);
        MenuFocus.Choose(left);

        Input.FeedStick(new(1, 0));
        Run(10);
        Assert.Equal("Left", MenuFocus.FocusedElement?.Name);
        Assert.True(_camera.Position.X > 1);

        Input.FeedStick(default);
        Type(Key.Right);
        Assert.Equal("Right", MenuFocus.FocusedElement?.Name);

        var popup = UserInterface.AddCanvas("Popup");
        popup.IsPointerTarget = true;
        var before = _camera.Position;
        Input.FeedStick(new(1, 0));
        Run(10);
        Assert.Equal(before, _camera.Position);
    }

    [Theory]
    [InlineData(PinVisibility.OnScreen, 0, true)]
    [InlineData(PinVisibility.OnScreen, 300, false)]
    [InlineData(PinVisibility.OffScreen, 0, false)]
    [InlineData(PinVisibility.OffScreen, 300, true)]
    [InlineData(PinVisibility.Always, 0, true)]
    [InlineData(PinVisibility.Always, 300, true)]
    [InlineData(PinVisibility.OffScreen, -100000, true)]
    public void A_map_pin_out_of_view_is_hidden_or_shown_at_the_screen_edge_as_configured(
        PinVisibility sight,
        float x,
        bool isSeen
    )
    {
        var pin = Pin("Pin", new(x, 0));
        (pin.Visibility, pin.ScreenMargin) = (sight, 50);
        Run(Second);

        Assert.Equal(isSeen, pin.Object.IsActive);
        if (!isSeen)
            return;
        var expected =
            x == 0 ? _camera.WorldToCanvas(default).X
            : x > 0 ? 1080 - 50 - 50
            : 100;
        Assert.Equal(expected, pin.CanvasCentre.X, tolerance: 1);
    }

    [Fact]
    public void Dragging_a_map_pin_moves_the_map_and_does_not_click_the_pin()
    {
        var clicks = 0;
        var pin = Pin("Pin", default);
        pin.Click += () => clicks++;
        pin.ScaleAtCameraHeight = height => 100 / height;
        Run();
        Tap("Pin");
        Assert.Equal(1, clicks);

        var before = pin.CanvasCentre;
        Point(before, isDown: true);
        Point(before + new Vector2(0, 100), isDown: true);
        AssertNear(before + new Vector2(0, 100), pin.CanvasCentre);
        Point(before + new Vector2(0, 100), isDown: false);
        Assert.Equal(1, clicks);

        pin.SetVisible(false);
        Run(Second);
        Assert.False(pin.Object.IsActive);
        pin.SetVisible(true);
        Run(Second);
        Assert.Equal(1, pin.Object.LocalScale.X, tolerance: 0.01f);
    }

    [Fact]
    public void A_map_pin_that_grows_under_the_pointer_stays_in_place()
    {
        var (pin, neighbour) = (Pin("Pin", default), Pin("Neighbour", new(2, 0)));
        pin.StemLength = neighbour.StemLength = 100;
        pin.Click += static () => { };
        Run(Second);
        var before = pin.CanvasCentre;

        Point(before, isDown: false);
        Run(Second);

        Assert.True(pin.IsHighlighted);
        AssertNear(before, pin.CanvasCentre);
    }

    [Fact]
    public void A_map_at_rest_allocates_no_memory()
    {
        for (var i = 0; i < 20; i++)
            Pin($"{i}", new(i * 10, 0)).Visibility = (PinVisibility)(i % 3);
        Run(Second);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(Second);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.InRange(Vector2.Distance(expected, actual), 0, 0.05f);

    Vector2 At(Vector2 place) => _camera.CanvasToWorld(place).XY();

    MapPin Pin(string name, Vector2 spot)
    {
        var pin = Element.New<MapPin>(name, _map.Object);
        pin.SetSize(new(100));
        pin.MarkedPosition = spot.WithZ(0);
        return pin;
    }
}
