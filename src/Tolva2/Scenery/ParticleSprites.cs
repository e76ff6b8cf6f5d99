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

    /// <summary>A drop of paint with a white rim. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture RimmedDrop => Draw(nameof(RimmedDrop), drawing =>
        {
            drawing.Fill(Shape.Circle(24, 24, 23), Colour.White);
            drawing.Fill(Shape.Circle(24, 25, 20), "#808080");
            drawing.Fill(Shape.Circle(24, 22, 19), "#C0C0C0");
            drawing.Fill(Shape.Ellipse(18, 15, 5.5f, 3.5f), Colour.White);
        });

    /// <summary>A rounded block, as a piece that breaks off a character or the ground.</summary>
    public static Picture CubePiece => Draw(nameof(CubePiece), drawing =>
        {
            drawing.Fill(Shape.Box(5, 10, 38, 35, 11), "#A9AFC2");
            drawing.Fill(Shape.Box(5, 4, 38, 33, 11), Colour.White);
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

    /// <summary>A plain disc. Unlike a drop of paint, it has no dark side, because fire glows.</summary>
    public static Picture Flame =>
        Draw(nameof(Flame), drawing => drawing.Fill(Shape.Circle(24, 24, 22), Colour.White));

    public static Picture Puff =>
        Picture.GetOrMake("Particle Puff", Size, Size, drawing =>
            drawing.FillRadialGradient(Shape.Circle(24, 24, 24), Colour.White, Colour.Clear)
        );

    public static Picture Star =>
        Draw(nameof(Star), drawing => drawing.Fill(Shape.Star(24, 25, 22, 11, 5), Colour.White));

    /// <summary>A flash of lightning with a dark outline. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture Bolt => Draw(nameof(Bolt), drawing =>
        {
            var bolt = Shape.Parse("M 28 4 L 12 27 L 22 27 L 18 44 L 36 19 L 25 19 Z");
            drawing.Stroke(bolt, "#404040", 7);
            drawing.Fill(bolt, Colour.White, "#C0C0C0");
        });

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Particle {name}", Size, Size, draw);
}
