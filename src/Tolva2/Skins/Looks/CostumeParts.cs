using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Costumes in which a character looks like somebody else, and one still sees who it is.</summary>
static class CostumeParts
{
    static readonly Colour Leaf = "#3DB45A";
    static readonly Colour Steel = "#C3CEE8";
    static readonly Colour Gold = "#FFC928";

    /// <summary>Stands upright before a hat.</summary>
    static readonly SkinPartForm Crest = new(Depth: -33, HalfThickness: 4);

    static readonly SkinPartForm Feather = new(Depth: 4, HalfThickness: 9);

    public static readonly SkinPart[] All =
    [
        MakeMarking(Hood, Colour.White, SkinPartForm.Face),
        MakeMarking(Furrows, form: SkinPartForm.Hide),
        MakeMarking(Grains, "#E3DCC8", form: SkinPartForm.Hide),
        MakeBehind(CarrotLeaves, Leaf, height: 44, form: SkinPartForm.Ear),
        MakeBehind(Plume, Palette.Danger, height: 36, form: Feather),
        MakeFront(Earflaps, "#A8523C", height: 28),
        MakeFront(KnightHelmet, Steel, height: 32),
        MakeFront(RaisedGoggles, "#5B6AA0", height: 12, form: SkinPartForm.Face),
        MakeFront(StrawHat, "#F5D27E", height: 32),
        MakeFront(Roe, "#FF7A2E", height: 22),
        MakeFront(Kabuto, "#323B66", height: 30),
        MakeFront(Crescent, Gold, height: 52, form: Crest, crown: new(50, -13)),
        MakeFront(CaptainCap, Colour.White, height: 34),
        MakeFront(Periscope, "#F0A81C", height: 46, crown: new(36, 1, LeanDegrees: -10)),
        MakeFront(Portholes, Steel, form: SkinPartForm.Face),
        MakeFront(Nori, "#24503F", form: SkinPartForm.Belt),
        MakeFront(StripedShirt, "#4A5BB8", form: SkinPartForm.Belt),
    ];

    /// <summary>Out of a costume looks the real face.</summary>
    static void Hood(SkinPen pen)
    {
        pen.Fill(Opening(0), pen.BodyColour.Darker(0.22f));
        pen.Fill(Opening(4));

        static Shape Opening(float inset) =>
            Shape.Box(17 + inset, 27 + inset, 66 - inset * 2, 80, 26 - inset);
    }

    static void Furrows(SkinPen pen)
    {
        foreach (
            var (x, y, width) in ((float, float, float)[])
                [(13, 21, 20), (66, 17, 13), (13, 40, 7), (80, 52, 9), (13, 61, 6)]
        )
            pen.Fill(Shape.Box(x, y, width, 3.6f, 1.8f), pen.Colour.Darker(0.24f));
    }

    static void Grains(SkinPen pen)
    {
        foreach (
            var (x, y, degrees) in ((float, float, float)[])
                [
                    (24, 24, 30),
                    (38, 20, 100),
                    (52, 26, 10),
                    (66, 20, 70),
                    (78, 27, 140),
                    (21, 62, 80),
                    (50, 36, 60),
                    (79, 61, 20),
                ]
        )
            pen.Fill(Shape.Box(-4, -2, 8, 4, 2).Transformed(x, y, degrees: degrees));
    }

    static void CarrotLeaves(SkinPen pen)
    {
        pen.DrawSolidPair(
            "M 48 20 C 34 18 20 10 14 -4 C 26 -8 42 0 52 16 Z",
            pen.Colour.Darker(0.12f)
        );
        pen.DrawSolid(
            Shape
                .Ellipse(50, -2, 8, 22)
                .With(Shape.Circle(50, -26, 10))
                .With(Shape.Circle(40, -14, 9))
                .With(Shape.Circle(60, -14, 9))
        );
    }

    static void Plume(SkinPen pen)
    {
        pen.DrawSolid(
            "M 44 -6 C 36 -32 66 -40 90 -28 C 110 -18 118 4 107 28 C 103 36 95 34 97 26 C 101 8 88 -4 60 -2 Z"
        );
        pen.Stroke("M 54 -12 C 76 -22 100 -10 103 18", pen.Colour.Lighter(0.4f), 4);
    }

    static void Earflaps(SkinPen pen)
    {
        pen.DrawSolidPair(Shape.Box(2, 14, 19, 52, 9.5f));
        pen.DrawSolidPair(Shape.Box(5, 20, 12, 42, 6), "#FFF1DC", 2);
        pen.DrawSolid("M 18 14 C 16 -14 34 -19 50 -19 C 66 -19 84 -14 82 14 Z");
        pen.DrawSolid(Shape.Box(9, 2, 82, 23, 11), "#FFF1DC");
        pen.DrawSolid(Shape.Circle(50, 13, 7.5f), "#4FA3F0", 2);
        pen.Fill(Shape.Star(50, 13, 6, 2.4f, 6), Colour.White);
    }

    static void KnightHelmet(SkinPen pen)
    {
        pen.DrawSolid("M 11 25 C 8 -12 32 -19 50 -19 C 68 -19 92 -12 89 25 Q 50 18 11 25 Z");
        pen.DrawSolid(
            "M 5 12 Q 50 -12 95 12 Q 98 22 92 27 Q 50 8 8 27 Q 2 22 5 12 Z",
            pen.Colour.Lighter(0.3f)
        );
        pen.StrokePair("M 22 17 L 35 13", Palette.Ink, 4);
        pen.DrawSolid(Shape.Box(45, -23, 10, 33, 5), Gold, 2);
    }

    static void RaisedGoggles(SkinPen pen)
    {
        pen.Fill(Shape.Box(8, 15, 84, 9), pen.Colour.Darker(0.3f));
        pen.DrawSolid(
            Shape.Circle(33, 17, 14).With(Shape.Circle(67, 17, 14)).With(Shape.Box(40, 13, 20, 8)),
            Gold,
            3
        );
        pen.FillPair(Shape.Circle(33, 17, 9.5f), "#8BE8FF");
        pen.StrokePair("M 28 20 L 35 12", Colour.White, 3.5f);
    }

    static void StrawHat(SkinPen pen)
    {
        pen.DrawSolid("M 24 14 C 22 -10 34 -18 50 -18 C 66 -18 78 -10 76 14 Z");
        pen.Fill(Shape.Parse("M 23.5 12 L 24 0 Q 50 7 76 0 L 76.5 12 Z"), Palette.Danger);
        pen.DrawSolid(Shape.Ellipse(50, 15, 58, 11));
        pen.Stroke("M 4 17 Q 50 27 96 17", pen.Colour.Darker(0.16f), 2.5f);
    }

    static void Roe(SkinPen pen)
    {
        pen.DrawSolid(
            "M 12 22 C 6 6 18 -4 28 -2 C 36 -12 64 -12 72 -2 C 82 -4 94 6 88 22 Q 50 30 12 22 Z"
        );
        foreach (
            var (x, y) in ((float, float)[])
                [
                    (22, 8),
                    (36, 0),
                    (50, -4),
                    (64, 0),
                    (78, 8),
                    (30, 16),
                    (44, 11),
                    (58, 11),
                    (71, 17),
                    (50, 21),
                ]
        )
        {
            pen.Fill(Shape.Circle(x, y, 6), pen.Colour.Lighter(0.35f));
            pen.Fill(Shape.Circle(x - 1.5f, y - 2, 2), Colour.White);
        }
    }

    static void Kabuto(SkinPen pen)
    {
        pen.DrawSolidPair("M 24 6 L -4 28 Q -8 44 0 50 L 17 40 Z", Palette.Danger);
        pen.StrokePair("M 16 17 L -4 33 M 17 27 L -4 42", Gold, 3);
        pen.DrawSolid("M 13 21 C 10 -10 32 -17 50 -17 C 68 -17 90 -10 87 21 Z");
        pen.DrawSolid("M 9 18 Q 50 2 91 18 Q 95 24 90 28 Q 50 15 10 28 Q 5 24 9 18 Z", Gold, 3);
    }

    static void Crescent(SkinPen pen)
    {
        pen.DrawSolid(
            "M 50 8 C 26 4 10 -14 12 -40 C 20 -22 34 -12 50 -12 C 66 -12 80 -22 88 -40 C 90 -14 74 4 50 8 Z",
            thickness: 3
        );
        pen.DrawSolid(Shape.Circle(50, -3, 7.5f), Palette.Danger, 2);
    }

    static void CaptainCap(SkinPen pen)
    {
        pen.DrawSolid("M 8 0 C 6 -18 32 -22 50 -22 C 68 -22 94 -18 92 0 C 86 9 14 9 8 0 Z");
        pen.DrawSolid("M 18 -1 Q 50 8 82 -1 L 81 16 Q 50 24 19 16 Z", "#2F4C9E", 2);
        pen.DrawCapPeak(
            Shape
                .Parse("M 16 14 Q 50 24 84 14 Q 92 22 86 29 Q 50 36 14 29 Q 8 22 16 14 Z")
                .Intersect(Shape.Box(0, 0, 100, 29)),
            Palette.Ink,
            2
        );
        pen.DrawSolid(Shape.Star(50, 8, 9, 4.4f, 5), Gold, 1.5f);
    }

    static void Periscope(SkinPen pen)
    {
        pen.DrawRope(
            "M 64 10 V -28 Q 64 -34 58 -34 H 44",
            pen.Colour,
            12,
            pen.Colour.Darker(0.3f),
            13
        );
        pen.DrawSolid(Shape.Circle(42, -34, 9.5f), "#5B6AA0", 3);
        pen.Fill(Shape.Circle(42, -34, 6), "#8BE8FF");
        pen.DrawSolid(Shape.Box(24, 0, 52, 18, 8));
        pen.DrawSolid(Shape.Box(16, 11, 68, 9, 4.5f), "#C3CEE8", 3);
    }

    static void Portholes(SkinPen pen)
    {
        pen.DrawSolid(
            Shape
                .Circle(34.5f, 45, 19)
                .With(Shape.Circle(65.5f, 45, 19))
                .Without(Shape.Circle(35.5f, 45, 13))
                .Without(Shape.Circle(64.5f, 45, 13)),
            thickness: 2.5f
        );
        foreach (var degrees in (ReadOnlySpan<float>)[0, 60, 120, 180, 240, 300])
        {
            var rivet = new Vector2(34.5f, 45) + Maths.Direction(degrees + 30) * 16;
            if (rivet.X < 46)
                pen.FillPair(Shape.Circle(rivet.X, rivet.Y, 1.8f), pen.Colour.Darker(0.5f));
        }
    }

    static void Nori(SkinPen pen) => pen.Fill(pen.LowerBody.Intersect(Shape.Box(0, 73, 100, 40)));

    static void StripedShirt(SkinPen pen)
    {
        pen.Fill(pen.LowerBody.Intersect(Shape.Box(0, 70, 100, 40)), Colour.White);
        pen.Fill(pen.LowerBody.Intersect(Shape.Box(0, 73, 100, 4.5f)));
        pen.Fill(pen.LowerBody.Intersect(Shape.Box(0, 81, 100, 4.5f)));
    }
}
