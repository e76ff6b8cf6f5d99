namespace Tolva2.Ui;

/// <summary>A solid button that sinks onto its side while it is held. What stands on it wears its lettering and sinks with it.</summary>
public class PressButton : Button
{
    const float Spacing = 14;

    /// <summary>Free at both ends together, in shares of the height.</summary>
    const float Margins = 0.35f;

    /// <summary>By so much the button grows on each side when the player is about to press it.</summary>
    const float LitRim = 4;
    const float LitSeconds = 0.1f;
    internal const float LitPaleness = 0.16f;

    /// <summary>Cards change their colour as they scroll, and shall leave no garbage.</summary>
    static readonly Memo<
        (Colour Colour, float Size, bool InCapitals, bool Wraps, bool IsFlat),
        TextStyle
    > Styles = new(static key =>
    {
        var style = Lettering.On(key.Colour, key.Size) with
        {
            InCapitals = key.InCapitals,
            Wraps = key.Wraps,
        };
        return key.IsFlat ? style.Flat() : style;
    });

    /// <summary>On the button that has just changed.</summary>
    static readonly List<Label> Labels = [];

    static readonly List<IPriceSign> Signs = [];

    protected Image Body { get; private set; } = null!;

    /// <summary>What stands on the button, in a row.</summary>
    public StackPanel Face { get; private set; } = null!;

    public Colour Colour
    {
        get;
        set
        {
            field = value;
            OnStateChanged();
        }
    } = Palette.You;

    /// <summary>A little lighter while the player is about to press it.</summary>
    protected Colour ShownColour =>
        IsHighlighted && !IsPressed ? Colour.Lighter(LitPaleness) : Colour;

    public override bool IsCostlyToPress
    {
        get
        {
            Object.GetAll(Signs);
            var isCostly = base.IsCostlyToPress || Signs.Exists(static sign => sign.IsPrice);
            Signs.Clear();
            return isCostly;
        }
        set => base.IsCostlyToPress = value;
    }

    internal static T Make<T>(string name, Vector2 size, Colour colour, Action? click)
        where T : PressButton, new()
    {
        var button = New<T>(name);
        button.SetSize(size);
        button.Add(button.Body = New<Image>("Body"));
        button.Body.FillParent();
        button.Add(button.Face = New<StackPanel>("Face"));
        (button.Face.IsHorizontal, button.Face.Spacing) = (true, Spacing);
        button.Colour = colour;
        button.Click += click;
        button.HighlightChanged += button.Grow;
        button.Object.Add(new UIButtonView { IsScaled = false });
        return button;
    }

    /// <summary>Puts something beside what stands on the button already.</summary>
    public PressButton With(Element content)
    {
        Face.Add(content);
        OnStateChanged();
        return this;
    }

    /// <summary>Lets a light run over the button once, so that it is noticed.</summary>
    public void Shine() => Shine(1);

    /// <param name="strength">Large things shine less.</param>
    public void Shine(float strength) => this.Shine(Look, strength);

    /// <summary>Long words and prices become smaller until they stand on the button.</summary>
    protected override void OnLayout()
    {
        var room = Width - Height * Margins;
        Face.Object.LocalScale = new(Math.Min(1, room / Math.Max(1, Face.Width)));
    }

    protected virtual Picture Look =>
        IsLocked ? Surface.LockedButton(Height) : Surface.Button(ShownColour, Height, IsPressed);

    void Grow(bool isLit)
    {
        var rim = isLit ? new Vector2(2 * LitRim) / Size : Vector2.Zero;
        Tweens.Kill(Body);
        Body.ScaleTo((Vector2.One + rim).WithZ(1), LitSeconds).On(Pace.Unscaled);
    }

    protected override void OnStateChanged()
    {
        if (Body is null || Face is null)
            return;
        Body.Picture = Look;
        Face.AnchoredPosition = new(0, Surface.ButtonSide / (IsPressed && !IsLocked ? -2 : 2));
        Dress();
    }

    /// <summary>Gives its lettering to all words on it.</summary>
    internal void Dress()
    {
        Face.Object.GetAll(Labels, inactive: true);
        foreach (var label in Labels)
            if (!Amount.IsTooDear(label))
                label.Style = Styles[
                    (
                        Colour,
                        label.Style.Size,
                        label.Style.InCapitals,
                        label.Style.Wraps,
                        IsFlat: IsLocked || IsPressed
                    )
                ];
        Labels.Clear();
    }
}
