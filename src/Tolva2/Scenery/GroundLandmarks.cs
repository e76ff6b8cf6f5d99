using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// The plants and landmarks of one arena, by which players recognise the country. A ground with the same outline and colours
/// always gets the same ones.
/// </summary>
sealed class GroundLandmarks
{
    /// <summary>Width and height of the squares in which one group of plants can be, in world units.</summary>
    const float PlantSpacing = 3.3f;

    /// <summary>Width and height of the squares in which one small thing can be, such as a few flowers, in world units.</summary>
    const float DetailSpacing = 12;

    /// <summary>Distance of small things from everything else, in world units. They are only where the ground is empty.</summary>
    const float DetailDistance = 3.5f;

    /// <summary>Distance of plants from the edge of the ground, in world units.</summary>
    const float PlantEdgeDistance = 4.5f;

    /// <summary>Distance of plants from rivers, in world units.</summary>
    const float PlantRiverDistance = 2.8f;

    /// <summary>Width and height of the regions that can have one place each, such as a lake, in world units.</summary>
    const float RegionSize = 27;

    /// <summary>Share of the regions that have no place, so that calm ground lies between the others.</summary>
    const float EmptyRegionShare = 0.35f;

    /// <summary>Highest ground on which places can be (see <see cref="SurfaceTones.GetHeight"/>).</summary>
    const float MaxPlaceHeight = 1.1f;

    /// <summary>How many spots in a region are tried. The place gets the lowest of them that is free.</summary>
    const int TriedSpots = 24;

    /// <summary>Distance of places from the edge of the ground, as a multiple of their width.</summary>
    const float PlaceEdgeDistance = 0.7f;

    /// <summary>Distance of places from rivers, as a multiple of their width.</summary>
    const float PlaceRiverDistance = 0.48f;

    /// <summary>Distance of everything from paths, as a fraction of its distance from rivers. All pictures are wider than high.</summary>
    const float PathDistanceShare = 0.7f;

    /// <summary>Where plants of the first kind stand around a place, as a multiple of its width.</summary>
    static readonly Vector2[] Companions = [new(-0.4f, 0.42f), new(0, 0.46f), new(0.64f, -0.16f)];

    readonly Vector2[] _ground;
    readonly GroundColours _colours;
    readonly RiverCourses? _rivers;
    readonly Dice _dice = new(7);
    readonly Landmark[] _landmarks;

    /// <param name="rivers">Where rivers flow if the landscape has any.</param>
    public GroundLandmarks(Vector2[] ground, GroundColours colours, RiverCourses? rivers)
    {
        (_ground, _colours) = (ground, colours);
        _rivers = rivers;
        Landmark[] places = [.. PickPlaces()];
        Landmark[] large = [.. places, .. PickPlants(places)];
        // Those that are farther down cover those behind them.
        _landmarks =
        [
            .. large
                .Concat(PickDetails(large))
                .Concat(MakeBridges())
                .OrderByDescending(landmark => landmark.IsFlat)
                .ThenByDescending(landmark => landmark.Position.Y),
        ];
    }

    Landscape Landscape => _colours.Landscape;

    public void Draw(DrawList list)
    {
        foreach (ref readonly var landmark in _landmarks.AsSpan())
            list.AddPicture(landmark.Picture, LandmarkPicture.Size, landmark.Pose, Colour.White);
    }

    IEnumerable<Landmark> PickPlaces()
    {
        if (Landscape.Places.Length == 0)
            yield break;
        var next = _dice.Next(Landscape.Places.Length);
        foreach (var corner in GetSquares(RegionSize))
        {
            if (_dice.Chance(EmptyRegionShare))
                continue;
            var picture = Landscape.Places[next % Landscape.Places.Length];
            var width = picture.Widths.Pick(_dice);
            if (FindLowSpot(corner, width) is not { } spot)
                continue;
            next++;
            yield return MakeLandmark(picture, spot, width);
            foreach (var plant in Landscape.Plants.Take(1))
            foreach (var offset in Companions)
                if (IsFree(spot + offset * width, PlantEdgeDistance, PlantRiverDistance))
                    yield return MakeLandmark(
                        plant,
                        spot + offset * width,
                        plant.Widths.Pick(_dice)
                    );
        }
    }

    IEnumerable<Landmark> PickPlants(Landmark[] places)
    {
        if (Landscape.Plants.Length == 0)
            yield break;
        var groups = Landscape.Groups;
        foreach (var corner in GetSquares(PlantSpacing))
        {
            var spot = corner + _dice.PickPointInUnitCircle() * groups.Disorder;
            var height = SurfaceTones.GetHeight(spot);
            if (
                height < groups.Heights.From
                || height > groups.Heights.To
                || !_dice.Chance(groups.Density)
                || places.Any(place => Vector2.Distance(place.Position, spot) < place.Radius)
            )
                continue;
            var plant = _dice.Pick(Landscape.Plants);
            var width = plant.Widths.Pick(_dice);
            var edgeDistance = Math.Max(PlantEdgeDistance, width * PlaceEdgeDistance);
            if (IsFree(spot, edgeDistance, PlantRiverDistance))
                yield return MakeLandmark(plant, spot, width);
        }
    }

    IEnumerable<Landmark> PickDetails(Landmark[] others)
    {
        var pictures = WildDetailPictures.GetFor(_colours.Mark);
        foreach (var corner in GetSquares(DetailSpacing))
        {
            var offset = new Vector2(0.15f) + 0.7f * new Vector2(_dice.Next(), _dice.Next());
            var spot = corner + offset * DetailSpacing;
            if (
                !others.Any(other =>
                    Vector2.Distance(other.Position, spot) < other.Radius + DetailDistance
                ) && IsFree(spot, PlantEdgeDistance, PlantRiverDistance)
            )
            {
                var picture = _dice.Pick(pictures);
                yield return MakeLandmark(picture, spot, picture.Widths.Pick(_dice));
            }
        }
    }

    IEnumerable<Landmark> MakeBridges()
    {
        if (_rivers is null)
            yield break;
        foreach (var (middle, degrees) in Rivers.GetBridges(Bounds.Of(_ground)))
            if (_rivers.CanHaveBridge(middle))
            {
                var picture = BridgePictures.Get(degrees);
                yield return MakeLandmark(picture, middle, picture.Widths.From);
            }
    }

    /// <summary>Returns the lower left corners of the squares that cover the ground.</summary>
    IEnumerable<Vector2> GetSquares(float size)
    {
        var bounds = Bounds.Of(_ground);
        for (var y = bounds.Min.Y; y < bounds.Max.Y; y += size)
        for (var x = bounds.Min.X; x < bounds.Max.X; x += size)
            yield return new(x, y);
    }

    /// <summary>Returns a free spot in the middle of a region, or null if there is none below the hills.</summary>
    Vector2? FindLowSpot(Vector2 regionCorner, float width)
    {
        var (lowestHeight, lowestSpot) = (MaxPlaceHeight, (Vector2?)null);
        for (var i = 0; i < TriedSpots; i++)
        {
            // Not near the border to the next region, which may have a place there.
            var offset = new Vector2(0.25f) + new Vector2(_dice.Next(), _dice.Next()) / 2;
            var spot = regionCorner + offset * RegionSize;
            var height = SurfaceTones.GetHeight(spot);
            if (
                height < lowestHeight
                && IsFree(spot, width * PlaceEdgeDistance, width * PlaceRiverDistance)
            )
                (lowestHeight, lowestSpot) = (height, spot);
        }
        return lowestSpot;
    }

    bool IsFree(Vector2 spot, float edgeDistance, float riverDistance)
    {
        if (
            _rivers is not null
            && (
                _rivers.GetDistance(spot) < riverDistance + Rivers.HalfWidth
                || Rivers.GetPathDistance(spot)
                    < PathDistanceShare * riverDistance + Rivers.PathHalfWidth
            )
        )
            return false;
        return MeshUtils.IsPointInside(spot, _ground)
            && !MeshUtils.IsNearOutline(spot, _ground, edgeDistance);
    }

    Landmark MakeLandmark(LandmarkPicture picture, Vector2 position, float width)
    {
        var pose =
            Matrix4x4.CreateScale(width / LandmarkPicture.Size.X)
            * Matrix4x4.CreateTranslation(position.WithZ(0));
        if (picture.Variant is { } variant && _dice.Chance(0.5f))
            picture = variant;
        return new(picture.GetOn(_colours), position, width / 2, pose, picture.IsFlat);
    }

    readonly record struct Landmark(
        Picture Picture,
        Vector2 Position,
        float Radius,
        Matrix4x4 Pose,
        bool IsFlat
    );
}
