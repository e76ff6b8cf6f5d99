using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Mountains, forests, lakes and fields on the land of a country that has no paint yet. They are those of its matches, and shrink
/// away when the paint comes.
/// </summary>
sealed class CountryLandmarksView() : Element("Landmarks")
{
    /// <summary>How many points are tried for large places, such as mountains.</summary>
    const int TriedPlaces = 60;

    /// <summary>How many points are then tried for groups of plants.</summary>
    const int TriedPlants = 140;

    const float PlaceScale = 0.95f;
    const float PlantScale = 0.72f;

    /// <summary>Width of the edge of a picture that can overlap others and the coast, because it is mostly empty.</summary>
    const float Padding = 14;

    /// <summary>How near the paint comes until a thing begins to shrink, in canvas units.</summary>
    const float ShrinkDistance = 40;

    readonly List<(Picture Picture, Rect Area)> _landmarks = [];

    /// <summary>Where the paint ends, in canvas units from the left end of the country.</summary>
    public float PaintEnd
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Redraw();
        }
    }

    protected override bool UsesDrawCache => true;

    /// <summary>Picks places on a country. The same country always gets the same things.</summary>
    /// <param name="character">Area that the player's character covers, which stays free.</param>
    public void Place(CountryOutline outline, Rect character)
    {
        _landmarks.Clear();
        Redraw();
        var (ground, dice) = (outline.GroundColours, new Dice(5));
        if (!outline.IsAllLand || ground.Landscape.Plants is [])
            return;
        for (var i = 0; i < TriedPlaces + TriedPlants; i++)
        {
            var (things, scale) =
                i < TriedPlaces
                    ? (ground.Landscape.Places, PlaceScale)
                    : (ground.Landscape.Plants, PlantScale);
            var thing = dice.Pick(things);
            var size = LandmarkPicture.Size * outline.DetailScale * scale;
            var corner = new Vector2(dice.Next(), dice.Next()) * (outline.Size - size);
            var area = new Rect(corner.X, corner.Y, size.X, size.Y);
            if (!area.Overlaps(character) && !CoversAny(area) && HasLandBelow(outline, area))
                _landmarks.Add((thing.GetOn(ground), area));
        }
        // From the back to the front.
        _landmarks.Sort(static (a, b) => b.Area.Y.CompareTo(a.Area.Y));
    }

    /// <summary>Whether one of the things stands at a point, measured from the lower left corner of the country.</summary>
    public bool Covers(Vector2 point)
    {
        foreach (var (_, area) in _landmarks)
            if (area.Contains(point))
                return true;
        return false;
    }

    protected override void Draw(Painter painter)
    {
        foreach (var (picture, area) in _landmarks)
        {
            var scale = Math.Min(1, (area.X - PaintEnd) / ShrinkDistance);
            if (scale <= 0)
                continue;
            var size = area.Size * scale;
            painter.Add(
                picture,
                new(LocalArea.X + area.Centre.X - size.X / 2, LocalArea.Y + area.Y, size.X, size.Y),
                Colour.White
            );
        }
    }

    bool CoversAny(Rect area)
    {
        foreach (var (_, other) in _landmarks)
            if (other.Shrunk(Padding).Overlaps(area.Shrunk(Padding)))
                return true;
        return false;
    }

    static bool HasLandBelow(CountryOutline outline, Rect area)
    {
        var reach = area.Shrunk(Padding).Size / 2;
        foreach (var x in (ReadOnlySpan<float>)[-1, 0, 1])
        foreach (var y in (ReadOnlySpan<float>)[-1, 1])
            if (!outline.Contains(area.Centre + new Vector2(x, y) * reach))
                return false;
        return true;
    }
}
