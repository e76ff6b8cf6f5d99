using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Draws the sea around the arena, with a few faint waves that do not move.</summary>
public sealed class SeaView : Visual
{
    const float WaveTileSize = 24;

    static readonly Lazy<BitmapTexture> DrawnWaves = new(DrawWaveTexture);

    /// <summary>Texture with faint waves that repeats without a seam.</summary>
    internal static BitmapTexture Waves => DrawnWaves.Value;

    /// <summary>Camera whose whole view is filled with water.</summary>
    public required Camera Camera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    public SeaView() => Material = DrawListExtensions.PatternMaterial;

    protected override void Draw(DrawList list)
    {
        var (min, max) = (Bounds.Min, Bounds.Max);
        var (top, bottom) = (Palette.WaterTop.ToRgba(), Palette.WaterBottom.ToRgba());
        list.Add(
            Waves,
            null,
            [
                MakeVertex(min, bottom),
                MakeVertex(new(min.X, max.Y), top),
                MakeVertex(max, top),
                MakeVertex(new(max.X, min.Y), bottom),
            ],
            [0, 1, 2, 0, 2, 3]
        );

        static DrawVertex MakeVertex(Vector2 position, uint colour) =>
            new(position, new Vector2(position.X, -position.Y) / WaveTileSize, colour);
    }

    static BitmapTexture DrawWaveTexture() =>
        BitmapTexture.Draw(
            1024,
            1024,
            drawing =>
            {
                var dice = new Dice(3);
                for (var i = 0; i < 30; i++)
                {
                    var (x, y, length) = (dice.Next(920), dice.Next(20, 1000), dice.Next(30, 90));
                    var wave = $"M {x} {y} c {length * 0.3f:0} -12 {length * 0.6f:0} 12 {length} 0";
                    drawing.Stroke(Shape.Parse(wave), Colour.White.WithAlpha(0.08f), 7);
                }
            },
            repeats: true
        );
}
