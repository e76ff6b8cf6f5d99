namespace Tolva2.Geometry;

/// <summary>A free square with room for a picture.</summary>
public readonly record struct FreePlace(Vector2 Centre, float Size)
{
    /// <summary>How small a picture becomes to fit into a place, as a fraction of its usual size. Smaller ones are hidden.</summary>
    const float MinFraction = 0.45f;

    /// <summary>How slowly a picture shrinks before it is hidden, as a fraction of its usual size.</summary>
    const float ShrinkingFraction = 0.05f;

    /// <summary>Middle of the lower edge, on which the picture stands.</summary>
    public Vector2 Foot => Centre - new Vector2(0, Size / 2);

    /// <summary>Returns how large a picture is shown here, or 0 if it is hidden because there is too little room.</summary>
    /// <param name="usualSize">Its size at places with enough room. On maps, it increases with the height of the camera.</param>
    public float FitPicture(float usualSize)
    {
        var size = Math.Min(usualSize, Size);
        return size * Math.Clamp((size / usualSize - MinFraction) / ShrinkingFraction, 0, 1);
    }
}

/// <summary>Finds random places for things that keep their distance from each other. The same dice always find the same places.</summary>
/// <param name="area">Where to search.</param>
public sealed class FreePlaces(Bounds area, Dice dice)
{
    /// <summary>Distance of a picture from the edge of the land or sea, as a fraction of its size.</summary>
    const float EdgeDistance = 0.05f;

    readonly List<(Vector2 Centre, float Radius)> _occupied = [];

    /// <summary>Keeps a circle free of everything that is placed later.</summary>
    public void Occupy(Vector2 centre, float radius) => _occupied.Add((centre, radius));

    /// <summary>Returns free places in random order. Each of them is occupied as soon as it is returned.</summary>
    /// <param name="spacing">Distance between the rows and columns of places that are tried.</param>
    /// <param name="radius">Radius of the free circle that each thing needs.</param>
    /// <param name="isSuitable">Whether the thing can stand at a place, for example because there is land.</param>
    /// <param name="disorder">How far the places can be from their rows and columns, as a fraction of the spacing.</param>
    public IEnumerable<Vector2> Find(
        float spacing,
        float radius,
        Func<Vector2, bool> isSuitable,
        float disorder = 0.5f
    )
    {
        var places = new List<Vector2>();
        for (var x = area.Min.X; x < area.Max.X; x += spacing)
        for (var y = area.Min.Y; y < area.Max.Y; y += spacing)
            places.Add(new Vector2(x, y) + dice.PickPointInUnitCircle() * disorder * spacing);
        dice.Shuffle(places);
        foreach (var place in places)
        {
            if (!IsFree(place, radius) || !isSuitable(place))
                continue;
            Occupy(place, radius);
            yield return place;
        }
    }

    /// <summary>Returns places for pictures. The largest come first, and small ones fill the gaps.</summary>
    /// <param name="radius">Radius of the free circle that each picture needs, as a multiple of its size.</param>
    /// <param name="isSuitable">Whether a picture can cover a point, for example because there is land.</param>
    public IEnumerable<FreePlace> FindForPictures(
        float[] sizes,
        float radius,
        Func<Vector2, bool> isSuitable
    )
    {
        foreach (var size in sizes)
        foreach (
            var centre in Find(spacing: size / 2, radius * size, centre =>
                IsSquareSuitable(centre, size * (0.5f + EdgeDistance), isSuitable)
            )
        )
            yield return new(centre, size);
    }

    /// <summary>Checks the centre of a square, its corners, and the middles of its sides.</summary>
    static bool IsSquareSuitable(Vector2 centre, float halfSize, Func<Vector2, bool> isSuitable)
    {
        for (var x = -1; x <= 1; x++)
        for (var y = -1; y <= 1; y++)
            if (!isSuitable(centre + new Vector2(x, y) * halfSize))
                return false;
        return true;
    }

    bool IsFree(Vector2 place, float radius)
    {
        foreach (var (centre, otherRadius) in _occupied)
            if (Vector2.Distance(centre, place) < otherRadius + radius)
                return false;
        return true;
    }
}
