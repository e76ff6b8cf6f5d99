namespace Tolva2.Ui;

/// <summary>A button that looks raised, and sinks while it is pressed. Its texts get a style that suits its colour.</summary>
public class RaisedButton : Button
{
    const float Spacing = 14;

    /// <summary>Free space to the left and right of the contents together, as a fraction of the button's height.</summary>
    const float MarginFraction = 0.35f;

    /// <summary>How much larger a highlighted button is on each side.</summary>
    const float HighlightRim = 4;
    const float HighlightSeconds = 0.1f;
    internal const float HighlightPaleness = 0.16f;

    /// <summary>Colour of all buttons with a price that the player cannot pay.</summary>
    static readonly Colour TooExpensiveColour = "#E1E7F5";
    static readonly Colour LockedColour = "#8492BC";
    static readonly Colour CantAffordColour = "#FF2727";

    /// <summary>Styles for texts on buttons. They are cached, because cards change their colour while a list scrolls.</summary>
    static readonly Memoizer<
        (Colour Colour, float Size, bool InCapitals, bool Wraps, bool IsFlat, bool IsRed),
        TextStyle
    > Styles = new(static key =>
    {
        var style =
            key.Colour == TooExpensiveColour
                ? TextStyles.PlainOn(key.Colour, key.Size)
                : TextStyles.OutlinedOn(key.Colour, key.Size);
        style = style with { InCapitals = key.InCapitals, Wraps = key.Wraps };
        if (key.IsRed)
            return style with { Colour = CantAffordColour };
        return key.IsFlat ? style.Muted() : style;
    });

    /// <summary>Labels of the button that is being restyled. All buttons share this list to avoid memory allocations.</summary>
    static readonly List<Label> LabelBuffer = [];

    static readonly List<IPriceDisplay> PriceDisplayBuffer = [];

    internal RaisedButton(string name, Vector2 size, Colour colour, Action? click)
        : base(name)
    {
        SetSize(size);
        Add(BackgroundImage = new Image("Body"));
        BackgroundImage.FillParent();
        Add(ContentPanel = new StackPanel("Face"));
        ContentPanel.IsHorizontal = true;
        ContentPanel.Spacing = Spacing;
        Colour = colour;
        Click += click;
        HighlightChanged += AnimateHighlight;
        Object.Add(new UIButtonView { IsScaled = false });
    }

    protected Image BackgroundImage { get; }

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
        IsLocked ? LockedColour
        : IsTooExpensive ? TooExpensiveColour
        : Colour;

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

    /// <summary>Lets a light run over the button once, behind its texts and icons.</summary>
    public void Shine() => BackgroundImage.Shine(BackgroundPicture);

    /// <summary>Shrinks the contents if they are too wide for the button.</summary>
    protected override void OnLayout()
    {
        var room = Width - Height * MarginFraction;
        ContentPanel.Object.LocalScale = new(Math.Min(1, room / Math.Max(1, ContentPanel.Width)));
    }

    protected virtual Picture BackgroundPicture =>
        ControlPictures.Button(CurrentColour, Height, IsPressed && !IsLocked);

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
        ContentPanel.AnchoredPosition = new(
            0,
            ControlPictures.GetButtonDepth(Height) / (IsPressed && !IsLocked ? -2 : 2)
        );
        RestyleLabels();
    }

    /// <summary>Gives all texts on the button the style for its colour and state.</summary>
    void RestyleLabels()
    {
        ContentPanel.Object.GetAll(LabelBuffer, includeInactive: true);
        foreach (var label in LabelBuffer)
            label.Style = Styles[
                (
                    BodyColour,
                    label.Style.Size,
                    label.Style.InCapitals,
                    label.Style.Wraps,
                    IsFlat: IsLocked || IsPressed,
                    IsRed: IsTooExpensive
                        && !IsLocked
                        && label.ParentElement is CurrencyLabel { TurnsRedIfTooExpensive: true }
                )
            ];
        LabelBuffer.Clear();
    }
}
