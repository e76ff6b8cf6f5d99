using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Skin parts of heroes (characters with powers). They give each hero an outline that is easy to recognise.</summary>
static class HeroParts
{
    static readonly Colour Ivory = "#FFF3DC";
    static readonly Colour Gold = "#FFD23F";

    static readonly SkinPartMeshOptions Paw = new(Depth: 0, HalfThickness: 12);
    static readonly SkinPartMeshOptions Dome = new(Depth: 20, HalfThickness: 26)
    {
        IsRepeatedOnBack = true,
    };

    /// <summary>3D shape of feathers that begin between the eyes and sweep back over the head.</summary>
    static readonly SkinPartMeshOptions Plume = new(Depth: -29, HalfThickness: 5.5f)
    {
        DepthPerUnitFromCentre = 0.5f,
    };
    static readonly SkinPartMeshOptions Tusk = new(Depth: -24, HalfThickness: 6);

    public static readonly SkinPart[] All =
    [
        MakePartBehindBody(Feet, meshOptions: Paw),
        MakePartBehindBody(BentEars, height: 45, crown: new(15, 16, LeanDegrees: -26, Depth: 6)),
        MakePartBehindBody(Claws, height: 22),
        MakePartBehindBody(RaisedPaws, meshOptions: Paw),
        MakePartBehindBody(Quills, height: 30, meshOptions: Dome),
        MakePartBehindBody(GreatHorns, Ivory, height: 38),
        MakePartBehindBody(BullEars),
        MakePartBehindBody(MantleFins),
        MakePartBehindBody(
            Mantle,
            height: 34,
            meshOptions: SkinPartMeshOptions.Hat,
            crown: new(50, -8, LeanDegrees: 8)
        ),
        MakePartBehindBody(Tentacles),
        MakePartBehindBody(Spout, "#BFEBFF", height: 44),
        MakePartBehindBody(Fluke, meshOptions: SkinPartMeshOptions.Tail),
        MakePartBehindBody(OwlWings, meshOptions: SkinPartMeshOptions.Wing),
        MakePartBehindBody(Shell, "#D9842F", height: 38, meshOptions: Dome),
        MakePartBehindBody(Bolts, "#FFD23F", height: 48),
        MakePartBehindBody(Fan, height: 48, meshOptions: SkinPartMeshOptions.Back),
        MakePartBehindBody(
            DragonWings,
            "#7A1F33",
            height: 36,
            meshOptions: SkinPartMeshOptions.Wing
        ),
        MakePartBehindBody(Quiff, "#D9622B", height: 32, meshOptions: Paw, crown: new(50, -13)),
        MakePartInFrontOfBody(BullMuzzle, "#FFC9AE", meshOptions: SkinPartMeshOptions.Face),
        MakePartInFrontOfBody(GreatTufts, height: 24, meshOptions: Plume, crown: new(50, 15)),
        MakePartInFrontOfBody(ChestFeathers, "#FFE9C7", meshOptions: SkinPartMeshOptions.Face),
        MakePartInFrontOfBody(WhaleBelly, "#EAF6FF", meshOptions: SkinPartMeshOptions.Belt),
        MakePartInFrontOfBody(Tusks, Ivory, meshOptions: Tusk),
    ];

    static void Feet(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(Shape.Ellipse(27, 88, 17, 11));
        painter.FillMirroredPair(
            Shape.Ellipse(27, 89, 9, 6),
            painter.PartColour.Mix("#FFE3C2", 0.6f)
        );
    }

    static void BentEars(SkinPartPainter painter)
    {
        painter.DrawThickShape(Shape.Ellipse(0, 0, 12, 29).Transformed(32, -6, degrees: -9));
        painter.Fill(Shape.Ellipse(0, 0, 6, 20).Transformed(32, -5, degrees: -9), "#FF9FC0");
        painter.DrawThickShape(
            "M 56 18 L 55 -16 C 56 -34 78 -36 92 -22 C 104 -10 104 6 94 8 C 84 9 82 -8 78 -8 L 78 18 Z"
        );
        painter.Fill(
            Shape.Parse("M 63 16 L 62 -14 C 63 -22 72 -24 78 -18 L 72 -12 L 71 16 Z"),
            "#FF9FC0"
        );
    }

    static void Claws(SkinPartPainter painter)
    {
        painter.StrokeMirroredPair(
            "M 22 66 C 8 68 0 58 1 42",
            painter.PartColour.Darker(0.15f),
            11
        );
        painter.DrawMirroredThickShapes(
            "M -4 44 C -26 36 -28 8 -12 -8 C -10 4 -6 12 1 16 C 6 10 9 2 8 -10 C 28 4 28 36 8 44 Z"
        );
        painter.StrokeMirroredPair(
            "M 18 71 C 0 70 -2 80 9 94 M 28 79 Q 18 84 24 95",
            painter.PartColour.Darker(0.15f),
            8
        );
    }

    static void RaisedPaws(SkinPartPainter painter)
    {
        painter.StrokeMirroredPair(
            "M 24 70 C 8 72 0 62 -2 48",
            painter.PartColour.Darker(0.3f),
            17
        );
        painter.DrawMirroredThickShapes(Shape.Circle(-5, 34, 19));
        painter.FillMirroredPair(Shape.Ellipse(-5, 40, 8, 6.5f), "#FF9FB0");
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-15, 31), (-5, 25), (5, 31)])
            painter.FillMirroredPair(Shape.Circle(x, y, 4), "#FF9FB0");
    }

    static void Quills(SkinPartPainter painter)
    {
        var outline = Shape.Circle(50, 48, 44);
        // There are no quills at the bottom, where the character stands.
        for (var degrees = -126; degrees <= 126; degrees += 18)
            outline = outline.With(
                Shape
                    .Polygon(new(-11, -36), new(0, -68), new(11, -36))
                    .Transformed(50, 48, degrees: degrees)
            );
        painter.DrawThickShape(outline);
    }

    static void GreatHorns(SkinPartPainter painter)
    {
        var horn = Shape.Parse(
            "M 38 32 C 14 36 -20 28 -27 2 C -30 -10 -28 -18 -23 -22 C -19 -25 -16 -22 -16 -17 C -15 -4 -2 4 14 6 C 26 8 36 14 40 22 Z"
        );
        painter.DrawMirroredThickShapes(horn);
        painter.FillMirroredPair(
            horn.With(horn.Stroked(1.6f)).Intersect(Shape.Box(-40, -40, 60, 36)),
            "#5A3A34"
        );
    }

    static void BullEars(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes("M 24 36 C 10 32 -4 36 -9 45 C -4 55 12 56 24 50 Z");
        painter.FillMirroredPair("M 20 41 C 10 38 2 40 -2 45 C 2 50 12 51 20 47 Z", "#FF9FB0");
    }

    static void BullMuzzle(SkinPartPainter painter)
    {
        painter.DrawThickShape(Shape.Box(29, 57.5f, 42, 23, 11), thickness: 3);
        painter.FillMirroredPair(
            Shape.Ellipse(0, 0, 3, 4.2f).Transformed(41, 66, degrees: 20),
            "#8E2F4C"
        );
        painter.DrawMirroredWhiskers("M 45.5 69 C 42 80 46 84 50 84", Gold, 4.4f);
    }

    static void MantleFins(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes("M 34 -8 C 16 -18 -2 -8 -4 10 C 8 8 20 12 26 18 Z");

    static void Mantle(SkinPartPainter painter) =>
        painter.DrawThickShape("M 17 30 C 17 6 34 -11 50 -22 C 66 -11 83 6 83 30 Z");

    static void Tentacles(SkinPartPainter painter) =>
        painter.DrawMirroredTubes(
            "M 22 73 C 18 86 8 80 2 92 M 40 77 C 40 87 34 88 32 93",
            painter.PartColour,
            14,
            painter.PartColour.Darker(0.3f),
            14
        );

    static void Spout(SkinPartPainter painter) =>
        painter.DrawMirroredTubes(
            "M 47 16 C 47 -4 46 -28 32 -28 C 22 -28 18 -20 18 -10",
            painter.PartColour,
            11,
            painter.PartColour.Darker(0.25f),
            11,
            edgeOffsetY: 2
        );

    static void Fluke(SkinPartPainter painter) =>
        painter.DrawThickShape(
            "M 62 68 C 90 74 100 62 99 50 C 86 46 80 34 82 22 C 94 22 102 28 106 38 C 112 28 122 24 130 26 C 130 40 124 50 113 52 C 116 74 100 90 62 81 Z"
        );

    static void GreatTufts(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes(
            "M 51 41 C 44 32 30 31 20 21 C 12 13 6 4 3 -10 C 20 -7 34 2 42 13 C 48 21 51 30 51 41 Z"
        );

    static void OwlWings(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(
            Feather(-5, 57, 42, 26)
                .With(Feather(3, 63, 24, 26))
                .With(Feather(13, 66, 8, 22))
                .With(Shape.Circle(15, 46, 15))
        );
        foreach (var (x, y, degrees) in ((float, float, float)[])[(-13, 66, 42), (-3, 76, 24)])
            painter.FillMirroredPair(
                Shape.Ellipse(0, 0, 5, 8).Transformed(x, y, degrees: degrees),
                painter.PartColour.Mix("#FFE3B0", 0.6f)
            );

        static Shape Feather(float x, float y, float degrees, float length) =>
            Shape.Ellipse(0, 0, 10, length).Transformed(x, y, degrees: degrees);
    }

    static void ChestFeathers(SkinPartPainter painter) =>
        painter.Stroke(
            "M 22 72 Q 26 77.5 30 72 M 70 72 Q 74 77.5 78 72 M 32 75.5 Q 36 81 40 75.5 M 60 75.5 Q 64 81 68 75.5",
            painter.PartColour,
            3
        );

    static void WhaleBelly(SkinPartPainter painter) =>
        painter.Fill(painter.LowerBody.With(Shape.Box(14.5f, 59, 71, 12)));

    static void Shell(SkinPartPainter painter)
    {
        const float plateRadius = 16.5f;
        const float distance = 31;
        painter.DrawThickShape(Shape.Ellipse(50, 36, 60, 60), painter.PartColour.Lighter(0.45f));
        var dome = Shape.Ellipse(50, 35, 52, 52);
        painter.Fill(dome, painter.PartColour.Darker(0.5f));
        // Six-sided plates like a honeycomb. The middle one is visible from behind, others above and beside the head.
        var plates =
            from column in Enumerable.Range(-2, 5)
            from row in Enumerable.Range(-2, 5)
            let middle = new Vector2(column * 0.866f, row + column % 2 * 0.5f) * distance
            select Enumerable
                .Range(0, 6)
                .Select(i => new Vector2(50, 35) + middle + Maths.Direction(i * 60) * plateRadius)
                .ToArray();
        painter.Fill(Shape.Polygons(plates).Intersect(dome));
    }

    static void Bolts(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes("M 28 24 L 8 0 L 19 -3 L 0 -36 L 36 -10 L 25 -6 L 46 18 Z");
        painter.DrawMirroredThickShapes(Shape.Box(5, 34, 20, 26, 7), "#2F4C9E");
    }

    static void Fan(SkinPartPainter painter)
    {
        for (var degrees = -88; degrees <= 88; degrees += 22)
        {
            painter.DrawThickShape(
                Shape.Ellipse(0, -50, 13, 25).Transformed(50, 52, degrees: degrees)
            );
            painter.Fill(Shape.Circle(0, -61, 8).Transformed(50, 52, degrees: degrees), "#FFD23F");
            painter.Fill(
                Shape.Circle(0, -61, 4.5f).Transformed(50, 52, degrees: degrees),
                "#2F4C9E"
            );
        }
    }

    static void DragonWings(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(
            "M 28 44 C 12 34 0 10 -6 -28 C -22 -22 -32 4 -30 48 L -18 36 L -10 54 L 0 42 L 8 60 L 28 62 Z"
        );
        painter.StrokeMirroredPair(
            "M 18 44 L -8 -16 M 17 46 L -20 4 M 16 48 L -27 29",
            painter.PartColour.Lighter(0.25f),
            3
        );
    }

    static void Quiff(SkinPartPainter painter) =>
        painter.DrawThickShape(
            "M 26 22 C 17 4 26 -11 44 -16 C 41 -10 42 -6 46 -3 C 52 -14 63 -18 77 -15 C 70 -10 69 -5 72 -1 C 79 -4 85 -2 90 2 C 82 5 80 12 76 22 Z"
        );

    static void Tusks(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes(
            "M 34 64 C 30 92 -12 100 -22 58 C -23 50 -14 49 -12 56 C -6 76 16 74 22 60 Z"
        );
}
