namespace Tolva2.Scenery;

/// <summary>Shadows of plants and buildings. The light always falls from the upper left.</summary>
static class SlantedShadow
{
    /// <summary>Where the shadow of something ends, as a multiple of its height. Y points down.</summary>
    static readonly Vector2 EndPerHeight = new(0.42f, 0.27f);

    /// <summary>Copies of the foot that make up a shadow. With fewer, its edge would have steps.</summary>
    const int Copies = 8;

    /// <param name="foot">Where the thing touches the ground. The shadow is as wide as this.</param>
    /// <param name="colour">Opaque colour, because parts of the shadow overlap.</param>
    public static void Draw(DrawingContext drawing, Shape foot, float height, Colour colour)
    {
        for (var i = 0; i <= Copies; i++)
        {
            var offset = EndPerHeight * (height * i / Copies);
            drawing.Fill(foot.Transformed(offset.X, offset.Y), colour);
        }
    }
}
