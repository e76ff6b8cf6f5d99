namespace Tolva2.Ui;

/// <summary>An icon and a number, for example a currency and how much of it the player has.</summary>
public sealed class Counter : Element
{
    const long MaxUnabbreviatedValue = 9999;
    const float PillHeight = 76;

    internal Counter(UiKit kit, string name, Picture icon, float width)
        : base(name)
    {
        SetSize(new(width, PillHeight));
        this.AddBackground(ControlPictures.HudPlate(PillHeight / 2));
        Add(Icon = kit.Icon(icon, 62));
        Icon.AnchorToParent(new(0, 0.5f), new(7, 0));
        var style = TextStyles.Numbers with { Align = TextAlign.Right };
        Add(Label = kit.PlainText("0", style, width - 104));
        Label.AnchorToParent(new(1, 0.5f), new(-26, 0));
    }

    public Image Icon { get; }

    public Label Label { get; }

    public long Value { get; private set; }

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
