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

    /// <summary>Ground in the sea, or null. Water below it is left out while it fills the whole view.</summary>
    public GroundView? Ground { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    public SeaView() => Material = Material.PatternOverTint;

    protected override void Draw(DrawList list)
    {
        var view = Bounds;
        if (Ground?.Covers(view) is not true)
            AddWater(list, view, Palette.WaterTop, Palette.WaterBottom, WaveTileSize);
    }

    /// <summary>Fills an area with water. The visual needs <see cref="Material.PatternOverTint"/>.</summary>
    /// <param name="waveTileSize">Width and height of the repeating wave texture, in world units.</param>
    /// <param name="drift">How far the waves have drifted, in tiles.</param>
    internal static void AddWater(
        DrawList list,
        Bounds area,
        Colour top,
        Colour bottom,
        float waveTileSize,
        float drift = 0
    )
    {
        var (min, max) = (area.Min, area.Max);
        var (upper, lower) = (top.ToRgba(), bottom.ToRgba());
        list.Add(
            Waves,
            null,
            [
                MakeCorner(min, lower),
                MakeCorner(new(min.X, max.Y), upper),
                MakeCorner(max, upper),
                MakeCorner(new(max.X, min.Y), lower),
            ],
            DrawList.QuadIndices
        );

        DrawVertex MakeCorner(Vector2 place, uint colour) =>
            new(place, new(place.X / waveTileSize + drift, -place.Y / waveTileSize), colour);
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
