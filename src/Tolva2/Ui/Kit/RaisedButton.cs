namespace Tolva2.Ui;

/// <summary>A solid button that sinks onto its side while it is held. What stands on it wears its lettering and sinks with it.</summary>
public class RaisedButton : Button
{
    const float Spacing = 14;

    /// <summary>Free at both ends together, in shares of the height.</summary>
    const float MarginFraction = 0.35f;

    /// <summary>By so much the button grows on each side when the player is about to press it.</summary>
    const float HighlightRim = 4;
    const float HighlightSeconds = 0.1f;
    internal const float HighlightPaleness = 0.16f;

    /// <summary>Cards change their colour as they scroll, and shall leave no garbage.</summary>
    static readonly Memoizer<
        (Colour Colour, float Size, bool InCapitals, bool Wraps, bool IsFlat),
        TextStyle
    > Styles = new(static key =>
    {
        var style = TextStyles.On(key.Colour, key.Size) with
        {
            InCapitals = key.InCapitals,
            Wraps = key.Wraps,
        };
        return key.IsFlat ? style.Muted() : style;
    });

    /// <summary>On the button that has just changed.</summary>
    static readonly List<Label> LabelBuffer = [];

    static readonly List<IPriceDisplay> PriceDisplayBuffer = [];

    protected Image BackgroundImage { get; private set; } = null!;

    /// <summary>What stands on the button, in a row.</summary>
    public StackPanel ContentPanel { get; private set; } = null!;

    public Colour Colour
    {
        get;
        set
        {
            field = value;
            OnStateChanged();
        }
    } = Palette.PlayerBlue;

    /// <summary>A little lighter while the player is about to press it.</summary>
    protected Colour CurrentColour =>
        IsHighlighted && !IsPressed ? Colour.Lighter(HighlightPaleness) : Colour;

    public override bool IsCostlyToPress
    {
        get
        {
            Object.GetAll(PriceDisplayBuffer);
            var isCostly =
                base.IsCostlyToPress
                || PriceDisplayBuffer.Exists(static sign => sign.IsShowingPrice);
            PriceDisplayBuffer.Clear();
            return isCostly;
        }
        set => base.IsCostlyToPress = value;
    }

    internal static T Make<T>(string name, Vector2 size, Colour colour, Action? click)
        where T : RaisedButton, new()
    {
        var button = New<T>(name);
        button.SetSize(size);
        button.Add(button.BackgroundImage = New<Image>("Body"));
        button.BackgroundImage.FillParent();
        button.Add(button.ContentPanel = New<StackPanel>("Face"));
        (button.ContentPanel.IsHorizontal, button.ContentPanel.Spacing) = (true, Spacing);
        button.Colour = colour;
        button.Click += click;
        button.HighlightChanged += button.AnimateHighlight;
        button.Object.Add(new UIButtonView { IsScaled = false });
        return button;
    }

    /// <summary>Puts something beside what stands on the button already.</summary>
    public RaisedButton With(Element content)
    {
        ContentPanel.Add(content);
        OnStateChanged();
        return this;
    }

    /// <summary>Lets a light run over the button once, so that it is noticed.</summary>
    public void Shine() => Shine(1);

    /// <param name="strength">Large things shine less.</param>
    public void Shine(float strength) => this.Shine(BackgroundPicture, strength);

    /// <summary>Long words and prices become smaller until they stand on the button.</summary>
    protected override void OnLayout()
    {
        var room = Width - Height * MarginFraction;
        ContentPanel.Object.LocalScale = new(Math.Min(1, room / Math.Max(1, ContentPanel.Width)));
    }

    protected virtual Picture BackgroundPicture =>
        IsLocked
            ? ControlPictures.LockedButton(Height)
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
        if (BackgroundImage is null || ContentPanel is null)
            return;
        BackgroundImage.Picture = BackgroundPicture;
        ContentPanel.AnchoredPosition = new(
            0,
            ControlPictures.ButtonDepth / (IsPressed && !IsLocked ? -2 : 2)
        );
        RestyleLabels();
    }

    /// <summary>Gives its lettering to all words on it.</summary>
    internal void RestyleLabels()
    {
        ContentPanel.Object.GetAll(LabelBuffer, includeInactive: true);
        foreach (var label in LabelBuffer)
            if (!CurrencyLabel.ShowsUnaffordablePrice(label))
                label.Style = Styles[
                    (
                        Colour,
                        label.Style.Size,
                        label.Style.InCapitals,
                        label.Style.Wraps,
                        IsFlat: IsLocked || IsPressed
                    )
                ];
        LabelBuffer.Clear();
    }
}
