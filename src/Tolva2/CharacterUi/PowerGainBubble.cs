using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>White bubble that shows a <see cref="PowerGain"/>.</summary>
public sealed class PowerGainBubble : StackPanel
{
    const float FloatingHeight = 96;

    const float RiseDistance = 100;
    const float RiseSeconds = 2.2f;

    readonly float _maxWidth;
    readonly Image _icon;
    readonly Label _statName;
    readonly GainLabel _gain;

    /// <param name="maxWidth">Width to which a wider bubble is shrunk.</param>
    public PowerGainBubble(UiKit kit, float height, float maxWidth = float.PositiveInfinity)
        : base("Gain")
    {
        _maxWidth = maxWidth;
        (IsHorizontal, FollowsTextDirection, Spacing) = (true, true, height * 0.15f);
        ResizesToChildren = (true, false);
        Padding = new(height * 0.25f, 0, height * 0.25f, 0);
        SetSize(new(0, height));
        this.AddBackground(ControlPictures.RoundedBox(Colour.White, height / 2));
        Add(_icon = kit.Icon(Icons.UpgradeArrow, height * 0.82f));
        var style = TextStyles.Strong with { Size = height * 0.5f, Wraps = false };
        Add(_statName = kit.PlainText("", style));
        Add(_gain = new GainLabel(kit, height * 0.55f));
    }

    public void Show(PowerGain gain)
    {
        _icon.Object.IsActive = gain.Icon is not null;
        _icon.Picture = gain.Icon;
        _statName.Object.IsActive = gain.StatName != "";
        _statName.Text = gain.StatName;
        _gain.Show(gain.Before, gain.After);
    }

    /// <summary>Lets a bubble rise from the element and fade out.</summary>
    /// <param name="offsetY">How far above the middle of the element the bubble appears, so that the hero stays visible.</param>
    public static void FloatFrom(Element source, PowerGain gain, float offsetY)
    {
        var bubble = new PowerGainBubble(new UiKit(), FloatingHeight);
        bubble.Show(gain);
        (bubble.IgnoresLayout, bubble.Order) = (true, 1);
        source.ParentElement!.Add(bubble);
        bubble.Position = source.Position;
        bubble.AnchoredPosition += new Vector2(0, offsetY);
        bubble.PopIn();
        bubble.FloatAwayAndDestroy(new(0, RiseDistance), RiseSeconds);
    }

    protected override void OnLayout()
    {
        base.OnLayout();
        if (float.IsFinite(_maxWidth))
            Object.LocalScale = new(Width > _maxWidth ? _maxWidth / Width : 1);
    }
}
