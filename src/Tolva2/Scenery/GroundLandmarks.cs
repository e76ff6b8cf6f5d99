using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// The plants and landmarks of one arena, by which players recognise the country. A ground with the same outline and colours
/// always gets the same ones.
/// </summary>
sealed class GroundLandmarks
{
    /// <summary>Distance between the rows and columns of plants, in world units. They only differ in how orderly they are.</summary>
    const float PlantSpacing = 3.3f;

    /// <summary>Radius of the free ground around small things, such as a few flowers, in world units.</summary>
    const float DetailRadius = 3.5f;

    /// <summary>Distance of plants and small things from the edge of the ground, in world units.</summary>
    const float PlantEdgeDistance = 4.5f;

    /// <summary>Distance of plants and small things from rivers, in world units.</summary>
    const float PlantRiverDistance = 2.8f;

    /// <summary>Radius of the area in which a large thing such as a lake is the only one, in world units.</summary>
    const float PlaceRadius = 15;

    /// <summary>Highest ground on which large things can be (see <see cref="SurfaceTones.GetHeight"/>).</summary>
    const float MaxPlaceHeight = 0.3f;

    /// <summary>Distance of large things from the edge of the ground, in world units.</summary>
    const float PlaceEdgeDistance = 10;

    /// <summary>Distance of large things from rivers, in world units.</summary>
    const float PlaceRiverDistance = 7;

    /// <summary>Distance of everything from paths, as a fraction of its distance from rivers. All pictures are wider than high.</summary>
    const float PathDistanceShare = 0.7f;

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
        Landmark[] large = [.. places, .. PickPlants(MakeFreePlaces(places))];
        // Those that are farther down cover those behind them.
        _landmarks =
        [
            .. large
                .Concat(PickDetails(MakeFreePlaces(large)))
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

    /// <summary>Returns an empty list of free places on the ground between these landmarks.</summary>
    FreePlaces MakeFreePlaces(params Landmark[] landmarks)
    {
        var places = new FreePlaces(Bounds.Of(_ground), _dice);
        foreach (var landmark in landmarks)
            places.Occupy(landmark.Position, landmark.Radius);
        return places;
    }

    IEnumerable<Landmark> PickPlaces() =>
        Landscape.Places is []
            ? []
            : MakeFreePlaces()
                .Find(spacing: PlaceRadius / 2, PlaceRadius, spot =>
                    SurfaceTones.GetHeight(spot) < MaxPlaceHeight
                    && IsFree(spot, PlaceEdgeDistance, PlaceRiverDistance)
                )
                .Select(
                    (spot, i) => MakeLandmark(Landscape.Places[i % Landscape.Places.Length], spot)
                );

    IEnumerable<Landmark> PickPlants(FreePlaces places)
    {
        var groups = Landscape.Groups;
        return Landscape.Plants is []
            ? []
            : places
                .Find(
                    PlantSpacing,
                    groups.Radius,
                    spot =>
                        SurfaceTones.GetHeight(spot) is var height
                        && height > groups.Heights.From
                        && height < groups.Heights.To
                        && IsFree(spot, PlantEdgeDistance + groups.Radius / 2, PlantRiverDistance),
                    groups.Disorder
                )
                .Select(spot => MakeLandmark(_dice.Pick(Landscape.Plants), spot));
    }

    IEnumerable<Landmark> PickDetails(FreePlaces places) =>
        places
            .Find(spacing: 3 * DetailRadius, DetailRadius, spot =>
                IsFree(spot, PlantEdgeDistance, PlantRiverDistance)
            )
            .Select(spot =>
                MakeLandmark(_dice.Pick(WildDetailPictures.GetFor(_colours.Mark)), spot)
            );

    IEnumerable<Landmark> MakeBridges()
    {
        if (_rivers is null)
            yield break;
        foreach (var (middle, degrees) in Rivers.GetBridges(Bounds.Of(_ground)))
            if (_rivers.CanHaveBridge(middle))
                yield return MakeLandmark(BridgePictures.Get(degrees), middle);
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

    Landmark MakeLandmark(LandmarkPicture picture, Vector2 position)
    {
        var width = picture.Widths.Pick(_dice);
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
