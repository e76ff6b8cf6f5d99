using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>What grows out of the upper edge: ears, horns, feelers.</summary>
static class EarParts
{
    static readonly Colour Bone = "#FFE9C7";

    public static readonly SkinPart[] All =
    [
        MakeBehind(CatEars, height: 18),
        MakeBehind(FoxEars, height: 25),
        MakeBehind(RoundEars, height: 15),
        MakeBehind(MouseEars, height: 25),
        MakeBehind(RabbitEars, height: 45),
        MakeBehind(ElephantEars),
        MakeFront(FloppyEars, "#8A5636"),
        MakeBehind(Horns, Bone, height: 24),
        MakeBehind(ImpHorns, "#FFD23F", height: 28),
        MakeBehind(Antlers, "#9A6440", height: 33),
        MakeBehind(Feelers, Palette.Ink, height: 30),
        MakeBehind(FrogEyes, height: 16),
        MakeBehind(OwlTufts, height: 18),
        MakeBehind(Unicorn, "#FFD23F", height: 45, crown: new(73, 15, LeanDegrees: 16, Depth: -14)),
    ];

    static void CatEars(SkinPen pen)
    {
        pen.DrawSolidPair("M 17 34 L 15 0 Q 15 -7 21 -3 L 46 17 Z");
        pen.FillPair("M 22 22 L 21 7 Q 21 4 24 6 L 37 17 Z", "#FF9FB0");
    }

    static void FoxEars(SkinPen pen)
    {
        pen.DrawSolidPair("M 15 34 L 11 -6 Q 11 -13 17 -9 L 45 17 Z");
        pen.FillPair("M 11.4 -2 L 11 -6 Q 11 -13 17 -9 L 26 -1.5 Q 18 0 11.8 4 Z", Palette.Ink);
        pen.FillPair("M 20 22 L 18.5 7 Q 21 4 26 6 L 37 17 Z", "#FFE3CC");
    }

    static void RoundEars(SkinPen pen)
    {
        pen.DrawSolidPair(Shape.Circle(22, 13, 14));
        pen.FillPair(Shape.Circle(22, 13, 8), pen.Colour.Mix("#FF9FB0", 0.55f));
    }

    static void MouseEars(SkinPen pen)
    {
        pen.DrawSolidPair(Shape.Circle(17, 8, 20));
        pen.FillPair(Shape.Circle(17, 8, 13), "#FFB3C4");
    }

    static void RabbitEars(SkinPen pen)
    {
        pen.DrawSolidPair(Shape.Ellipse(0, 0, 10, 27).Transformed(33, -5, degrees: -9));
        pen.FillPair(Shape.Ellipse(0, 0, 5, 19).Transformed(33, -4, degrees: -9), "#FF9FC0");
    }

    static void ElephantEars(SkinPen pen)
    {
        pen.DrawSolidPair("M 24 20 C 8 4 -14 10 -12 34 C -11 52 0 64 22 58 Z");
        pen.FillPair("M 20 28 C 8 14 -7 18 -6 34 C -5 47 4 55 20 51 Z", "#FFB3C4");
    }

    static void FloppyEars(SkinPen pen) =>
        pen.DrawSolidPair("M 32 11 C 16 4 4 16 4 36 C 4 52 18 54 20 40 C 21 30 24 24 33 19 Z");

    static void Horns(SkinPen pen) =>
        pen.DrawSolidPair("M 34 28 C 14 24 6 10 9 -7 C 10 -12 14 -12 15 -7 C 17 2 28 6 42 8 Z");

    static void ImpHorns(SkinPen pen) =>
        pen.DrawSolidPair(
            "M 22 22 C 14 12 14 -2 24 -12 C 28 -15 30 -12 29 -8 C 27 2 32 10 42 16 Z"
        );

    static void Antlers(SkinPen pen)
    {
        pen.StrokePair(
            "M 33 20 C 32 6 25 0 17 -14 M 29 3 C 20 6 12 2 8 -5 M 25 -3 C 27 -10 27 -14 26 -19",
            pen.Colour.Darker(0.3f),
            9
        );
        pen.StrokePair(
            "M 33 18 C 32 4 25 -2 17 -16 M 29 1 C 20 4 12 0 8 -7 M 25 -5 C 27 -12 27 -16 26 -21",
            pen.Colour,
            7
        );
    }

    static void Feelers(SkinPen pen)
    {
        pen.StrokePair("M 38 18 C 36 4 32 -4 23 -9", pen.Colour, 5);
        pen.DrawSolidPair(Shape.Circle(21, -10, 7), thickness: 2);
    }

    static void FrogEyes(SkinPen pen)
    {
        pen.DrawSolidPair(Shape.Circle(28, 12, 14));
        pen.FillPair(Shape.Ellipse(28, 7, 7, 4), pen.Colour.Lighter(0.45f));
    }

    static void OwlTufts(SkinPen pen) =>
        pen.DrawSolidPair("M 16 36 C 14 18 10 8 6 -4 C 20 -2 34 4 46 17 Z");

    static void Unicorn(SkinPen pen)
    {
        pen.DrawSolid("M 40 18 L 48 -28 Q 50 -33 52 -28 L 60 18 Z");
        pen.Stroke("M 43 7 L 57 1 M 45 -6 L 55 -11 M 47 -18 L 53 -21", "#E08E00", 3);
    }
}
