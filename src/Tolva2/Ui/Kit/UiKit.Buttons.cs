using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>The part of the kit with buttons, switches, sliders and text fields.</summary>
public sealed partial class UiKit
{
    const float ButtonHeight = 142;
    const float LabelSizeFraction = 0.4f;

    /// <summary>Font size on an amber button, the main one of its screen, as a fraction of the button's height.</summary>
    const float LoudLabelSizeFraction = 0.48f;

    static readonly Colour FieldColour = "#D5E0FA";
    static readonly Colour QuietButtonColour = "#CBD8F6";
    static readonly Vector2 MainButtonSize = new(520, 168);
    static readonly Vector2 QuietButtonSize = new(320, 84);

    static readonly TextStyle QuietButtonStyle = TextStyles.Strong with
    {
        Size = 38,
        Colour = "#4A5A8C",
        Wraps = false,
    };

    /// <summary>Makes a button with a text. Use <see cref="Palette.Amber"/> for the main button of a screen.</summary>
    public RaisedButton Button(
        string translationKey,
        Colour colour,
        Action? click = null,
        float width = 340,
        float height = ButtonHeight
    )
    {
        var button = new RaisedButton(translationKey, new(width, height), colour, click);
        var fontFraction = colour == Palette.Amber ? LoudLabelSizeFraction : LabelSizeFraction;
        var style = TextStyles.On(colour, height * fontFraction) with { InCapitals = true };
        return button.With(Text(translationKey, style));
    }

    /// <summary>Makes the main button of a popup.</summary>
    public RaisedButton MainButton(string translationKey, Action click) =>
        Button(translationKey, Palette.Amber, click, MainButtonSize.X, MainButtonSize.Y);

    /// <summary>Makes a square button with an icon.</summary>
    public RaisedButton IconButton(
        string name,
        Picture picture,
        Colour colour,
        Action? click = null,
        float size = 96
    ) => new RaisedButton(name, new(size), colour, click).With(Icon(picture, size * 0.72f));

    /// <summary>Makes the button that opens the settings, for players who use only the mouse.</summary>
    public RaisedButton SettingsButton(float size = 84) =>
        IconButton("Settings", Icons.Gear, Palette.Quiet, EventBus.FireSettingsClick, size);

    /// <summary>Makes a button that shows only a price, and is pale while the player cannot pay it.</summary>
    public RaisedButton PriceButton(
        string name,
        CurrencyAmount price,
        Action? click = null,
        float width = 340
    )
    {
        var amount = CurrencyLabel(ButtonHeight * LabelSizeFraction);
        var button = new RaisedButton(name, new(width, ButtonHeight), Palette.Green, click).With(
            amount
        );
        amount.ShowPrice(price);
        return button;
    }

    /// <summary>Makes a button without a background, for less important choices.</summary>
    public Button TextButton(
        string translationKey,
        Action? click = null,
        Colour? colour = null,
        float width = 420
    ) => FillTextButton(new Button(translationKey), translationKey, click, colour, width);

    /// <summary>Makes the button that declines an offer. It appears a moment later than the offer.</summary>
    /// <param name="colour">Colour of the text on a dark background, or null for the last line of a white card.</param>
    public NoThanksView NoThanks(Action click, Colour? colour = null) =>
        colour is null
            ? FillQuietButton(new NoThanksView(), "NoThanks", click)
            : FillTextButton(new NoThanksView(), "NoThanks", click, colour, 420);

    /// <summary>Makes a small pale button for white cards, for choices that should not attract attention.</summary>
    public Button QuietButton(string translationKey, Action click) =>
        FillQuietButton(new Button(translationKey), translationKey, click);

    T FillQuietButton<T>(T button, string translationKey, Action click)
        where T : Button
    {
        button.SetSize(QuietButtonSize);
        button.AddBackground(ControlPictures.Panel(QuietButtonColour, QuietButtonSize.Y * 0.36f));
        button.Add(
            Text(translationKey, QuietButtonStyle, QuietButtonSize.X - 40, QuietButtonSize.Y)
                .On(ElementLayout.Middle, y: ControlPictures.PanelDepth / 2)
        );
        button.Click += click;
        button.Object.Add(new UIButtonView());
        return button;
    }

    T FillTextButton<T>(T button, string translationKey, Action? click, Colour? colour, float width)
        where T : Button
    {
        button.SetSize(new(width, 90));
        var style = colour is { } own
            ? TextStyles.BodyText with
            {
                Size = 44,
                Colour = own,
            }
            : TextStyles.Subtitle(44);
        button.Add(Text(translationKey, style, width, 90));
        button.Click += click;
        button.Object.Add(new UIButtonView());
        return button;
    }

    /// <summary>Makes a flat button that shows a value, for example the language in the settings.</summary>
    public Button ValueButton(string name, string value, Action click)
    {
        const float width = 316;
        var button = new Button(name);
        button.SetSize(new(width, 84));
        button.AddBackground(ControlPictures.Pill(FieldColour, 84));
        button.Add(PlainText(value, TextStyles.Strong, width - 60));
        button.Click += click;
        button.Object.Add(new UIButtonView());
        return button;
    }

    /// <summary>Makes a text field. <paramref name="submitted"/> gets the text when the player stops editing.</summary>
    public TextField TextField(
        string name,
        string text,
        Action<string> submitted,
        float width = 456
    )
    {
        var label = PlainText("", TextStyles.Strong with { Wraps = false }, width - 60);
        var field = new TextField(label, name);
        field.SetSize(new(width, 84));
        field.AddBackground(ControlPictures.Pill(FieldColour, 84));
        field.Add(label);
        field.SetText(text);
        field.EditingBegun += static () => Feedback.Play(HapticGroups.UiDefaultClick);
        field.InputRejected += () =>
        {
            Feedback.Play("Tap_Locked");
            Tweens.Kill(field, complete: true);
            field.PunchPosition(new(14, 0, 0), 0.3f).On(TimeSource.Unscaled);
        };
        field.Submitted += submitted;
        return field;
    }

    public ToggleSwitch ToggleSwitch(string name, bool isOn, Action<bool> changed)
    {
        var toggle = new ToggleSwitch(this, name, isOn);
        toggle.Changed += changed;
        return toggle;
    }

    public Slider Slider(string name, float value, Action<float> changed, float width = 500)
    {
        var track = ProgressBar("Track", Palette.PlayerBlue, width, 42);
        var slider = new Slider(name);
        slider.SetSize(new(width, 64));
        slider.Add(track);
        slider.Add(slider.Knob = Icon(ControlPictures.Knob(60, Palette.PlayerBlue), 60));
        slider.ValueSet += track.SetFillFraction;
        slider.Value = value;
        slider.Changed += changed;
        return slider;
    }
}
