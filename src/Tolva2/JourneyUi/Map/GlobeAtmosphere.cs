using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>The bright atmosphere around the globe. It becomes more transparent with height.</summary>
sealed class GlobeAtmosphere : Visual
{
    /// <summary>Height of the atmosphere, as a fraction of the globe's radius.</summary>
    const float Height = 0.1f;

    static readonly uint OpaqueWhite = Colour.White.WithAlpha(1).ToRgba();
    static readonly uint TransparentWhite = Colour.White.WithAlpha(0).ToRgba();

    readonly DrawVertex[] _corners = new DrawVertex[UnitDiscMesh.RimVertices.Length * 2];
    readonly int[] _triangles = new int[UnitDiscMesh.RimVertices.Length * 6];

    public GlobeAtmosphere()
    {
        RenderQueue = MapRenderQueues.Sea - 1;
        for (var i = 0; i < UnitDiscMesh.RimVertices.Length; i++)
        {
            var (here, next) = (i * 2, (i + 1) % UnitDiscMesh.RimVertices.Length * 2);
            ((int[])[here, here + 1, next, next, here + 1, next + 1]).CopyTo(_triangles, i * 6);
        }
    }

    public required Camera Camera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    /// <summary>Draws a ring around the horizon. It begins behind the globe, so that there is no gap between the two.</summary>
    protected override void Draw(DrawList list)
    {
        var (top, horizon) = (Camera.GlobeTangentPoint, Camera.HorizonRadius);
        for (var i = 0; i < UnitDiscMesh.RimVertices.Length; i++)
        {
            var toHorizon = UnitDiscMesh.RimVertices[i] * horizon;
            _corners[i * 2] = new((top + toHorizon * 0.6f).WithZ(0), default, OpaqueWhite);
            _corners[i * 2 + 1] = new(
                (top + toHorizon * 1.5f).WithZ(-Height * Camera.GlobeRadius),
                default,
                TransparentWhite
            );
        }
        list.Add(null, null, _corners, _triangles);
    }
}
