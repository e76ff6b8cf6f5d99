using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Shadow that makes the globe look round: its edge is darker.</summary>
sealed class GlobeShading : Visual
{
    const string ShaderCode = """
        uniform vec4 ink;
        vec4 colour(vec4 texel, vec4 tint)
        {
            float distanceFromCentre = length(uv);
            float shade = 0.5 * pow(distanceFromCentre, 5.0) + 0.16 * smoothstep(0.1, -1.0, uv.y + 0.4 * uv.x);
            return vec4(ink.rgb * shade, shade);
        }
        """;

    /// <summary>Colour of the sky behind the globe.</summary>
    public static readonly Colour Sky = "#3B3F9E";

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
        for (var i = 0; i < _corners.Length; i++)
            _corners[i] = new(
                (top + UnitDiscMesh.Vertices[i] * radius).WithZ(0),
                UnitDiscMesh.Vertices[i],
                uint.MaxValue
            );
        list.Add(null, null, _corners, UnitDiscMesh.Triangles);
    }
}
