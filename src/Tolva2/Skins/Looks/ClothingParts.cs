/*
 * Builds the clothes that a character wears on the lower part of its body. The list pairs drawing
 * methods with colours, and a factory method of SkinPart turns such a pair into a part. The
 * methods get a painter, which knows the part's colour and the outline of the lower body. They
 * paint from back to front, so the order of the calls decides what covers what. The middle of the
 * picture is at x = 50, and y grows downwards.
 */
using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Skin parts on the lower part of the cube, such as coats, scarves and ties.</summary>
static class ClothingParts
{
    public static readonly SkinPart[] All =
    [
        MakePartInFrontOfBody(Coat, Palette.PlayerBlue),
        MakePartInFrontOfBody(Vest, "#FF8B2B"),
        MakePartInFrontOfBody(Scarf, Palette.Danger),
        MakePartInFrontOfBody(Neckerchief, Palette.Danger),
        MakePartInFrontOfBody(BowTie, Palette.Danger),
        MakePartInFrontOfBody(Bell, "#FFC928"),
        MakePartInFrontOfBody(Buttons, Palette.Ink),
        MakePartInFrontOfBody(Emblem, "#FFD23F"),
        MakePartInFrontOfBody(Suit, "#E6ECF8"),
        MakePartInFrontOfBody(Wrapper, "#3D7BFF"),
    ];

    static void Coat(SkinPartPainter painter)
    {
        painter.Fill(painter.LowerBody, painter.PartColour.Darker(0.22f));
        // Covers y = 60 to 74 with the plain colour, so the darker first layer stays visible only
        // below that, as a shaded hem.
        painter.Fill(painter.LowerBody.Intersect(Shape.Box(0, 60, 100, 14)));
        painter.Fill(
            Shape.Polygon(new(41, 67), new(59, 67), new(50, 77)),
            painter.PartColour.Lighter(0.75f)
        );
    }

    static void Vest(SkinPartPainter painter)
    {
        painter.Fill(painter.LowerBody, painter.PartColour.Darker(0.15f));
        painter.Fill(painter.LowerBody.Intersect(Shape.Box(0, 60, 100, 12)));
        // The stripe covers y = 75 to 80, so 3 units of the dark layer separate it from the plain
        // area, which ends at y = 72.
        painter.Fill(painter.LowerBody.Intersect(Shape.Box(0, 75, 100, 5)), "#FFF3A8");
    }

    static void Scarf(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 64 78 L 82 78 L 85 88 Q 76 91.5 66 88 Z");
        // The band reaches down to y = 84 and hides the top of the hanging end, which starts at y
        // = 78 and must therefore be painted first.
        painter.DrawThickShape(Shape.Box(10, 70, 80, 14, 7));
        painter.Stroke("M 24 73 V 80 M 40 73 V 80 M 56 73 V 80", Colour.White.WithAlpha(0.8f), 5);
    }

    static void Neckerchief(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 22 78 Q 50 84 78 78 Q 64 86 50 98 Q 36 86 22 78 Z");
        painter.DrawThickShape("M 14 70 Q 50 80 86 70 Q 88 76 84 80 Q 50 88 16 80 Q 12 76 14 70 Z");
        foreach (var (x, y) in ((float, float)[])[(30, 76), (50, 77), (70, 76), (50, 91)])
            painter.Fill(Shape.Circle(x, y, 2), Colour.White);
    }

    static void BowTie(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes("M 50 78 L 31 69 Q 27 78 31 88 Z", thickness: 3);
        // The knot comes last because it hides the place where the two wings meet at x = 50.
        painter.DrawThickShape(Shape.Box(45, 73, 10, 11, 4), painter.PartColour.Lighter(0.25f), 2);
    }

    static void Bell(SkinPartPainter painter)
    {
        painter.DrawThickShape(Shape.Box(14, 72, 72, 8, 4), Palette.Danger, 3);
        painter.DrawThickShape(Shape.Circle(50, 82, 8), thickness: 3);
        painter.Stroke("M 50 83 V 88 M 44 82 H 56", painter.PartColour.Darker(0.5f), 2.5f);
    }

    static void Buttons(SkinPartPainter painter)
    {
        foreach (var x in (ReadOnlySpan<int>)[40, 50, 60])
            painter.Fill(Shape.Circle(x, 79, 3));
    }

    static void Emblem(SkinPartPainter painter) =>
        painter.DrawThickShape(Shape.Star(50, 78, 11, 5.2f, 5), thickness: 2);

    static void Suit(SkinPartPainter painter)
    {
        painter.DrawThickShape(Shape.Box(13, 70, 74, 18, 9));
        // The display and both lamps are centred on y = 79, the middle of the panel, which spans y
        // = 70 to 88.
        painter.Fill(Shape.Box(26, 75, 16, 8, 3), Palette.Danger);
        painter.Fill(Shape.Circle(60, 79, 4), Palette.PlayerBlue);
        painter.Fill(Shape.Circle(72, 79, 4), "#FFC928");
    }

    static void Wrapper(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 14 66 L 20 62 L 26 66 L 32 62 L 38 66 L 44 62 L 50 66 L 56 62 L 62 66 L 68 62 L 74 66 L 80 62 L 86 66 L 80 88 Q 50 94 20 88 Z"
        );
        painter.StrokeMirroredPair(
            "M 26 70 L 29 85 M 38 70 L 39.5 87",
            painter.PartColour.Lighter(0.5f),
            3.5f
        );
        // This pleat lies on the mirror axis, so a single stroke is enough, unlike the pairs
        // beside it.
        painter.Stroke("M 50 70 V 88", painter.PartColour.Lighter(0.5f), 3.5f);
    }
}
