using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The percentage that rides below the front of the fill.</summary>
public sealed class CountryProgressIndicatorView : CountryOverlay
{
    const float Seconds = 0.2f;
    const float MinShownShare = 0.01f;
    const float Distance = 52;

    /// <summary>Half as wide as two figures and their sign.</summary>
    const float DefaultHalfWidth = 80;

    const float GlidePerSecond = 6.3f;

    static readonly TextStyle Style = new()
    {
        Size = 76,
        OutlineColour = Palette.Ink,
        OutlineWidth = 19,
        OutlineExtrusion = 6,
    };

    Label _label = null!;
    bool _isVisible;
    float _textScale = 1;
    float _targetY;

    /// <summary>Switched off, it stays away whatever the progress is.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            field = value;
            SetVisible(_isVisible && value);
        }
    } = true;

    /// <summary>How far it is seen to the left and right of its middle.</summary>
    public float HalfWidth => DefaultHalfWidth * _textScale;

    public static CountryProgressIndicatorView Make(UiKit kit)
    {
        var view = New<CountryProgressIndicatorView>("Progress");
        view.Add(view._label = kit.PlainText("", Style, 240));
        view._label.Object.LocalScale = Vector3.Zero;
        return view;
    }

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

    /// <param name="edgePosition">The lower edge of the country below the front.</param>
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
