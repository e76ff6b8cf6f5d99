using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The name of a country, below its land and its percentage. In a wide window, it moves closer to the land.</summary>
public sealed class CountryNameView : CountryOverlay
{
    const float DistanceToCountry = 122;

    static readonly TextStyle Style = TextStyles.Caption with
    {
        Weight = FontWeight.Heavy,
        Size = 56,
    };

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
        var isApart = Object.GetInParents<SplitView>() is { IsSideBySide: true };
        var free = isApart && ParentElement is CountryView country ? country.SpaceBelowLand : 0;
        AnchoredPosition = new(0, free - DistanceToCountry * size);
    }
}
