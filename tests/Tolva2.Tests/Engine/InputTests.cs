namespace Tolva2.Tests.Engine;

public class InputTests : EngineTest
{
    [Fact]
    public void Dragging_the_pointer_back_reverses_the_steering_direction_at_once()
    {
        HoldPointerAt(new(500, 500));
        HoldPointerAt(new(504, 500));
        Assert.Equal(0, Input.GetAxis("Horizontal"));
        HoldPointerAt(new(900, 500));
        Assert.Equal(1, Input.GetAxis("Horizontal"), 0.01f);
        HoldPointerAt(new(650, 500));
        Assert.Equal(-1, Input.GetAxis("Horizontal"), 0.01f);

        Input.FeedPointer(new(650, 500), isDown: false);
        RunFrames();
        Assert.Equal(0, Input.GetAxis("Horizontal"));
    }

    [Fact]
    public void Moving_the_canvas_under_a_held_pointer_does_not_change_the_steering()
    {
        HoldPointerAt(new(500, 500));
        HoldPointerAt(new(900, 500));

        Input.MoveVirtualStick(new(-600, 300));
        HoldPointerAt(new(300, 800));

        Assert.Equal(1, Input.GetAxis("Horizontal"), 0.01f);
        Assert.Equal(0, Input.GetAxis("Vertical"), 0.01f);
    }

    [Fact]
    public void The_gamepad_used_last_is_the_active_one_until_it_is_unplugged()
    {
        var (resting, pushed) = (new PadReading(), new PadReading(Vector2.UnitX, 0));
        var hand = new ActivePadTracker();
        hand.UpdatePad(0, resting);
        Assert.Null(hand.ActivePadNumber);

        hand.UpdatePad(1, pushed);
        hand.UpdatePad(0, new(new(0.05f, 0), 0));
        hand.UpdatePad(1, pushed);
        Assert.Equal(1, hand.ActivePadNumber);

        hand.UpdatePad(0, new(Vector2.Zero, 1));
        Assert.Equal(0, hand.ActivePadNumber);

        Assert.False(hand.RemovePad(1));
        Assert.True(hand.RemovePad(0));
        Assert.Null(hand.ActivePadNumber);
    }

    [Fact]
    public void The_key_pressed_last_wins_when_two_opposite_direction_keys_are_held()
    {
        Input.FeedKey(Key.Left, isDown: true);
        Input.FeedKey(Key.D, isDown: true);
        // While a key is held, the system reports it again and again. This must not count as a new press.
        Input.FeedKey(Key.Left, isDown: true);
        RunFrames();
        Assert.Equal(1, Input.GetAxis("Horizontal"));

        Input.FeedKey(Key.D, isDown: false);
        RunFrames();
        Assert.Equal(-1, Input.GetAxis("Horizontal"));
    }

    [Fact]
    public void A_direction_key_tapped_within_one_frame_still_steers_for_one_frame()
    {
        Input.FeedKey(Key.Up, isDown: true);
        Input.FeedKey(Key.Up, isDown: false);
        RunFrames();
        Assert.Equal(1, Input.GetAxis("Vertical"));
        RunFrames();
        Assert.Equal(0, Input.GetAxis("Vertical"));
    }

    [Fact]
    public void Pointer_presses_and_releases_report_the_position_where_they_happened()
    {
        Input.FeedPointer(new(100, 100), isDown: true);
        Input.FeedPointer(new(105, 100), isDown: true);
        Input.FeedPointer(new(110, 100), isDown: false);
        Input.FeedPointer(new(900, 900), isDown: false);
        RunFrames();
        Assert.Equal((true, new(100, 100)), (Input.WasPointerPressed, Input.PointerPosition));
        RunFrames();
        Assert.Equal((true, new(110, 100)), (Input.WasPointerReleased, Input.PointerPosition));
        RunFrames();
        Assert.Equal(new(900, 900), Input.PointerPosition);
    }

    [Fact]
    public void A_click_shorter_than_one_frame_is_reported_as_a_press_and_a_release()
    {
        Input.FeedPointer(new(5, 5), isDown: true);
        Input.FeedPointer(new(5, 5), isDown: false);
        RunFrames();
        Assert.True(Input.WasPointerPressed);
        RunFrames();
        Assert.True(Input.WasPointerReleased);
        RunFrames();
        Assert.False(Input.WasPointerPressed);
    }

    [Fact]
    public void Dragging_the_pointer_on_a_button_does_not_steer_the_character()
    {
        var button = UserInterface.AddCanvas("Canvas").Add(new Element("Button"));
        button.SetSize(new(300, 300));
        button.IsPointerTarget = true;
        HoldPointerAt(Camera.CanvasSize / 2);
        HoldPointerAt(Camera.CanvasSize / 2 + new Vector2(100, 0));

        Assert.Equal(0, Input.GetAxis("Horizontal"));
    }

    [Fact]
    public void Time_that_passes_while_the_window_is_in_the_background_does_not_count_as_game_time()
    {
        Input.FeedKey(Key.Left, isDown: true);
        RunFrames();
        var (game, real) = (Clock.Time, Clock.RealTime);

        for (var i = 0; i < 3; i++)
            GameLoop.RunBackgroundFrame(100);
        RunFrames();

        Assert.False(Input.IsDown(Key.Left));
        Assert.Equal(game + FrameSeconds, Clock.Time, 0.001f);
        Assert.Equal(real + 300 + FrameSeconds, Clock.RealTime, 0.001);
    }

    [Fact]
    public void A_gamepad_steers_only_as_long_as_its_stick_or_a_direction_button_is_held()
    {
        Pad.FeedState(new(0, 0.9f), Key.PadA, Key.Right);
        RunFrames();
        Assert.Equal((1, 0.9f), (Input.GetAxis("Horizontal"), Input.GetAxis("Vertical")));
        Assert.True(Input.WasPressed(Key.PadA));
        RunFrames();
        Assert.False(Input.WasPressed(Key.PadA));

        Pad.FeedState(default);
        RunFrames();
        Assert.True(Input.WasReleased(Key.PadA));
        Assert.Equal((0, 0), (Input.GetAxis("Horizontal"), Input.GetAxis("Vertical")));
    }

    [Fact]
    public void A_gamepad_stick_slightly_off_centre_does_not_steer_the_character()
    {
        Pad.FeedState(new(0.1f, -0.1f));
        RunFrames();
        Assert.Equal(Vector2.Zero, Input.Stick);
    }

    void HoldPointerAt(Vector2 position)
    {
        Input.FeedPointer(position, isDown: true);
        RunFrames();
    }
}
