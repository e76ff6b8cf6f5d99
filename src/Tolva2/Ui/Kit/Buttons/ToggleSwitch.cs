namespace Tolva2.Ui;

/// <summary>A switch whose knob slides to the right for on, and to the left for off.</summary>
public sealed class ToggleSwitch : Toggle
{
    const float KnobOffsetX = 37;
    const float KnobOffsetY = 3;
    const float Seconds = 0.33f;

    public static readonly Colour OffColour = "#B3BFDB";

    readonly Image _background;
    readonly Image _knob;

    internal ToggleSwitch(UiKit kit, string name, bool isOn)
        : base(name)
    {
        SetSize(new(150, 82));
        Add(_background = new Image("Body"));
        _background.FillParent();
        Add(_knob = kit.Icon(ControlPictures.Knob(64), 64));
        Show(isOn);
        Object.Add(new UIButtonView { IsScaled = false });
    }

    /// <summary>Ignores clicks while the knob is moving, so that a double click does not switch twice.</summary>
    protected override bool IsClickable => base.IsClickable && !Tweens.IsTweening(_knob);

    /// <summary>Shows a state without an animation, and without raising <see cref="Toggle.Changed"/>.</summary>
    public void Show(bool isOn)
    {
        Set(isOn, silently: true);
        Tweens.Kill(_knob);
        _knob.AnchoredPosition = GetKnobPosition(isOn);
        _background.Picture = BackgroundPicture;
    }

    protected override void OnStateChanged() => _background.Picture = BackgroundPicture;

    protected override void OnSwitched()
    {
        _background.Picture = BackgroundPicture;
        Tweens.Kill(_knob);
        Tweens
            .To(
                () => _knob.AnchoredPosition,
                place => _knob.AnchoredPosition = place,
                GetKnobPosition(IsOn),
                Seconds
            )
            .WithTarget(_knob)
            .On(TimeSource.Unscaled);
    }

    static Vector2 GetKnobPosition(bool isOn) =>
        new(isOn ? KnobOffsetX : -KnobOffsetX, KnobOffsetY);

    Picture BackgroundPicture =>
        ControlPictures.Switch(
            (IsOn ? Palette.Green : OffColour).Lighter(
                IsHighlighted ? RaisedButton.HighlightPaleness : 0
            ),
            Height
        );
}
