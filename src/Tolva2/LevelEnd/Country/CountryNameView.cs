using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>What the country is called, below it and below the percentage. In a wide window it stands close to the land.</summary>
public sealed class CountryNameView : CountryFigure
{
    const float Distance = 122;

    static readonly TextStyle Style = TextStyles.Caption with
    {
        Weight = FontWeight.Heavy,
        Size = 56,
    };

    public Label Label { get; private set; } = null!;

    public static CountryNameView Make(Kit kit)
    {
        var view = New<CountryNameView>("Name");
        view.AnchorToParent(ElementLayout.Bottom);
        view.Add(view.Label = kit.PlainText("", Style, 900));
        view.Fit(1);
        return view;
    }

    public override void Fit(float growth)
    {
        var size = Math.Min(growth, LargestText);
        Object.LocalScale = new(size);
        var isApart = Object.GetInParents<SplitView>() is { IsSideBySide: true };
        var free = isApart && ParentElement is CountryView country ? country.FreeBelow : 0;
        AnchoredPosition = new(0, free - Distance * size);
    }
}
