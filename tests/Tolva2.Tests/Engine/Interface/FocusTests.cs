namespace Tolva2.Tests.Engine;

public sealed class FocusTests : InterfaceTest
{
    [Theory]
    [InlineData("", null)]
    [InlineData("Right", "Play")] // the first key press moves the focus to the largest button
    [InlineData("Right Up", "Coins")]
    [InlineData("Right Up Right", "Gear")]
    [InlineData("Right Up Right Right", "Gear")]
    [InlineData("Right Down Left", "Shop")]
    [InlineData("Right Down Left Up", "Play")]
    public void Arrow_keys_move_the_focus_to_the_next_button_in_their_direction(
        string keys,
        string? expected
    )
    {
        AddElement(Canvas, new Button("Coins"), 100, 1700, 200, 80);
        AddElement(Canvas, new Button("Gear"), 950, 1700, 100, 100);
        AddElement(Canvas, new Button("Play"), 300, 500, 480, 180);
        AddElement(Canvas, new Button("Shop"), 100, 50, 200, 100);
        AddElement(Canvas, new Button("Home"), 440, 50, 200, 100);
        AddElement(Canvas, new Button("Off"), 440, 250, 200, 100).IsInteractive = false;

        foreach (var key in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Type(Enum.Parse<Key>(key));

        Assert.Equal(expected, MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void Left_and_right_move_the_focus_along_a_row_even_if_a_button_below_it_is_nearer()
    {
        var row = new StackPanel { IsHorizontal = true, Spacing = 250 };
        AddElement(Canvas, row, 100, 1700, 410, 80);
        AddElement(row, new Button("Coins"), 0, 0, 80, 80);
        MenuFocus.SetDefaultFocus(AddElement(row, new Button("Gems"), 0, 0, 80, 80));
        AddElement(Canvas, new Button("Help"), 330, 1570, 70, 70);

        Type(Key.Up);
        Type(Key.Left);

        Assert.Equal("Coins", MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void Enter_and_the_A_button_of_a_gamepad_click_the_button_that_has_the_focus()
    {
        var clicks = new List<string>();
        AddElement(Canvas, new Button("Play"), 100, 100, 500, 500).Click += () =>
            clicks.Add("play");
        Type(Key.Enter);
        Type(Key.Enter);
        Assert.Equal(["play"], clicks);

        var popup = UserInterface.AddCanvas("Popup");
        popup.IsPointerTarget = true;
        AddElement(popup, new Button("Close"), 700, 700, 100, 100).Click += () =>
            clicks.Add("close");
        Type(Key.Up);
        Type(Key.PadA);
        Assert.Equal(["play", "close"], clicks);

        TapOrDrag(new Vector2(10, 10));
        Assert.Null(MenuFocus.FocusedElement);
    }

    [Fact]
    public void The_button_that_had_the_focus_before_a_popup_gets_it_back_after_the_popup_closes()
    {
        AddElement(Canvas, new Button("Play"), 100, 100, 500, 500);
        AddElement(Canvas, new Button("Gear"), 900, 100, 100, 100);
        Type(Key.Right);
        Type(Key.Right);

        var popup = UserInterface.AddCanvas("Popup");
        popup.IsPointerTarget = true;
        AddElement(popup, new Button("Quit"), 100, 700, 800, 100);
        MenuFocus.SetDefaultFocus(AddElement(popup, new Button("Music"), 100, 900, 100, 100));
        RunFrames();
        Assert.Equal("Music", MenuFocus.FocusedElement?.Name);

        popup.Object.Destroy();
        RunFrames(2);
        Assert.Equal("Gear", MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void The_first_arrow_key_after_a_click_moves_the_focus_to_the_clicked_button()
    {
        AddElement(Canvas, new Button("Play"), 100, 600, 500, 500);
        AddElement(Canvas, new Button("Gear"), 900, 100, 100, 100);

        TapOrDrag(new Vector2(950, 150));
        Type(Key.Up);

        Assert.Equal("Gear", MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void The_default_button_of_a_screen_gets_the_focus_as_soon_as_that_button_is_enabled()
    {
        var gear = AddElement(Canvas, new Button("Gear"), 900, 100, 100, 100);
        var play = AddElement(Canvas, new Button("Play"), 100, 100, 500, 500);
        MenuFocus.SetFocus(gear);
        Type(Key.Right);
        gear.IsInteractive = play.IsInteractive = false;
        RunFrames();

        MenuFocus.SetDefaultFocus(play);
        gear.IsInteractive = true;
        RunFrames(2);
        play.IsInteractive = true;
        RunFrames(2);

        Assert.Equal("Play", MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void The_first_press_of_Enter_clicks_the_default_button_of_a_screen()
    {
        var clicks = 0;
        var play = AddElement(Canvas, new Button("Play"), 100, 600, 500, 500);
        play.Click += () => clicks++;
        MenuFocus.SetDefaultFocus(play);

        Type(Key.Enter);

        Assert.Equal(1, clicks);
    }

    [Fact]
    public void An_arrow_key_still_held_from_a_match_does_not_move_the_focus_on_the_next_screen()
    {
        AddElement(Canvas, new Button("Free"), 100, 600, 500, 200);
        AddElement(Canvas, new Button("No thanks"), 100, 100, 300, 100);
        MenuFocus.IsEnabled = false;
        RunFrames();
        Input.FeedKey(Key.Down, isDown: true);
        RunFrames();

        MenuFocus.IsEnabled = true;
        RunFrames(60);
        Assert.Equal("Free", MenuFocus.FocusedElement?.Name);
        Input.FeedKey(Key.Down, isDown: false);
        RunFrames();
        Type(Key.Down);
        Assert.Equal("No thanks", MenuFocus.FocusedElement?.Name);

        MenuFocus.IsEnabled = false;
        RunFrames();
        MenuFocus.IsEnabled = true;
        Type(Key.Up);
        Assert.Equal("No thanks", MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void Key_presses_right_after_a_match_click_no_button_until_no_key_was_pressed_for_half_a_second()
    {
        var clicks = 0;
        var pay = AddElement(Canvas, new Button("Pay"), 100, 600, 500, 200);
        pay.Click += () => clicks++;
        MenuFocus.SetDefaultFocus(pay);
        (MenuFocus.IsEnabled, MenuFocus.IsMatchRunning) = (false, true);
        Type(Key.PadA);

        MenuFocus.IsEnabled = true;
        for (var i = 0; i < 20; i++)
        {
            Type(Key.PadA);
            RunFrames(20);
        }
        Assert.Equal(0, clicks);

        RunFrames(20);
        Type(Key.PadA);
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData("Enter Enter Enter", "")]
    [InlineData("Up Enter", "buy")]
    [InlineData("Enter Up Enter", "buy")]
    public void Enter_cannot_buy_anything_until_an_arrow_key_was_pressed(
        string keys,
        string expected
    )
    {
        var clicks = new List<string>();
        var buy = AddElement(Canvas, new Button("Buy"), 100, 600, 500, 200);
        buy.IsCostlyToPress = true;
        buy.Click += () => clicks.Add("buy");

        foreach (var key in keys.Split(' '))
            Type(Enum.Parse<Key>(key));

        Assert.Equal(expected, string.Join(' ', clicks));
    }

    [Fact]
    public void A_slider_does_not_get_the_focus_by_itself_if_there_is_a_button_that_costs_something()
    {
        AddElement(Canvas, new Slider("Volume"), 100, 100, 900, 900);
        AddElement(Canvas, new Button("Buy"), 100, 1200, 500, 200).IsCostlyToPress = true;

        Type(Key.Enter);

        Assert.Null(MenuFocus.FocusedElement);
    }

    [Fact]
    public void Enter_clicks_a_full_screen_button_until_a_smaller_button_appears()
    {
        var clicks = new List<string>();
        AddElement(Canvas, new Button("Anywhere"), 0, 0, 1080, 1920).Click += () =>
            clicks.Add("anywhere");
        Type(Key.Enter);

        AddElement(Canvas, new Button("Collect"), 300, 100, 400, 100).Click += () =>
            clicks.Add("collect");
        RunFrames();
        Type(Key.Up);
        Type(Key.Enter);

        Assert.Equal(["anywhere", "collect"], clicks);
    }

    [Fact]
    public void Holding_the_gamepad_stick_keeps_moving_a_slider()
    {
        var slider = AddElement(Canvas, new Slider("Volume"), 100, 100, 500, 60);
        Type(Key.Enter);

        Pad.FeedState(Vector2.UnitX);
        RunFrames(2);
        Assert.Equal(0.1f, slider.Value, 0.01f);

        RunFrames(120);
        Assert.Equal(1, slider.Value, 0.01f);
    }

    [Theory]
    [InlineData(Key.PadA)]
    [InlineData(Key.PadB)]
    [InlineData(Key.Down)]
    public void Gamepad_buttons_can_end_the_editing_of_a_text_field(Key button)
    {
        var field = AddElement(Canvas, new TextField(new("Text"), "Name"), 100, 500, 500, 80);
        AddElement(field, field.Label, 0, 0, 500, 80);
        AddElement(Canvas, new Button("Close"), 100, 100, 100, 80);
        MenuFocus.SetDefaultFocus(field);
        PressPadButton(Key.PadA);
        Assert.True(field.IsBeingEdited);

        Pad.FeedState(default, button);
        RunFrames();

        Assert.False(Input.WasPressed(Key.PadB));
        Assert.False(field.IsBeingEdited);
        Pad.FeedState(default);
        RunFrames(2);
        Assert.Equal("Name", MenuFocus.FocusedElement?.Name);
        Assert.False(field.IsBeingEdited);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.6f)]
    [InlineData(2)]
    public void A_list_scrolls_to_keep_the_row_with_the_focus_in_view(float scale)
    {
        var list = AddElement(Canvas, new RecyclingList("List"), 0, 0, 500, 300);
        list.Object.LocalScale = new(scale);
        list.SetRows(
            100,
            100,
            RowKind.Create(() => new Button("Row"), (row, i) => row.Object.Name = $"{i}")
        );
        RunFrames();

        for (var i = 0; i < 30; i++)
        {
            Type(Key.Down);
            RunFrames(15);
        }

        var chosen = MenuFocus.FocusedElement!;
        Assert.InRange(int.Parse(chosen.Name), 28, 31);
        Assert.True(UserInterface.IsReachableByPointer(chosen));
        Assert.Equal(list.CanvasArea.Y, chosen.CanvasArea.Y, 1f);
    }

    [Fact]
    public void Arrow_keys_move_the_focus_through_a_list_to_its_end_before_they_leave_the_list()
    {
        var list = AddElement(Canvas, new RecyclingList("List"), 0, 280, 1080, 1300);
        var kind = RowKind.Create(() => new Button("Row"), (row, i) => row.Object.Name = $"{i}");
        list.SetRows(9, 300, kind);
        AddElement(Canvas, new Button("Tab"), 432, 0, 216, 280);
        RunFrames();
        Type(Key.Down);
        MenuFocus.SetFocus(list.GetVisibleRow(0));

        var way = new List<string>();
        for (var i = 0; i < 9; i++)
        {
            Type(Key.Down);
            RunFrames(8);
            way.Add(MenuFocus.FocusedElement!.Name);
        }
        Assert.Equal(["1", "2", "3", "4", "5", "6", "7", "8", "Tab"], way);

        MenuFocus.SetFocus(list.GetVisibleRow(7));
        list.SetRows(12, 300, kind);
        RunFrames(2);
        Assert.Equal("7", MenuFocus.FocusedElement!.Name);
    }

    [Fact]
    public void The_up_arrow_leaves_a_list_even_if_the_only_buttons_above_it_are_far_to_the_side()
    {
        AddElement(Canvas, new Button("Coins"), 40, 1800, 60, 60);
        AddElement(Canvas, new Button("Gems"), 200, 1800, 60, 60);
        var list = AddElement(Canvas, new ScrollView("List"), 0, 300, 1080, 1400);
        var page = new Element("Page");
        page.SetSize(new(1080, 3000));
        list.SetContent(page);
        AddElement(page, new Button("Buy"), 100, 2600, 300, 100);
        AddElement(page, new Button("Help"), 950, 2850, 70, 70);
        MenuFocus.SetFocus(UserInterface.Find("Buy"));
        RunFrames();

        var way = new List<string>();
        foreach (var key in (Key[])[Key.Up, Key.Up, Key.Up, Key.Left])
        {
            Type(key);
            RunFrames(30);
            way.Add(MenuFocus.FocusedElement!.Name);
        }

        Assert.Equal(["Buy", "Help", "Gems", "Coins"], way);
    }

    [Theory]
    [InlineData("Music", Key.Up, "Close")] // in Arabic, sliders are far to the left of the button that closes the settings
    [InlineData("Home", Key.Down, "Home")] // the button to its right is only a little lower
    public void The_up_and_down_arrows_reach_buttons_far_to_the_side_but_not_in_the_same_row(
        string focused,
        Key key,
        string expected
    )
    {
        AddElement(Canvas, new Button("Close"), 930, 1500, 90, 90);
        AddElement(Canvas, new Button("Music"), 150, 1300, 300, 50);
        AddElement(Canvas, new Button("Home"), 150, 60, 200, 120);
        AddElement(Canvas, new Button("Shop"), 600, 50, 200, 100);
        MenuFocus.SetFocus(UserInterface.Find(focused));
        RunFrames();

        // The first key press only shows which button has the focus.
        Type(key);
        Type(key);

        Assert.Equal(expected, MenuFocus.FocusedElement?.Name);
    }

    [Fact]
    public void The_up_arrow_moves_the_focus_to_the_button_above_and_not_to_a_larger_one_beside_it()
    {
        AddElement(Canvas, new Button("Character"), 125, 805, 830, 720);
        AddElement(Canvas, new Button("Pass"), 40, 1271, 176, 219);
        MenuFocus.SetFocus(AddElement(Canvas, new Button("Road"), 40, 1072, 176, 175));
        RunFrames();

        Type(Key.Up);
        Type(Key.Up);

        Assert.Equal("Pass", MenuFocus.FocusedElement!.Name);
    }

    [Fact]
    public void The_right_arrow_moves_to_the_next_tab_and_not_to_a_card_above_the_tabs()
    {
        AddElement(Canvas, new Button("Card"), 30, 270, 324, 374);
        MenuFocus.SetFocus(AddElement(Canvas, new Button("Shop"), 26, 0, 141, 280));
        AddElement(Canvas, new Button("Skins"), 167, 0, 141, 280);
        RunFrames();

        Type(Key.Right);
        Type(Key.Right);

        Assert.Equal("Skins", MenuFocus.FocusedElement!.Name);
    }

    [Fact]
    public void The_right_arrow_moves_to_the_next_tab_and_not_to_list_rows_that_are_out_of_view()
    {
        var list = AddElement(Canvas, new RecyclingList("List"), 300, 280, 200, 1300);
        list.SetRows(20, 300, RowKind.Create(() => new Button("Row"), (_, _) => { }));
        MenuFocus.SetFocus(AddElement(Canvas, new Button("Tab"), 0, 0, 200, 280));
        AddElement(Canvas, new Button("Next tab"), 520, 0, 160, 280);
        RunFrames();

        Type(Key.Right);
        Type(Key.Right);

        Assert.Equal("Next tab", MenuFocus.FocusedElement!.Name);
    }
}
