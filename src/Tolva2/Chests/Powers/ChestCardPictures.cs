using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>Pictures of the cards that come out of a chest. The rarer the hero, the more precious the metal of the edge.</summary>
static class ChestCardPictures
{
    public const float CornerRadius = 38;

    /// <summary>Width of the metal edge.</summary>
    public const float EdgeWidth = 15;

    const float Depth = 12;
    const float GlowWidth = 90;
    const float LatticeStep = 44;
    const float MedallionRadius = 82;

    static readonly Colour QuestionMarkColour = "#B86000";

    static Vector2 Size => PowersChestCardView.CardSize;

    static Shape Body => Shape.Box(0, 0, Size.X, Size.Y - Depth, CornerRadius);

    static Vector2 Middle => new(Size.X / 2, (Size.Y - Depth) / 2);

    /// <summary>Returns the front. Its upper part is the bright background of a <see cref="ChestCardScene"/>.</summary>
    public static Picture GetFront(CharacterRarityType rarity, float sceneHeight) =>
        Make($"Front of {rarity} card {sceneHeight}", drawing => DrawFrame(drawing, rarity, () =>
            {
                var colour = rarity.Colour;
                drawing.Fill(Body, colour.Lighter(0.1f), colour.Darker(0.25f));
                var scene = Shape.Box(
                    EdgeWidth,
                    EdgeWidth,
                    ChestCardScene.Width,
                    sceneHeight,
                    ChestCardScene.CornerRadius
                );
                drawing.Fill(scene.Transformed(0, 5), colour.Darker(0.4f));
                drawing.Fill(scene, colour.Lighter(0.2f), colour.Lighter(0.6f));
                drawing.DrawInside(scene, () =>
                {
                    DrawRays(drawing, new(Size.X / 2, EdgeWidth + sceneHeight * 0.55f));
                    DrawLight(drawing, new(Size.X / 2, EdgeWidth + sceneHeight * 0.55f), 0.85f);
                });
            }));

    /// <summary>Returns the back: a pattern, and a medallion with a head or, for a new hero, with a question mark.</summary>
    public static Picture GetBack(CharacterRarityType rarity, bool showsQuestionMark) =>
        Make($"Back of {rarity} card {showsQuestionMark}", drawing =>
            DrawFrame(drawing, rarity, () =>
            {
                var (colour, metal) = (rarity.Colour, GetMetal(rarity));
                drawing.Fill(Body, colour.Darker(0.15f), colour.Darker(0.55f));
                DrawLight(drawing, Middle, 0.4f);
                DrawLattice(drawing, colour.Lighter(0.5f).WithAlpha(0.3f));
                var inset = EdgeWidth + 13;
                drawing.Stroke(
                    Shape.Box(
                        inset,
                        inset,
                        Size.X - 2 * inset,
                        Size.Y - Depth - 2 * inset,
                        CornerRadius - 18
                    ),
                    metal.Lighter(0.2f),
                    4
                );
                DrawMedallion(drawing, colour, metal);
                drawing.DrawAt(
                    Middle - new Vector2(67, 67),
                    () => DrawEmblem(drawing, colour, showsQuestionMark),
                    scale: 1.34f
                );
            })
        );

    /// <summary>Returns the narrow side, which is visible behind the edge of the card while the card turns.</summary>
    public static Picture GetSide(CharacterRarityType rarity) =>
        Make($"Side of {rarity} card", drawing =>
        {
            var metal = GetMetal(rarity);
            drawing.Fill(Body.Transformed(0, Depth), metal.Darker(0.5f));
            drawing.Fill(Body, metal.Darker(0.15f), metal.Darker(0.4f));
        });

    /// <summary>Returns the light around the card.</summary>
    public static Picture GetGlow(CharacterRarityType rarity) =>
        Picture.GetOrMake(
            $"Glow of {rarity} card",
            Size.X,
            Size.Y,
            drawing =>
            {
                drawing.DrawShadow(Body, rarity.Sky.Light.WithAlpha(0.75f), 34, Depth / 2);
                drawing.DrawShadow(Body, Colour.White.WithAlpha(0.6f), 12, Depth / 2);
            },
            overhang: GlowWidth,
            resolutionScale: 0.35f
        );

    static Picture Make(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake(name, Size.X, Size.Y, draw);

    static Colour GetMetal(CharacterRarityType rarity) =>
        rarity switch
        {
            CharacterRarityType.Common => "#D98F55",
            CharacterRarityType.Rare => "#C3D2EC",
            _ => "#FFC22E",
        };

    static void DrawFrame(DrawingContext drawing, CharacterRarityType rarity, Action drawInside)
    {
        var metal = GetMetal(rarity);
        drawing.Fill(Body.Transformed(0, Depth), metal.Darker(0.5f));
        drawing.Fill(Body, metal.Lighter(0.5f), metal.Darker(0.1f));
        drawing.DrawInside(Body, () =>
        {
            foreach (var (y, width) in ((float, float)[])[(70, 60), (160, 22), (330, 44)])
                drawing.Fill(
                    Shape.Polygon(
                        new(0, y + 150),
                        new(Size.X, y - 150),
                        new(Size.X, y - 150 + width),
                        new(0, y + 150 + width)
                    ),
                    Colour.White.WithAlpha(0.45f)
                );
        });
        var panel = Shape.Box(
            EdgeWidth,
            EdgeWidth,
            Size.X - 2 * EdgeWidth,
            Size.Y - Depth - 2 * EdgeWidth,
            CornerRadius - EdgeWidth
        );
        drawing.Stroke(panel, metal.Darker(0.45f), 7);
        drawing.DrawInside(panel, drawInside);
    }

    static void DrawLight(DrawingContext drawing, Vector2 middle, float strength) =>
        drawing.FillRadialGradient(
            Shape.Circle(middle.X, middle.Y, 190),
            Colour.White.WithAlpha(strength),
            Colour.White.WithAlpha(0)
        );

    static void DrawRays(DrawingContext drawing, Vector2 middle)
    {
        for (var degrees = 0; degrees < 360; degrees += 30)
            drawing.Fill(
                Shape.Polygon(
                    middle,
                    middle + 400 * Maths.Direction(degrees - 7),
                    middle + 400 * Maths.Direction(degrees + 7)
                ),
                Colour.White.WithAlpha(0.3f)
            );
    }

    static void DrawLattice(DrawingContext drawing, Colour colour)
    {
        for (var row = 0; row * LatticeStep / 2 < Size.Y; row++)
        for (var x = row % 2 * LatticeStep / 2; x <= Size.X; x += LatticeStep)
        {
            var y = Middle.Y % (LatticeStep / 2) + row * LatticeStep / 2;
            drawing.Fill(
                Shape.Polygon(new(x, y - 15), new(x + 15, y), new(x, y + 15), new(x - 15, y)),
                colour
            );
        }
    }

    static void DrawMedallion(DrawingContext drawing, Colour colour, Colour metal)
    {
        var disc = Shape.Circle(Middle.X, Middle.Y, MedallionRadius);
        drawing.DrawShadow(disc, Palette.Ink.WithAlpha(0.5f), 10, 12);
        drawing.Fill(disc.Transformed(0, 7), metal.Darker(0.5f));
        drawing.Fill(disc, metal.Lighter(0.5f), metal.Darker(0.15f));
        var inner = Shape.Circle(Middle.X, Middle.Y, MedallionRadius - 12);
        drawing.Fill(inner, colour.Darker(0.65f), colour.Darker(0.3f));
    }

    static void DrawEmblem(DrawingContext drawing, Colour colour, bool showsQuestionMark)
    {
        drawing.DrawToy(
            Shape.Box(15, 15, 70, 66, 22),
            showsQuestionMark ? Palette.Gold : colour.Lighter(0.4f),
            showsQuestionMark ? QuestionMarkColour : colour.Darker(0.45f),
            new(31, 26)
        );
        if (showsQuestionMark)
        {
            var hook = Shape.Parse("M 37 36 C 37 22 63 22 63 36 C 63 46 50 45 50 54");
            var mark = Shape.Circle(50, 67, 6);
            drawing.Stroke(hook.Transformed(0, 3), QuestionMarkColour, 11);
            drawing.Fill(mark.Transformed(0, 3), QuestionMarkColour);
            drawing.Stroke(hook, Colour.White, 11);
            drawing.Fill(mark, Colour.White);
            return;
        }
        foreach (var x in (ReadOnlySpan<int>)[38, 62])
            drawing.Fill(Shape.Ellipse(x, 45, 8, 11), colour.Darker(0.45f));
    }
}
