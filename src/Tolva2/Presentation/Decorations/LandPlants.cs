using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Small plants that grow on the player's land in every country, and flags.</summary>
static class LandPlants
{
    public static readonly PlantPicture Bush = PlantPicture.MakeSmall(
        "Bush",
        24,
        30,
        (drawing, y) =>
        {
            foreach (
                var (x, top, radius) in ((float, float, float)[])
                    [(26, 72, 13), (57, 73, 12), (42, 66, 17)]
            )
                drawing.Fill(Shape.Circle(x, top + y / 2, radius), Colour.White);
        }
    ) with
    {
        Colour = "#7CD67C",
        SecondColour = "#C4F2A2",
        IsPlant = true,
    };

    public static readonly PlantPicture Flag = PlantPicture.MakeSmall(
        "Flag",
        6,
        70,
        (drawing, y) =>
            drawing.Fill(
                Shape.Parse("M 33 20 Q 50 12 72 30 Q 54 36 33 52 Z").Transformed(0, y),
                Colour.White
            ),
        "M 30 88 L 30 22"
    );
}
