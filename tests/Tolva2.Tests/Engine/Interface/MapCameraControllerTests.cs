namespace Tolva2.Tests.Engine;

public sealed class MapCameraControllerTests : InterfaceTest
{
    static readonly Vector2 CanvasMiddle = Camera.CanvasSize / 2;

    readonly Camera _camera;
    readonly MapCameraController _map;
    readonly List<Vector2> _tappedPositions = [];

    public MapCameraControllerTests()
    {
        _camera = new SceneObject("Camera")
        {
            LocalPosition = new(0, -30, -100),
            LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -0.3f),
        }.Add(new Camera { FieldOfViewDegrees = 40 });
        _map = Canvas.Add(new MapCameraController("Map"));
        (_map.Camera, _map.CameraHeightRange) = (_camera, (50, 200));
        _map.Tapped += _tappedPositions.Add;
        RunFrames();
    }

    [Fact]
    public void A_dragged_map_follows_the_pointer_and_then_glides_on_until_its_limits()
    {
        var (from, to) = (new Vector2(300, 600), new Vector2(700, 900));
        var held = CanvasToMap(from);
        for (var i = 0; i <= 5; i++)
            MovePointer(Vector2.Lerp(from, to, i / 5f), isDown: true);
        AssertNear(held, CanvasToMap(to));

        MovePointer(to, isDown: false);
        RunFrames(Second / 2);
        Assert.True(_camera.WorldToCanvas(held.WithZ(0)).X > to.X + 50);

        _map.PanLimits = Bounds.Around(Vector2.Zero, 5);
        TapOrDrag(from, to);
        RunFrames(Second);
        Assert.True(_map.PanLimits.Grown(0.1f).Contains(CanvasToMap(CanvasMiddle)));
        Assert.Empty(_tappedPositions);
    }

    [Theory]
    [InlineData(1, 82)]
    [InlineData(-2, 148.7f)]
    [InlineData(50, 50)]
    [InlineData(-50, 200)]
    public void The_mouse_wheel_zooms_the_map_towards_the_pointer_within_its_limits(
        float wheelNotches,
        float expectedHeight
    )
    {
        var place = new Vector2(200, 1500);
        var held = CanvasToMap(place);

        Input.FeedPointer(place, isDown: false, wheelNotches);
        RunFrames(2 * Second);

        Assert.Equal(expectedHeight, _map.CameraHeight, tolerance: 1);
        AssertNear(held, CanvasToMap(place));
    }

    [Theory]
    [InlineData(true, true, 15, 1)]
    [InlineData(true, true, 200, 0)] // too far for a tap: this was a drag
    [InlineData(false, true, 15, 1)] // the map cannot be dragged, but still be tapped
    [InlineData(true, false, 0, 0)]
    public void A_tap_on_the_map_reports_its_position_unless_it_was_a_drag_or_taps_are_disabled(
        bool allowsPanAndZoom,
        bool isTappable,
        float dragDistance,
        int expectedTaps
    )
    {
        (_map.AllowsPanAndZoom, _map.IsTappable) = (allowsPanAndZoom, isTappable);
        var place = new Vector2(300, 700);

        TapOrDrag(place, place + new Vector2(dragDistance, 0));

        Assert.Equal(expectedTaps, _tappedPositions.Count);
        if (expectedTaps > 0)
            AssertNear(CanvasToMap(place + new Vector2(dragDistance, 0)), _tappedPositions[0]);
    }

    [Fact]
    public void The_gamepad_stick_moves_the_map_unless_a_popup_covers_it()
    {
        var left = AddPin("Left", new(-8, 0));
        AddPin("Right", new(8, 0));
        RunFrames();
        Type(Key.Left);
        MenuFocus.SetFocus(left);

        Input.FeedStick(new(1, 0));
        RunFrames(10);
        Assert.Equal("Left", MenuFocus.FocusedElement?.Name);
        Assert.True(_camera.Position.X > 1);

        Input.FeedStick(default);
        Type(Key.Right);
        Assert.Equal("Right", MenuFocus.FocusedElement?.Name);

        var popup = UserInterface.AddCanvas("Popup");
        popup.IsPointerTarget = true;
        var before = _camera.Position;
        Input.FeedStick(new(1, 0));
        RunFrames(10);
        Assert.Equal(before, _camera.Position);
    }

    [Fact]
    public void The_gamepad_stick_moves_the_focus_from_pin_to_pin_if_it_must_not_move_the_map()
    {
        var left = AddPin("Left", new(-8, 0));
        AddPin("Right", new(8, 0));
        RunFrames();
        _map.IsMovedByStick = false;
        Type(Key.Left);
        MenuFocus.SetFocus(left);
        var before = _camera.Position;

        Input.FeedStick(new(1, 0));
        RunFrames(10);

        Assert.Equal("Right", MenuFocus.FocusedElement?.Name);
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
        PinVisibility visibility,
        float pinX,
        bool isVisible
    )
    {
        var pin = AddPin("Pin", new(pinX, 0));
        (pin.Visibility, pin.ScreenMargin) = (visibility, 50);
        RunFrames(Second);

        Assert.Equal(isVisible, pin.Object.IsActive);
        if (!isVisible)
            return;
        var expected =
            pinX == 0 ? _camera.WorldToCanvas(default).X
            : pinX > 0 ? 1080 - 50 - 50
            : 100;
        Assert.Equal(expected, pin.CanvasCentre.X, tolerance: 1);
    }

    [Fact]
    public void Dragging_a_map_pin_moves_the_map_and_does_not_click_the_pin()
    {
        var clicks = 0;
        var pin = AddPin("Pin", default);
        pin.Click += () => clicks++;
        pin.ScaleAtCameraHeight = height => 100 / height;
        RunFrames();
        Tap("Pin");
        Assert.Equal(1, clicks);

        var before = pin.CanvasCentre;
        MovePointer(before, isDown: true);
        MovePointer(before + new Vector2(0, 100), isDown: true);
        AssertNear(before + new Vector2(0, 100), pin.CanvasCentre);
        MovePointer(before + new Vector2(0, 100), isDown: false);
        Assert.Equal(1, clicks);

        pin.SetVisible(false);
        RunFrames(Second);
        Assert.False(pin.Object.IsActive);
        pin.SetVisible(true);
        RunFrames(Second);
        Assert.Equal(1, pin.Object.LocalScale.X, tolerance: 0.01f);
    }

    [Fact]
    public void A_map_pin_that_grows_under_the_pointer_stays_in_place()
    {
        var (pin, neighbour) = (AddPin("Pin", default), AddPin("Neighbour", new(2, 0)));
        pin.StemLength = neighbour.StemLength = 100;
        pin.Click += static () => { };
        RunFrames(Second);
        var before = pin.CanvasCentre;

        MovePointer(before, isDown: false);
        RunFrames(Second);

        Assert.True(pin.IsHighlighted);
        AssertNear(before, pin.CanvasCentre);
    }

    [Fact]
    public void A_map_at_rest_allocates_no_memory()
    {
        for (var i = 0; i < 20; i++)
            AddPin($"{i}", new(i * 10, 0)).Visibility = (PinVisibility)(i % 3);
        RunFrames(Second);

        var before = GC.GetAllocatedBytesForCurrentThread();
        RunFrames(Second);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.InRange(Vector2.Distance(expected, actual), 0, 0.05f);

    Vector2 CanvasToMap(Vector2 canvasPosition) => _camera.CanvasToWorld(canvasPosition).XY();

    MapPin AddPin(string name, Vector2 mapPosition)
    {
        var pin = _map.Add(new MapPin(name));
        pin.SetSize(new(100));
        pin.MarkedPosition = mapPosition.WithZ(0);
        return pin;
    }
}
