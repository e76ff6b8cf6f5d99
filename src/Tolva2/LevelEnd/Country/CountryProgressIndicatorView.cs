using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The percentage of a country that is filled. It stays below the right end of the filled part.</summary>
public sealed class CountryProgressIndicatorView : CountryOverlay
{
    const float Seconds = 0.2f;
    const float MinShownShare = 0.01f;
    const float Distance = 52;

    /// <summary>Half the width of two digits and a percent sign, in canvas units.</summary>
    const float DefaultHalfWidth = 80;

    const float GlidePerSecond = 6.3f;

    static readonly TextStyle Style = new()
    {
        Size = 76,
        OutlineColour = Palette.Ink,
        OutlineWidth = 19,
        OutlineExtrusion = 6,
    };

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

    /// <summary>Half the width that the text needs, in canvas units.</summary>
    public float HalfWidth => DefaultHalfWidth * _textScale;

    public override void ApplyScale(float scale)
    {
        _textScale = Math.Min(scale, MaxTextScale);
        _label.Style = Style with { Size = Style.Size * _textScale };
    }

    public void SetProgress(float share)
    {
        _label.Text = $"{Maths.Round(share * 100)}%";
        SetVisible(share >= MinShownShare && IsEnabled);
    }

    /// <summary>Shows the percentage, and moves it below a point of the coast.</summary>
    /// <param name="edgePosition">Point on the lower edge of the country, at the right end of the filled part.</param>
    public void SetProgress(float share, Vector2 edgePosition, bool instantly)
    {
        SetProgress(share);
        _targetY = edgePosition.Y - Distance * _textScale;
        AnchoredPosition = new(edgePosition.X, instantly ? _targetY : AnchoredPosition.Y);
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
