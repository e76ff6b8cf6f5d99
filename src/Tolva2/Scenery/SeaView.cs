using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Draws the sea around the arena, with shoals, deep places and a few faint waves that do not move.</summary>
public sealed class SeaView : Visual
{
    const float WaveTileSize = 24;

    /// <summary>
    /// Material that divides the sea into large rounded areas, lighter where it is shallow and darker where it is deep. The
    /// shadows of clouds glide over them. "tile" holds the size of the wave texture and how fast the waves drift.
    /// </summary>
    static readonly Material Water = new(
        """
        uniform vec4 tile;
        float depth(vec2 place)
        {
            vec2 bent = place + 0.4 * vec2(sin(place.y * 1.9), sin(place.x * 1.6 + 1.0));
            return sin(bent.x * 2.1 + bent.y * 0.9) + sin(bent.y * 2.9 - bent.x * 1.1 + 2.0)
                + 0.6 * sin((bent.x + bent.y) * 3.4);
        }
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = worldPosition.xy / tile.x;
            float drift = time * tile.y;
            float height = depth(place + vec2(0.0, 0.04 * sin(drift * 9.0)));
            float shallow = smoothstep(0.45, 0.5, height) + smoothstep(1.35, 1.4, height);
            float deep = smoothstep(0.55, 0.6, -height) + smoothstep(1.45, 1.5, -height);
            vec2 sky = place * 1.3 + vec2(5.0 - drift * 7.0, drift * 2.0);
            float cloud = smoothstep(0.9, 1.6, sin(sky.x + 0.7 * sin(sky.y * 1.4)) + sin(sky.y * 1.7 - sky.x * 0.5));
            vec2 wavePlace = place * vec2(1.0, -1.0) + vec2(drift, 0.0);
            vec2 cell = floor(wavePlace);
            vec2 mirrored = mod(cell + cell.yx * vec2(0.0, 1.0), 2.0) * 2.0 - 1.0;
            float wave = texture(texture0, wavePlace * mirrored).a * 1.4;
            vec3 water = mix(tint.rgb, vec3(tint.a), 0.055 * shallow + wave);
            return vec4(water * (1.0 - vec3(0.11, 0.05, 0.035) * deep - vec3(0.11, 0.055, 0.02) * cloud), tint.a);
        }
        """
    );

    static readonly Lazy<BitmapTexture> DrawnWaves = new(DrawWaveTexture);

    /// <summary>Texture with faint waves that repeats without a seam.</summary>
    internal static BitmapTexture Waves => DrawnWaves.Value;

    /// <summary>Camera whose whole view is filled with water.</summary>
    public required Camera Camera { get; init; }

    /// <summary>Ground in the sea, or null. Water below it is left out while it fills the whole view.</summary>
    public GroundView? Ground { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    public SeaView() => SetWater(this, WaveTileSize, driftSpeed: 0);

    protected override void Draw(DrawList list)
    {
        var view = Bounds;
        if (Ground?.Covers(view) is not true)
            AddWater(list, view, Palette.WaterTop, Palette.WaterBottom);
    }

    /// <summary>Gives a visual the material of the sea.</summary>
    /// <param name="tileSize">Width and height of the repeating wave texture, in world units.</param>
    /// <param name="driftSpeed">How many tiles the waves drift per second.</param>
    internal static void SetWater(Visual visual, float tileSize, float driftSpeed)
    {
        visual.Material = Water;
        visual.MaterialOverrides.Set("tile", new Vector4(tileSize, driftSpeed, 0, 0));
    }

    internal static void AddWater(DrawList list, Bounds area, Colour top, Colour bottom)
    {
        var (min, max, upper, lower) = (area.Min, area.Max, top.ToRgba(), bottom.ToRgba());
        list.Add(
            Waves,
            null,
            [
                new(min, default, lower),
                new(new Vector2(min.X, max.Y), default, upper),
                new(max, default, upper),
                new(new Vector2(max.X, min.Y), default, lower),
            ],
            DrawList.QuadIndices
        );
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
