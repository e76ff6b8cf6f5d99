namespace Tolva2.Ui;

/// <summary>A button that looks raised, and sinks while it is pressed. Its texts get a style that suits its colour.</summary>
public class RaisedButton : Button
{
    const float Spacing = 14;

    /// <summary>Free space to the left and right of the contents together, as a fraction of the button's height.</summary>
    const float MarginFraction = 0.35f;

    /// <summary>Size of the check mark on a button that is done, as a fraction of the button's height.</summary>
    const float CheckMarkFraction = 0.5f;

    /// <summary>Scale of the contents of a button that is done.</summary>
    const float DoneScale = 0.65f;

    /// <summary>How much larger a highlighted button is on each side.</summary>
    const float HighlightRim = 4;
    const float HighlightSeconds = 0.1f;
    internal const float HighlightPaleness = 0.16f;

    const float CalmPaleness = 0.62f;

    /// <summary>How much darker than the button's usual colour the texts are while the button is calm.</summary>
    const float CalmTextDarkness = 0.75f;

    /// <summary>Texts that are smaller, as a fraction of the button's height, are details and not the button's name.</summary>
    const float MinNameSizeFraction = 0.25f;

    /// <summary>Colour of all buttons with a price that the player cannot pay.</summary>
    static readonly Colour TooExpensiveColour = "#E1E7F5";

    /// <summary>Styles for texts on buttons. They are cached, because cards change their colour while a list scrolls.</summary>
    static readonly Memoizer<
        (
            Colour Colour,
            float Size,
            bool InCapitals,
            bool Wraps,
            bool IsName,
            bool IsFlat,
            Colour? PlainColour
        ),
        TextStyle
    > Styles = new(static key =>
    {
        var style = key.IsName
            ? TextStyles.OutlinedOn(key.Colour, key.Size)
            : TextStyles.On(key.Colour, key.Size);
        style = style with
        {
            InCapitals = key.InCapitals,
            Wraps = key.Wraps,
            BottomTint = Colour.White,
        };
        if (key.PlainColour is { } plain)
            return style.Muted() with { Colour = plain };
        return key.IsFlat ? style.Muted() : style;
    });

    /// <summary>Labels of the button that is being restyled. All buttons share this list to avoid memory allocations.</summary>
    static readonly List<Label> LabelBuffer = [];

    static readonly List<IPriceDisplay> PriceDisplayBuffer = [];

    Image? _checkMark;

    internal RaisedButton(string name, Vector2 size, Colour colour, Action? click)
        : base(name)
    {
        SetSize(size);
        Add(BackgroundImage = new Image("Body"));
        BackgroundImage.FillParent();
        Add(ContentPanel = new StackPanel("Face"));
        (ContentPanel.IsHorizontal, ContentPanel.Spacing) = (true, Spacing);
        Colour = colour;
        Click += click;
        HighlightChanged += AnimateHighlight;
        Object.Add(new UIButtonView { IsScaled = false });
    }

    protected Image BackgroundImage { get; }

    /// <summary>
    /// Whether the button names a finished state, such as "Chosen", instead of an action. It is locked then, and only a small text
    /// with a check mark is left of it, so that it does not look like a button.
    /// </summary>
    public bool IsDone
    {
        get;
        set
        {
            field = value;
            if (value && _checkMark is null)
                ContentPanel.Add(_checkMark = new Image("Done") { Picture = Icons.CheckMark });
            _checkMark?.SetSize(new(Height * CheckMarkFraction));
            _checkMark?.Object.IsActive = value;
            IsLocked = value;
            OnStateChanged();
        }
    }

    /// <summary>
    /// Whether the button is a pale plate with dark texts, because the player cannot pay its price. A click still works, and offers
    /// help to get what is missing.
    /// </summary>
    public bool IsTooExpensive
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnStateChanged();
        }
    }

    /// <summary>
    /// Whether the button is lighter and has a dark text, because it is one of many and should not attract attention.
    /// </summary>
    public bool IsCalm
    {
        get;
        set
        {
            field = value;
            OnStateChanged();
        }
    }

    /// <summary>Everything on the button, such as its text, icon and price.</summary>
    public StackPanel ContentPanel { get; }

    public Colour Colour
    {
        get;
        set
        {
            field = value;
            OnStateChanged();
        }
    } = Palette.PlayerBlue;

    /// <summary>The button's colour, which is slightly lighter while the button is highlighted.</summary>
    protected Colour CurrentColour =>
        IsHighlighted && !IsPressed ? BodyColour.Lighter(HighlightPaleness) : BodyColour;

    Colour BodyColour =>
        IsTooExpensive ? TooExpensiveColour
        : IsCalm ? Colour.Lighter(CalmPaleness)
        : Colour;

    /// <summary>Size from which a text has an outline, because it is the button's name and not a detail.</summary>
    protected virtual float MinNameSize => Height * MinNameSizeFraction;

    /// <summary>Colour of texts without an outline, or null if the texts have the style for the button's colour.</summary>
    Colour? PlainTextColour =>
        IsDone ? Colour.White
        : IsLocked || !(IsTooExpensive || IsCalm) ? default(Colour?)
        : IsTooExpensive ? Palette.Ink
        : Colour.Darker(CalmTextDarkness);

    public override bool IsCostlyToPress
    {
        get
        {
            Object.GetAll(PriceDisplayBuffer);
            var isCostly =
                base.IsCostlyToPress
                || PriceDisplayBuffer.Exists(static display => display.IsShowingPrice);
            PriceDisplayBuffer.Clear();
            return isCostly;
        }
        set => base.IsCostlyToPress = value;
    }

    /// <summary>Adds an element beside those that are already on the button, and returns the button.</summary>
    public RaisedButton With(Element content)
    {
        ContentPanel.Add(content);
        OnStateChanged();
        return this;
    }

    /// <summary>Lets a light run over the button once, so that it is noticed.</summary>
    public void Shine() => Shine(1);

    /// <summary>Lets a light run over the button once.</summary>
    /// <param name="strength">Opacity of the light, from 0 to 1. Large buttons need less.</param>
    public void Shine(float strength) => this.Shine(BackgroundPicture, strength);

    /// <summary>Shrinks the contents if they are too wide for the button.</summary>
    protected override void OnLayout()
    {
        var room = Width - Height * MarginFraction;
        ContentPanel.Object.LocalScale = new(
            Math.Min(IsDone ? DoneScale : 1, room / Math.Max(1, ContentPanel.Width))
        );
    }

    protected virtual Picture BackgroundPicture =>
        IsLocked ? ControlPictures.LockedButton(Height)
        : IsTooExpensive && !IsPressed ? ControlPictures.MatteButton(CurrentColour, Height)
        : ControlPictures.Button(CurrentColour, Height, IsPressed);

    void AnimateHighlight(bool isHighlighted)
    {
        var rim = isHighlighted ? new Vector2(2 * HighlightRim) / Size : Vector2.Zero;
        Tweens.Kill(BackgroundImage);
        BackgroundImage
            .ScaleTo((Vector2.One + rim).WithZ(1), HighlightSeconds)
            .On(TimeSource.Unscaled);
    }

    protected override void OnStateChanged()
    {
        BackgroundImage.Picture = BackgroundPicture;
        BackgroundImage.Alpha = IsDone ? 0 : 1;
        ContentPanel.AnchoredPosition = new(
            0,
            ControlPictures.GetButtonDepth(Height) / (IsPressed && !IsLocked ? -2 : 2)
        );
        RestyleLabels();
    }

    /// <summary>Gives all texts on the button the style for its colour and state, but leaves red prices unchanged.</summary>
    internal void RestyleLabels()
    {
        ContentPanel.Object.GetAll(LabelBuffer, includeInactive: true);
        foreach (var label in LabelBuffer)
            if (!CurrencyLabel.IsRed(label))
                label.Style = Styles[
                    (
                        Colour,
                        label.Style.Size,
                        label.Style.InCapitals,
                        label.Style.Wraps,
                        IsName: label.Style.Size >= MinNameSize,
                        IsFlat: IsLocked || IsPressed,
                        PlainTextColour
                    )
                ];
        LabelBuffer.Clear();
    }
}
