using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Draws the sea around a globe.</summary>
sealed class GlobeSeaView : Visual
{
    /// <summary>
    /// Radius of the sea, as a multiple of the distance to the land's horizon. The sea lies lower than the land, so its horizon is
    /// farther away.
    /// </summary>
    const float BeyondHorizon = 1.1f;

    readonly DrawVertex[] _corners = new DrawVertex[UnitDiscMesh.Vertices.Length];

    public GlobeSeaView() => RenderQueue = MapRenderQueues.Sea;

    public required Camera Camera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds(MapStyle.Thickness);

    protected override void Draw(DrawList list)
    {
        var (top, radius) = (Camera.GlobeTangentPoint, Camera.HorizonRadius * BeyondHorizon);
        for (var i = 0; i < _corners.Length; i++)
        {
            var place = UnitDiscMesh.Vertices[i];
            _corners[i] = new(
                (top + place * radius).WithZ(MapStyle.Thickness),
                default,
                Palette.WaterBottom.Mix(Palette.WaterTop, (place.Y + 1) / 2).ToRgba()
            );
        }
        list.Add(null, null, _corners, UnitDiscMesh.Triangles);
    }
}
