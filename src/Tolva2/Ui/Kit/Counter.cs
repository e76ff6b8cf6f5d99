namespace Tolva2.Ui;

/// <summary>An icon and a number, for example a currency and how much of it the player has.</summary>
public sealed class Counter : Element
{
    const long MaxUnabbreviatedValue = 9999;
    const float PillHeight = 76;
    const float Depth = 5;

    const float PillHeightInMatch = 64;
    const float IconSizeInMatch = 52;
    const float NumberXInMatch = 74;
    const float PaddingInMatch = 26;
    const float DigitWidth = 24;

    readonly Image _background;

    internal Counter(UiKit kit, string name, Picture icon, float width)
        : base(name)
    {
        SetSize(new(width, PillHeight));
        _background = this.AddBackground(
            ControlPictures.Pill(Palette.Ink.WithAlpha(0.82f), PillHeight, Depth)
        );
        Add(Icon = kit.Icon(icon, 62));
        Icon.AnchorToParent(new(0, 0.5f), new(5, Depth / 2));
        var style = TextStyles.Numbers with { Align = TextAlign.Right };
        Add(Label = kit.PlainText("0", style, width - 104));
        Label.AnchorToParent(new(1, 0.5f), new(-26, Depth / 2));
    }

    public Image Icon { get; }

    public Label Label { get; }

    public long Value { get; private set; }

    /// <summary>Gives the counter an opaque background with a white rim, so that it is legible over land and names.</summary>
    public Counter OnHudPlate()
    {
        _background.Picture = ControlPictures.HudPlate(PillHeight / 2);
        // This plate has no side, for which the icon and the number would have to make room.
        Icon.AnchoredPosition = Icon.AnchoredPosition with { Y = 0 };
        Label.AnchoredPosition = Label.AnchoredPosition with { Y = 0 };
        return this;
    }

    /// <summary>Makes the counter a small one for the HUD of a match. Its number is right beside the icon.</summary>
    public Counter OnMatchPlate()
    {
        OnHudPlate();
        _background.Picture = ControlPictures.HudPlate(PillHeightInMatch / 2);
        Icon.SetSize(new(IconSizeInMatch));
        Label.Style = Label.Style with { Align = TextAlign.Left };
        Label.AnchorToParent(new(0, 0.5f), new(NumberXInMatch, 0));
        FitInMatch(0);
        return this;
    }

    /// <summary>Makes a counter on a match plate as wide as this number needs, but never narrower than for three digits.</summary>
    public void FitInMatch(long value)
    {
        var digits =
            value > MaxUnabbreviatedValue ? 5.5f // such as 12.35K
            : value > 999 ? 4
            : 3;
        var numberWidth = digits * DigitWidth;
        Label.Width = numberWidth;
        SetSize(new(NumberXInMatch + numberWidth + PaddingInMatch, PillHeightInMatch));
    }

    /// <summary>Shows a number in full up to 9999, and shortened above that, such as 12.5K.</summary>
    public void Show(long value)
    {
        Value = value;
        Span<char> text = stackalloc char[SuperNumber.MaxTextLength];
        if (value > MaxUnabbreviatedValue)
            Label.SetText(text[..SuperNumber.ConvertToSuperNumber(value).FormatTo(text, "0.##")]);
        else if (value.TryFormat(text, out var length, provider: Localization.NumberFormat))
            Label.SetText(text[..length]);
    }

    /// <summary>Counts up or down to a value.</summary>
    public Tween CountTo(long value, float seconds)
    {
        Tweens.Kill(this);
        var from = Value;
        return Tweens
            .FromTo(0, 1, seconds, fraction =>
                Show(from + (long)((value - from) * (double)fraction))
            )
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Makes icon and number jump, because something has just arrived at the counter.</summary>
    public void Pulse()
    {
        Pulse(Icon);
        Pulse(Label);

        static void Pulse(Element element)
        {
            Tweens.Kill(element, complete: true);
            element.PunchScale(0.3f, seconds: 0.25f).On(TimeSource.Unscaled);
        }
    }
}
