namespace Tolva2.Ui;

/// <summary>Shows what an upgrade improves: the value now, an arrow, and the next value on green, such as "10s → 11s".</summary>
public sealed class GainLabel : StackPanel
{
    readonly float _maxWidth;
    readonly Label _now;
    readonly Label _arrow;
    readonly PillLabel _next;

    /// <param name="fontSize">Font size of both values.</param>
    /// <param name="maxWidth">Width to which longer texts are shrunk.</param>
    public GainLabel(UiKit kit, float fontSize, float maxWidth = float.PositiveInfinity)
        : base("Gain")
    {
        _maxWidth = maxWidth;
        IsHorizontal = true;
        FollowsTextDirection = true;
        Spacing = fontSize * 0.25f;
        var style = TextStyles.Strong with { Size = fontSize, Wraps = false };
        Add(_now = kit.Text("", style));
        Add(_arrow = kit.Text("", style with { Colour = Palette.Green.Darker(0.15f) }));
        Add(_next = kit.PillLabel("", Palette.Green, fontSize * 1.35f));
        _next.Label.Style = TextStyles.On(Palette.Green, fontSize);
        _next.Padding = new(fontSize * 0.4f, 0, fontSize * 0.4f, 0);
    }

    /// <summary>Shows the value now and the next one.</summary>
    /// <param name="next">The value after the next upgrade, or an empty text if there is no further upgrade.</param>
    public void Show(string now, string next)
    {
        _now.Text = now;
        _next.Label.Text = next;
        _arrow.Text = Fonts.IsRightToLeft ? "←" : "→";
        _arrow.Object.IsActive = _next.Object.IsActive = next != "";
    }

    /// <summary>Enlarges the value now for a moment, because an upgrade has just improved it.</summary>
    public void PulseValue()
    {
        _now.Object.LocalScale = new(1.5f);
        _now.GrowTo(1, seconds: 0.3f, Ease.OutCubic);
    }

    protected override void OnLayout()
    {
        base.OnLayout();
        Object.LocalScale = new(Math.Min(1, _maxWidth / Math.Max(1, Width)));
    }
}
