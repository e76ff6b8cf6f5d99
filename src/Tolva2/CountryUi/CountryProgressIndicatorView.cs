using Tolva2.Ui;

namespace Tolva2.CountryUi;

/// <summary>The percentage of a country that is filled. It stands at the lowest coast of the filled part.</summary>
public sealed class CountryProgressIndicatorView : CountryOverlay
{
    const float Seconds = 0.2f;
    const float MinShownShare = 0.01f;

    /// <summary>Distance between the coast and the middle of the text. The side of the land is there.</summary>
    const float DistanceToCoast = CountryOutline.GroundThickness + 38;

    const float GlidePerSecond = 6.3f;

    static readonly TextStyle Style = TextStyles.Headline with { Size = 76, OutlineWidth = 19 };

    readonly Label _label;
    bool _isVisible;
    float _textScale = 1;
    float _targetY;

    public CountryProgressIndicatorView(UiKit kit)
        : base("Progress")
    {
        Add(_label = kit.PlainText("", Style, 240));
        _label.Object.LocalScale = Vector3.Zero;
    }

    /// <summary>Whether the percentage may be shown. If false, it stays hidden at any progress.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            field = value;
            SetVisible(_isVisible && value);
        }
    } = true;

    /// <summary>Half the width of the text, in canvas units.</summary>
    public float HalfWidth => _label.TextSize.X / 2;

    public override void ApplyScale(float scale)
    {
        _textScale = Math.Min(scale, MaxTextScale);
        _label.Style = Style with { Size = Style.Size * _textScale };
    }

    /// <summary>Shows the percentage below a point of the coast. It ends there, because the land to the right is not filled.</summary>
    /// <param name="instantly">Whether the text jumps to its new height. If false, it glides there.</param>
    public void SetProgress(float share, Vector2 coast, bool instantly)
    {
        _label.Text = $"{Maths.Round(share * 100)}%";
        SetVisible(share >= MinShownShare && IsEnabled);
        _targetY = coast.Y - DistanceToCoast * _textScale;
        AnchoredPosition = new(coast.X - HalfWidth, instantly ? _targetY : AnchoredPosition.Y);
    }

    protected override void OnUpdate()
    {
        var glide = 1 - MathF.Exp(-GlidePerSecond * Clock.UnscaledDelta);
        AnchoredPosition = AnchoredPosition with
        {
            Y = Maths.Lerp(AnchoredPosition.Y, _targetY, glide),
        };
    }

    void SetVisible(bool isVisible)
    {
        if (_isVisible == isVisible)
            return;
        _isVisible = isVisible;
        Tweens.Kill(_label);
        if (Object.IsActiveInHierarchy)
            _label.GrowTo(isVisible ? 1 : 0, Seconds, isVisible ? Ease.OutBack : Ease.InBack);
        else
            _label.Object.LocalScale = new(isVisible ? 1 : 0);
    }
}
