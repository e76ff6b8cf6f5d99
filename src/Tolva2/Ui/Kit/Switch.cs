namespace Tolva2.Ui;

/// <summary>On or off.</summary>
public sealed class Switch : Toggle
{
    const float KnobWay = 37;
    const float KnobLift = 3;
    const float Seconds = 0.33f;

    public static readonly Colour OffColour = "#B3BFDB";

    internal Image Body { get; set; } = null!;

    internal Image Knob { get; set; } = null!;

    /// <summary>A double press does not switch twice.</summary>
    protected override bool IsClickable => base.IsClickable && !Tweens.IsTweening(Knob);

    /// <summary>Shows a state without telling anybody, and at once.</summary>
    public void Show(bool isOn)
    {
        Set(isOn, silently: true);
        Tweens.Kill(Knob);
        Knob.AnchoredPosition = PlaceOf(isOn);
        Body.Picture = Look;
    }

    protected override void OnStateChanged() => Body?.Picture = Look;

    protected override void OnSwitched()
    {
        Body.Picture = Look;
        Tweens.Kill(Knob);
        Tweens
            .To(
                () => Knob.AnchoredPosition,
                place => Knob.AnchoredPosition = place,
                PlaceOf(IsOn),
                Seconds
            )
            .WithTarget(Knob)
            .On(Pace.Unscaled);
    }

    static Vector2 PlaceOf(bool isOn) => new(isOn ? KnobWay : -KnobWay, KnobLift);

    Picture Look =>
        Surface.Panel(
            (IsOn ? Palette.Gain : OffColour).Lighter(IsHighlighted ? PressButton.LitPaleness : 0),
            37
        );
}
