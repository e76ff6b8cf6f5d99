namespace Tolva2.Geometry;

/// <summary>Finds random places for things that keep their distance from each other. The same dice always find the same places.</summary>
/// <param name="area">Where to search.</param>
public sealed class FreePlaces(Bounds area, Dice dice)
{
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

    bool IsFree(Vector2 place, float radius)
    {
        foreach (var (centre, otherRadius) in _occupied)
            if (Vector2.Distance(centre, place) < otherRadius + radius)
                return false;
        return true;
    }
}
