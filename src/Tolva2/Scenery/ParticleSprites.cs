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

    /// <summary>A rounded block, as a piece that breaks off a character or the ground.</summary>
    public static Picture CubePiece => Draw(nameof(CubePiece), drawing =>
        {
            drawing.Fill(Shape.Box(5, 10, 38, 35, 11), "#A9AFC2");
            drawing.Fill(Shape.Box(5, 4, 38, 33, 11), Colour.White);
        });

    /// <summary>A plain disc. Unlike a drop of paint, it has no dark side, because fire glows.</summary>
    public static Picture Flame =>
        Draw(nameof(Flame), drawing => drawing.Fill(Shape.Circle(24, 24, 22), Colour.White));

    public static Picture Puff =>
        Draw(nameof(Puff), drawing =>
            drawing.FillRadialGradient(Shape.Circle(24, 24, 24), Colour.White, Colour.Clear)
        );

    public static Picture Star =>
        Draw(nameof(Star), drawing => drawing.Fill(Shape.Star(24, 25, 22, 11, 5), Colour.White));

    public static Picture Ring =>
        Draw(nameof(Ring), drawing => drawing.Stroke(Shape.Circle(24, 24, 21.5f), Colour.White, 4));

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Particle {name}", Size, Size, draw);
}
