using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Rounds coasts and borders for the map. Countries that share a border get the same rounded border, without gaps.
/// </summary>
static class OutlineRounding
{
    /// <summary>How far a point moves towards the middle of its two neighbours, which flattens narrow inlets and spikes.</summary>
    const float Flattening = 0.55f;

    /// <summary>Number of points up to which an island is rounded, but not flattened, so that it shrinks less.</summary>
    const int SmallIslandPoints = 12;

    /// <summary>Longest piece of an edge that is rounded at one end, in world units. Long straight borders stay straight.</summary>
    const float MaxRoundedLength = 4;

    static readonly Lazy<Dictionary<Vector2, Corner>> Corners = new(FindCorners);

    public static Vector2[] Round(Vector2[] outline)
    {
        var flattened = Array.ConvertAll(outline, static point =>
            Corners.Value[point].Flatten(point)
        );
        var rounded = new List<Vector2>(outline.Length * 3);
        for (var i = 0; i < outline.Length; i++)
        {
            var corner = flattened[i];
            if (Corners.Value[outline[i]].IsJunction)
            {
                rounded.Add(corner);
                continue;
            }
            var start = GetEndOfCurve(corner, flattened[(i + outline.Length - 1) % outline.Length]);
            var end = GetEndOfCurve(corner, flattened[(i + 1) % outline.Length]);
            // The curve around the previous corner may end here.
            if (rounded.Count == 0 || rounded[^1] != start)
                rounded.Add(start);
            rounded.Add((start + end + 2 * corner) / 4);
            rounded.Add(end);
        }
        if (rounded[^1] == rounded[0])
            rounded.RemoveAt(rounded.Count - 1);
        return [.. rounded];
    }

    /// <summary>Returns the point on the edge between a corner and its neighbour where the curve around the corner ends.</summary>
    static Vector2 GetEndOfCurve(Vector2 corner, Vector2 neighbour)
    {
        var length = Vector2.Distance(corner, neighbour);
        return length > 2 * MaxRoundedLength
            ? corner + (neighbour - corner) * (MaxRoundedLength / length)
            : (corner + neighbour) / 2;
    }

    static Dictionary<Vector2, Corner> FindCorners()
    {
        var corners = new Dictionary<Vector2, Corner>();
        foreach (
            var outline in WorldAssets
                .Countries.SelectMany(country => country.IslandOutlines)
                .Concat(WorldAssets.UnplayableLand)
        )
            for (var i = 0; i < outline.Length; i++)
            {
                var corner = new Corner(
                    outline[(i + outline.Length - 1) % outline.Length],
                    outline[(i + 1) % outline.Length],
                    IsFixed: outline.Length <= SmallIslandPoints
                );
                if (!corners.TryAdd(outline[i], corner))
                    corners[outline[i]] = corners[outline[i]].MergeWith(corner);
            }
        return corners;
    }

    /// <summary>A point of one or more outlines, with its neighbours.</summary>
    /// <param name="IsFixed">Whether the point does not move before its corner is rounded.</param>
    /// <param name="IsJunction">Whether three or more borders or coasts meet here. If it moved, gaps would appear.</param>
    readonly record struct Corner(
        Vector2 Before,
        Vector2 After,
        bool IsFixed,
        bool IsJunction = false
    )
    {
        public Corner MergeWith(Corner other)
        {
            var isSameLine =
                (other.Before, other.After) == (Before, After)
                || (other.Before, other.After) == (After, Before);
            return this with
            {
                IsFixed = IsFixed || other.IsFixed,
                IsJunction = IsJunction || !isSameLine,
            };
        }

        public Vector2 Flatten(Vector2 point) =>
            IsFixed || IsJunction ? point : Vector2.Lerp(point, (Before + After) / 2, Flattening);
    }
}
