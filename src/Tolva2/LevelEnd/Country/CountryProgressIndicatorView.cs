using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>
/// The percentage of a country that is filled, in a bubble below the coast. The tail of the bubble follows the right end of the
/// filled part.
/// </summary>
public sealed class CountryProgressIndicatorView : CountryOverlay
{
    const float Seconds = 0.2f;
    const float MinShownShare = 0.01f;
    const float BubbleHeight = 84;
    const float BubblePadding = 30;
    const float TailHeight = 18;
    const float DistanceToCoast = CountryOutline.GroundThickness + 6;

    /// <summary>Smallest distance of the tail from both ends of the bubble, which are round.</summary>
    const float MinTailDistanceToEnd = 40;

    const float GlidePerSecond = 6.3f;

    static readonly TextStyle Style = TextStyles.Numbers with { Size = 58 };

    readonly PillLabel _bubble;
    readonly Image _tail;
    bool _isVisible;
    float _scale = 1;
    Vector2 _target;

    /// <summary>Position of the right end of the filled part, to which the tail points.</summary>
    float _paintEnd;

    public CountryProgressIndicatorView(UiKit kit)
        : base("Progress")
    {
        Add(_bubble = kit.PillLabel("", Palette.Ink, BubbleHeight));
        _bubble.Padding = new(BubblePadding, 0, BubblePadding, 0);
        _bubble.Label.Style = Style;
        _tail = kit.Icon(TailPicture, TailHeight * 2);
        _tail.IgnoresLayout = true;
        _bubble.Add(_tail.On(Top));
        _bubble.Object.LocalScale = Vector3.Zero;
    }

    /// <summary>
    /// Whether the percentage may be shown. If false, it stays hidden at any progress. It disappears at once, because the name of the
    /// country can take its place.
    /// </summary>
    public bool IsEnabled
    {
        get;
        set
        {
            field = value;
            if (value)
                return;
            _isVisible = false;
            Tweens.Kill(_bubble);
            _bubble.Object.LocalScale = Vector3.Zero;
        }
    } = true;

    /// <summary>Half the width of the bubble, in canvas units.</summary>
    public float HalfWidth => (_bubble.Label.TextSize.X / 2 + BubblePadding) * _scale;

    /// <summary>How far the bubble can be beside the point of the coast at which its tail points.</summary>
    public float MaxOffsetX => Math.Max(0, HalfWidth - MinTailDistanceToEnd * _scale);

    /// <summary>Height of the bubble's lower edge, in canvas units. While the bubble glides down, it is the height at the end.</summary>
    public float BottomY => Math.Min(AnchoredPosition.Y, _target.Y) - BubbleHeight / 2 * _scale;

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

    /// <summary>
    /// Moves the bubble below the coast. It follows the filled part at once, but glides up, down and aside to avoid land.
    /// </summary>
    /// <param name="coast">Middle of the bubble, and height of the lowest coast above it.</param>
    /// <param name="paintEnd">Position of the right end of the filled part.</param>
    public void MoveBelow(Vector2 coast, float paintEnd, bool instantly)
    {
        AnchoredPosition += new Vector2(paintEnd - _paintEnd, 0);
        _paintEnd = paintEnd;
        _target = coast - new Vector2(0, GetDistanceToCoast());
        MoveToTarget(instantly ? 1 : 0);
    }

    /// <summary>Returns how far the middle of the bubble is below the coast, in canvas units.</summary>
    float GetDistanceToCoast() => DistanceToCoast + (TailHeight + BubbleHeight / 2) * _scale;

    protected override void OnUpdate() =>
        MoveToTarget(1 - MathF.Exp(-GlidePerSecond * Clock.UnscaledDelta));

    /// <param name="fraction">Part of the way that the bubble moves, from 0 to 1.</param>
    void MoveToTarget(float fraction)
    {
        AnchoredPosition = Vector2.Lerp(AnchoredPosition, _target, fraction);
        var tailX = Math.Clamp(_paintEnd - AnchoredPosition.X, -MaxOffsetX, MaxOffsetX);
        _tail.AnchoredPosition = new(tailX / _scale, 0);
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
