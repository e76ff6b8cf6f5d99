namespace Tolva2.Ui;

/// <summary>A button that sinks onto its side while it is held.</summary>
public sealed class PressButton : Button
{
    Colour? _colour;

    public PressButton() => Face = null!;

    /// <summary>What stands on the button and sinks with it.</summary>
    public Element Face
    {
        get
        {
            if (field is not null)
                return field;
            field = New<Element>("Face");
            Add(field);
            field.Stretch();
            field.AnchoredPosition = new(0, Surface.ButtonSide / 2);
            return field;
        }
        private set;
    }

    public void SetLook(Colour colour) => _colour = colour;

    protected override void Draw(Painter painter)
    {
        if (_colour is { } colour)
            painter.Add(
                Surface.Button(IsLocked ? "#AEB9D6" : colour, Height, IsPressed),
                Inside,
                Colour.White
            );
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Pressed += Sink;
    }

    protected override void OnDisabled()
    {
        Pressed -= Sink;
        base.OnDisabled();
    }

    void Sink(bool isPressed) =>
        Face.AnchoredPosition = new(
            0,
            isPressed ? -Surface.ButtonSide / 2 : Surface.ButtonSide / 2
        );
}

/// <summary>Shows a number and bumps when it grows.</summary>
public sealed class Counter : Element
{
    public Image Icon { get; set; } = null!;

    public Label Label { get; set; } = null!;

    public void Show(long value) => Label.Text = Numbers.Short(value);

    public void Bump()
    {
        Tweens.Kill(Icon, complete: true);
        Icon.Punch(0.25f, seconds: 0.25f).On(Pace.Unscaled);
    }
}

/// <summary>A share as a filled bar with a text on it.</summary>
public sealed class Bar : Element
{
    public Image Fill { get; set; } = null!;

    public Label Label { get; set; } = null!;

    public float Share { get; private set; }

    public void SetShare(float share)
    {
        Share = Math.Clamp(share, 0, 1);
        Fill.Object.IsActive = Share > 0;
        Fill.SetSize(new(Math.Max(Height, Width * Share), Height));
    }

    public Tween FillTo(float share, float seconds) =>
        Tweens.To(() => Share, SetShare, share, seconds).WithTarget(this).On(Pace.Unscaled);
}

/// <summary>On or off.</summary>
public sealed class Switch : Button
{
    const float KnobWay = 37;

    public event Action<bool>? Changed;

    public Image Body { get; set; } = null!;

    public Image Knob { get; set; } = null!;

    public bool IsOn { get; private set; }

    public void Show(bool isOn)
    {
        IsOn = isOn;
        Body.Picture = Surface.Panel(isOn ? Palette.Gain : "#B3BFDB", 37);
        Knob.AnchoredPosition = new(isOn ? KnobWay : -KnobWay, 4);
    }

    protected override void OnCreated() => Click += Flip;

    void Flip()
    {
        Show(!IsOn);
        Safely.Raise(Changed, IsOn, nameof(Changed));
    }
}

/// <summary>The dark veil below a popup.</summary>
public sealed class Shade : Button
{
    const float Darkness = 0.6f;

    protected override void Draw(Painter painter) =>
        painter.Fill(Inside, Palette.Ink.WithAlpha(Darkness));
}
