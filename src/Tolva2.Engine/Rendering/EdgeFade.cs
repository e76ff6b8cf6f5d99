namespace Tolva2.Engine;

/// <summary>An area of the canvas whose content fades out at the edges, for example a list that can be scrolled.</summary>
/// <param name="Edges">Left, bottom, right and top edge, in canvas units.</param>
/// <param name="Widths">How far the fade at each edge reaches inwards, in canvas units. 0 means that there is no fade.</param>
readonly record struct EdgeFade(Vector4 Edges, Vector4 Widths)
{
    /// <summary>Returns the fade for an area inside this one. Where the inner area has no fade, the outer one stays.</summary>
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
