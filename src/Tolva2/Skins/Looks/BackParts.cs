using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Skin parts behind the cube, such as fins, tails, wings and capes. Only what sticks out is visible.</summary>
static class BackParts
{
    public static readonly SkinPart[] All =
    [
        MakePartBehindBody(
            Fin,
            height: 32,
            meshOptions: SkinPartMeshOptions.Fin,
            crown: new(26, 16, LeanDegrees: -14)
        ),
        MakePartBehindBody(SideFins, meshOptions: SkinPartMeshOptions.Ear),
        MakePartBehindBody(Flippers, meshOptions: SkinPartMeshOptions.Ear),
        MakePartBehindBody(FoxTail, meshOptions: SkinPartMeshOptions.Tail),
        MakePartBehindBody(Tail, meshOptions: SkinPartMeshOptions.Tail),
        MakePartBehindBody(RingedTail, meshOptions: SkinPartMeshOptions.Tail),
        MakePartBehindBody(Spikes, "#FFB020", height: 28, meshOptions: SkinPartMeshOptions.Fin),
        MakePartBehindBody(BeeWings, "#DDF4FF", meshOptions: SkinPartMeshOptions.Wing),
        MakePartBehindBody(BatWings, "#7A2E52", meshOptions: SkinPartMeshOptions.Wing),
        MakePartBehindBody(FeatherWings, Colour.White, meshOptions: SkinPartMeshOptions.Wing),
        MakePartBehindBody(Mane, "#B5532A", height: 28, meshOptions: SkinPartMeshOptions.Ruff),
        MakePartBehindBody(Petals, "#FFC928", height: 32, meshOptions: SkinPartMeshOptions.Ruff),
        MakePartBehindBody(
            Cape,
            Palette.Danger,
            meshOptions: SkinPartMeshOptions.Back with
            {
                Depth = 32,
            }
        ),
        MakePartBehindBody(
            Hair,
            "#FF7AC3",
            height: 26,
            meshOptions: SkinPartMeshOptions.Ruff with
            {
                Depth = 13,
            }
        ),
        MakePartBehindBody(Flame, "#FF8B2B", height: 50, meshOptions: SkinPartMeshOptions.Hat),
        MakePartBehindBody(Arms, meshOptions: SkinPartMeshOptions.Ear),
    ];

    static void Fin(SkinPartPainter painter) =>
        painter.DrawThickShape(
            "M 26 20 C 34 4 48 -12 66 -18 C 71 -19 71 -15 69 -12 C 64 -2 66 8 74 20 Z"
        );

    static void SideFins(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes(
            "M 22 44 C 6 44 -8 52 -14 70 C -15 76 -10 77 -6 75 C 4 70 14 72 24 78 Z"
        );

    static void Flippers(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes(
            Shape.Ellipse(0, 0, 9, 20).Transformed(11, 58, degrees: 28)
        );

    static void FoxTail(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 78 80 C 96 86 116 76 114 52 C 113 36 104 28 98 30 C 92 32 96 42 92 50 C 88 58 78 58 74 62 Z"
        );
        painter.Fill(
            Shape.Parse(
                "M 114 52 C 113 36 104 28 98 30 C 92 32 96 42 93 48 C 100 44 106 50 114 52 Z"
            ),
            Colour.White
        );
    }

    static void Tail(SkinPartPainter painter)
    {
        painter.DrawTube(
            "M 78 75 C 100 79 106 65 100 55 C 96 47 104 39 110 43",
            painter.PartColour,
            10,
            painter.PartColour.Darker(0.3f),
            11
        );
    }

    static void RingedTail(SkinPartPainter painter)
    {
        painter.DrawTube(
            "M 78 72 C 98 79 108 68 108 43",
            painter.PartColour.Lighter(0.3f),
            17,
            painter.PartColour.Darker(0.3f),
            18
        );
        painter.DrawTubeStripe(new(96, 65), new(105, 74), Palette.Ink, 6);
        painter.DrawTubeStripe(new(100, 55), new(113, 57.5f), Palette.Ink, 6);
        painter.DrawTubeStripe(new(102, 44), new(114, 44), Palette.Ink, 6);
    }

    static void Spikes(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 20 22 L 24 2 Q 26 -2 29 2 L 42 18 Z");
        painter.DrawThickShape("M 62 18 L 73 2 Q 76 -2 77 2 L 82 22 Z");
        painter.DrawThickShape("M 36 18 L 47 -10 Q 50 -15 53 -10 L 66 18 Z");
    }

    static void BeeWings(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(
            Shape.Ellipse(0, 0, 24, 15).Transformed(2, 26, degrees: 32)
        );
        painter.FillMirroredPair(
            Shape.Ellipse(0, 0, 15, 8).Transformed(2, 25, degrees: 32),
            Colour.White
        );
    }

    static void BatWings(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(
            "M 22 30 C 8 28 -6 16 -16 10 C -24 24 -24 44 -18 60 C -12 52 -6 52 -2 60 C 4 54 12 54 24 64 Z"
        );
        painter.StrokeMirroredPair(
            "M 18 36 L -18 57 M 18 34 L -15 13 M 18 38 L -2 57",
            painter.PartColour.Lighter(0.22f),
            2.5f
        );
    }

    static void FeatherWings(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(
            "M 24 30 C 8 14 -14 6 -22 14 C -28 22 -22 34 -14 36 C -20 42 -14 52 -6 50 C -8 60 4 66 24 60 Z"
        );
        painter.StrokeMirroredPair(
            "M -10 36 C 0 38 8 36 13 34 M -3 50 C 4 50 9 49 13 47",
            "#B9C4DE",
            3
        );
    }

    static void Mane(SkinPartPainter painter)
    {
        var (mane, inner) = (Shape.Circle(50, 46, 46), Shape.Circle(50, 46, 42));
        for (var i = 0; i < 12; i++)
        {
            mane = mane.With(Shape.Circle(0, -44, 14).Transformed(50, 46, degrees: i * 30));
            inner = inner.With(Shape.Circle(0, -38, 12).Transformed(50, 46, degrees: i * 30 + 15));
        }
        painter.DrawThickShape(mane);
        painter.Fill(inner, painter.PartColour.Lighter(0.14f));
    }

    static void Petals(SkinPartPainter painter)
    {
        for (var i = 0; i < 12; i++)
            painter.DrawThickShape(
                Shape.Ellipse(0, -49, 12, 19).Transformed(50, 48, degrees: i * 30)
            );
    }

    static void Cape(SkinPartPainter painter) =>
        painter.DrawThickShape(
            "M 22 26 C 4 44 -8 70 -12 90 C 4 96 18 88 30 94 C 44 98 56 98 70 94 C 82 88 96 96 112 90 C 108 70 96 44 78 26 Z"
        );

    static void Hair(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 36 22 C 26 8 36 -6 54 -5 C 74 -13 94 0 91 20 C 101 28 105 42 98 54 C 103 66 95 79 84 80 L 70 22 Z"
        );
        painter.Stroke(
            "M 70 2 C 84 4 86 14 89 26 C 95 38 92 48 91 58",
            painter.PartColour.Lighter(0.5f),
            5
        );
    }

    static void Flame(SkinPartPainter painter)
    {
        painter.DrawThickShape(Shape.Box(45, -2, 10, 22, 4), Colour.White);
        painter.DrawThickShape(
            "M 50 -36 C 62 -24 66 -14 60 -5 C 55 1 45 1 40 -5 C 34 -14 42 -22 50 -36 Z",
            thickness: 2
        );
        painter.Fill(
            Shape.Parse(
                "M 50 -22 C 57 -14 57 -8 54 -4 C 52 -2 48 -2 46 -4 C 43 -8 45 -14 50 -22 Z"
            ),
            "#FFE27A"
        );
    }

    static void Arms(SkinPartPainter painter) =>
        painter.DrawMirroredTubes(
            "M 20 59 H 4 Q -2 59 -2 53 V 43",
            painter.PartColour,
            15,
            painter.PartColour.Darker(0.3f),
            17
        );
}
