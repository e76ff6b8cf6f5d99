using System.Numerics;

namespace Tolva2.Engine;

/// <summary>An area of the canvas at whose edges what lies within fades away, so that it seems to go on there.</summary>
/// <param name="Edges">Left, foot, right and top.</param>
/// <param name="Depths">How far each edge reaches inwards; with nothing there, it does not fade.</param>
readonly record struct SoftEdges(Vector4 Edges, Vector4 Depths)
{
    /// <summary>What lies in an area within this one fades at its own edges, and at those of this one where it has none.</summary>
    public SoftEdges With(Area area, Vector4 depths) =>
        new(
            new(
                depths.X > 0 ? area.X : Edges.X,
                depths.Y > 0 ? area.Y : Edges.Y,
                depths.Z > 0 ? area.Right : Edges.Z,
                depths.W > 0 ? area.Top : Edges.W
            ),
            new(
                depths.X > 0 ? depths.X : Depths.X,
                depths.Y > 0 ? depths.Y : Depths.Y,
                depths.Z > 0 ? depths.Z : Depths.Z,
                depths.W > 0 ? depths.W : Depths.W
            )
        );
}
