namespace Tolva2.Geometry;

/// <summary>A square of free land that has room for a picture.</summary>
public readonly record struct LandPlace(Vector2 Centre, float Size)
{
    /// <summary>Middle of the lower edge, on which the picture stands.</summary>
    public Vector2 Foot => Centre - new Vector2(0, Size / 2);
}

/// <summary>Finds random places for things that keep their distance from each other. The same dice always find the same places.</summary>
/// <param name="area">Where to search.</param>
public sealed class FreePlaces(Bounds area, Dice dice)
{
    /// <summary>Distance of a picture from the coast, as a fraction of its size.</summary>
    const float CoastDistance = 0.05f;

    readonly List<(Vector2 Centre, float Radius)> _occupied = [];

    /// <summary>Keeps a circle free of everything that is placed later.</summary>
    public void Occupy(Vector2 centre, float radius) => _occupied.Add((centre, radius));

    /// <summary>Returns free places in random order. Each of them is occupied as soon as it is returned.</summary>
    /// <param name="spacing">Average distance between the places that are tried.</param>
    /// <param name="radius">Radius of the free circle that each thing needs.</param>
    /// <param name="isSuitable">Whether the thing can stand at a place, for example because there is land.</param>
    public IEnumerable<Vector2> Find(float spacing, float radius, Func<Vector2, bool> isSuitable)
    {
        var places = new List<Vector2>();
        for (var x = area.Min.X; x < area.Max.X; x += spacing)
        for (var y = area.Min.Y; y < area.Max.Y; y += spacing)
            places.Add(new Vector2(x, y) + dice.PickPointInUnitCircle() * spacing / 2);
        dice.Shuffle(places);
        foreach (var place in places)
        {
            if (!IsFree(place, radius) || !isSuitable(place))
                continue;
            Occupy(place, radius);
            yield return place;
        }
    }

    /// <summary>Returns places for pictures on land. The largest come first, and small ones fill the gaps.</summary>
    /// <param name="radius">Radius of the free circle that each picture needs, as a multiple of its size.</param>
    public IEnumerable<LandPlace> FindOnLand(
        float[] sizes,
        float radius,
        Func<Vector2, bool> isLand
    )
    {
        foreach (var size in sizes)
        foreach (
            var centre in Find(spacing: size / 2, radius * size, centre =>
                IsSquareOnLand(centre, size * (0.5f + CoastDistance), isLand)
            )
        )
            yield return new(centre, size);
    }

    /// <summary>Checks the centre of a square, its corners, and the middles of its sides.</summary>
    static bool IsSquareOnLand(Vector2 centre, float halfSize, Func<Vector2, bool> isLand)
    {
        for (var x = -1; x <= 1; x++)
        for (var y = -1; y <= 1; y++)
            if (!isLand(centre + new Vector2(x, y) * halfSize))
                return false;
        return true;
    }

    bool IsFree(Vector2 place, float radius) =>
        !_occupied.Exists(other => Vector2.Distance(other.Centre, place) < other.Radius + radius);
}
