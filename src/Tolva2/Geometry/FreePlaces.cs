namespace Tolva2.Geometry;

/// <summary>Finds random places for things that keep their distance from each other. The same dice always find the same places.</summary>
/// <param name="area">Where to search.</param>
public sealed class FreePlaces(Bounds area, Dice dice)
{
    readonly List<(Vector2 Centre, float Radius)> _occupied = [];

    /// <summary>Returns free places in random order. Each of them is occupied as soon as it is returned.</summary>
    /// <param name="radius">Radius of the free circle that each thing needs.</param>
    /// <param name="isSuitable">Whether the thing can stand at a place, for example because there is land.</param>
    public IEnumerable<Vector2> Find(float radius, Func<Vector2, bool> isSuitable)
    {
        var places = new List<Vector2>();
        for (var x = area.Min.X; x < area.Max.X; x += radius)
        for (var y = area.Min.Y; y < area.Max.Y; y += radius)
            places.Add(new Vector2(x, y) + dice.PickPointInUnitCircle() * radius / 2);
        dice.Shuffle(places);
        foreach (var place in places)
        {
            if (!IsFree(place, radius) || !isSuitable(place))
                continue;
            _occupied.Add((place, radius));
            yield return place;
        }
    }

    bool IsFree(Vector2 place, float radius) =>
        !_occupied.Exists(other => Vector2.Distance(other.Centre, place) < other.Radius + radius);
}
