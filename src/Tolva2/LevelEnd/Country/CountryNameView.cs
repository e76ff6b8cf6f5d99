using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// The name of a country, directly below its land. It moves down when the percentage passes, and stays there because the percentage can
/// come back.
/// </summary>
public sealed class CountryNameView : CountryOverlay
{
    public const float MaxWidth = 760;

    const float FontSize = 72;
    const float DistanceToLand = 34;

    /// <summary>How far land and the percentage must be to the left or right of the name to be at the same height.</summary>
    const float DistanceToNeighbours = 56;
    const float GlidePerSecond = 9;

    static readonly TextStyle Style = TextStyles.Headline with
    {
        Size = FontSize,
        OutlineWidth = 18,
    };

    float _scale = 1;

    public CountryNameView(UiKit kit)
        : base("Name")
    {
        AnchorToParent(ElementLayout.Bottom);
        Add(Label = kit.PlainText("", Style, MaxWidth));
        ApplyScale(1);
    }

    public Label Label { get; }

    public override void ApplyScale(float scale)
    {
        _scale = Math.Min(scale, MaxTextScale);
        Object.LocalScale = new(_scale);
        MoveBelowLand();
    }

    /// <summary>Moves the name at once to its place below the land and the percentage.</summary>
    public void MoveBelowLand()
    {
        if (ParentElement is CountryView country)
            AnchoredPosition = new(0, GetYBelowLand(country));
    }

    protected override void OnUpdate()
    {
        if (ParentElement is not CountryView country)
            return;
        var (y, lowest) = (
            AnchoredPosition.Y,
            Math.Min(AnchoredPosition.Y, GetYBelowLand(country))
        );
        var fraction = 1 - MathF.Exp(-GlidePerSecond * Clock.UnscaledDelta);
        AnchoredPosition = new(0, Maths.Lerp(y, lowest, fraction));
    }

    float GetYBelowLand(CountryView country)
    {
        var top = country.GetTopOfTextBelow((Label.TextSize.X / 2 + DistanceToNeighbours) * _scale);
        return top - (DistanceToLand + FontSize / 2) * _scale;
    }
}
