using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Marks by which one knows the characters with powers from afar: each has an outline that nobody else has.</summary>
static class HeroParts
{
    static readonly Colour Ivory = "#FFF3DC";

    static readonly SkinPartForm Paw = new(Depth: 0, HalfThickness: 12);
    static readonly SkinPartForm Leg = SkinPartForm.Ear with { HasLegs = true };
    static readonly SkinPartForm Dome = new(Depth: 20, HalfThickness: 26) { IsBall = true };
    static readonly SkinPartForm Tusk = new(Depth: -24, HalfThickness: 6);

    public static readonly SkinPart[] All =
    [
        MakeBehind(Feet, form: Paw with { HasLegs = true }),
        MakeBehind(BentEars, height: 45, crown: new(15, 16, LeanDegrees: -26, Depth: 6)),
        MakeBehind(Claws, height: 22, form: Leg),
        MakeBehind(RaisedPaws, form: Paw),
        MakeBehind(Quills, height: 30, form: Dome),
        MakeBehind(GreatHorns, Ivory, height: 38),
        MakeBehind(MantleFins),
        MakeBehind(Mantle, height: 34, form: SkinPartForm.Hat, crown: new(50, -8, LeanDegrees: 8)),
        MakeBehind(Tentacles, form: Leg),
        MakeBehind(Spout, "#BFEBFF", height: 44),
        MakeBehind(Fluke, form: SkinPartForm.Tail),
        MakeBehind(GreatTufts, height: 30),
        MakeBehind(OwlWings, form: SkinPartForm.Wing),
        MakeBehind(Shell, "#B5713C", height: 28, form: Dome),
        MakeBehind(Bolts, "#FFD23F", height: 48),
        MakeBehind(Fan, height: 48, form: SkinPartForm.Back),
        MakeBehind(DragonWings, "#7A1F33", height: 36, form: SkinPartForm.Wing),
        MakeBehind(Tuft, "#7A4A2E", height: 32, form: Paw, crown: new(50, -13)),
        MakeFront(Tusks, Ivory, form: Tusk),
    ];

    static void Feet(SkinPen pen)
    {
        pen.DrawSolidPair(Shape.Ellipse(27, 88, 17, 11));
        pen.FillPair(Shape.Ellipse(27, 89, 9, 6), pen.Colour.Mix("#FFE3C2", 0.6f));
    }

    static void BentEars(SkinPen pen)
    {
        pen.DrawSolid(Shape.Ellipse(0, 0, 12, 29).Transformed(32, -6, degrees: -9));
        pen.Fill(Shape.Ellipse(0, 0, 6, 20).Transformed(32, -5, degrees: -9), "#FF9FC0");
        pen.DrawSolid(
            "M 56 18 L 55 -16 C 56 -34 78 -36 92 -22 C 104 -10 104 6 94 8 C 84 9 82 -8 78 -8 L 78 18 Z"
        );
        pen.Fill(
            Shape.Parse("M 63 16 L 62 -14 C 63 -22 72 -24 78 -18 L 72 -12 L 71 16 Z"),
            "#FF9FC0"
        );
    }

    static void Claws(SkinPen pen)
    {
        pen.StrokePair("M 22 66 C 8 68 0 58 1 42", pen.Colour.Darker(0.15f), 11);
        pen.DrawSolidPair(
            "M -4 44 C -26 36 -28 8 -12 -8 C -10 4 -6 12 1 16 C 6 10 9 2 8 -10 C 28 4 28 36 8 44 Z"
        );
        pen.StrokePair(
            "M 18 71 C 0 70 -2 80 9 94 M 28 79 Q 18 84 24 95",
            pen.Colour.Darker(0.15f),
            8
        );
    }

    static void RaisedPaws(SkinPen pen)
    {
        pen.StrokePair("M 24 70 C 8 72 0 62 -2 48", pen.Colour.Darker(0.3f), 17);
        pen.DrawSolidPair(Shape.Circle(-5, 34, 19));
        pen.FillPair(Shape.Ellipse(-5, 40, 8, 6.5f), "#FF9FB0");
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-15, 31), (-5, 25), (5, 31)])
            pen.FillPair(Shape.Circle(x, y, 4), "#FF9FB0");
    }

    static void Quills(SkinPen pen) => pen.DrawQuillBall(new(50, 48), radius: 44, length: 24);

    static void GreatHorns(SkinPen pen)
    {
        pen.DrawSolidPair(
            "M 32 28 C 4 32 -26 16 -28 -14 C -28 -26 -18 -26 -16 -16 C -11 -2 10 2 38 8 Z"
        );
        pen.StrokePair("M 6 26 L 12 4 M -10 16 L 1 -1", pen.Colour.Darker(0.25f), 3.5f);
    }

    static void MantleFins(SkinPen pen) =>
        pen.DrawSolidPair("M 34 -8 C 16 -18 -2 -8 -4 10 C 8 8 20 12 26 18 Z");

    static void Mantle(SkinPen pen) =>
        pen.DrawSolid("M 17 30 C 17 6 34 -11 50 -22 C 66 -11 83 6 83 30 Z");

    static void Tentacles(SkinPen pen) =>
        pen.DrawRopePair(
            "M 24 75 C 19 93 9 87 5 101 M 40 77 C 40 93 30 95 30 109",
            pen.Colour,
            14,
            pen.Colour.Darker(0.3f),
            14
        );

    static void Spout(SkinPen pen) =>
        pen.DrawRopePair(
            "M 47 16 C 47 -4 46 -28 32 -28 C 22 -28 18 -20 18 -10",
            pen.Colour,
            11,
            pen.Colour.Darker(0.25f),
            11,
            drop: 2
        );

    static void Fluke(SkinPen pen) =>
        pen.DrawSolid(
            "M 62 68 C 90 74 100 62 99 50 C 86 46 80 34 82 22 C 94 22 102 28 106 38 C 112 28 122 24 130 26 C 130 40 124 50 113 52 C 116 74 100 90 62 81 Z"
        );

    static void GreatTufts(SkinPen pen) =>
        pen.DrawSolidPair("M 14 42 C 10 20 0 0 -10 -14 C 14 -14 36 -2 50 16 Z");

    static void OwlWings(SkinPen pen) =>
        pen.DrawSolidPair(
            "M 24 34 C 2 30 -18 44 -20 72 C -14 68 -9 69 -7 76 C -2 71 4 72 6 80 C 12 75 18 76 24 82 Z"
        );

    static void Shell(SkinPen pen)
    {
        pen.DrawSolid(Shape.Ellipse(50, 42, 56, 54));
        pen.Fill(Shape.Ellipse(50, 42, 47, 45), pen.Colour.Lighter(0.2f));
        foreach (var degrees in (ReadOnlySpan<float>)[-96, -64, -32, 0, 32, 64, 96])
            pen.Fill(
                Shape.Box(-2.5f, -50, 5, 40).Transformed(50, 42, degrees: degrees),
                pen.Colour.Darker(0.2f)
            );
    }

    static void Bolts(SkinPen pen) =>
        pen.DrawSolidPair("M 28 24 L 8 0 L 19 -3 L 0 -36 L 36 -10 L 25 -6 L 46 18 Z");

    static void Fan(SkinPen pen)
    {
        for (var degrees = -88; degrees <= 88; degrees += 22)
        {
            pen.DrawSolid(Shape.Ellipse(0, -50, 13, 25).Transformed(50, 52, degrees: degrees));
            pen.Fill(Shape.Circle(0, -61, 8).Transformed(50, 52, degrees: degrees), "#FFD23F");
            pen.Fill(Shape.Circle(0, -61, 4.5f).Transformed(50, 52, degrees: degrees), "#2F4C9E");
        }
    }

    static void DragonWings(SkinPen pen)
    {
        pen.DrawSolidPair(
            "M 28 44 C 12 34 0 10 -6 -28 C -22 -22 -32 4 -30 48 L -18 36 L -10 54 L 0 42 L 8 60 L 28 62 Z"
        );
        pen.StrokePair(
            "M 18 44 L -8 -16 M 17 46 L -20 4 M 16 48 L -27 29",
            pen.Colour.Lighter(0.25f),
            3
        );
    }

    static void Tuft(SkinPen pen) =>
        pen.DrawSolid("M 26 18 C 18 0 28 -10 38 -4 C 38 -22 58 -24 60 -6 C 72 -14 84 0 74 18 Z");

    static void Tusks(SkinPen pen) =>
        pen.DrawSolidPair(
            "M 34 64 C 30 92 -12 100 -22 58 C -23 50 -14 49 -12 56 C -6 76 16 74 22 60 Z"
        );
}
