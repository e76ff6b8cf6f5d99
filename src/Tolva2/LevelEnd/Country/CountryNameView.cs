using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The name of a country, below its land. There is always room for the percentage between them.</summary>
public sealed class CountryNameView : CountryOverlay
{
    const float DistanceToPercentage = 52;

    static readonly TextStyle Style = TextStyles.Headline with { Size = 72, OutlineWidth = 18 };

    public CountryNameView(UiKit kit)
        : base("Name")
    {
        AnchorToParent(ElementLayout.Bottom);
        Add(Label = kit.PlainText("", Style, 900));
        ApplyScale(1);
    }

    public Label Label { get; }

    public override void ApplyScale(float scale)
    {
        var size = Math.Min(scale, MaxTextScale);
        Object.LocalScale = new(size);
        var landY = ParentElement is CountryView country ? country.SpaceBelowLand : 0;
        AnchoredPosition = new(
            0,
            landY - CountryProgressIndicatorView.GetMaxDepth(size) - DistanceToPercentage * size
        );
    }
}
