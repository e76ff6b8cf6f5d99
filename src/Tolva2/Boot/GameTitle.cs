using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>
/// Draws the title of the game: an island with letters of land. The O is the trail of a character who is about to close the loop.
/// </summary>
static class GameTitle
{
    /// <summary>Thickness of the lines of which the letters are made.</summary>
    const float LineWidth = 60;

    /// <summary>Width of the white ground around the letters.</summary>
    const float ShoreWidth = 30;

    /// <summary>Width of the outer band of shallow water. The ground hides half of it.</summary>
    const float OuterCoastWidth = 120;

    /// <summary>Width of the inner band of shallow water. The ground hides half of it, too.</summary>
    const float InnerCoastWidth = 62;
    const float FoamWidth = 14;

    const float GroundDepth = 30;
    const float LandDepth = 12;
    const float StripeDistance = 44;
    const float StripeWidth = 18;
    const float TrailWidth = 48;
    const float TrailCoreWidth = 16;
    const float TrailRimWidth = 6;
    const float CharacterScale = 1.35f;

    /// <summary>Where the character is on the loop, in degrees clockwise from the right.</summary>
    const float CharacterAngle = -68;

    /// <summary>Where the character's trail begins on the loop, in degrees clockwise from the right.</summary>
    const float TrailStartAngle = -20;

    const float LoopRadius = 80;

    static readonly Vector2 Size = new(1016, 330);
    static readonly Vector2 LoopCentre = new(300, 178);

    static readonly Shape BlueLetters = Shape
        .Parse(
            "M 62 94 H 178 M 120 94 V 262 "
                + "M 452 94 V 262 H 504 "
                + "M 530 94 L 594 258 L 658 94 "
                + "M 672 262 L 736 98 L 800 262 M 704 200 H 768"
        )
        .Stroked(LineWidth);

    static readonly Shape Two = Shape
        .Parse("M 878 126 C 884 78 962 78 958 132 C 954 178 892 214 876 262 H 956")
        .Stroked(LineWidth);

    public static Picture Picture =>
        Picture.GetOrMake("Game Title", Size.X, Size.Y, Draw, overhang: 100);

    static void Draw(DrawingContext drawing)
    {
        DrawIsland(drawing);
        DrawLand(drawing, BlueLetters, Palette.PlayerBlue);
        DrawLand(drawing, Two, Palette.Amber);
        DrawTrail(drawing);
        DrawCharacter(drawing);
    }

    static void DrawIsland(DrawingContext drawing)
    {
        var loop = Shape.Circle(LoopCentre.X, LoopCentre.Y, LoopRadius + LineWidth / 2);
        var letters = BlueLetters.With(Two).With(loop);
        // The box closes the gaps between the letters.
        var island = letters
            .With(letters.Stroked(2 * ShoreWidth))
            .With(Shape.Box(100, 140, 800, 100));
        var foot = island.With(island.Transformed(0, GroundDepth));
        drawing.Stroke(foot, Palette.OuterShallows, OuterCoastWidth);
        drawing.Stroke(foot, Palette.InnerShallows, InnerCoastWidth);
        drawing.DrawShadow(island, Palette.Ink.WithAlpha(0.3f), 14, GroundDepth + 14);
        drawing.Stroke(foot, Colour.White.WithAlpha(0.75f), FoamWidth);
        FillSide(drawing, island, GroundDepth, Palette.GroundSide);
        drawing.Fill(island, Palette.Ground);
    }

    static void DrawLand(DrawingContext drawing, Shape land, Colour colour)
    {
        drawing.DrawShadow(land, Palette.Ink.WithAlpha(0.25f), 6, LandDepth + 6);
        FillSide(drawing, land, LandDepth, colour.Darker(0.38f));
        drawing.Fill(land, colour.Lighter(0.12f), colour);
        drawing.DrawInside(land, () =>
        {
            for (var x = -Size.Y; x < Size.X; x += StripeDistance)
                drawing.Fill(
                    Shape.Polygon(
                        new(x, Size.Y),
                        new(x + StripeWidth, Size.Y),
                        new(x + StripeWidth + Size.Y, 0),
                        new(x + Size.Y, 0)
                    ),
                    Colour.White.WithAlpha(0.14f)
                );
            drawing.Stroke(land, Colour.White.WithAlpha(0.55f), 7);
        });
    }

    /// <summary>Fills the side that is visible below a solid shape.</summary>
    static void FillSide(DrawingContext drawing, Shape shape, float depth, Colour colour)
    {
        for (var y = depth; y > 0; y -= 2)
            drawing.Fill(shape.Transformed(0, y), colour);
    }

    static void DrawTrail(DrawingContext drawing)
    {
        var (start, end) = (GetLoopPoint(TrailStartAngle), GetLoopPoint(CharacterAngle));
        var trail = Shape.Parse(
            FormattableString.Invariant(
                $"M {start.X} {start.Y} A {LoopRadius} {LoopRadius} 0 1 1 {end.X} {end.Y}"
            )
        );
        const float fullWidth = TrailWidth + 2 * TrailRimWidth;
        drawing.DrawShadow(trail.Stroked(fullWidth), Palette.Ink.WithAlpha(0.25f), 6, 6);
        drawing.Stroke(trail, Colour.White, fullWidth);
        drawing.Stroke(trail, Palette.PlayerBlue, TrailWidth);
        drawing.Stroke(trail, Palette.PlayerBlue.Lighter(0.45f), TrailCoreWidth);
    }

    static void DrawCharacter(DrawingContext drawing) =>
        drawing.DrawAt(
            GetLoopPoint(CharacterAngle) - new Vector2(50, 54) * CharacterScale,
            () =>
            {
                drawing.DrawCubeShadow();
                drawing.Stroke(CharacterCubePicture.Outline, Colour.White, 9);
                drawing.DrawCube(Palette.PlayerBlue);
                drawing.DrawCubeFace(Palette.PlayerBlue);
                drawing.DrawAt(new(28, -19), () => drawing.DrawCrown(), 0.44f, degrees: 6);
            },
            CharacterScale
        );

    static Vector2 GetLoopPoint(float degrees) =>
        LoopCentre + Maths.Direction(degrees) * LoopRadius;
}
