using Tolva2.Ui;
using static Tolva2.Scenery.TreeDrawings;

namespace Tolva2.Scenery;

/// <summary>Groups of plants that grow on ground which nobody owns.</summary>
static class WildPlantPictures
{
    static readonly Colour Wood = "#B98A62";

    /// <summary>How much white is in the colour of leaves, because their greys darken it.</summary>
    const float LeafLightness = 0.12f;

    /// <summary>Feet and scales of plants that touch each other.</summary>
    static readonly (float X, float Y, float Scale)[] Dense =
    [
        (92, 66, 0.95f),
        (152, 70, 1.04f),
        (54, 94, 1),
        (118, 96, 1.13f),
        (190, 98, 1.09f),
        (88, 128, 1.04f),
        (152, 132, 1.13f),
    ];

    /// <summary>Feet and scales of plants with some space between them.</summary>
    static readonly (float X, float Y, float Scale)[] Loose =
    [
        (140, 74, 0.95f),
        (62, 94, 1.15f),
        (190, 112, 1.3f),
        (114, 132, 1),
    ];

    /// <summary>Feet and scales of large plants that stand far apart.</summary>
    static readonly (float X, float Y, float Scale)[] Few = [(72, 100, 1.6f), (172, 130, 1.8f)];

    public static readonly LandmarkPicture Trees = Make("Trees", Dense, DrawTreetop);

    public static readonly LandmarkPicture BloomingTrees = Make(
        "Blooming trees",
        Dense,
        DrawTreetop,
        isInBloom: true
    );

    public static readonly LandmarkPicture Orchard = Make(
        "Orchard",
        Loose,
        DrawFruitTreetop,
        DrawTrunk
    );

    public static readonly LandmarkPicture BloomingOrchard = Make(
        "Blooming orchard",
        Loose,
        DrawFruitTreetop,
        DrawTrunk,
        isInBloom: true
    );

    public static readonly LandmarkPicture Firs = Make("Firs", Loose, DrawFir);

    public static readonly LandmarkPicture SnowyFirs = Make(
        "Snowy firs",
        Loose,
        DrawFir,
        drawCover: DrawSnow
    );

    public static readonly LandmarkPicture Cypresses = Make("Cypresses", Loose, DrawCypress);

    public static readonly LandmarkPicture Acacias = Make(
        "Acacias",
        Few,
        drawing =>
        {
            drawing.Fill(Shape.Ellipse(0, -34, 34, 12), DarkLeafShade);
            drawing.Fill(Shape.Ellipse(0, -38, 33, 11), LeafShade);
            drawing.Fill(Shape.Ellipse(-5, -41, 21, 6), Colour.White);
        },
        drawing => drawing.Stroke(Shape.Parse("M -14 -32 L 1 -18 L 14 -32 M 1 -18 V -3"), Wood, 6)
    );

    public static readonly LandmarkPicture Palms = Make("Palms", Loose, DrawPalmLeaves, drawing =>
        drawing.DrawTinted(Wood, () => DrawPalmTrunk(drawing))
    );

    public static readonly LandmarkPicture Cacti = Make("Cacti", Loose, DrawCactus);

    public static readonly LandmarkPicture Agaves = Make("Agaves", Loose, drawing =>
    {
        foreach (var (y, colour) in ((float, Colour)[])[(-4, DarkLeafShade), (-8, Colour.White)])
            drawing.Stroke(
                Shape
                    .Parse(
                        "M 0 0 L -28 -6 M 0 0 L -20 -22 M 0 0 V -32 M 0 0 L 20 -22 M 0 0 L 28 -6"
                    )
                    .Transformed(0, y),
                colour,
                10
            );
    });

    public static readonly LandmarkPicture Bushes = Make("Bushes", Loose, DrawBush);

    public static readonly LandmarkPicture Heather = Make(
        "Heather",
        Dense,
        DrawBush,
        isInBloom: true
    );

    static void DrawFruitTreetop(DrawingContext drawing) =>
        drawing.DrawAt(new(0, -14), () => DrawTreetop(drawing), scale: 0.8f);

    static void DrawTrunk(DrawingContext drawing) =>
        drawing.Stroke(Shape.Parse("M 0 -4 V -28"), Wood, 9);

    static void DrawBush(DrawingContext drawing)
    {
        drawing.Fill(Shape.Ellipse(0, -14, 28, 18), DarkLeafShade);
        drawing.Fill(Shape.Ellipse(0, -18, 26, 17), LeafShade);
        drawing.Fill(Shape.Ellipse(-7, -23, 15, 9), Colour.White);
    }

    /// <param name="drawLeaves">Draws the leaves in white and greys.</param>
    /// <param name="drawStem">Draws what is behind the leaves, in its own colours, or null.</param>
    /// <param name="drawCover">Draws what is on the leaves, in its own colours, or null.</param>
    static LandmarkPicture Make(
        string name,
        (float X, float Y, float Scale)[] places,
        Action<DrawingContext> drawLeaves,
        Action<DrawingContext>? drawStem = null,
        Action<DrawingContext>? drawCover = null,
        bool isInBloom = false
    ) => new(name, (4.6f, 6.4f), (drawing, ground) =>
        {
            var landscape = ground.Landscape;
            var colour = isInBloom ? landscape.Blossoms ?? landscape.Leaves : landscape.Leaves;
            foreach (var (x, y, scale) in places)
                SlantedShadow.Draw(
                    drawing,
                    Shape.Ellipse(x, y, 18 * scale, 9 * scale),
                    46 * scale,
                    ground.Shadow
                );
            foreach (var (x, y, scale) in places)
                drawing.DrawAt(new(x, y), DrawPlant, scale);

            void DrawPlant()
            {
                drawStem?.Invoke(drawing);
                drawing.DrawTinted(colour.Lighter(LeafLightness), () => drawLeaves(drawing));
                drawCover?.Invoke(drawing);
            }
        });
}
