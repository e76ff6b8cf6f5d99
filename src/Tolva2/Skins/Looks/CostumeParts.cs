/*
 * Builds the parts of full costumes: helmets, caps, goggles, shirts and a hood with an opening for
 * the face. The list at the top passes the drawing methods to factory methods of SkinPart,
 * together with a colour and, where needed, a height, a 3D shape and a place for the crown. The
 * colours and 3D shapes that the list reads are static fields of this class, so they must be
 * initialised before it. Inside a drawing method, later shapes cover earlier ones, and several
 * methods rely on this to hide roots and joints.
 */
using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Skin parts for outfits in which heroes wear a costume, such as a knight or a carrot.</summary>
static class CostumeParts
{
    static readonly Colour Steel = "#C3CEE8";
    static readonly Colour Gold = "#FFC928";

    /// <summary>3D shape of a decoration that stands upright in front of a helmet.</summary>
    static readonly SkinPartMeshOptions Crest = new(Depth: -33, HalfThickness: 4);

    /// <summary>
    /// Lies slightly behind the middle of the character, where negative depths are closer to the
    /// viewer.
    /// </summary>
    static readonly SkinPartMeshOptions Feather = new(Depth: 4, HalfThickness: 9);

    /// <summary>
    /// Static fields are initialised from top to bottom, so Steel, Gold, Crest and Feather must
    /// stay above this list, or it would read their default values. Two entries set their own
    /// crown. For Crescent, a crown placed by CrownPlacement.OnHat would have its bottom at 15 - 52
    /// + 6 = -31, up between the tips. At y = -13 it sits in the hollow instead, whose lowest point
    /// is at y = -12. The crown for Periscope moves left and leans left, away from the tube at x =
    /// 64.
    /// </summary>
    public static readonly SkinPart[] All =
    [
        MakeMarking(Hood, Colour.White, SkinPartMeshOptions.Face),
        MakePartBehindBody(Plume, Palette.Danger, height: 36, meshOptions: Feather),
        MakePartInFrontOfBody(Earflaps, "#A8523C", height: 34),
        MakePartInFrontOfBody(KnightHelmet, Steel, height: 32),
        MakePartInFrontOfBody(
            RaisedGoggles,
            "#5B6AA0",
            height: 12,
            meshOptions: SkinPartMeshOptions.Face
        ),
        MakePartInFrontOfBody(Roe, "#FF7A2E", height: 22),
        MakePartInFrontOfBody(Kabuto, "#323B66", height: 30),
        MakePartInFrontOfBody(Crescent, Gold, height: 52, meshOptions: Crest, crown: new(50, -13)),
        MakePartInFrontOfBody(CaptainCap, Colour.White, height: 39),
        MakePartInFrontOfBody(
            Periscope,
            "#F0A81C",
            height: 46,
            crown: new(36, 1, LeanDegrees: -10)
        ),
        MakePartInFrontOfBody(Portholes, Steel, meshOptions: SkinPartMeshOptions.Face),
        MakePartInFrontOfBody(Nori, "#24503F", meshOptions: SkinPartMeshOptions.Belt),
        MakePartInFrontOfBody(StripedShirt, "#4A5BB8", meshOptions: SkinPartMeshOptions.Belt),
    ];

    /// <summary>The opening of a costume, in which the character's own face is visible.</summary>
    static void Hood(SkinPartPainter painter)
    {
        painter.Fill(Opening(0), painter.BodyColour.Darker(0.22f));
        painter.Fill(Opening(4));

        // The inset moves the left, right and top edges inwards and shrinks the corner radius by
        // the same amount, which keeps the rim evenly wide around the corners. An inset of 4 gives
        // x = 21 to 79 instead of 17 to 83. The height stays 80, so the bottom moves down from 107
        // to 111, and no rim appears there.
        static Shape Opening(float inset) =>
            Shape.Box(17 + inset, 27 + inset, 66 - inset * 2, 80, 26 - inset);
    }

    static void Plume(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 44 -6 C 36 -32 66 -40 90 -28 C 110 -18 118 4 107 28 C 103 36 95 34 97 26 C 101 8 88 -4 60 -2 Z"
        );
        // The highlight follows the upper curve of the plume, so both paths must change together.
        painter.Stroke("M 54 -12 C 76 -22 100 -10 103 18", painter.PartColour.Lighter(0.4f), 4);
    }

    static void Earflaps(SkinPartPainter painter)
    {
        // The flaps start at y = 14, and the lower step of the brim, which ends at y = 25, later
        // covers their tops.
        painter.DrawMirroredThickShapes(Shape.Box(2, 14, 19, 52, 9.5f));
        painter.DrawMirroredThickShapes(Shape.Box(5, 20, 12, 42, 6), "#FFF1DC", 2);
        painter.DrawThickShape("M 18 14 C 16 -14 34 -19 50 -19 C 66 -19 84 -14 82 14 Z");
        // The brim gets narrower in two steps, so that the cap rises from it at a clear edge.
        painter.DrawThickShape(Shape.Box(13, -3, 74, 15, 7.5f), "#FFF1DC");
        painter.DrawThickShape(Shape.Box(9, 3, 82, 22, 11), "#FFF1DC");
        painter.DrawThickShape(Shape.Circle(50, 13, 7.5f), "#4FA3F0", 2);
        painter.Fill(Shape.Star(50, 13, 6, 2.4f, 6), Colour.White);
    }

    static void KnightHelmet(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 11 25 C 8 -12 32 -19 50 -19 C 68 -19 92 -12 89 25 Q 50 18 11 25 Z"
        );
        painter.DrawThickShape(
            "M 5 12 Q 50 -12 95 12 Q 98 22 92 27 Q 50 8 8 27 Q 2 22 5 12 Z",
            painter.PartColour.Lighter(0.3f)
        );
        painter.StrokeMirroredPair("M 22 17 L 35 13", Palette.Ink, 4);
        // The ridge starts at y = -23, a little above the dome, and is painted last because it
        // crosses both the dome and the brow band.
        painter.DrawThickShape(Shape.Box(45, -23, 10, 33, 5), Gold, 2);
    }

    static void RaisedGoggles(SkinPartPainter painter)
    {
        painter.Fill(Shape.Box(8, 15, 84, 9), painter.PartColour.Darker(0.3f));
        // The two rims and the bridge are merged before they are drawn, so that one outline runs
        // around the whole frame without seams. The lenses have a radius of 9.5 in rims of 14,
        // which leaves 4.5 units of gold.
        painter.DrawThickShape(
            Shape.Circle(33, 17, 14).With(Shape.Circle(67, 17, 14)).With(Shape.Box(40, 13, 20, 8)),
            Gold,
            3
        );
        painter.FillMirroredPair(Shape.Circle(33, 17, 9.5f), "#8BE8FF");
        painter.StrokeMirroredPair("M 28 20 L 35 12", Colour.White, 3.5f);
    }

    static void Roe(SkinPartPainter painter)
    {
        painter.DrawThickShape(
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
            // An egg and its glint are painted together, so that an egg further down the list
            // covers its neighbour completely where they overlap. The eggs at (22, 8) and (30, 16)
            // are about 11.3 apart, less than two radii of 6.
            painter.Fill(Shape.Circle(x, y, 6), painter.PartColour.Lighter(0.35f));
            painter.Fill(Shape.Circle(x - 1.5f, y - 2, 2), Colour.White);
        }
    }

    static void Kabuto(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes("M 24 6 L -4 28 Q -8 44 0 50 L 17 40 Z", Palette.Danger);
        painter.StrokeMirroredPair("M 16 17 L -4 33 M 17 27 L -4 42", Gold, 3);
        // The dome hides the inner ends of the neck guards and their stripes, so it must follow
        // them.
        painter.DrawThickShape("M 13 21 C 10 -10 32 -17 50 -17 C 68 -17 90 -10 87 21 Z");
        painter.DrawThickShape(
            "M 9 18 Q 50 2 91 18 Q 95 24 90 28 Q 50 15 10 28 Q 5 24 9 18 Z",
            Gold,
            3
        );
    }

    static void Crescent(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 50 8 C 26 4 10 -14 12 -40 C 20 -22 34 -12 50 -12 C 66 -12 80 -22 88 -40 C 90 -14 74 4 50 8 Z",
            thickness: 3
        );
        painter.DrawThickShape(Shape.Circle(50, -3, 7.5f), Palette.Danger, 2);
    }

    static void CaptainCap(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 8 0 C 6 -18 32 -22 50 -22 C 68 -22 94 -18 92 0 C 86 9 14 9 8 0 Z"
        );
        painter.DrawThickShape("M 18 -1 Q 50 8 82 -1 L 81 16 Q 50 24 19 16 Z", "#2F4C9E", 2);
        // The lower curve of the peak would sag to y = 32.5 in the middle. The box cuts it off at
        // y = 29, which keeps it above the eyes.
        painter.DrawCapPeak(
            Shape
                .Parse("M 16 14 Q 50 24 84 14 Q 92 22 86 29 Q 50 36 14 29 Q 8 22 16 14 Z")
                .Intersect(Shape.Box(0, 0, 100, 29)),
            Palette.Ink,
            2
        );
        painter.DrawThickShape(Shape.Star(50, 7, 7, 3.4f, 5), Gold, 1.5f);
    }

    static void Periscope(SkinPartPainter painter)
    {
        painter.DrawTube(
            "M 64 10 V -28 Q 64 -34 58 -34 H 44",
            painter.PartColour,
            12,
            painter.PartColour.Darker(0.3f),
            13
        );
        painter.DrawThickShape(Shape.Circle(42, -34, 9.5f), "#5B6AA0", 3);
        painter.Fill(Shape.Circle(42, -34, 6), "#8BE8FF");
        // The base spans y = 0 to 18 and hides the open foot of the tube at y = 10.
        painter.DrawThickShape(Shape.Box(24, 0, 52, 18, 8));
        painter.DrawThickShape(Shape.Box(16, 11, 68, 9, 4.5f), "#C3CEE8", 3);
    }

    static void Portholes(SkinPartPainter painter)
    {
        // The openings are so large that the rims lie on the flat face, not on the slopes of the eyes.
        var rim = Shape.Ellipse(34.5f, 45, 19.5f, 22.5f);
        var opening = Shape.Ellipse(35.8f, 45, 13.2f, 16.4f);
        // The left rim reaches x = 54 and its mirror image starts at x = 46, so together they form
        // a bridge over the nose. The openings must be cut after the merge: the left one ends at x
        // = 49, and the right rim would otherwise cover its last 3 units.
        painter.DrawThickShape(
            rim.With(rim.Mirrored(50)).Without(opening).Without(opening.Mirrored(50)),
            thickness: 2.5f
        );
    }

    /// <summary>
    /// The box reaches far below the cube, so only its top edge at y = 73 matters, and the body's
    /// outline shapes the rest.
    /// </summary>
    static void Nori(SkinPartPainter painter) =>
        painter.Fill(painter.LowerBody.Intersect(Shape.Box(0, 73, 100, 40)));

    static void StripedShirt(SkinPartPainter painter)
    {
        painter.Fill(painter.LowerBody.Intersect(Shape.Box(0, 70, 100, 40)), Colour.White);
        // The stripes cover y = 73 to 77.5 and 81 to 85.5, with 3.5 units of the white layer
        // between them.
        painter.Fill(painter.LowerBody.Intersect(Shape.Box(0, 73, 100, 4.5f)));
        painter.Fill(painter.LowerBody.Intersect(Shape.Box(0, 81, 100, 4.5f)));
    }
}
