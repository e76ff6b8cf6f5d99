namespace Tolva2.JourneyUi;

/// <summary>The evening sky behind the globe, with stars that move a little less than it.</summary>
sealed class SkyView : Visual
{
    const string Paint = """
        uniform vec4 upper;
        uniform vec4 lower;
        uniform vec4 drift;
        float chance(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }
        float stars(vec2 at, float size)
        {
            vec2 cell = floor(at);
            float dice = chance(cell);
            vec2 spot = 0.25 + 0.5 * vec2(chance(cell + 7.0), chance(cell + 13.0));
            float twinkle = 0.7 + 0.3 * sin(time * (1.0 + dice) + dice * 40.0);
            float near = distance(fract(at), spot) / (size * (0.2 + 0.6 * chance(cell + 3.0)));
            return smoothstep(1.0, 0.5, near) * twinkle * step(0.55, dice);
        }
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec3 sky = mix(lower.rgb, upper.rgb, smoothstep(-1.0, 1.0, world.y / 5.0));
            float bright = 0.9 * stars(world.xy * 0.9 + drift.xy, 0.05);
            bright += 0.55 * stars(world.xy * 1.9 + drift.xy * 0.5, 0.05);
            return vec4(mix(sky, vec3(1.0), min(bright, 1.0)), 1.0);
        }
        """;

    /// <summary>Units of the sky that go by for one of the map.</summary>
    const float DriftPerUnit = 0.004f;

    /// <summary>Only the camera of the sky sees what lies here.</summary>
    const int Layer = 28;

    /// <summary>A match may still be there, and globes lie over the sky.</summary>
    const int OverMatches = 1;

    SkyView()
    {
        Material = new(Paint);
        Material.Set("upper", (Colour)"#3B3F9E");
        Material.Set("lower", (Colour)"#7FB4F2");
    }

    /// <summary>Looks at the sky only.</summary>
    public required Camera Camera { get; init; }

    /// <summary>Looks at the globe.</summary>
    public required Camera GlobeCamera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    public static void Add(SceneObject parent, Camera globeCamera)
    {
        var sky = new SceneObject("Sky", parent);
        var camera = sky.Add(new Camera { VisibleLayerMask = 1u << Layer, Order = OverMatches });
        sky.Add(new SkyView { Camera = camera, GlobeCamera = globeCamera });
        sky.SetLayerRecursively(Layer);
    }

    protected override void Draw(DrawList list)
    {
        Material!.Set("drift", GlobeCamera.Position.XY() * DriftPerUnit);
        var (min, max) = (Bounds.Min, Bounds.Max);
        list.Add(
            null,
            null,
            [
                new(min, default, uint.MaxValue),
                new(min.WithX(max.X), default, uint.MaxValue),
                new(max, default, uint.MaxValue),
                new(max.WithX(min.X), default, uint.MaxValue),
            ],
            DrawList.QuadIndices
        );
    }
}
