namespace Tolva2.JourneyUi;

/// <summary>Evening sky behind the globe. Its stars move when the camera moves, but more slowly than the globe.</summary>
sealed class SkyView : Visual
{
    const string ShaderCode = """
        uniform vec4 topColour;
        uniform vec4 bottomColour;
        uniform vec4 drift;
        float random(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }
        float stars(vec2 position, float size)
        {
            vec2 cell = floor(position);
            float starRandom = random(cell);
            vec2 starPosition = 0.25 + 0.5 * vec2(random(cell + 7.0), random(cell + 13.0));
            float twinkle = 0.7 + 0.3 * sin(time * (1.0 + starRandom) + starRandom * 40.0);
            float starDistance = distance(fract(position), starPosition) / (size * (0.2 + 0.6 * random(cell + 3.0)));
            return smoothstep(1.0, 0.5, starDistance) * twinkle * step(0.55, starRandom);
        }
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec3 sky = mix(bottomColour.rgb, topColour.rgb, smoothstep(-1.0, 1.0, worldPosition.y / 5.0));
            float bright = 0.9 * stars(worldPosition.xy * 0.9 + drift.xy, 0.05);
            bright += 0.55 * stars(worldPosition.xy * 1.9 + drift.xy * 0.5, 0.05);
            return vec4(mix(sky, vec3(1.0), min(bright, 1.0)), 1.0);
        }
        """;

    /// <summary>How far the stars move for each world unit that the camera of the globe moves.</summary>
    const float DriftPerUnit = 0.004f;

    /// <summary>Layer of the sky, so that only the sky's own camera shows it.</summary>
    const int Layer = 28;

    /// <summary>Drawing order of the sky's camera. The sky covers the last match, and globes cover the sky.</summary>
    const int CameraOrderAboveMatch = 1;

    SkyView()
    {
        Material = new(ShaderCode);
        Material.Set("topColour", (Colour)"#3B3F9E");
        Material.Set("bottomColour", (Colour)"#7FB4F2");
    }

    /// <summary>Camera that shows only the sky.</summary>
    public required Camera Camera { get; init; }

    /// <summary>Camera that shows the globe.</summary>
    public required Camera GlobeCamera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    public static void Add(SceneObject parent, Camera globeCamera)
    {
        var sky = new SceneObject("Sky", parent);
        var camera = sky.Add(
            new Camera { VisibleLayerMask = 1u << Layer, Order = CameraOrderAboveMatch }
        );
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
