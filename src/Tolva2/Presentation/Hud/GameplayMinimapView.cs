using Tolva2.Core;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The whole arena in a corner, with everybody's land and the player.</summary>
public sealed class GameplayMinimapView : Activable
{
    const float Diameter = 240;
    const float Margin = 30;
    const float FromFoot = 60;

    public static GameplayMinimapView Make(Kit kit)
    {
        var view = New<GameplayMinimapView>("Minimap");
        view.SetSize(new(Diameter));
        view.Add(
            kit.Icon(
                Picture.Of("Minimap", Diameter, Diameter, drawing =>
                    drawing.Fill(
                        Shape.Circle(Diameter / 2, Diameter / 2, Diameter / 2),
                        Palette.Ink.WithAlpha(0.7f)
                    )
                ),
                Diameter
            )
        );
        var middle = New<Element>("Arena");
        middle.Object.Add(new MinimapArena { Radius = Diameter * 0.44f });
        view.Add(middle);
        return view;
    }

    /// <summary>Takes the corner that the settings name.</summary>
    public override void Activate()
    {
        var isOnRight = SettingsDataModel.Instance.IsMinimapOnRight;
        Place(new(isOnRight ? 1 : 0, 0), new(isOnRight ? -Margin : Margin, FromFoot));
    }
}
