using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Light and shadow that make the globe look round: its edge is darker, and the sun is reflected on it.</summary>
sealed class GlobeShading : Visual
{
    const string ShaderCode = """
        uniform vec4 ink;
        uniform float reflection;
        vec4 colour(vec4 texel, vec4 tint)
        {
            float distanceFromCentre = length(uv);
            float shade = 0.5 * pow(distanceFromCentre, 5.0) + 0.16 * smoothstep(0.1, -1.0, uv.y + 0.4 * uv.x);
            float sun = reflection * 0.2 * smoothstep(0.62, 0.0, distance(uv, vec2(-0.3, 0.42)));
            return vec4(ink.rgb * shade + vec3(sun), shade * (1.0 - sun) + sun);
        }
        """;

    /// <summary>Camera height above which the reflection of the sun begins to appear.</summary>
    const float GleamsFrom = 250;

    /// <summary>Camera height above which the reflection of the sun is as bright as possible.</summary>
    const float GleamsFullyFrom = 600;

    readonly DrawVertex[] _corners = new DrawVertex[UnitDiscMesh.Vertices.Length];

    public GlobeShading()
    {
        RenderQueue = MapRenderQueues.Light;
        Material = new(ShaderCode);
        Material.Set("ink", Palette.Ink);
    }

    public required Camera Camera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    protected override void Draw(DrawList list)
    {
        var (top, radius) = (Camera.GlobeTangentPoint, Camera.HorizonRadius);
        Material!.Set(
            "reflection",
            Maths.InverseLerp(GleamsFrom, GleamsFullyFrom, -Camera.Position.Z)
        );
        for (var i = 0; i < _corners.Length; i++)
            _corners[i] = new(
                (top + UnitDiscMesh.Vertices[i] * radius).WithZ(0),
                UnitDiscMesh.Vertices[i],
                uint.MaxValue
            );
        list.Add(null, null, _corners, UnitDiscMesh.Triangles);
    }
}
