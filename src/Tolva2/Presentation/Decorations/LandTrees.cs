using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Scenery.TreeDrawings;

namespace Tolva2.Presentation;

/// <summary>Trees on land.</summary>
static class LandTrees
{
    /// <summary>Y of the ground in the pictures.</summary>
    const float GroundY = 84;
    const float ShadowRadius = 21;

    /// <summary>Height of the crown's middle above the ground.</summary>
    const float CrownHeight = 56;

    public static readonly PlantPicture Leafy = Make(
        "Leafy tree",
        DrawTreetop,
        trunkHeight: 18
    ) with
    {
        Colour = "#58C06C",
        SecondColour = "#2C9A6C",
    };
    public static readonly PlantPicture Cherry = Leafy with
    {
        Name = "Cherry tree",
        Colour = "#FF9EC2",
        SecondColour = "#4CCB70",
    };
    public static readonly PlantPicture Fir = Make("Fir", DrawFir, trunkHeight: 12) with
    {
        Colour = "#2E9F79",
        SecondColour = "#17695F",
    };
    public static readonly PlantPicture SnowyFir = Fir with
    {
        Name = "Snowy fir",
        DrawCover = drawing => DrawOnTrunk(drawing, DrawSnow, trunkHeight: 12),
        CoverColours = [Colour.White],
    };
    public static readonly PlantPicture Cypress = Make("Cypress", DrawCypress, trunkHeight: 6) with
    {
        Colour = "#35A06A",
        SecondColour = "#17695F",
    };
    public static readonly PlantPicture Cactus = Make("Cactus", DrawCactus) with
    {
        Colour = "#4DB877",
        SecondColour = "#17695F",
    };
    public static readonly PlantPicture Palm = Make("Palm", DrawPalmTrunk) with
    {
        Colour = "#C08A58",
        SecondColour = "#F0CFA4",
        DrawCover = drawing => DrawOnTrunk(drawing, DrawPalmLeaves, trunkHeight: 0),
        CoverColours = ["#5CC56E", "#2C9A6C", "#C4F2A2"],
    };

    /// <param name="draw">Draws the tree without the trunk below it. The middle of its lower edge is at 0, 0.</param>
    static PlantPicture Make(string name, Action<DrawingContext> draw, float trunkHeight = 0) =>
        PlantPicture.MakeStanding(
            name,
            drawing =>
                SlantedShadow.Draw(
                    drawing,
                    Shape.Ellipse(PlantPicture.Middle, GroundY, ShadowRadius, ShadowRadius / 2),
                    CrownHeight,
                    Colour.White
                ),
            (drawing, y) => DrawOnTrunk(drawing, draw, trunkHeight - y),
            trunkHeight > 0 ? $"M 42 60 V {GroundY}" : null
        ) with
        {
            IsPlant = true,
        };

    static void DrawOnTrunk(
        DrawingContext drawing,
        Action<DrawingContext> draw,
        float trunkHeight
    ) => drawing.DrawAt(new(PlantPicture.Middle, GroundY - trunkHeight), () => draw(drawing));
}
