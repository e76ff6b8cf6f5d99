using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>
/// Draws the sea on the map, with shadows and foam along the coasts. The waves look equally large from every height. On a globe,
/// the sea continues all around without a seam.
/// </summary>
sealed class WorldSeaView : Visual
{
    /// <summary>How far the shadow of land reaches into the sea, as a multiple of the land's height.</summary>
    const float ShadowPerThickness = 1.6f;

    /// <summary>Distance of the surf from the coast in world units, if the camera is at its usual height.</summary>
    const float SurfDistance = 2.2f;

    /// <summary>Half the width of the surf in world units, if the camera is at its usual height.</summary>
    const float SurfHalfWidth = 0.45f;

    /// <summary>Camera heights between which the foam and shadows of small islands disappear.</summary>
    static readonly (float Start, float End) SmallIslandFade = (420, 650);

    /// <summary>Size of the wave pattern, as a fraction of the camera's height.</summary>
    const float WavesPerHeight = 0.7f;

    /// <summary>
    /// Radius of the sea on a globe, as a multiple of the distance to the land's horizon. The sea lies lower than the land, so
    /// its horizon is farther away.
    /// </summary>
    const float BeyondHorizon = 1.1f;

    /// <summary>How much darker the deepest parts of the ocean are, from 0 to 1.</summary>
    const float DepthStrength = 0.17f;

    const string Paint = $$"""
        uniform sampler2D coasts;
        uniform sampler2D shallowSea;
        uniform vec4 coastArea;
        uniform vec4 shade;
        uniform float depthStrength;
        uniform float maxShallowsOpacity;
        uniform float shadowLength;
        uniform float footShift;
        uniform vec4 coastDistances;
        uniform vec4 waves;
        uniform vec4 radiansPerUnit;
        // Nearness of the coast: 1 on land, 0 at coastDistances.x. First that of large land, then that of any land.
        vec2 landAt(vec2 coastUv) { return texture(coasts, vec2(coastUv.x, 1.0 - coastUv.y)).ra; }
        // 0 at both ends of the map, because the sea beyond them would continue the last pixels of the texture as stripes.
        float fadeAtEnds(float place) { return smoothstep(0.0, 0.08, place) * smoothstep(0.0, 0.08, 1.0 - place); }
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 drift = vec2(time * 0.006, 0.004 * sin(time * 0.7 + worldPosition.x * radiansPerUnit.x * 12.0));
            float smallWaves = texture(texture0, worldPosition.xy * vec2(1.0, -1.0) / waves.x + drift).a;
            float largeWaves = texture(texture0, worldPosition.xy * vec2(1.0, -1.0) / waves.y + drift).a;
            vec2 coastUv = (worldPosition.xy - coastArea.xy) * coastArea.zw;
            coastUv = mix(coastUv, fract(coastUv), radiansPerUnit.z);
            // The sides of land reach into the sea towards the south. The visible coast is that of their foot there, and their top in the north.
            // Small islands are so low that only their foot counts. From far away, they have no foam, which would be larger than they are.
            vec2 foot = landAt(coastUv + vec2(0.0, footShift));
            float land = max(landAt(coastUv).x, mix(foot.y, foot.x, coastDistances.w));
            float shadowOfSmall = (1.0 - coastDistances.w) * landAt(coastUv + vec2(0.0, footShift * 1.3)).y;
            float landInShadowDirection = max(landAt(coastUv + vec2(0.0, shadowLength)).x, shadowOfSmall);
            vec2 angle = worldPosition.xy * radiansPerUnit.xy;
            float tide = 0.15 * sin(time * 1.3 + angle.x * 15.0 + angle.y * 7.0);
            float toCoast = (1.0 - land) * coastDistances.x + tide;
            float shelf = 1.0 - smoothstep(6.1, 6.5, toCoast);
            float beach = 1.0 - smoothstep(3.3, 3.6, toCoast);
            float surf = waves.w * (1.0 - smoothstep(0.5 * coastDistances.z, coastDistances.z, abs(toCoast - coastDistances.y)));
            // The sea becomes deeper in two wide steps, like the contours of a sea chart.
            float nearness = maxShallowsOpacity * texture(shallowSea, vec2(coastUv.x, 1.0 - coastUv.y)).a;
            nearness *= fadeAtEnds(coastUv.y) * mix(fadeAtEnds(coastUv.x), 1.0, radiansPerUnit.z);
            float depth = 1.0 - 0.5 * (smoothstep(0.1, 0.15, nearness) + smoothstep(0.25, 0.31, nearness));
            vec3 ocean = tint.rgb * (1.0 - depthStrength * depth * vec3(1.8, 1.0, 0.4));
            vec3 shallows = mix(ocean, vec3(0.72, 0.98, 0.92), 0.1 * land + 0.2 * shelf + 0.26 * beach);
            vec3 water = mix(shallows, vec3(1.0), mix(smallWaves, largeWaves, waves.z));
            vec3 shaded = mix(water, shade.rgb, 0.3 * smoothstep(0.68, 1.0, landInShadowDirection));
            return vec4(mix(shaded, vec3(1.0), 0.6 * surf), 1.0);
        }
        """;

    /// <summary>Size of the world map in world units. On a globe, the map repeats after this distance.</summary>
    public static readonly Vector2 WorldSize = new(1536, 1024);

    DrawVertex[]? _corners;
    float _mapHeight;

    public WorldSeaView()
    {
        RenderQueue = MapRenderQueues.Sea;
        Material = new(Paint);
        Material.Set("shallowSea", CoastTexture.WorldShallows);
        Material.Set("maxShallowsOpacity", CoastTexture.MaxShallowsOpacity);
        Coasts = CoastTexture.World;
    }

    /// <summary>The coasts along which foam and shadows are drawn. By default, those of the whole world.</summary>
    public CoastTexture Coasts
    {
        set
        {
            var (area, ink) = (value.MapBounds, Palette.Ink);
            Material!.Set("coasts", value.Texture);
            Material.Set("depthStrength", value == CoastTexture.World ? DepthStrength : 0);
            Material.Set("coastArea", new Vector4(area.Min, 1 / area.Size.X, 1 / area.Size.Y));
            Material.Set("shade", ink);
            _mapHeight = area.Size.Y;
        }
    }

    public required Camera Camera
    {
        get;
        init
        {
            field = value;
            SetRepeatsCoasts(value.GlobeRadius > 0);
        }
    }

    /// <summary>Whether the coasts repeat after one turn around the globe. False for a planet with a single country.</summary>
    public bool RepeatsCoasts
    {
        init => SetRepeatsCoasts(value);
    }

    public override Bounds Bounds => Camera.GetVisibleBounds(MapStyle.MaxThickness).Grown(1);

    protected override void Draw(DrawList list)
    {
        UpdateWaveScale(-Camera.Position.Z);
        if (Camera.GlobeRadius > 0)
            DrawGlobeSea(list);
        else
            DrawFlatSea(list);
    }

    void SetRepeatsCoasts(bool repeatsCoasts) =>
        Material!.Set(
            "radiansPerUnit",
            new Vector4(new Vector2(MathF.Tau) / WorldSize, repeatsCoasts ? 1 : 0, 0)
        );

    void DrawFlatSea(DrawList list)
    {
        var (min, max) = (Bounds.Min, Bounds.Max);
        var (top, bottom) = (Palette.WaterTop.ToRgba(), Palette.WaterBottom.ToRgba());
        list.Add(
            SeaView.Waves,
            null,
            [
                new(min.WithZ(MapStyle.Thickness), default, bottom),
                new(min.WithX(max.X).WithZ(MapStyle.Thickness), default, bottom),
                new(max.WithZ(MapStyle.Thickness), default, top),
                new(max.WithX(min.X).WithZ(MapStyle.Thickness), default, top),
            ],
            DrawList.QuadIndices
        );
    }

    void DrawGlobeSea(DrawList list)
    {
        var (top, radius) = (Camera.GlobeTangentPoint, Camera.HorizonRadius * BeyondHorizon);
        var corners = _corners ??= new DrawVertex[UnitDiscMesh.Vertices.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            var place = UnitDiscMesh.Vertices[i];
            corners[i] = new(
                (top + place * radius).WithZ(MapStyle.Thickness),
                default,
                Palette.WaterBottom.Mix(Palette.WaterTop, (place.Y + 1) / 2).ToRgba()
            );
        }
        list.Add(SeaView.Waves, null, corners, UnitDiscMesh.Triangles);
    }

    /// <summary>Adapts the size of the waves to the camera's height. Blends two sizes, so that the change is smooth.</summary>
    void UpdateWaveScale(float cameraHeight)
    {
        var size = MathF.Log2(cameraHeight * WavesPerHeight);
        var smaller = MathF.Pow(2, MathF.Floor(size));
        var foam = Math.Clamp(Maths.InverseLerp(900, 450, cameraHeight), 0, 1);
        Material!.Set("shadowLength", ShadowPerThickness * MapStyle.Thickness / _mapHeight);
        Material.Set("footShift", MapStyle.Slant * MapStyle.Thickness / _mapHeight);
        var scale = MathF.Sqrt(Math.Min(cameraHeight / MapStyle.ReferenceCameraHeight, 1));
        var smallIslandFade = Math.Clamp(
            Maths.InverseLerp(SmallIslandFade.Start, SmallIslandFade.End, cameraHeight),
            0,
            1
        );
        Material.Set(
            "coastDistances",
            new Vector4(
                CoastTexture.MaxDistance,
                SurfDistance * scale,
                SurfHalfWidth * scale,
                smallIslandFade
            )
        );
        Material.Set("waves", new Vector4(smaller, smaller * 2, size - MathF.Floor(size), foam));
    }
}
