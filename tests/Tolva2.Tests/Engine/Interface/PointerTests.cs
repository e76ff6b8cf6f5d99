namespace Tolva2.Tests.Engine;

public sealed class PointerTests : InterfaceTest
{
    readonly List<string> _notes = [];

    [Theory]
    [InlineData("press and release", "150,150", "down up click")]
    [InlineData("slide off", "150,150 150,260 150,400", "down up")]
    [InlineData("slide off and back", "150,150 150,400 150,150", "down up down up click")]
    [InlineData("begin beside it", "150,400 150,150", "")]
    public void A_button_is_clicked_only_if_press_and_release_both_happen_on_it(
        string _,
        string pointerPath,
        string expected
    )
    {
        RecordButtonEvents(AddElement(Canvas, new Button("Button"), 100, 100, 200, 100));

        TapOrDrag(ParsePositions(pointerPath));

        Assert.Equal(expected, string.Join(' ', _notes));
    }

    [Theory]
    [InlineData("along the list", "150,150 150,180 150,300", "down up", 150)]
    [InlineData("across the list", "150,150 180,150 200,150", "down up click", 0)]
    [InlineData("a trembling hand", "150,150 150,158 150,155", "down up click", 0)]
    public void Dragging_a_button_along_its_list_scrolls_the_list_instead_of_clicking(
        string _,
        string pointerPath,
        string expected,
        float expectedOffset
    )
    {
        var (list, content) = List(contentHeight: 2000);
        RecordButtonEvents(AddElement(content, new Button("Button"), 100, 1800, 200, 100));
        var places = ParsePositions(pointerPath);

        foreach (var place in places)
            MovePointer(place, isDown: true);
        Assert.Equal(expectedOffset, list.Offset.Y);
        MovePointer(places[^1], isDown: false);

        Assert.Equal(expected, string.Join(' ', _notes));
    }

    [Fact]
    public void A_button_is_highlighted_only_if_the_next_press_of_pointer_or_keys_would_click_it()
    {
        var play = AddElement(Canvas, new Button("Play"), 100, 100, 400, 200);
        var shop = AddElement(Canvas, new Button("Shop"), 100, 500, 200, 100);
        play.Click += static () => { };
        shop.Click += static () => { };

        MovePointer(new(150, 550), isDown: false);
        Assert.Equal((false, true), (play.IsHighlighted, shop.IsHighlighted));
        shop.IsLocked = true;
        RunFrames();
        Assert.False(shop.IsHighlighted);

        Type(Key.Up);
        Assert.Same(play, MenuFocus.FocusedElement);
        Assert.True(play.IsHighlighted);
        MovePointer(new(900, 900), isDown: false);
        Assert.False(play.IsHighlighted);
    }

    [Fact]
    public void A_flicked_list_glides_on_until_it_is_touched_or_reaches_its_end()
    {
        var (list, _) = List(contentHeight: 5000);
        TapOrDrag(new(50, 50), new(50, 100), new(50, 150), new(50, 200));
        var released = list.Offset.Y;
        RunFrames(20);
        var later = list.Offset.Y;
        Assert.InRange(later, released + 50, 1000);

        MovePointer(new(50, 50), isDown: true);
        var touched = list.Offset.Y;
        RunFrames(30);
        Assert.Equal(touched, list.Offset.Y);

        for (var i = 0; i < 40; i++)
            TapOrDrag(new(50, 50), new(50, 150), new(50, 290));
        RunFrames(120);
        Assert.Equal((4700, 0), (list.Offset.Y, list.NormalizedPosition.Y));
    }

    [Fact]
    public void A_scaled_list_follows_the_pointer_exactly_when_dragged()
    {
        var (list, content) = List(contentHeight: 5000);
        list.Object.LocalScale = new(2);
        var before = content.CanvasCentre;

        MovePointer(new(300, 100), isDown: true);
        MovePointer(new(300, 200), isDown: true);

        Assert.Equal(100, content.CanvasCentre.Y - before.Y, 0.1f);
    }

    [Fact]
    public void The_mouse_wheel_scrolls_the_list_under_the_pointer_unless_it_is_covered_or_disabled()
    {
        var (list, _) = List(contentHeight: 5000);
        TurnWheel();
        Assert.Equal(160, list.Offset.Y, 1f);

        list.NormalizedPosition = new(0, 0.5f);
        TurnWheel();
        Assert.Equal(2350 + 160, list.Offset.Y, 1f);

        list.IsInteractive = false;
        TurnWheel();
        Assert.Equal(2350 + 160, list.Offset.Y, 1f);

        list.IsInteractive = true;
        UserInterface.AddCanvas("Popup").IsPointerTarget = true;
        TurnWheel();
        Assert.Equal(2350 + 160, list.Offset.Y, 1f);

        void TurnWheel()
        {
            Input.FeedPointer(new(50, 50), isDown: false, wheelDelta: -1);
            RunFrames(60);
        }
    }

    [Theory]
    [InlineData("the lower one", 150, "low")]
    [InlineData("where both lie", 250, "high")]
    public void A_click_goes_only_to_the_topmost_button_under_the_pointer(
        string _,
        float x,
        string expected
    )
    {
        AddElement(Canvas, new Button("Low"), 100, 100, 200, 100).Click += () => _notes.Add("low");
        var upper = UserInterface.AddCanvas("Upper");
        AddElement(upper, new Button("High"), 200, 100, 200, 100).Click += () => _notes.Add("high");

        TapOrDrag(new Vector2(x, 150));

        Assert.Equal([expected], _notes);
    }

    [Fact]
    public void An_element_on_top_blocks_clicks_unless_it_is_invisible_or_set_to_be_clicked_through()
    {
        AddElement(Canvas, new Button("Low"), 100, 100, 200, 100).Click += () =>
            _notes.Add("click");
        var above = AddElement(Canvas, new Element("Above"), 0, 0, 500, 500);
        var panel = AddElement(above, new Element("Panel"), 0, 0, 500, 500);
        panel.IsPointerTarget = true;

        ExpectClickCount(0);
        panel.IsInteractive = false;
        ExpectClickCount(0);
        above.Alpha = 0;
        ExpectClickCount(1);
        (above.Alpha, above.IgnoresPointer) = (1, true);
        ExpectClickCount(2);
        above.IgnoresPointer = false;
        Canvas.Object.Children[0].Get<Element>()!.Order = 1;
        ExpectClickCount(3);

        void ExpectClickCount(int clicks)
        {
            TapOrDrag(new Vector2(150, 150));
            Assert.Equal(clicks, _notes.Count);
        }
    }

    [Fact]
    public void A_slider_reports_its_final_value_even_if_it_is_hidden_during_the_drag()
    {
        var slider = AddElement(Canvas, new Slider("Volume"), 0, 0, 300, 100);
        var finalValues = new List<float>();
        slider.ChangeFinished += finalValues.Add;

        MovePointer(new(225, 50), isDown: true);
        slider.Object.IsActive = false;
        RunFrames();

        Assert.Equal([0.75f], finalValues);
    }

    [Fact]
    public void A_button_hidden_while_it_is_held_is_released_without_a_click()
    {
        var button = AddElement(Canvas, new Button("Button"), 100, 100, 200, 100);
        RecordButtonEvents(button);

        MovePointer(new(150, 150), isDown: true);
        button.Object.IsActive = false;
        RunFrames();
        button.Object.IsActive = true;
        MovePointer(new(150, 150), isDown: false);

        Assert.Equal(["down", "up"], _notes);
    }

    [Theory]
    [InlineData(InputDevice.Pointer)]
    [InlineData(InputDevice.Keys)]
    [InlineData(InputDevice.Pad)]
    public void A_held_button_is_not_clicked_if_the_window_loses_focus_or_the_gamepad_is_unplugged(
        InputDevice device
    )
    {
        var button = AddElement(Canvas, new Button("Button"), 100, 100, 200, 100);
        RecordButtonEvents(button);
        MenuFocus.SetDefaultFocus(button);
        if (device == InputDevice.Pointer)
            Input.FeedPointer(button.CanvasCentre, isDown: true);
        else if (device == InputDevice.Keys)
            Input.FeedKey(Key.Enter, isDown: true);
        else
            Pad.FeedState(Vector2.Zero, Key.PadA);
        RunFrames();

        if (device == InputDevice.Pad)
            Pad.HandleDisconnect();
        else
            GameLoop.RunBackgroundFrame(FrameSeconds);
        RunFrames();

        Assert.Equal(["down", "up"], _notes);
    }

    [Fact]
    public void A_button_that_shrinks_when_pressed_can_still_be_clicked_at_its_edge()
    {
        var button = AddElement(Canvas, new Button("Button"), 100, 100, 200, 100);
        RecordButtonEvents(button);
        button.Pressed += isPressed => button.Object.LocalScale = new(isPressed ? 0.9f : 1);

        TapOrDrag(new(298, 198), new(297, 198));

        Assert.Equal(["down", "up", "click"], _notes);
    }

    [Fact]
    public void A_button_covered_by_a_popup_while_it_is_held_is_released_without_a_click()
    {
        RecordButtonEvents(AddElement(Canvas, new Button("Button"), 100, 100, 200, 100));

        MovePointer(new(150, 150), isDown: true);
        UserInterface.AddCanvas("Popup").IsPointerTarget = true;
        MovePointer(new(150, 150), isDown: false);

        Assert.Equal(["down", "up"], _notes);
    }

    [Fact]
    public void A_label_reports_clicks_only_on_the_link_in_its_text()
    {
        var label = AddElement(Canvas, new Label("Label"), 100, 100, 600, 100);
        label.Text = "Read the <link=\"terms\">terms</link>";
        label.LinkClick += _notes.Add;

        TapOrDrag(label.CanvasCentre - new Vector2(label.TextSize.X / 2 - 10, 0));
        TapOrDrag(label.CanvasCentre + new Vector2(label.TextSize.X / 2 - 10, 0));

        Assert.Equal(["terms"], _notes);
    }

    [Fact]
    public void Finding_an_element_by_name_prefers_the_topmost_one_that_can_be_pressed()
    {
        var open = AddElement(Canvas, new Button("Play"), 100, 100, 200, 100);
        AddElement(Canvas, new Button("Play"), 400, 100, 200, 100).Alpha = 0;
        Assert.Same(open, UserInterface.Find("Play"));

        var popup = UserInterface.AddCanvas("Popup");
        popup.IsPointerTarget = true;
        Assert.Same(open, UserInterface.Find("Play"));
        var above = AddElement(popup, new Button("Play"), 400, 100, 200, 100);
        Assert.Same(above, UserInterface.Find("Play"));
    }

    (ScrollView List, Element Content) List(float contentHeight)
    {
        var list = AddElement(Canvas, new ScrollView("List"), 0, 0, 500, 300);
        var content = new Element("Content");
        content.SetSize(new(500, contentHeight));
        list.SetContent(content);
        return (list, content);
    }

    void RecordButtonEvents(Button button)
    {
        button.Pressed += isPressed => _notes.Add(isPressed ? "down" : "up");
        button.Click += () => _notes.Add("click");
    }

    static Vector2[] ParsePositions(string text) =>
        [
            .. text.Split(' ')
                .Select(place => place.Split(','))
                .Select(place => new Vector2(int.Parse(place[0]), int.Parse(place[1]))),
        ];
}
