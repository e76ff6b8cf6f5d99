using System.Runtime.InteropServices;
using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>Makes it faster to find out where two outlines overlap, by removing points that cannot matter.</summary>
static class OutlineTrimmer
{
    [Flags]
    enum Sides
    {
        None = 0,
        Left = 1,
        Right = 2,
        Below = 4,
        Above = 8,
    }

    /// <summary>Removes points of the outlines without changing what the outlines cover within the bounds of others.</summary>
    public static void TrimToBoundsOf(Paths64 others, Paths64 outlines)
    {
        var area = Clipper.GetBounds(others);
        foreach (var outline in outlines)
            TrimOutline(outline, area);
    }

    /// <summary>
    /// Replaces points in a row that are all on the same side of the area by the first and last of them. The line between these
    /// two is on that side too, so nothing changes in the area.
    /// </summary>
    static void TrimOutline(Path64 outline, in Rect64 area)
    {
        if (outline.Count < 3)
            return;
        var points = CollectionsMarshal.AsSpan(outline);
        var last = 1;
        var sidesBefore = GetSides(points[0], area);
        var sharedSides = sidesBefore;
        for (var i = 1; i < points.Length; i++)
        {
            var sides = GetSides(points[i], area);
            sharedSides &= sides;
            if (sharedSides == Sides.None && i > 1)
            {
                last++;
                sharedSides = sidesBefore & sides;
            }
            points[last] = points[i];
            sidesBefore = sides;
        }
        outline.RemoveRange(last + 1, outline.Count - last - 1);
    }

    /// <summary>Returns on which sides of the area a point lies, or none if it is inside.</summary>
    static Sides GetSides(Point64 point, in Rect64 area) =>
        (
            point.X < area.left ? Sides.Left
            : point.X > area.right ? Sides.Right
            : Sides.None
        )
        | (
            point.Y < area.top ? Sides.Below
            : point.Y > area.bottom ? Sides.Above
            : Sides.None
        );
}
