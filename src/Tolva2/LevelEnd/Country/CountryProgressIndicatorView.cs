using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>
/// The percentage of a country that is filled, in a bubble below the coast. The tail of the bubble follows the right end of the
/// filled part. If the coast there is farther up than the bubble can be, a stem connects them.
/// </summary>
public sealed class CountryProgressIndicatorView : CountryOverlay
{
    const float Seconds = 0.2f;
    const float MinShownShare = 0.01f;
    const float BubbleHeight = 84;
    const float BubblePadding = 30;
    const float TailHeight = 18;
    const float StemWidth = 14;
    const float DistanceToCoast = CountryOutline.GroundThickness + 6;

    /// <summary>Smallest distance of the tail from both ends of the bubble, which are round.</summary>
    const float MinTailDistanceToEnd = 40;

    const float GlidePerSecond = 6.3f;

    static readonly TextStyle Style = TextStyles.Numbers with { Size = 58 };

    readonly PillLabel _bubble;
    readonly Image _tail;
    readonly Image _stem;
    bool _isVisible;
    float _scale = 1;
    float _targetY;

    /// <summary>Height of the coast at which the tail points.</summary>
    float _tailCoastY;

    public CountryProgressIndicatorView(UiKit kit)
        : base("Progress")
    {
        Add(_bubble = kit.PillLabel("", Palette.Ink, BubbleHeight));
        _bubble.Padding = new(BubblePadding, 0, BubblePadding, 0);
        _bubble.Label.Style = Style;
        _tail = kit.Icon(TailPicture, TailHeight * 2);
        _tail.IgnoresLayout = true;
        _stem = new Image("Stem")
        {
            Picture = ControlPictures.RoundedBox(Palette.Ink, StemWidth / 2),
            IgnoresLayout = true,
        };
        _bubble.Add(_stem.On(Top));
        _bubble.Add(_tail.On(Top));
        _bubble.Object.LocalScale = Vector3.Zero;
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

    /// <summary>Half the width of the bubble, in canvas units.</summary>
    public float HalfWidth => (_bubble.Label.TextSize.X / 2 + BubblePadding) * _scale;

    /// <summary>How far the bubble can be beside the point of the coast at which its tail points.</summary>
    public float MaxOffsetX => HalfWidth - MinTailDistanceToEnd * _scale;

    /// <summary>Height of the bubble's lower edge, in canvas units.</summary>
    public float BottomY => AnchoredPosition.Y - BubbleHeight / 2 * _scale;

    /// <summary>Whether a text below the country would touch the bubble if it were at the same height.</summary>
    /// <param name="x">Middle of the text.</param>
    public bool IsShownNear(float x, float halfWidth) =>
        _isVisible && Math.Abs(AnchoredPosition.X - x) < halfWidth + HalfWidth;

    public override void ApplyScale(float scale)
    {
        _scale = Math.Min(scale, MaxTextScale);
        Object.LocalScale = new(_scale);
    }

    public void SetProgress(float share)
    {
        _bubble.Label.Text = $"{Maths.Round(share * 100)}%";
        SetVisible(share >= MinShownShare && IsEnabled);
    }

    /// <summary>Shows the percentage, and moves it below the coast.</summary>
    /// <param name="x">Position of the middle of the bubble.</param>
    /// <param name="coastY">Height of the lowest coast above the bubble.</param>
    /// <param name="tailEnd">Point of the coast below the right end of the filled part.</param>
    public void SetProgress(float share, float x, float coastY, Vector2 tailEnd, bool instantly)
    {
        SetProgress(share);
        _tail.AnchoredPosition = new((tailEnd.X - x) / _scale, 0);
        _tailCoastY = tailEnd.Y;
        _targetY = coastY - DistanceToCoast - (TailHeight + BubbleHeight / 2) * _scale;
        AnchoredPosition = new(x, instantly ? _targetY : AnchoredPosition.Y);
        StretchStem();
    }

    protected override void OnUpdate()
    {
        var glide = 1 - MathF.Exp(-GlidePerSecond * Clock.UnscaledDelta);
        AnchoredPosition = AnchoredPosition with
        {
            Y = Maths.Lerp(AnchoredPosition.Y, _targetY, glide),
        };
        StretchStem();
    }

    /// <summary>Lets the stem reach the coast, or hides it if the tail alone nearly does.</summary>
    void StretchStem()
    {
        var coastY = (_tailCoastY - DistanceToCoast - AnchoredPosition.Y) / _scale;
        var length = coastY - BubbleHeight / 2;
        _stem.Alpha = length < 3 * TailHeight ? 0 : 1;
        _stem.SetSize(new(StemWidth, Math.Max(0, length)));
        _stem.AnchoredPosition = new(_tail.AnchoredPosition.X, length / 2);
    }

    void SetVisible(bool isVisible)
    {
        if (_isVisible == isVisible)
            return;
        _isVisible = isVisible;
        Tweens.Kill(_bubble);
        if (Object.IsActiveInHierarchy)
            _bubble.GrowTo(isVisible ? 1 : 0, Seconds, isVisible ? Ease.OutBack : Ease.InBack);
        else
            _bubble.Object.LocalScale = new(isVisible ? 1 : 0);
    }

    /// <summary>A triangle. Its lower edge overlaps the bubble, which has the same colour.</summary>
    static Picture TailPicture =>
        Picture.GetOrMake("Tail of the percentage", 40, 40, drawing =>
            drawing.Fill(Shape.Polygon(new(20, 0), new(40, 24), new(0, 24)), Palette.Ink)
        );
}
