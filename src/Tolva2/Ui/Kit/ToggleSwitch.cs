namespace Tolva2.Ui;

/// <summary>A switch whose knob slides to the right for on, and to the left for off.</summary>
public sealed class ToggleSwitch : Toggle
{
    const float KnobOffsetX = 37;
    const float KnobOffsetY = 3;
    const float Seconds = 0.33f;

    public static readonly Colour OffColour = "#B3BFDB";

    internal Image BackgroundImage { get; set; } = null!;

    internal Image Knob { get; set; } = null!;

    /// <summary>Ignores clicks while the knob is moving, so that a double click does not switch twice.</summary>
    protected override bool IsClickable => base.IsClickable && !Tweens.IsTweening(Knob);

    /// <summary>Shows a state without an animation, and without raising <see cref="Toggle.Changed"/>.</summary>
    public void Show(bool isOn)
    {
        Set(isOn, silently: true);
        Tweens.Kill(Knob);
        Knob.AnchoredPosition = GetKnobPosition(isOn);
        BackgroundImage.Picture = BackgroundPicture;
    }

    protected override void OnStateChanged() => BackgroundImage?.Picture = BackgroundPicture;

    protected override void OnSwitched()
    {
        BackgroundImage.Picture = BackgroundPicture;
        Tweens.Kill(Knob);
        Tweens
            .To(
                () => Knob.AnchoredPosition,
                place => Knob.AnchoredPosition = place,
                GetKnobPosition(IsOn),
                Seconds
            )
            .WithTarget(Knob)
            .On(TimeSource.Unscaled);
    }

    static Vector2 GetKnobPosition(bool isOn) =>
        new(isOn ? KnobOffsetX : -KnobOffsetX, KnobOffsetY);

    Picture BackgroundPicture =>
        ControlPictures.Panel(
            (IsOn ? Palette.Green : OffColour).Lighter(
                IsHighlighted ? RaisedButton.HighlightPaleness : 0
            ),
            37
        );
}
