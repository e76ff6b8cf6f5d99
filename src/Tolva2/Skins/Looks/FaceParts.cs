/*
 * Builds what a character has on its face: noses, mouths, beards, eyewear and brows. The list
 * passes the drawing methods to the factory method for parts in front of the body, with a colour
 * of their own where they have one. Parts near the eyes, which lie around y = 45, either leave
 * holes for them or cover them on purpose. Many methods paint a mouth line or a dark mouth in a
 * fixed colour, so that the part's colour affects only the feature itself, such as the fangs or
 * the tongue.
 */
using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Skin parts on the face, such as noses, mouths, beards and glasses.</summary>
static class FaceParts
{
    static readonly Colour Mouth = "#8E2F4C";

    /// <summary>3D shape of brows, which stand out in front of the eyes.</summary>
    static readonly SkinPartMeshOptions Brow = new(Depth: -31, HalfThickness: 3.6f);

    /// <summary>3D shape of a patch, which is flat in front of the eye and bends back beside it.</summary>
    static readonly SkinPartMeshOptions Patch = Brow with { DepthPerUnitFromCentre = 0.25f };

    /// <summary>
    /// Mouth, Brow and Patch must be initialised before this list reads them, and Patch in turn
    /// copies Brow, so the order of these fields matters. The strap and the patch are separate
    /// entries because only the patch has the 3D shape that bends back.
    /// </summary>
    public static readonly SkinPart[] All =
    [
        MakePartInFrontOfBody(Nose, Palette.Ink),
        MakePartInFrontOfBody(MuzzleMouth, Palette.Ink),
        MakePartInFrontOfBody(Whiskers, Colour.White),
        MakePartInFrontOfBody(Snout, "#FF9FC0"),
        MakePartInFrontOfBody(Beak, "#FFA51F"),
        MakePartInFrontOfBody(Trunk),
        MakePartInFrontOfBody(Teeth, Colour.White),
        MakePartInFrontOfBody(SharkTeeth, Colour.White),
        MakePartInFrontOfBody(Fangs, Colour.White),
        MakePartInFrontOfBody(Smile, Palette.Ink),
        MakePartInFrontOfBody(WideSmile, Palette.Ink),
        MakePartInFrontOfBody(Laugh, Mouth),
        MakePartInFrontOfBody(Tongue, "#FF7F96"),
        MakePartInFrontOfBody(Cheeks, "#FF7F96"),
        MakePartInFrontOfBody(Moustache, "#6B3F2A"),
        MakePartInFrontOfBody(Beard, Colour.White),
        MakePartInFrontOfBody(CarrotNose, "#FF8B2B"),
        MakePartInFrontOfBody(RedNose, "#FF4256"),
        MakePartInFrontOfBody(Glasses, Palette.Ink),
        MakePartInFrontOfBody(Sunglasses, "#1B2140"),
        MakePartInFrontOfBody(EyePatchStrap, "#1B2140"),
        MakePartInFrontOfBody(EyePatch, "#1B2140", meshOptions: Patch),
        MakePartInFrontOfBody(Goggles, "#FFB020"),
        MakePartInFrontOfBody(Snorkel, Palette.Danger),
        MakePartInFrontOfBody(Brows, Palette.Ink, meshOptions: Brow),
        MakePartInFrontOfBody(SleepyLids, meshOptions: Brow),
        MakePartInFrontOfBody(HeroMask, Palette.Ink),
    ];

    static void Nose(SkinPartPainter painter)
    {
        // The nose ends at y = 67, and the line of MuzzleMouth starts at y = 66, so the two join
        // when a character has both.
        painter.FillThickIn3D(Shape.Parse("M 43 59 Q 50 56 57 59 Q 57 65 50 67 Q 43 65 43 59 Z"));
        painter.DrawGloss(Shape.Ellipse(48, 60.5f, 2.5f, 1.3f));
    }

    /// <summary>The mouth of a cat, dog or bear, below a nose.</summary>
    static void MuzzleMouth(SkinPartPainter painter) =>
        painter.StrokeMirroredPair(
            "M 50 66 V 68.5 Q 49.5 73 45 73 Q 41 73 39.5 69.5",
            painter.PartColour,
            3
        );

    static void Whiskers(SkinPartPainter painter) =>
        painter.DrawMirroredWhiskers("M 24 61 L 6 57 M 24 66 L 7 68", painter.PartColour, 3);

    static void Snout(SkinPartPainter painter)
    {
        painter.DrawThickShape(Shape.Box(33, 57.5f, 34, 18, 9), thickness: 3);
        // The nostrils are a mix of the snout's colour and the mouth colour, so they stay related
        // to the snout if it is recoloured.
        painter.FillMirroredPair(
            Shape.Ellipse(43.5f, 66, 3, 4.2f),
            painter.PartColour.Mix(Mouth, 0.65f)
        );
    }

    static void Beak(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 36 59 Q 50 50 64 59 Q 61 72 50 75 Q 39 72 36 59 Z", thickness: 3);
        // This line divides the beak into an upper and a lower half.
        painter.Stroke("M 39 62 Q 50 66 61 62", painter.PartColour.Darker(0.4f), 2.5f);
    }

    static void Trunk(SkinPartPainter painter)
    {
        painter.DrawTube(
            "M 50 58 V 75 Q 50 87 62 86",
            painter.PartColour.Lighter(0.12f),
            15,
            painter.PartColour.Darker(0.35f),
            17
        );
        // The wrinkles span x = 46 to 54, well inside the tube, which is 15 wide around x = 50, so
        // they don't touch its dark edge.
        painter.Stroke("M 46 68 H 54 M 46 75 H 54", painter.PartColour.Darker(0.2f), 2.5f);
    }

    static void Teeth(SkinPartPainter painter)
    {
        // The edge makes teeth visible on a white face.
        painter.Fill(Shape.Box(41.5f, 62, 17, 13.5f, 4.5f), "#8C98C4");
        // The white box is inset by 1.5 at the sides and the bottom and by 1 at the top, which
        // leaves a thin rim of the darker box.
        painter.Fill(Shape.Box(43, 63, 14, 11, 3));
        painter.Stroke("M 50 65 V 73", "#B9C4DE", 1.6f);
    }

    static void SharkTeeth(SkinPartPainter painter)
    {
        painter.Fill(Shape.Parse("M 27 61 Q 50 67 73 61 Q 70 77 50 78 Q 30 77 27 61 Z"), Mouth);
        // All four teeth are one shape with tips at x = 34, 45, 55 and 66. Its upper edge sags
        // towards the same control point as the mouth's, so the teeth hang from the upper lip.
        painter.Fill(
            Shape.Parse(
                "M 28 61.5 L 34 70 L 40 64 L 45 71.5 L 50 65 L 55 71.5 L 60 64 L 66 70 L 72 61.5 Q 50 67 28 61.5 Z"
            )
        );
    }

    static void Fangs(SkinPartPainter painter)
    {
        painter.Stroke("M 35 63 Q 50 71 65 63", Palette.Ink, 3.5f);
        // The fangs are painted over the mouth line, so that they seem to grow out of it.
        painter.FillMirroredPair("M 37 65 L 39.5 74 L 44 67 Z");
    }

    static void Smile(SkinPartPainter painter) =>
        painter.Stroke("M 40 63 Q 50 71 60 63", painter.PartColour, 3.5f);

    static void WideSmile(SkinPartPainter painter) =>
        painter.Stroke("M 30 62 Q 50 74 70 62", painter.PartColour, 3.5f);

    static void Laugh(SkinPartPainter painter)
    {
        var mouth = Shape.Parse("M 37 61 Q 50 64 63 61 Q 62 76 50 76 Q 38 76 37 61 Z");
        painter.Fill(mouth);
        // The tongue's ellipse spans y = 70 to 82, but the mouth ends at y = 76. Clipping to the
        // mouth keeps only the upper half, which looks like a tongue lying at the bottom.
        painter.DrawClipped(mouth, () => painter.Fill(Shape.Ellipse(50, 76, 9, 6), "#FF7F96"));
    }

    static void Tongue(SkinPartPainter painter)
    {
        painter.Stroke("M 41 67 Q 50 73 59 67", Palette.Ink, 3);
        // The tongue starts at y = 70.5, within the thickness of the mouth line, so no gap opens
        // between them.
        painter.Fill(Shape.Parse("M 46 70.5 H 57 V 77 Q 57 83 51.5 83 Q 46 83 46 77 Z"));
    }

    static void Cheeks(SkinPartPainter painter) =>
        painter.FillMirroredPair(
            Shape.Ellipse(24.5f, 60.5f, 5.5f, 4),
            painter.PartColour.WithAlpha(0.9f)
        );

    /// <summary>
    /// The path reaches x = 51, one unit past the mirror axis, so the two halves overlap in the
    /// middle instead of leaving a gap.
    /// </summary>
    static void Moustache(SkinPartPainter painter) =>
        painter.DrawMirroredThickShapes(
            "M 51 59 C 44 54 36 58 33 62 C 30 66 25 65 23 62 C 24 73 42 75 51 66 Z",
            thickness: 2
        );

    static void Beard(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 15 50 C 24 60 38 56 50 58 C 62 56 76 60 85 50 C 88 72 76 82 70 84 C 66 94 56 98 50 104 C 44 98 34 94 30 84 C 24 82 12 72 15 50 Z"
        );
        // The beard covers the area of the mouth, so it brings its own mouth line, which has to be
        // painted on top.
        painter.Stroke("M 42 66 Q 50 72 58 66", Palette.Ink, 3.5f);
    }

    static void CarrotNose(SkinPartPainter painter) =>
        painter.DrawThickShape("M 46 55 Q 44 64 49 65 L 76 67 Q 79 66 76 64 Z", thickness: 2.5f);

    static void RedNose(SkinPartPainter painter)
    {
        painter.DrawThickShape(Shape.Circle(50, 62, 8.5f), thickness: 2.5f);
        painter.DrawGloss(Shape.Ellipse(47.5f, 58.5f, 2.8f, 2), 0.7f);
    }

    static void Glasses(SkinPartPainter painter)
    {
        // The two arcs are the upper and lower half of a circle with radius 15 around (35, 45).
        // One arc can't draw a full circle, because its start and end would be the same point. The
        // mirrored lens touches this one at x = 50.
        painter.StrokeMirroredPair(
            "M 20 45 A 15 15 0 1 1 50 45 M 20 45 A 15 15 0 0 0 50 45",
            painter.PartColour,
            4.5f
        );
        painter.StrokeMirroredPair("M 20 43 L 14 40", painter.PartColour, 4.5f);
    }

    static void Sunglasses(SkinPartPainter painter)
    {
        painter.Stroke("M 16 35 H 84", painter.PartColour, 5);
        // The lenses cover most of the straight bar, which stays visible as the bridge and the
        // ends at the sides.
        painter.DrawMirroredThickShapes(
            "M 21 30 H 46 Q 49 30 49 33 V 45 Q 48 60 35 60 Q 20 60 19 45 V 33 Q 19 30 21 30 Z",
            thickness: 2
        );
        painter.StrokeMirroredPair("M 27 50 L 36 39", Colour.White.WithAlpha(0.55f), 4);
    }

    /// <summary>
    /// At x = 64 the strap is at about y = 34, which is inside the outline of EyePatch, so the
    /// patch appears to hang on it.
    /// </summary>
    static void EyePatchStrap(SkinPartPainter painter) =>
        painter.Stroke("M 16 25 L 84 38", painter.PartColour, 4);

    static void EyePatch(SkinPartPainter painter) =>
        painter.DrawThickShape(
            "M 49.5 31 Q 64 26 78 34 Q 82 61 64 61.5 Q 46 59 49.5 31 Z",
            thickness: 4.2f
        );

    static void Goggles(SkinPartPainter painter)
    {
        painter.StrokeMirroredPair("M 14 45 H 20", painter.PartColour.Darker(0.35f), 8);
        var rim = Shape.Box(16, 27, 68, 37, 18);
        var glass = Shape.Box(21, 32, 58, 27, 13);
        // The glass is cut out of the rim, because a filled rim would hide the eyes. What remains
        // is a frame 5 units wide, and the glass itself is then only a faint tint.
        painter.DrawThickShape(rim.Without(glass), thickness: 3);
        // A plain string has no WithAlpha method, so the colour is created explicitly here.
        painter.Fill(glass, Colour.FromHex("#8BE8FF").WithAlpha(0.15f));
        painter.Stroke("M 30 52 L 40 38", Colour.White.WithAlpha(0.6f), 4);
    }

    static void Snorkel(SkinPartPainter painter)
    {
        painter.DrawTube(
            "M 52 69 H 82 Q 93 69 93 57 V 2",
            painter.PartColour,
            8.5f,
            painter.PartColour.Darker(0.35f),
            10
        );
        // The white tip is as wide as the tube but narrower than its edge of 10, so the dark edge
        // stays visible beside it.
        painter.Stroke("M 93 11 V 3", Colour.White, 8.5f);
        painter.DrawThickShape(Shape.Box(40, 64, 18, 10, 5), thickness: 2);
    }

    /// <summary>Brows that frown, which makes a character look fierce.</summary>
    static void Brows(SkinPartPainter painter)
    {
        // Stroked turns the line into an area, which can then be filled and given thickness. The
        // inner end is lower than the outer one, y = 34 against 27.5, and that makes the frown.
        var brow = Shape.Parse("M 24 27.5 Q 35 28 44 34").Stroked(5.5f);
        painter.FillThickIn3D(brow);
        painter.FillThickIn3D(brow.Mirrored(50));
    }

    static void SleepyLids(SkinPartPainter painter)
    {
        // The ellipse spans y = 31 to 59, and the box keeps only the part above y = 40.5, so the
        // lid covers about the upper third of the eye.
        var lid = Shape.Ellipse(36.3f, 45, 11.2f, 14).Intersect(Shape.Box(20, 25, 30, 15.5f));
        painter.DrawMirroredThickShapes(lid, painter.PartColour.Lighter(0.12f), 3);
    }

    /// <summary>
    /// The eye holes are cut at x = 36 and 64, equally far from the middle. They must stay in line
    /// with the eyes, or the mask would cover them.
    /// </summary>
    static void HeroMask(SkinPartPainter painter) =>
        painter.Fill(
            Shape
                .Parse(
                    "M 14 34 C 28 26 42 30 50 36 C 58 30 72 26 86 34 C 87 52 74 66 60 60 C 54 58 52 54 50 54 C 48 54 46 58 40 60 C 26 66 13 52 14 34 Z"
                )
                .Without(Shape.Ellipse(36, 45, 10, 12.5f))
                .Without(Shape.Ellipse(64, 45, 10, 12.5f))
        );
}
