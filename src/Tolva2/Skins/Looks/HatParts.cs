/*
 * Builds the hats and other things that sit on the head. The list gives the factory method of
 * SkinPart a drawing method, a colour and usually a height, which tells how far the drawing rises
 * above the head's top at y = 14. A few entries also choose their own place for the crown. Most
 * drawing methods start with the dome or the parts at the back and end with the brim or band,
 * which hides the lower ends of what was painted before.
 */
using Tolva2.Ui;
using static Tolva2.Skins.SkinPart;

namespace Tolva2.Skins;

/// <summary>Hats and other skin parts on top of the cube. They end above the eyes, at y = 28 or higher.</summary>
static class HatParts
{
    /// <summary>
    /// The list below reads this colour while it is initialised, so the field has to come first.
    /// </summary>
    static readonly Colour Leaf = "#3DB45A";

    /// <summary>
    /// A height must follow the drawing: the beanie's bobble ends at -20 - 10 = -30, which is 44
    /// above y = 14. For the top hat, CrownPlacement.OnHat would put the crown at 15 - 40 + 6 =
    /// -19, sunk into the hat, while y = -25 rests it on the flat top. Bow and Blossom sit on the
    /// right, so their crowns stay at the height of the bare head, move left to x = 42 and lean
    /// left.
    /// </summary>
    public static readonly SkinPart[] All =
    [
        MakePartInFrontOfBody(Cap, Palette.Danger, height: 26),
        MakePartInFrontOfBody(Beanie, Palette.Danger, height: 44),
        MakePartInFrontOfBody(TopHat, "#323B66", height: 40, crown: new(50, -25)),
        MakePartInFrontOfBody(ChefHat, Colour.White, height: 51),
        MakePartInFrontOfBody(HardHat, "#FFC928", height: 32),
        MakePartInFrontOfBody(FireHat, "#F0384D", height: 32),
        MakePartInFrontOfBody(PirateHat, "#323B66", height: 36),
        MakePartInFrontOfBody(CowboyHat, "#A8683C", height: 34),
        MakePartInFrontOfBody(SailorHat, Colour.White, height: 28),
        MakePartInFrontOfBody(WizardHat, "#5B46C9", height: 56),
        MakePartInFrontOfBody(PartyHat, "#FF7AC3", height: 49),
        MakePartInFrontOfBody(VikingHelmet, "#9FB0D8", height: 32),
        MakePartInFrontOfBody(RangerHat, "#8A9A2B", height: 32),
        MakePartInFrontOfBody(Headphones, "#323B66", height: 15),
        MakePartInFrontOfBody(Headband, Palette.Danger),
        MakePartInFrontOfBody(Bow, "#FF5B9E", height: 18, crown: new(42, 15, LeanDegrees: -10)),
        MakePartInFrontOfBody(Comb, "#FF4256", height: 20, SkinPartMeshOptions.Ear),
        MakePartInFrontOfBody(Stalk, Leaf, height: 18),
        MakePartInFrontOfBody(Crest, Leaf, height: 44),
        MakePartInFrontOfBody(Blossom, "#FF7AC3", height: 22, crown: new(42, 15, LeanDegrees: -10)),
        MakePartInFrontOfBody(Icing, "#FF9FCB", height: 14),
        MakePartInFrontOfBody(Cream, "#FFF4E0", height: 54),
        MakePartInFrontOfBody(Aerial, "#9FB0D8", height: 35),
        MakePartInFrontOfBody(Pharaoh, "#2F6BE0", height: 32),
        MakePartInFrontOfBody(Moss, "#4FAE4B", height: 22),
    ];

    static void Cap(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 19 22 C 17 -6 34 -12 50 -12 C 66 -12 83 -6 81 22 Z");
        // The peak points to the right and reaches x = 104, beyond the head, so the cap is not
        // symmetrical.
        painter.DrawCapPeak(
            Shape.Parse(
                "M 17 20 C 36 12 66 12 86 18 C 98 20 106 25 104 29 C 84 25 46 22 20 28 C 16 28 14 23 17 20 Z"
            ),
            painter.PartColour.Darker(0.12f),
            3
        );
        painter.Fill(Shape.Circle(50, 3, 8), Colour.White);
        painter.DrawThickShape(Shape.Ellipse(50, -12, 5, 3), thickness: 2);
    }

    static void Beanie(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 18 20 C 16 -10 36 -16 50 -16 C 64 -16 84 -10 82 20 Z");
        painter.StrokeMirroredPair(
            "M 37 -9 C 33 -2 32 6 32 12",
            painter.PartColour.Lighter(0.35f),
            4
        );
        painter.Stroke("M 50 -12 V 12", painter.PartColour.Lighter(0.35f), 4);
        painter.DrawThickShape(Shape.Circle(50, -20, 10), Colour.White, 3);
        // The brim hides the lower ends of the ribs at y = 12 and the open edge of the cap, so it
        // must be painted last.
        painter.DrawThickShape(Shape.Box(12, 12, 76, 15, 7.5f), Colour.White);
    }

    static void TopHat(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 27 16 L 24 -22 Q 50 -29 76 -22 L 73 16 Z");
        // The ribbon isn't clipped. Its corners follow the slanted sides of the hat a fraction of
        // a unit further in, so they must be adjusted if the hat's outline changes. The brim
        // covers its lower edge.
        painter.Fill(Shape.Parse("M 27.4 14 L 26.2 2 Q 50 8 73.8 2 L 72.6 14 Z"), Palette.Danger);
        painter.DrawThickShape(Shape.Box(10, 12, 80, 11, 5.5f));
    }

    static void ChefHat(SkinPartPainter painter)
    {
        // The puffs and the box are merged into one shape, so that no outlines show where they
        // overlap. The band at the end covers the bottom of the box.
        painter.DrawThickShape(
            Shape
                .Circle(28, -8, 17)
                .With(Shape.Circle(72, -8, 17))
                .With(Shape.Circle(50, -17, 20))
                .With(Shape.Box(24, -10, 52, 26))
        );
        painter.StrokeMirroredPair("M 39 4 V -6", "#CBD5EA", 3.5f);
        painter.DrawThickShape(Shape.Box(20, 7, 60, 16, 6));
    }

    static void HardHat(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 17 20 C 16 -6 34 -14 50 -14 C 66 -14 84 -6 83 20 Z");
        painter.DrawThickShape(Shape.Box(42, -18, 16, 34, 7), painter.PartColour.Lighter(0.25f), 3);
        // The brim starts at y = 15 and covers the foot of the ridge, which ends at y = 16.
        painter.DrawThickShape(Shape.Box(9, 15, 82, 11, 5.5f));
    }

    static void FireHat(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 19 20 C 18 -6 34 -16 50 -18 C 66 -16 82 -6 81 20 Z");
        painter.DrawThickShape("M 8 16 Q 50 6 92 16 Q 97 22 90 26 Q 50 16 10 26 Q 3 22 8 16 Z");
        painter.DrawThickShape(
            "M 50 -14 L 60.5 -9.5 V -2 Q 60 5 50 9 Q 40 5 39.5 -2 V -9.5 Z",
            "#FFC928",
            2
        );
    }

    static void PirateHat(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 4 22 C 8 2 26 2 34 -14 Q 50 -24 66 -14 C 74 2 92 2 96 22 C 82 15 66 22 50 22 C 34 22 18 15 4 22 Z"
        );
        painter.Stroke("M 40 11 L 60 1 M 40 1 L 60 11", Colour.White, 3.5f);
        // The crossed bones meet at (50, 6), and the skull, with a radius of 8 around (50, 0),
        // covers that point. The eyes use the hat's own colour, so they look like holes.
        painter.Fill(Shape.Circle(50, 0, 8), Colour.White);
        painter.FillMirroredPair(Shape.Circle(47, 0, 2), painter.PartColour);
        painter.Stroke("M 8 20 C 22 14 36 21 50 21 C 64 21 78 14 92 20", "#FFC928", 3);
    }

    static void CowboyHat(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 28 16 C 26 -6 28 -20 38 -20 C 44 -20 46 -14 50 -14 C 54 -14 56 -20 62 -20 C 72 -20 74 -6 72 16 Z"
        );
        painter.Fill(Shape.Parse("M 27.5 13 V 0 Q 50 6 72.5 0 V 13 Z"), "#5F3620");
        // The brim goes over the lower edge of the dark band, so the band seems to disappear
        // behind it.
        painter.DrawThickShape(
            "M 0 6 C 6 14 22 12 50 12 C 78 12 94 14 100 6 C 106 14 96 27 76 25 C 60 23 40 23 24 25 C 4 27 -6 14 0 6 Z"
        );
    }

    static void SailorHat(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 26 12 C 22 -8 34 -14 50 -14 C 66 -14 78 -8 74 12 Z");
        painter.DrawThickShape("M 15 0 Q 50 12 85 0 L 81 19 Q 50 28 19 19 Z");
        painter.DrawThickShape(
            "M 15.5 12 Q 50 21 84.5 12 L 83.5 16 Q 50 25 16.5 16 Z",
            Palette.PlayerBlue,
            1
        );
    }

    static void WizardHat(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 25 16 C 36 -4 38 -26 62 -40 C 68 -43 70 -38 66 -34 C 60 -26 68 -4 75 16 Z"
        );
        painter.Fill(Shape.Star(51, -5, 8, 3.6f, 5), "#FFD23F");
        painter.Fill(Shape.Star(59, -23, 4.5f, 2, 5), "#FFD23F");
        // The brim covers y = 9 to 25 and hides the open bottom of the cone. The golden band that
        // follows stays just above it.
        painter.DrawThickShape(Shape.Ellipse(50, 17, 46, 8));
        painter.Stroke("M 31 4.5 Q 50 9 70 4.5", "#FFD23F", 4);
    }

    static void PartyHat(SkinPartPainter painter)
    {
        var hat = Shape.Parse("M 30 19 L 47 -24 Q 50 -29 53 -24 L 70 19 Q 50 26 30 19 Z");
        painter.DrawThickShape(hat);
        // The stripes are drawn longer than the hat is wide: one starts at x = 28, where the edge
        // is near x = 33. Clipping to the same shape trims them, so they stay right if the outline
        // of the hat changes.
        painter.DrawClipped(hat, () =>
            painter.Stroke("M 28 12 L 60 0 M 34 -5 L 66 -16 M 44 24 L 74 10", "#FFE27A", 6)
        );
        painter.DrawThickShape(Shape.Circle(50, -27, 8), "#FFD23F", 2);
    }

    static void VikingHelmet(SkinPartPainter painter)
    {
        // The horns come first, because the helmet has to cover their roots, which reach in to x =
        // 26.
        painter.DrawMirroredThickShapes(
            "M 22 14 C 6 12 -6 0 -4 -18 C -3 -22 1 -22 2 -18 C 6 -8 14 -4 26 -4 Z",
            "#FFE9C7"
        );
        painter.DrawThickShape("M 17 20 C 16 -8 34 -15 50 -15 C 66 -15 84 -8 83 20 Z");
        painter.DrawThickShape(Shape.Box(45, -17, 10, 36, 4), "#FFC928", 2);
        painter.DrawThickShape(Shape.Box(12, 13, 76, 12, 5), "#FFC928");
    }

    static void RangerHat(SkinPartPainter painter)
    {
        painter.DrawThickShape("M 26 16 C 26 -10 36 -18 50 -18 C 64 -18 74 -10 74 16 Z");
        painter.Fill(Shape.Box(26, 3, 48, 8), "#5F3620");
        // The brim's upper edge is at y = 8 in the middle, so it covers the lower part of the hat
        // band, which ends at y = 11.
        painter.DrawThickShape(Shape.Ellipse(50, 16, 47, 8));
    }

    static void Headphones(SkinPartPainter painter)
    {
        // The curve's top is at 0.25 * 42 - 0.75 * 10 = 3. Half the stroke's width of 8 lifts the
        // edge to y = -1, which gives the height of 15 in the list.
        painter.Stroke("M 15 42 C 12 -10 88 -10 85 42", painter.PartColour, 8);
        painter.Stroke("M 26 14 C 38 0 62 0 74 14", painter.PartColour.Lighter(0.4f), 3);
        painter.DrawMirroredThickShapes(Shape.Box(4, 30, 16, 30, 8), "#FF7AC3");
    }

    static void Headband(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 82 22 C 96 14 106 16 112 8 C 114 20 106 26 98 26 C 106 30 108 36 108 42 C 98 40 90 34 82 27 Z",
            thickness: 3
        );
        // The band covers the start of the loose ends at x = 82, so they appear to be tied behind
        // it.
        painter.DrawThickShape(Shape.Box(13, 17, 74, 11, 4), thickness: 3);
    }

    static void Bow(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 68 8 C 60 -8 48 -8 46 -2 C 44 8 46 20 52 22 C 58 22 64 16 68 8 Z"
        );
        painter.DrawThickShape(
            "M 68 8 C 76 -8 88 -8 90 -2 C 92 8 90 20 84 22 C 78 22 72 16 68 8 Z"
        );
        // The knot hides the point (68, 8), where both loops meet. The loops are two separate
        // paths because the bow is centred on x = 68, not on the mirror axis of the painter at x =
        // 50.
        painter.DrawThickShape(Shape.Circle(68, 8, 6.5f), painter.PartColour.Lighter(0.25f), 2);
    }

    /// <summary>
    /// The merged shape has a single outline. Its base reaches down to y = 18, below the top of the
    /// head, so no gap can appear under the comb.
    /// </summary>
    static void Comb(SkinPartPainter painter) =>
        painter.DrawThickShape(
            Shape
                .Circle(38, 8, 8)
                .With(Shape.Circle(50, 1, 10))
                .With(Shape.Circle(62, 8, 8))
                .With(Shape.Box(33, 8, 34, 10, 5))
        );

    static void Stalk(SkinPartPainter painter)
    {
        painter.Stroke("M 50 14 C 50 4 52 0 56 -5", painter.PartColour.Darker(0.35f), 6);
        painter.DrawThickShape(
            "M 50 10 C 40 -4 24 0 20 10 C 28 12 28 18 26 25 C 34 22 38 18 44 19 C 46 24 48 28 50 31 C 52 28 54 24 56 19 C 62 18 66 22 74 25 C 72 18 72 12 80 10 C 76 0 60 -4 50 10 Z",
            thickness: 3
        );
    }

    static void Crest(SkinPartPainter painter)
    {
        // The leaves are layered from the outside to the middle, so the lighter centre leaf covers
        // the inner edges of the others.
        painter.DrawMirroredThickShapes("M 46 18 C 34 14 20 4 14 -8 C 28 -10 42 0 50 14 Z");
        painter.DrawMirroredThickShapes("M 48 18 C 36 6 30 -10 30 -24 C 42 -20 50 -6 52 14 Z");
        painter.DrawThickShape(
            "M 42 18 C 40 0 44 -18 50 -30 C 56 -18 60 0 58 18 Z",
            painter.PartColour.Lighter(0.15f)
        );
    }

    static void Blossom(SkinPartPainter painter)
    {
        // The petal is built 9 units from the origin and then turned, so the angles 0, 72, 144,
        // 216 and 288 spread five petals evenly around (66, 8). Neighbours overlap, and the yellow
        // centre covers the small hole between them.
        for (var i = 0; i < 5; i++)
            painter.DrawThickShape(
                Shape.Circle(0, -9, 7.5f).Transformed(66, 8, degrees: i * 72),
                thickness: 2
            );
        painter.Fill(Shape.Circle(66, 8, 5.5f), "#FFE27A");
    }

    static void Icing(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 14 22 C 14 2 34 0 50 0 C 66 0 86 2 86 22 C 86 32 77 34 75 26 C 72 20 66 22 65 27 C 63 35 54 33 53 27 C 51 21 46 22 44 26 C 42 31 35 30 34 25 C 32 20 27 21 26 27 C 24 35 14 33 14 22 Z",
            thickness: 3
        );
        var colours = (Colour[])["#FFD23F", "#3D7BFF", "#FFFFFF", "#22C08A", "#FF5B6E"];
        // The sprinkles run from x = 24 to 24 + 7 * 7.4 = 75.8 and alternate between y = 16 and 8.
        // Steps of 57 degrees make the angles look random, yet they are the same in every picture.
        // The remainder by 5 must match the number of colours: sprinkle 5 starts again with the
        // first one.
        for (var i = 0; i < 8; i++)
            painter.Fill(
                Shape
                    .Box(-4, -1.6f, 8, 3.2f, 1.6f)
                    .Transformed(24 + i * 7.4f, i % 2 == 0 ? 16 : 8, degrees: i * 57),
                colours[i % 5]
            );
    }

    static void Cream(SkinPartPainter painter)
    {
        // The tiers go from bottom to top, and each one overlaps the tier below by 4 units, so the
        // upper edge of the lower tier disappears under it.
        painter.DrawThickShape(Shape.Box(10, 8, 80, 19, 9.5f));
        painter.DrawThickShape(Shape.Box(20, -6, 60, 18, 9));
        painter.DrawThickShape(Shape.Box(32, -18, 36, 16, 8));
        painter.Stroke("M 51 -28 C 52 -36 56 -39 62 -40", "#3DB45A", 3);
        // The cherry covers the lower end of its stem, which starts inside it at (51, -28).
        painter.DrawThickShape(Shape.Circle(50, -24, 9), "#FF4256", 3);
        painter.DrawGloss(Shape.Ellipse(47, -27, 2.6f, 2), 0.7f);
    }

    static void Aerial(SkinPartPainter painter)
    {
        painter.Stroke("M 50 14 V -8", painter.PartColour.Darker(0.2f), 5);
        painter.DrawThickShape(Shape.Circle(50, -12, 8), Palette.Danger, 3);
        painter.DrawGloss(Shape.Ellipse(47.5f, -15, 2.5f, 2), 0.7f);
        // The base spans y = 6 to 16 and covers the foot of the mast at y = 14.
        painter.DrawThickShape(Shape.Box(36, 6, 28, 10, 4), thickness: 3);
    }

    static void Pharaoh(SkinPartPainter painter)
    {
        painter.DrawMirroredThickShapes(
            "M 34 14 C 10 10 4 34 2 84 Q 10 90 20 85 C 22 60 20 40 26 26 Z",
            "#FFC928"
        );
        // The cloth is always gold, and the part's colour is used for the stripes and the ornament
        // on the forehead, so recolouring the part changes only those.
        painter.StrokeMirroredPair(
            "M 8 44 L 20 42 M 5 58 L 19 56 M 4 72 L 18 70",
            painter.PartColour,
            6
        );
        // The front of the headdress overlaps the tops of the side pieces, so it has to come after
        // them and their stripes.
        painter.DrawThickShape(
            "M 12 26 C 12 -4 34 -12 50 -12 C 66 -12 88 -4 88 26 Q 50 12 12 26 Z",
            "#FFC928"
        );
        painter.StrokeMirroredPair("M 37 -6 L 33 14 M 27 0 L 23 16", painter.PartColour, 6);
        painter.DrawThickShape(
            "M 44 14 C 40 2 42 -14 50 -18 C 58 -14 60 2 56 14 Z",
            painter.PartColour,
            2
        );
    }

    static void Moss(SkinPartPainter painter)
    {
        painter.DrawThickShape(
            "M 12 24 C 8 8 20 2 28 4 C 32 -6 46 -8 52 0 C 60 -8 74 -4 74 4 C 86 2 94 12 88 24 C 84 32 78 26 74 24 C 68 32 62 28 58 22 C 52 30 44 28 42 22 C 36 30 30 28 27 23 C 22 30 15 30 12 24 Z",
            thickness: 3
        );
        // The two flecks differ in height by one unit, so they are painted separately and not as a
        // mirrored pair.
        painter.Fill(Shape.Circle(34, 10, 3), painter.PartColour.Lighter(0.5f));
        painter.Fill(Shape.Circle(66, 9, 3), painter.PartColour.Lighter(0.5f));
    }
}
