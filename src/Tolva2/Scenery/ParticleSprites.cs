using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Pictures for single particles. They are white and grey, so that an effect can give them any colour.</summary>
static class ParticleSprites
{
    const float Size = 48;

    public static Picture PaintDrop => Draw(nameof(PaintDrop), drawing =>
        {
            drawing.Fill(Shape.Circle(24, 26, 21), "#B4B9C9");
            drawing.Fill(Shape.Circle(24, 22, 21), Colour.White);
        });

    /// <summary>A thick drop of wet paint with a white reflection. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture GlossyDrop => Draw(nameof(GlossyDrop), drawing =>
        {
            drawing.Fill(Shape.Circle(24, 27, 20), "#808080");
            drawing.Fill(Shape.Circle(24, 21, 20), "#C0C0C0");
            drawing.Fill(Shape.Ellipse(17, 13, 7, 4.5f), Colour.White);
        });

    /// <summary>A rounded block, as a piece that breaks off a character or the ground.</summary>
    public static Picture CubePiece => Draw(nameof(CubePiece), drawing =>
        {
            drawing.Fill(Shape.Box(5, 10, 38, 35, 11), "#A9AFC2");
            drawing.Fill(Shape.Box(5, 4, 38, 33, 11), Colour.White);
        });

    /// <summary>The same with a white rim, if it is drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture RimmedCubePiece => Draw(nameof(RimmedCubePiece), drawing =>
        {
            drawing.Fill(Shape.Box(2, 1, 44, 46, 14), Colour.White);
            drawing.Fill(Shape.Box(6, 11, 36, 32, 10), "#808080");
            drawing.Fill(Shape.Box(6, 5, 36, 31, 10), "#C0C0C0");
        });

    /// <summary>Keeps white pixels of a picture white, and gives the character's colour to grey ones.</summary>
    public static readonly Material RimMaterial = new(
        """
        vec4 colour(vec4 texel, vec4 tint)
        {
            float rim = smoothstep(0.8, 1.0, texel.r / max(texel.a, 0.01));
            return texel * mix(vec4(tint.rgb * 1.33, tint.a), vec4(tint.a), rim);
        }
        """
    );

    /// <summary>A dark haze that can cover the whole window, drawn in a low resolution.</summary>
    public static Picture Shade =>
        Picture.GetOrMake(
            "Particle Shade",
            Size,
            Size,
            drawing =>
                drawing.FillRadialGradient(
                    Shape.Circle(24, 24, 24),
                    Palette.Ink,
                    Palette.Ink.WithAlpha(0.6f)
                ),
            resolutionScale: 0.03f
        );

    /// <summary>A plain disc. Unlike a drop of paint, it has no dark side, because fire glows.</summary>
    public static Picture Flame =>
        Draw(nameof(Flame), drawing => drawing.Fill(Shape.Circle(24, 24, 22), Colour.White));

    /// <summary>A flame that is round at the bottom and pointed at the top.</summary>
    public static Picture FlameTongue =>
        Picture.GetOrMake("Flame Tongue", 50, 72, drawing =>
            drawing.Fill(
                Shape.Parse(
                    "M 28 1 C 29 17 49 26 49 47 C 49 62 39 71 25 71 C 11 71 1 62 1 47 C 1 30 21 21 28 1"
                ),
                Colour.White
            )
        );

    public static Picture Puff =>
        Draw(nameof(Puff), drawing =>
            drawing.FillRadialGradient(Shape.Circle(24, 24, 24), Colour.White, Colour.Clear)
        );

    public static Picture Star =>
        Draw(nameof(Star), drawing => drawing.Fill(Shape.Star(24, 25, 22, 11, 5), Colour.White));

    /// <summary>A jagged star with a white rim, as where something was hit. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture Impact => Draw(nameof(Impact), drawing =>
        {
            drawing.Fill(Shape.Star(24, 24, 24, 13.5f, 11), Colour.White);
            drawing.Fill(Shape.Star(24, 24, 18.5f, 10.5f, 11), "#C0C0C0");
            drawing.Fill(Shape.Star(24, 24, 11, 6.5f, 11), Colour.White);
        });

    /// <summary>A blot of paint with splashes to all sides.</summary>
    public static Picture Splat => Draw(nameof(Splat), drawing =>
        {
            (float Degrees, float Length, float Drop)[] splashes =
            [
                (8, 19, 3.2f),
                (47, 15, 4),
                (83, 21, 2.2f),
                (121, 16, 3.4f),
                (160, 20, 2.6f),
                (203, 15, 4.2f),
                (238, 20.5f, 2.8f),
                (281, 17, 3.4f),
                (322, 20, 2.4f),
            ];
            foreach (var (degrees, length, drop) in splashes)
            {
                var tip = Maths.Direction(degrees) * length;
                var side = Maths.Direction(degrees + 90);
                Vector2 middle = new(24);
                drawing.Fill(
                    Shape.Polygon(
                        middle + side * 6,
                        middle + tip + side * drop * 0.4f,
                        middle + tip - side * drop * 0.4f,
                        middle - side * 6
                    ),
                    Colour.White
                );
                drawing.Fill(Shape.Circle(24 + tip.X, 24 + tip.Y, drop), Colour.White);
            }
            drawing.Fill(Shape.Circle(24, 24, 12.5f), Colour.White);
        });

    /// <summary>Thin rays of light in all directions.</summary>
    public static Picture Rays =>
        Draw(nameof(Rays), drawing => drawing.Fill(Shape.Star(24, 24, 24, 5, 14), Colour.White));

    /// <summary>A flash of lightning with a dark outline. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture Bolt => Draw(nameof(Bolt), drawing =>
        {
            var bolt = Shape.Parse("M 28 4 L 12 27 L 22 27 L 18 44 L 36 19 L 25 19 Z");
            drawing.Stroke(bolt, "#404040", 7);
            drawing.Fill(bolt, Colour.White, "#C0C0C0");
        });

    public static Picture Ring =>
        Draw(nameof(Ring), drawing => drawing.Stroke(Shape.Circle(24, 24, 21.5f), Colour.White, 4));

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Particle {name}", Size, Size, draw);
}
