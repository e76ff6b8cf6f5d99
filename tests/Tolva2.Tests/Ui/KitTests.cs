using Tolva2.Sdk;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class KitTests : InterfaceTest
{
    const string LongText = "Kostenlos ausprobieren";

    readonly UiKit _kit = new();

    [Fact]
    public void A_long_text_on_a_pill_continues_on_a_second_line_instead_of_shrinking()
    {
        const float maxLineWidth = 300;
        var pill = _kit.PillLabel(LongText, Palette.Ink, 100);
        Canvas.Add(pill);
        var lineHeight = pill.Label.TextSize.Y;

        pill.WrapText(maxLineWidth);

        Assert.Equal(2 * lineHeight, pill.Label.TextSize.Y, lineHeight * 0.3f);
        Assert.InRange(pill.Label.Width, 1, maxLineWidth);
    }

    [Fact]
    public void The_text_on_a_pill_is_dark_on_yellow_and_white_on_blue()
    {
        var pill = _kit.PillLabel("New", Palette.Amber);
        Assert.Equal(Palette.Ink, pill.Label.Style.Colour);

        pill.SetColour(Palette.PlayerBlue);

        Assert.Equal(Colour.White, pill.Label.Style.Colour);
    }

    [Fact]
    public void A_pill_with_two_lines_keeps_the_shape_of_its_corners_when_its_colour_changes()
    {
        var pill = Canvas.Add(_kit.PillLabel(LongText, Palette.Ink, 100));
        var background = pill.Object.GetInChildren<Image>()!;
        var picture = background.Picture;
        pill.Padding = new(50, 25, 50, 25);
        pill.WrapText(300);
        RunFrames(2);

        pill.SetColour(Palette.Ink);

        Assert.Same(picture, background.Picture);
    }

    [Theory]
    [InlineData("button")]
    [InlineData("button with a price")]
    [InlineData("text button")]
    [InlineData("headline")]
    [InlineData("tabs")]
    [InlineData("entry of a popup")]
    [InlineData("item")]
    public void Long_texts_do_not_stick_out_of_buttons_or_headlines_or_tabs_or_cards(
        string controlKind
    )
    {
        Element control = controlKind switch
        {
            "button" => _kit.Button(LongText, Palette.Amber),
            "button with a price" => _kit.Button(LongText, Palette.Amber)
                .With(_kit.CurrencyLabel(40, new(Currency.CO, 1200))),
            "text button" => _kit.TextButton(LongText),
            "headline" => _kit.Headline(LongText),
            "tabs" => _kit.Tabs([LongText, "Rare", "Epic"]),
            "entry of a popup" => _kit.LabelledRow(
                LongText,
                _kit.ToggleSwitch("Switch", true, _ => { })
            ),
            _ => _kit.ItemCard("Item", Icons.Coin, Palette.Amber, LongText),
        };
        Canvas.Add(control);
        UserInterface.UpdateLayout();

        foreach (var label in control.Object.GetAll<Label>())
        {
            var (area, middle) = (control.CanvasArea, label.CanvasCentre.X);
            var width = label.TextSize.X / label.Width * label.CanvasArea.Width;
            Assert.InRange(middle - width / 2, area.X - 1, area.Right);
            Assert.InRange(middle + width / 2, area.X, area.Right + 1);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Rows_are_mirrored_in_a_right_to_left_language(bool isStackPanel)
    {
        var (picture, price) = (_kit.Icon(Icons.Coin, 100), _kit.Icon(Icons.Gift, 60));
        var bar = _kit.ProgressBar("Progress", Palette.Amber, 200).FollowTextDirection();
        bar.SetFillFraction(0.2f);
        Element[] parts = [picture, bar, price];
        var row = isStackPanel
            ? _kit.Row(parts)
            : _kit.Layers(picture.At(new(0, 0.5f), 20), bar, price.On(new(1, 0.5f), -50));
        row.SetSize(new(450, 100));
        Canvas.Add(row.FollowTextDirection());
        parts[1] = bar.Fill;
        var places = GetOffsetsFromCentre();

        try
        {
            LocalizationManager.SetLanguage(SupportedLanguage.Arabic);
            Assert.Equal(places.Select(place => -place), GetOffsetsFromCentre());
        }
        finally
        {
            LocalizationManager.SetLanguage(SupportedLanguage.English);
        }
        Assert.Equal(places, GetOffsetsFromCentre());

        int[] GetOffsetsFromCentre()
        {
            UserInterface.UpdateLayout();
            return [.. parts.Select(part => Maths.Round(part.CanvasCentre.X - row.CanvasCentre.X))];
        }
    }

    [Theory]
    [InlineData(1080, false)]
    [InlineData(2160, true)]
    [InlineData(3413, true)]
    [InlineData(6800, true)]
    public void A_picture_and_its_text_are_side_by_side_only_in_a_wide_window(
        float width,
        bool isSideBySide
    )
    {
        var picture = new Image("Picture");
        picture.SetSize(new(900, 700));
        var words = _kit.Headline("Play", 1000).At(ElementLayout.Top);
        var sides = _kit.SplitView(picture, 100, words);
        Canvas.Add(sides);
        RunFrames();

        sides.SetSize(new(width, Camera.CanvasSize.Y));

        var (left, right) = (picture.CanvasArea, words.CanvasArea);
        Assert.Equal(isSideBySide, sides.IsSideBySide);
        Assert.Equal(isSideBySide, left.Right < right.X + 1);
        var window = sides.CanvasArea;
        Assert.True(left.X >= window.X && right.Right <= window.Right + 1);

        sides.SetSize(Camera.CanvasSize);
        Assert.Equal(Camera.CanvasSize / 2 + new Vector2(0, 100), picture.CanvasCentre);
        Assert.Equal(900, picture.Width);
    }

    [Fact]
    public void In_a_wide_window_a_narrow_picture_is_closer_to_its_text_than_to_the_edge_of_the_window()
    {
        var picture = new Image("Picture");
        picture.SetSize(new(500, 900));
        var words = _kit.Headline("Play", 1000);
        var sides = _kit.SplitView(picture, 0, words);
        Canvas.Add(sides);

        sides.SetSize(new(3413, Camera.CanvasSize.Y));

        var distanceToText = words.CanvasArea.X - picture.CanvasArea.Right;
        Assert.InRange(distanceToText, 0, picture.CanvasArea.X - sides.CanvasArea.X);
    }

    [Fact]
    public void A_double_click_on_No_thanks_counts_once_and_a_click_as_soon_as_it_appears_is_ignored()
    {
        var answers = 0;
        var noThanks = _kit.NoThanks(() => answers++);
        Canvas.Add(noThanks);
        UserInterface.UpdateLayout();

        TapOrDrag(noThanks.CanvasCentre);
        Assert.Equal(0, answers);

        RunFrames(60);
        TapOrDrag(noThanks.CanvasCentre);
        TapOrDrag(noThanks.CanvasCentre);
        Assert.Equal(1, answers);

        noThanks.EnableButtons();
        RunFrames(2);
        TapOrDrag(noThanks.CanvasCentre);
        Assert.Equal(2, answers);
    }

    [Fact]
    public void Texts_say_press_instead_of_tap_while_the_player_uses_the_keyboard()
    {
        var label = _kit.Text("TapToOpen", TextStyles.Strong);
        Canvas.Add(label);
        Type(Key.Left);
        Assert.Equal("PressToOpen", label.TranslationKey);

        label.TranslationKey = "TapToContinue";
        RunFrames();
        Assert.Equal("PressToContinue", label.TranslationKey);

        TapOrDrag(Vector2.Zero);
        Assert.Equal("TapToContinue", label.TranslationKey);
    }

    [Theory]
    [InlineData(false, 0.75f)]
    [InlineData(true, 0.25f)]
    public void A_screen_with_a_countdown_continues_once_by_itself_when_the_countdown_ends(
        bool fillsUp,
        float fractionAfterQuarter
    )
    {
        var ends = 0;
        var (ring, slider) = (
            _kit.ProgressRing(100, Palette.Amber),
            _kit.Slider("Time", 0.5f, _ => { })
        );
        Canvas.Add(ring);
        var time = ring.Object.Add(
            new AutoNavigateView
            {
                FillImage = ring.Fill,
                Slider = slider,
                FillsUp = fillsUp,
            }
        );
        time.Initialize(4, () => ends++);
        time.Play();

        RunFrames(60);
        Assert.Equal(fractionAfterQuarter, ring.FillFraction, 0.001f);
        Assert.Equal(fractionAfterQuarter, slider.Value, 0.001f);
        time.Stop();
        RunFrames(240);
        Assert.Equal(0, ends);

        ring.Object.IsActive = false;
        ring.Object.IsActive = true;
        RunFrames(241);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_progress_bar_begins_with_a_full_circle_and_grows_with_each_percent()
    {
        var bar = _kit.ProgressBar("Land", Palette.PlayerBlue, width: 868, height: 66);
        var widths = new float[100];
        for (var i = 0; i < widths.Length; i++)
        {
            bar.SetFillFraction((i + 1) / 100f);
            widths[i] = bar.Fill.Width;
        }

        Assert.True(widths[0] >= bar.Fill.Height);
        Assert.All(widths.Zip(widths.Skip(1)), pair => Assert.True(pair.Second > pair.First + 5));
    }

    [Theory]
    [InlineData(0.2f)] // dark text on the white track
    [InlineData(0.9f)] // white text on the blue fill
    public void A_progress_bar_that_does_not_change_causes_no_new_layout(float fraction)
    {
        var bar = _kit.ProgressBar("Cards", Palette.PlayerBlue, width: 270, height: 54);
        Canvas.Add(bar);
        bar.Label.Text = "4 / 9";
        bar.SetFillFraction(fraction);

        UserInterface.UpdateLayout();

        Assert.False(UserInterface.NeedsLayout);
    }

    [Fact]
    public void Texts_are_translated_when_the_language_changes_even_if_they_are_hidden()
    {
        var button = _kit.Button("Play", Palette.Amber);
        Canvas.Add(button);
        var closed = _kit.Column();
        Canvas.Add(closed);
        closed.Object.IsActive = false;
        var unseen = closed.Add(new Label("Unseen"));
        unseen.TranslationKey = "Play";
        Localization.Find = term => term == "Play" ? "Spielen" : null;

        Localization.RaiseChanged();
        closed.Object.IsActive = true;

        Assert.Equal("Spielen", button.Object.GetInChildren<Label>()!.Text);
        Assert.Equal("Spielen", unseen.Text);
        Assert.Same(button, UserInterface.Find("Play")!.Object.GetInParents<RaisedButton>());
        Localization.Find = _ => null;
    }

    [Fact]
    public void Every_coin_that_flies_to_the_coin_counter_raises_an_event_when_it_arrives()
    {
        var counter = _kit.Counter("Coins", Icons.Coin);
        Canvas.Add(counter);
        counter.AnchorToParent(Vector2.One);
        var coins = new SceneObject("Coins", Canvas.Object).Add(
            new ParticleEmitter
            {
                ParticleSettings = new(Icons.Coin) { Speed = 300, LifetimeSeconds = (0.2f, 0.5f) },
                ParticlesPerBurst = 5,
                Target = counter.Icon.Object,
            }
        );
        var arrivals = new List<ParticleArrival>();
        coins.ParticleArrived += arrivals.Add;

        RunFrames(60);

        Assert.Equal([1, 2, 3, 4, 5], arrivals.Select(arrival => arrival.Number));
        Assert.True(arrivals[0].IsFirst && !arrivals[3].IsLast && arrivals[4].IsLast);
    }
}
