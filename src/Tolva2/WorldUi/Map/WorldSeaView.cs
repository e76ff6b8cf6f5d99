using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// The water around all countries, with their soft shadows, foam along the coasts, and waves that are never too small to be seen.
/// </summary>
sealed class WorldSeaView : Visual
{
    const float CoastPixelsPerUnit = 0.6f;
    const float CoastSoftness = 5.5f;

    /// <summary>The pattern of waves is as large as the camera is high, times this.</summary>
    const float WavesPerHeight = 0.7f;

    const string Paint = """
        uniform sampler2D coasts;
        uniform vec4 coastArea;
        uniform vec4 shade;
        uniform vec4 waves;
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 drift = vec2(time * 0.006, 0.004 * sin(time * 0.7 + world.x * 0.05));
            float near = texture(texture0, world.xy * vec2(1.0, -1.0) / waves.x + drift).a;
            float far = texture(texture0, world.xy * vec2(1.0, -1.0) / waves.y + drift).a;
            vec2 at = (world.xy - coastArea.xy) * coastArea.zw;
            float land = texture(coasts, vec2(at.x, 1.0 - at.y)).a;
            float under = texture(coasts, vec2(at.x, 1.0 - at.y) - vec2(0.0, shade.w)).a;
            float shallow = smoothstep(0.0, 0.5, land);
            float breath = 0.03 * sin(time * 1.3 + world.x * 0.06 + world.y * 0.04);
            float foam = smoothstep(0.035, 0.0, abs(land - 0.2 - breath)) * waves.w;
            vec3 water = mix(tint.rgb, vec3(1.0), 0.12 * shallow + 0.3 * foam + mix(near, far, waves.z));
            return vec4(mix(water, shade.rgb, 0.3 * smoothstep(0.05, 0.75, under)), 1.0);
        }
        """;

    static readonly Bounds World = Bounds
        .Of([.. WorldAssets.Countries.SelectMany(c => c.OutlineIslands).SelectMany(land => land)])
        .With(Bounds.Of([.. WorldAssets.OtherLand.SelectMany(land => land)]))
        .Grown(30);

    static readonly Lazy<TexturePage> DrawnCoasts = new(DrawCoasts);

    public WorldSeaView()
    {
        Queue = MapQueues.Sea;
        Material = new(Paint);
        Material.Set("coasts", Coasts);
        Material.Set("coastArea", new Vector4(World.Min, 1 / World.Size.X, 1 / World.Size.Y));
        var ink = Palette.Ink;
        Material.Set("shade", new Vector4(ink.R, ink.G, ink.B, 6 / World.Size.Y));
    }

    /// <summary>All land of the world, blurred: how near the next coast is, and what lies in the shade of it.</summary>
    internal static TexturePage Coasts => DrawnCoasts.Value;

    public required Camera Camera { get; init; }

    public override Bounds Bounds => Camera.SeenAt(MapLook.Thickness).Grown(1);

    protected override void Draw(DrawList list)
    {
        SetWaves(-Camera.Position.Z);
        var (min, max) = (Bounds.Min, Bounds.Max);
        var (top, foot) = (Palette.WaterTop.ToRgba(), Palette.WaterFoot.ToRgba());
        list.Add(
            SeaView.Waves,
            null,
            [
                new(min.WithZ(MapLook.Thickness), default, foot),
                new(min.WithX(max.X).WithZ(MapLook.Thickness), default, foot),
                new(max.WithZ(MapLook.Thickness), default, top),
                new(max.WithX(min.X).WithZ(MapLook.Thickness), default, top),
            ],
            DrawList.TwoTriangles
        );
    }

    /// <summary>Between two sizes, each twice the other, the one fades into the other.</summary>
    void SetWaves(float height)
    {
        var size = MathF.Log2(height * WavesPerHeight);
        var smaller = MathF.Pow(2, MathF.Floor(size));
        var foam = Math.Clamp(Maths.InverseLerp(1400, 700, height), 0, 1);
        Material!.Set("waves", new Vector4(smaller, smaller * 2, size - MathF.Floor(size), foam));
    }

    static TexturePage DrawCoasts()
    {
        var lands = WorldAssets
            .Countries.SelectMany(country => country.OutlineIslands)
            .Concat(WorldAssets.OtherLand)
            .Select(land =>
                Array.ConvertAll(land, point =>
                    new Vector2(point.X - World.Min.X, World.Max.Y - point.Y) * CoastPixelsPerUnit
                )
            );
        var size = World.Size * CoastPixelsPerUnit;
        return TexturePage.Draw((int)size.X, (int)size.Y, drawing =>
            drawing.Shadow(
                Shape.Polygons(lands),
                Colour.White,
                CoastSoftness * CoastPixelsPerUnit,
                down: 0
            )
        );
    }
}
