using System.Numerics;

namespace Tolva2.Engine;

/// <summary>An area of the canvas at whose edges what lies within fades away, so that it seems to go on there.</summary>
/// <param name="Edges">Left, foot, right and top.</param>
/// <param name="Widths">How far each edge reaches inwards; with nothing there, it does not fade.</param>
readonly record struct EdgeFade(Vector4 Edges, Vector4 Widths)
{
    /// <summary>What lies in an area within this one fades at its own edges, and at those of this one where it has none.</summary>
    public EdgeFade With(Rect area, Vector4 widths) =>
        new(
            new(
                widths.X > 0 ? area.X : Edges.X,
                widths.Y > 0 ? area.Y : Edges.Y,
                widths.Z > 0 ? area.Right : Edges.Z,
                widths.W > 0 ? area.Top : Edges.W
            ),
            new(
                widths.X > 0 ? widths.X : Widths.X,
                widths.Y > 0 ? widths.Y : Widths.Y,
                widths.Z > 0 ? widths.Z : Widths.Z,
                widths.W > 0 ? widths.W : Widths.W
            )
        );
}
