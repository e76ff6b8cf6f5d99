using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Skin parts that are painted on the face, such as spots and stripes. The edge of the face cuts them off.</summary>
static class MarkingParts
{
    public static readonly SkinPart[] All =
    [
        MakeMarking(PlainFace),
        MakeMarking(Muzzle, Colour.White),
        MakeMarking(Belly, Colour.White),
        MakeMarking(FoxCheeks, Colour.White, meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(EyePatches, Palette.Ink),
        MakeMarking(OneEyePatch, "#8A5636"),
        MakeMarking(OwlFace, "#FFE9C7"),
        MakeMarking(Bandit, Palette.Ink),
        MakeMarking(CowSpots, Palette.Ink, meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(TigerStripes, Palette.Ink, meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(BeeStripes, Palette.Ink, meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(LadybugSpots, Palette.Ink, meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(Seeds, "#FFE27A", meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(Melon, "#FF5B6E", meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(Lattice, "#D98A00", meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(Ribs, meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(Chocolate, "#7A4A2E", meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(Warts, meshOptions: SkinPartMeshOptions.Hide),
        MakeMarking(Bandages, "#D9C9A8"),
        MakeMarking(Screen, "#2A355F"),
        MakeMarking(Ninja, "#FFD9B8"),
        MakeMarking(Visor, "#2F4C9E"),
        MakeMarking(Lashes, Palette.Ink),
    ];

    /// <summary>The cheeks and the smile of a cube that wears nothing, with a reflection on its forehead.</summary>
    public static void PlainFace(SkinPartPainter painter)
    {
        painter.FillMirroredPair(
            CharacterCubePicture.LeftCheek,
            CharacterCubePicture.GetCheekColour(painter.BodyColour)
        );
        painter.Stroke(CharacterCubePicture.Smile, Palette.Ink, CharacterCubePicture.SmileWidth);
        painter.Stroke("M 23.5 32 Q 24.5 23.5 33 22.5", Colour.White.WithAlpha(0.5f), 4.5f);
    }

    static void Muzzle(SkinPartPainter painter) => painter.Fill(Shape.Ellipse(50, 67, 25, 15));

    static void Belly(SkinPartPainter painter) =>
        painter.Fill(
            Shape.Parse(
                "M 50 34 C 42 22 22 24 22 46 C 22 66 34 80 50 80 C 66 80 78 66 78 46 C 78 24 58 22 50 34 Z"
            )
        );

    static void FoxCheeks(SkinPartPainter painter) =>
        painter.FillMirroredPair("M 10 46 C 26 48 40 54 50 66 V 80 H 10 Z");

    static void EyePatches(SkinPartPainter painter) =>
        painter.FillMirroredPair(Shape.Ellipse(0, 0, 13, 18).Transformed(34, 48, degrees: 24));

    static void OneEyePatch(SkinPartPainter painter) => painter.Fill(Shape.Ellipse(66, 43, 18, 21));

    static void OwlFace(SkinPartPainter painter) =>
        painter.FillMirroredPair(Shape.Circle(36, 46, 17));

    static void Bandit(SkinPartPainter painter) =>
        painter.Fill(
            Shape.Parse(
                "M 10 40 C 24 26 40 28 50 38 C 60 28 76 26 90 40 V 56 C 76 66 60 62 50 52 C 40 62 24 66 10 56 Z"
            )
        );

    static void CowSpots(SkinPartPainter painter)
    {
        painter.Fill(Shape.Parse("M 10 10 H 40 C 42 24 34 34 24 32 C 20 36 14 36 10 34 Z"));
        painter.Fill(Shape.Ellipse(84, 50, 13, 16));
    }

    static void TigerStripes(SkinPartPainter painter)
    {
        painter.Fill(Shape.Parse("M 45 12 H 55 L 50 31 Z"));
        painter.FillMirroredPair("M 28 12 H 37 L 37 27 Z");
        painter.FillMirroredPair("M 12 36 L 25 42 L 12 46 Z");
        painter.FillMirroredPair("M 12 53 L 27 57 L 12 64 Z");
    }

    static void BeeStripes(SkinPartPainter painter)
    {
        painter.Fill(Shape.Box(10, 20, 80, 11));
        painter.Fill(Shape.Box(10, 61, 80, 12));
    }

    static void LadybugSpots(SkinPartPainter painter)
    {
        painter.Fill(Shape.Box(47.5f, 10, 5, 70));
        painter.FillMirroredPair(Shape.Circle(29, 23, 7));
        painter.FillMirroredPair(Shape.Circle(19, 60, 8));
        painter.FillMirroredPair(Shape.Circle(39, 67, 5));
    }

    static void Seeds(SkinPartPainter painter)
    {
        foreach (
            var (x, y) in ((float, float)[])
                [
                    (26, 24),
                    (42, 21),
                    (58, 21),
                    (74, 24),
                    (50, 32),
                    (21, 62),
                    (36, 65),
                    (64, 65),
                    (79, 62),
                ]
        )
            painter.Fill(Shape.Ellipse(x, y, 2.4f, 3.6f));
    }

    static void Melon(SkinPartPainter painter)
    {
        painter.Fill(Shape.Box(10, 10, 80, 53), "#DDF5C0");
        painter.Fill(Shape.Box(10, 10, 80, 47));
        foreach (
            var (x, y) in ((float, float)[])
                [(30, 24), (50, 27), (70, 24), (50, 49), (22, 40), (78, 40)]
        )
            painter.Fill(Shape.Ellipse(x, y, 2.6f, 4), Palette.Ink);
    }

    static void Lattice(SkinPartPainter painter)
    {
        for (var x = -20; x < 110; x += 17)
        {
            painter.Stroke($"M {x} 10 L {x + 64} 74", painter.PartColour.WithAlpha(0.6f), 3);
            painter.Stroke($"M {x} 74 L {x + 64} 10", painter.PartColour.WithAlpha(0.6f), 3);
        }
    }

    static void Ribs(SkinPartPainter painter)
    {
        foreach (var x in (ReadOnlySpan<int>)[22, 50, 78])
            painter.Stroke($"M {x} 18 V 68", painter.PartColour.Darker(0.22f), 4);
        painter.StrokeMirroredPair("M 33 24 L 36 27 M 33 65 L 36 62", Colour.White, 2.5f);
    }

    static void Chocolate(SkinPartPainter painter)
    {
        foreach (
            var (x, y, size) in ((float, float, float)[])
                [
                    (26, 25, 6),
                    (49, 20, 4),
                    (73, 27, 6),
                    (23, 60, 3.5f),
                    (76, 61, 4.5f),
                    (50, 34, 4),
                    (40, 67, 4),
                ]
        )
            painter.Fill(Shape.Circle(x, y, size));
    }

    static void Warts(SkinPartPainter painter)
    {
        foreach (
            var (x, y, size) in ((float, float, float)[])
                [(24, 25, 5), (46, 22, 3.5f), (72, 26, 5), (26, 68, 3.5f), (75, 68, 4), (60, 67, 3)]
        )
            painter.Fill(Shape.Circle(x, y, size), painter.PartColour.Lighter(0.35f));
    }

    static void Bandages(SkinPartPainter painter)
    {
        painter.Stroke(
            "M 10 24 L 90 17 M 10 31 L 60 31 M 90 27 L 54 34 M 10 66 L 90 60 M 10 58 L 30 62 M 62 73 L 90 68",
            painter.PartColour,
            3.5f
        );
        painter.Fill(Shape.Box(18, 34, 64, 23, 10), Palette.Ink);
    }

    static void Screen(SkinPartPainter painter) => painter.Fill(Shape.Box(20, 26, 60, 46, 15));

    static void Ninja(SkinPartPainter painter) => painter.Fill(Shape.Box(18, 31, 64, 28, 13));

    static void Visor(SkinPartPainter painter) => painter.Fill(Shape.Box(20, 21, 60, 44, 18));

    static void Lashes(SkinPartPainter painter) =>
        painter.StrokeMirroredPair(
            "M 27.9 37.8 L 20.5 32.5 M 31.5 33.6 L 26.5 25.5",
            painter.PartColour,
            3.2f
        );
}
