/*
 * Builds the ears, horns and feelers of the characters. The list hands the drawing methods to
 * factory methods of SkinPart, mostly to the one for parts behind the body, so the shapes can run
 * down past the top of the head at y = 14 and the cube hides their roots. The methods usually
 * describe the left side only, and the painter adds the mirror image around x = 50. Inner ears and
 * markings are painted after the outer shape.
 */
using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Skin parts that grow out of the top of the cube, such as ears, horns and feelers.</summary>
static class EarParts
{
    static readonly Colour Bone = "#FFE9C7";

    /// <summary>3D shape of a horn on the forehead, in front of the hair.</summary>
    static readonly SkinPartMeshOptions ForeheadHorn = new(Depth: -14, HalfThickness: 7);

    /// <summary>
    /// Bone and ForeheadHorn must stay above this list, because static fields are initialised in
    /// the order of the text. A height tells roughly how far the drawing rises above y = 14: the
    /// frog's eyes have their top at 12 - 14 = -2, which gives 16. The unicorn's crown sits at x =
    /// 73, beside the horn, which would otherwise stand in its middle.
    /// </summary>
    public static readonly SkinPart[] All =
    [
        MakePartBehindBody(CatEars, height: 18),
        MakePartBehindBody(FoxEars, height: 25),
        MakePartBehindBody(RoundEars, height: 15),
        MakePartBehindBody(MouseEars, height: 25),
        MakePartBehindBody(RabbitEars, height: 45),
        MakePartBehindBody(ElephantEars),
        MakePartInFrontOfBody(FloppyEars, "#8A5636"),
        MakePartBehindBody(Horns, Bone, height: 24),
        MakePartBehindBody(ImpHorns, "#FFD23F", height: 28),
        MakePartBehindBody(Antlers, "#9A6440", height: 33),
        MakePartBehindBody(Feelers, Palette.Ink, height: 30),
        MakePartBehindBody(FrogEyes, height: 16),
        MakePartBehindBody(OwlTufts, height: 18),
        MakePartBehindBody(
            Unicorn,
            "#FFD23F",
            height: 45,
            meshOptions: ForeheadHorn,
            crown: new(73, 15, LeanDegrees: 16, Depth: -14)
        ),
    ];

    static void CatEars(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes("M 17 34 L 15 0 Q 15 -7 21 -3 L 46 17 Z");
        painter.FillMirroredPair("M 22 22 L 21 7 Q 21 4 24 6 L 37 17 Z", "#FF9FB0");
    }

    static void FoxEars(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes("M 15 34 L 11 -6 Q 11 -13 17 -9 L 45 17 Z");
        // The black tip repeats the corner of the outer ear, and its point (11.4, -2) lies on the
        // ear's left edge. If the outer ear changes, this path must follow.
        painter.FillMirroredPair(
            "M 11.4 -2 L 11 -6 Q 11 -13 17 -9 L 26 -1.5 Q 18 0 11.8 4 Z",
            Palette.Ink
        );
        painter.FillMirroredPair("M 20 22 L 18.5 7 Q 21 4 26 6 L 37 17 Z", "#FFE3CC");
    }

    static void RoundEars(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(Shape.Circle(22, 13, 14));
        // The pink is mixed with the part's colour, so the inner ear suits a recoloured character,
        // unlike the fixed pink of the other ears.
        painter.FillMirroredPair(Shape.Circle(22, 13, 8), painter.PartColour.Mix("#FF9FB0", 0.55f));
    }

    static void MouseEars(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(Shape.Circle(17, 8, 20));
        painter.FillMirroredPair(Shape.Circle(17, 8, 13), "#FFB3C4");
    }

    static void RabbitEars(SkinPartPainter painter)
    {
        // The ellipse is built around the origin, so that it turns around its own middle before it
        // moves to its place. The inner ear needs the same angle to stay parallel.
        painter.DrawMirroredThickShapes(
            Shape.Ellipse(0, 0, 10, 27).Transformed(33, -5, degrees: -9)
        );
        painter.FillMirroredPair(
            Shape.Ellipse(0, 0, 5, 19).Transformed(33, -4, degrees: -9),
            "#FF9FC0"
        );
    }

    static void ElephantEars(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes("M 24 20 C 8 4 -14 10 -12 34 C -11 52 0 64 22 58 Z");
        painter.FillMirroredPair("M 20 28 C 8 14 -7 18 -6 34 C -5 47 4 55 20 51 Z", "#FFB3C4");
    }

    static void FloppyEars(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes(
            "M 32 11 C 16 4 4 16 4 36 C 4 52 18 54 20 40 C 21 30 24 24 33 19 Z"
        );

    static void Horns(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes(
            "M 32 32 C 13 27 5 10 8 -7 C 9 -12 14 -12 15 -7 C 16 3 25 9 41 20 Z"
        );

    static void ImpHorns(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes(
            "M 22 22 C 14 12 14 -2 24 -12 C 28 -15 30 -12 29 -8 C 27 2 32 10 42 16 Z"
        );

    /// <summary>
    /// Both side branches start on the main beam, at (29, 1) and (25, -5). The edge is only 2 units
    /// wider than the tube but is moved down by 2, so it shows mostly on the underside, like a
    /// shadow.
    /// </summary>
    static void Antlers(SkinPartPainter painter) =>
        painter.DrawMirroredTubes(
            "M 33 18 C 32 4 25 -2 17 -16 M 29 1 C 20 4 12 0 8 -7 M 25 -5 C 27 -12 27 -16 26 -21",
            painter.PartColour,
            7,
            painter.PartColour.Darker(0.3f),
            9,
            edgeOffsetY: 2
        );

    static void Feelers(SkinPartPainter painter)
    {
        painter.StrokeMirroredPair("M 38 18 C 36 4 32 -4 23 -9", painter.PartColour, 5);
        // The ball is centred near the end of the stalk at (23, -9) and covers it.
        painter.DrawMirroredThickShapes(Shape.Circle(21, -10, 7), thickness: 2);
    }

    static void FrogEyes(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(Shape.Circle(28, 12, 14));
        painter.FillMirroredPair(Shape.Ellipse(28, 7, 7, 4), painter.PartColour.Lighter(0.45f));
    }

    static void OwlTufts(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes("M 16 36 C 14 18 10 8 6 -4 C 20 -2 34 4 46 17 Z");

    static void Unicorn(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 40 18 L 48 -28 Q 50 -33 52 -28 L 60 18 Z");
        // The stripes get narrower towards the tip, 14, 10 and 6 units from left to right, because
        // nothing clips them to the horn.
        painter.Stroke("M 43 7 L 57 1 M 45 -6 L 55 -11 M 47 -18 L 53 -21", "#E08E00", 3);
    }
}
