namespace Tolva2.Presentation;

/// <summary>Row of flames behind a headline.</summary>
public sealed class HeadlineFlamesView : Visual
{
    /// <summary>Distance between two flames, and the height of the flames in the middle, in canvas units.</summary>
    const float Distance = 44;
    const float Height = 215;

    /// <summary>How far below the middle of the text the flames begin.</summary>
    const float Depth = 48;

    /// <summary>Width of the text, or 0 if there is no fire.</summary>
    public float Width { get; set; }

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), (Width / 2 + Height) * Object.WorldScale.X);

    protected override void Draw(DrawList list)
    {
        var scale = Object.WorldScale.X;
        var count = (int)(Width / Distance);
        for (var layer = 0; layer < FireDrawing.LayerCount; layer++)
        for (var i = 0; i <= count && Width > 0; i++)
        {
            var x = (i / (float)count - 0.5f) * Width;
            // Lower at both ends, so that the fire has a round outline. Every second flame is lower than its neighbours.
            var height = Height * (1 - 1.6f * x * x / (Width * Width)) * (1 - i % 2 * 0.3f);
            list.AddFlame(
                layer,
                Position.XY() + new Vector2(x, -Depth) * scale,
                new Vector2(0, height * FireDrawing.GetFlicker(i)) * scale
            );
        }
    }
}
