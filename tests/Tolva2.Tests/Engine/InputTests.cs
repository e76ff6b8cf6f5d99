namespace Tolva2.Tests.Engine;

public class InputTests : EngineTest
{
    [Fact]
    public void A_held_pointer_steers_and_turns_back_at_once()
    {
        Hold(new(500, 500));
        Hold(new(504, 500));
        Assert.Equal(0, Input.Axis("Horizontal"));
        Hold(new(900, 500));
        Assert.Equal(1, Input.Axis("Horizontal"), 0.01f);
        Hold(new(650, 500));
        Assert.Equal(-1, Input.Axis("Horizontal"), 0.01f);

        Input.FeedPointer(new(650, 500), isDown: false);
        Run();
        Assert.Equal(0, Input.Axis("Horizontal"));
    }

    [Fact]
    public void A_canvas_that_moves_under_a_held_pointer_steers_nobody()
    {
        Hold(new(500, 500));
        Hold(new(900, 500));

        Input.MoveStick(new(-600, 300));
        Hold(new(300, 800));

        Assert.Equal(1, Input.Axis("Horizontal"), 0.01f);
        Assert.Equal(0, Input.Axis("Vertical"), 0.01f);
    }

    [Fact]
    public void The_pad_that_moved_last_counts()
    {
        var (resting, pushed) = (new PadReading(), new PadReading(Vector2.UnitX, 0));
        var hand = new PadInHand();
        hand.Hear(0, resting);
        Assert.Null(hand.Number);

        hand.Hear(1, pushed);
        hand.Hear(0, new(new(0.05f, 0), 0));
        hand.Hear(1, pushed);
        Assert.Equal(1, hand.Number);

        hand.Hear(0, new(Vector2.Zero, 1));
        Assert.Equal(0, hand.Number);

        Assert.False(hand.Lose(1));
        Assert.True(hand.Lose(0));
        Assert.Null(hand.Number);
    }

    [Fact]
    public void Of_two_opposite_keys_the_later_one_counts()
    {
        Input.FeedKey(Key.Left, isDown: true);
        Input.FeedKey(Key.D, isDown: true);
        // A key that is held is reported again and again.
        Input.FeedKey(Key.Left, isDown: true);
        Run();
        Assert.Equal(1, Input.Axis("Horizontal"));

        Input.FeedKey(Key.D, isDown: false);
        Run();
        Assert.Equal(-1, Input.Axis("Horizontal"));
    }

    [Fact]
    public void A_key_that_is_tapped_within_a_frame_steers()
    {
        Input.FeedKey(Key.Up, isDown: true);
        Input.FeedKey(Key.Up, isDown: false);
        Run();
        Assert.Equal(1, Input.Axis("Vertical"));
        Run();
        Assert.Equal(0, Input.Axis("Vertical"));
    }

    [Fact]
    public void A_press_and_a_release_count_where_they_happened()
    {
        Input.FeedPointer(new(100, 100), isDown: true);
        Input.FeedPointer(new(105, 100), isDown: true);
        Input.FeedPointer(new(110, 100), isDown: false);
        Input.FeedPointer(new(900, 900), isDown: false);
        Run();
        Assert.Equal((true, new(100, 100)), (Input.WasPointerPressed, Input.Pointer));
        Run();
        Assert.Equal((true, new(110, 100)), (Input.WasPointerReleased, Input.Pointer));
        Run();
        Assert.Equal(new(900, 900), Input.Pointer);
    }

    [Fact]
    public void A_tap_that_is_shorter_than_a_frame_is_not_lost()
    {
        Input.FeedPointer(new(5, 5), isDown: true);
        Input.FeedPointer(new(5, 5), isDown: false);
        Run();
        Assert.True(Input.WasPointerPressed);
        Run();
        Assert.True(Input.WasPointerReleased);
        Run();
        Assert.False(Input.WasPointerPressed);
    }

    [Fact]
    public void A_pointer_that_holds_an_element_does_not_steer()
    {
        var button = Element.New<Element>("Button", Interface.AddCanvas("Canvas").Object);
        button.SetSize(new(300, 300));
        button.TakesPointer = true;
        Hold(Camera.Canvas / 2);
        Hold(Camera.Canvas / 2 + new Vector2(100, 0));

        Assert.Equal(0, Input.Axis("Horizontal"));
    }

    [Fact]
    public void Who_turns_away_lets_go_of_everything_and_loses_no_time()
    {
        Input.FeedKey(Key.Left, isDown: true);
        Run();
        var (game, real) = (Clock.Time, Clock.RealTime);

        for (var i = 0; i < 3; i++)
        {
            Input.LetGo();
            Clock.Overlook(100);
        }
        Run();

        Assert.False(Input.IsDown(Key.Left));
        Assert.Equal(game + Frame, Clock.Time, 0.001f);
        Assert.Equal(real + 300 + Frame, Clock.RealTime, 0.001);
    }

    [Fact]
    public void A_pad_that_is_pulled_out_holds_nothing()
    {
        Pad.Feed(new(0, 0.9f), Key.PadA, Key.Right);
        Run();
        Assert.Equal((1, 0.9f), (Input.Axis("Horizontal"), Input.Axis("Vertical")));
        Assert.True(Input.WasPressed(Key.PadA));
        Run();
        Assert.False(Input.WasPressed(Key.PadA));

        Pad.Feed(default);
        Run();
        Assert.True(Input.WasReleased(Key.PadA));
        Assert.Equal((0, 0), (Input.Axis("Horizontal"), Input.Axis("Vertical")));
    }

    [Fact]
    public void A_stick_that_is_worn_out_does_not_steer()
    {
        Pad.Feed(new(0.1f, -0.1f));
        Run();
        Assert.Equal(Vector2.Zero, Input.Stick);
    }

    void Hold(Vector2 place)
    {
        Input.FeedPointer(place, isDown: true);
        Run();
    }
}
