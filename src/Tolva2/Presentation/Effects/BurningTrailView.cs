using Tolva2.Match;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>
/// A ribbon of fire under the trail of a character in Fever. The flames are high at the character and low where the trail begins,
/// and run backwards.
/// </summary>
public sealed class BurningTrailView : FeverFireView
{
    /// <summary>Largest number of points of the trail that burn, counted from the character.</summary>
    const int BurningPoints = 110;

    /// <summary>Number of points of the trail from one flame to the next on the same side.</summary>
    const int PointsPerFlame = 5;

    /// <summary>Number of corners on each side of the ribbon per point of the trail.</summary>
    const int CornersPerPoint = 4;
    const int CornersPerFlame = PointsPerFlame * CornersPerPoint;
    const int MaxCorners = BurningPoints * CornersPerPoint + 1;

    /// <summary>How fast the flames run backwards, in points of the trail per second.</summary>
    const float PointsPerSecond = 7;

    /// <summary>Distance of the fire's lower end from the middle of the trail, which covers it, in world units.</summary>
    const float DistanceFromMiddle = 0.45f;
    const float HighestFlame = 2;

    /// <summary>Height of the fire between two flames, relative to the flames.</summary>
    const float GapHeight = 0.3f;

    /// <summary>How far the flames lean backwards, relative to their height.</summary>
    const float Lean = 0.8f;
    const float RimWidth = 0.26f;

    /// <summary>A light rim shows the fire on land of its own colour.</summary>
    static readonly Colour RimColour = "#FFF3C8";

    /// <summary>Layers of the fire, up to the yellow core: their height, relative to the whole fire, and their colour.</summary>
    static readonly (float Height, Colour Colour)[] Layers =
    [
        (1, "#FF6A1F"),
        (0.78f, "#FFA41F"),
        (0.52f, "#FFE654"),
    ];

    static readonly int[] Triangles = MakeTriangles();

    // All trails share these lists, which are filled and used within one call.
    static readonly Vector2[] Feet = new Vector2[MaxCorners];
    static readonly Vector2[] Tips = new Vector2[MaxCorners];
    static readonly Vector2[] Outline = new Vector2[MaxCorners * 2];

    public BurningTrailView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    public override Bounds Bounds => Bounds.Around(Position.XY(), BurningPoints);

    protected override void Draw(DrawList list)
    {
        if (Presence <= 0 || Player.Trail.DrawnLine is not { Count: > 1 } line)
            return;
        DrawSide(list, line, 1);
        DrawSide(list, line, -1);
    }

    void DrawSide(DrawList list, IReadOnlyList<Vector2> line, int side)
    {
        var count = FindEdge(line, side);
        list.AddLine(Tips.AsSpan(0, count), RimWidth * Presence, RimColour);
        foreach (var (height, colour) in Layers)
        {
            for (var i = 0; i < count; i++)
                (Outline[i * 2], Outline[i * 2 + 1]) = (
                    Feet[i],
                    Vector2.Lerp(Feet[i], Tips[i], height)
                );
            list.AddPolygon(
                Outline.AsSpan(0, count * 2),
                Triangles.AsSpan(0, (count - 1) * 6),
                colour
            );
        }
    }

    /// <summary>Finds the lower and upper end of the fire along one side of the trail, and returns the number of corners.</summary>
    int FindEdge(IReadOnlyList<Vector2> line, int side)
    {
        // The end includes the way from the last point to the character. Otherwise, the flames would jump with each new point.
        var lastStep = Vector2.Distance(line[^1], Position.XY()) / PlayerTrail.Step;
        var end = line.Count - 1 + Math.Min(1, lastStep);
        var length = Math.Min(end, BurningPoints - 1);
        // The corners move with the flames, so that each flame keeps its shape.
        var shift = Clock.Time * PointsPerSecond;
        var first = (int)MathF.Ceiling((end - length + shift) * CornersPerPoint);
        var last = (int)MathF.Floor((end + shift) * CornersPerPoint);
        for (var corner = first; corner <= last; corner++)
        {
            var place = corner / (float)CornersPerPoint - shift;
            var heading = (
                GetPoint(line, place + 0.5f) - GetPoint(line, place - 0.5f)
            ).NormalizedOrZero();
            var aside = heading.Rotated(90) * side;
            var distance = (end - place) / length;
            var height = HighestFlame * (1 - distance * distance);
            // The flames of the two sides take turns.
            var shape = GetShape(side > 0 ? corner : corner + CornersPerFlame / 2);
            var foot = GetPoint(line, place) + aside * DistanceFromMiddle;
            Feet[corner - first] = foot;
            Tips[corner - first] = foot + (aside - heading * Lean) * height * shape * Presence;
        }
        return last - first + 1;
    }

    /// <summary>Returns the height of the fire at a corner, relative to its flames.</summary>
    static float GetShape(int corner)
    {
        var (flame, place) = Math.DivRem(corner, CornersPerFlame);
        var wave = (1 - MathF.Cos(place * MathF.Tau / CornersPerFlame)) / 2;
        return Maths.Lerp(GapHeight, FireDrawing.GetFlicker(flame), wave);
    }

    /// <summary>Returns a place on the trail between two of its points, or between the last one and the character.</summary>
    Vector2 GetPoint(IReadOnlyList<Vector2> line, float place)
    {
        var index = Math.Clamp((int)place, 0, line.Count - 1);
        var next = index + 1 < line.Count ? line[index + 1] : Position.XY();
        return Vector2.Lerp(line[index], next, Math.Clamp(place - index, 0, 1));
    }

    static int[] MakeTriangles()
    {
        var triangles = new int[(MaxCorners - 1) * 6];
        for (var i = 0; i < MaxCorners - 1; i++)
        {
            var corner = i * 2;
            ReadOnlySpan<int> quad =
            [
                corner,
                corner + 1,
                corner + 2,
                corner + 2,
                corner + 1,
                corner + 3,
            ];
            quad.CopyTo(triangles.AsSpan(i * 6));
        }
        return triangles;
    }
}
