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

    /// <summary>How far a corner of a small island moves outwards, so that the island keeps its size when it is rounded.</summary>
    const float CornerGrowth = 0.2f;

    /// <summary>
    /// Longest piece of a border that is rounded at one end, in world units. Long straight borders stay straight, but coasts are
    /// round everywhere.
    /// </summary>
    const float MaxRoundedLength = 4;

    /// <summary>Distance between a corner and its curve, in world units, above which the curve has more points.</summary>
    const float MinDepthOfSmoothCurve = 0.15f;

    /// <summary>Distance between the points of a coast before it is smoothed, in world units.</summary>
    const float CoastStep = 1.3f;

    /// <summary>How often each point of a coast moves towards its neighbours. The more often, the rounder are the capes.</summary>
    const int MaxSmoothingSteps = 12;

    /// <summary>Number of points for each smoothing step of a small island, which would shrink otherwise.</summary>
    const int PointsPerSmoothingStep = 8;

    /// <summary>How far a coast may move when points on nearly straight pieces are removed, in world units.</summary>
    const float MaxSimplificationError = 0.07f;

    static readonly Lazy<Dictionary<Vector2, Corner>> Corners = new(FindCorners);

    public static LandOutline Round(Vector2[] outline)
    {
        var flattened = Array.ConvertAll(outline, static point =>
            Corners.Value[point].Flatten(point)
        );
        var rounded = new List<OutlinePoint>(outline.Length * 3);
        for (var i = 0; i < outline.Length; i++)
        {
            var corner = flattened[i];
            var (_, _, isFixed, isJunction, isCoast) = Corners.Value[outline[i]];
            if (isJunction || (isCoast && !isFixed))
            {
                rounded.Add(new(corner, isCoast, CanMove: isCoast));
                continue;
            }
            var (before, after) = (
                flattened[(i + outline.Length - 1) % outline.Length],
                flattened[(i + 1) % outline.Length]
            );
            var maxLength = isCoast ? float.PositiveInfinity : MaxRoundedLength;
            var start = GetEndOfCurve(corner, before, maxLength);
            var end = GetEndOfCurve(corner, after, maxLength);
            var middle = (start + end + 2 * corner) / 4;
            var isSmooth = Vector2.Distance(corner, middle) > MinDepthOfSmoothCurve;
            // The curve around the previous corner may end here.
            if (rounded.Count == 0 || rounded[^1].Place != start)
                rounded.Add(new(start, isCoast));
            if (isSmooth)
                rounded.Add(new((start + middle + (start + corner)) / 4, isCoast));
            rounded.Add(new(middle, isCoast));
            if (isSmooth)
                rounded.Add(new((end + middle + (end + corner)) / 4, isCoast));
            rounded.Add(new(end, isCoast));
        }
        if (rounded[^1].Place == rounded[0].Place)
            rounded.RemoveAt(rounded.Count - 1);
        return SmoothCoasts(rounded);
    }

    /// <summary>Smooths the coasts of an outline. Borders stay as they are, because the neighbour has the same.</summary>
    static LandOutline SmoothCoasts(List<OutlinePoint> outline)
    {
        var points = new List<OutlinePoint>(outline.Count * 2);
        for (var i = 0; i < outline.Count; i++)
        {
            var (point, next) = (outline[i], outline[(i + 1) % outline.Count]);
            points.Add(point);
            if (!point.CanMove && !next.CanMove)
                continue;
            var steps = MathF.Ceiling(Vector2.Distance(point.Place, next.Place) / CoastStep);
            for (var step = 1; step < steps; step++)
                points.Add(
                    new(Vector2.Lerp(point.Place, next.Place, step / steps), true, CanMove: true)
                );
        }
        Vector2[] places = [.. points.Select(static point => point.Place)];
        var smoothingSteps = Math.Min(places.Length / PointsPerSmoothingStep, MaxSmoothingSteps);
        for (var step = 0; step < smoothingSteps; step++)
        {
            var (first, previous) = (places[0], places[^1]);
            for (var i = 0; i < places.Length; i++)
            {
                var (place, next) = (places[i], i + 1 < places.Length ? places[i + 1] : first);
                if (points[i].CanMove)
                    places[i] = (previous + 2 * place + next) / 4;
                previous = place;
            }
        }
        return RemoveStraightPoints(places, points);
    }

    /// <summary>Removes points of a coast that hardly change its shape, so that the map has fewer triangles.</summary>
    static LandOutline RemoveStraightPoints(Vector2[] places, List<OutlinePoint> points)
    {
        var (kept, isCoast) = (new List<Vector2>(places.Length), new List<bool>(places.Length));
        var lastKept = 0;
        for (var i = 0; i < places.Length; i++)
        {
            // Next to a border, the points stay, because the beach ends there.
            var isInsideCoast =
                i > 0
                && points[i - 1].CanMove
                && points[i].CanMove
                && points[(i + 1) % points.Count].CanMove;
            if (isInsideCoast && IsNearlyStraight(places, lastKept, i + 1))
                continue;
            lastKept = i;
            kept.Add(places[i]);
            isCoast.Add(points[i].IsCoast);
        }
        return new([.. kept], [.. isCoast]);
    }

    /// <summary>Whether all points between two others lie close to the line that connects these.</summary>
    static bool IsNearlyStraight(Vector2[] places, int startIndex, int endIndex)
    {
        var start = places[startIndex];
        var way = places[endIndex % places.Length] - start;
        var length = way.Length();
        for (var i = startIndex + 1; i < endIndex; i++)
        {
            var offset = places[i] - start;
            if (MathF.Abs(way.X * offset.Y - way.Y * offset.X) > MaxSimplificationError * length)
                return false;
        }
        return length > 0;
    }

    /// <summary>Returns the point on the edge between a corner and its neighbour where the curve around the corner ends.</summary>
    static Vector2 GetEndOfCurve(Vector2 corner, Vector2 neighbour, float maxLength)
    {
        var length = Vector2.Distance(corner, neighbour);
        return length > 2 * maxLength
            ? corner + (neighbour - corner) * (maxLength / length)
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

    /// <param name="CanMove">Whether the point moves while the coast is smoothed.</param>
    readonly record struct OutlinePoint(Vector2 Place, bool IsCoast, bool CanMove = false);

    /// <summary>A point of one or more outlines, with its neighbours.</summary>
    /// <param name="IsFixed">Whether the point does not move before its corner is rounded.</param>
    /// <param name="IsJunction">Whether three or more borders or coasts meet here. If it moved, gaps would appear.</param>
    /// <param name="IsCoast">Whether the point belongs to a single outline, so that no neighbour has the same line.</param>
    readonly record struct Corner(
        Vector2 Before,
        Vector2 After,
        bool IsFixed,
        bool IsJunction = false,
        bool IsCoast = true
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
                IsCoast = false,
            };
        }

        public Vector2 Flatten(Vector2 point) =>
            IsJunction || (IsFixed && !IsCoast)
                ? point
                : Vector2.Lerp(point, (Before + After) / 2, IsFixed ? -CornerGrowth : Flattening);
    }
}
