using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>What the country is called, below it and below the percentage.</summary>
public sealed class CountryNameView : CountryFigure
{
    const float Distance = 122;

    static readonly TextStyle Style = Lettering.Caption with
    {
        Weight = TextWeight.Heavy,
        Size = 56,
    };

    public Label Label { get; private set; } = null!;

    public static CountryNameView Make(Kit kit)
    {
        var view = New<CountryNameView>("Name");
        view.Place(Placing.Bottom);
        view.Add(view.Label = kit.Plain("", Style, 900));
        view.Fit(1);
        return view;
    }

    public override void Fit(float growth)
    {
        var size = Math.Min(growth, LargestText);
        Object.LocalScale = new(size);
        AnchoredPosition = new(0, -Distance * size);
    }
}
