using Tolva2.Geometry;

namespace Tolva2.Presentation;

/// <summary>
/// Draws boats, whales and islets on the sea around the arena. Without them, a coast fills much of a wide window with empty water.
/// An arena always gets the same ones.
/// </summary>
public sealed class SeaLandmarksView : Visual
{
    /// <summary>How far from the ground the camera still sees the sea, in world units.</summary>
    const float VisibleSeaWidth = 38;

    /// <summary>Distance of everything from the ground, so that it lies beyond the surf. In world units.</summary>
    const float CoastDistance = 10;

    /// <summary>Radius of the area in which each thing is alone, in world units.</summary>
    const float FreeRadius = 10;

    /// <summary>A coast with more points is simplified first, because every place is compared with all of it.</summary>
    const int MaxCoastPoints = 300;
    const float BoatWidth = 5;
    const float MaxWidth = 8;

    static readonly SeaThing[] Things =
    [
        SeaThing.RedBoat,
        SeaThing.Islet,
        SeaThing.Whale,
        SeaThing.GoldenBoat,
    ];

    Vector2[] _places = [];

    public required Camera Camera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    /// <summary>Fills the sea around this ground.</summary>
    public void Show(Vector2[] ground)
    {
        var step = ground.Length / MaxCoastPoints + 1;
        Vector2[] coast = [.. ground.Where((_, i) => i % step == 0)];
        var sea = new FreePlaces(Bounds.Of(coast).Grown(VisibleSeaWidth), new(9));
        _places = [.. sea.Find(spacing: FreeRadius / 2, FreeRadius, IsVisibleSea)];

        bool IsVisibleSea(Vector2 place) =>
            !MeshUtils.IsPointInside(place, coast)
            && !MeshUtils.IsNearOutline(place, coast, CoastDistance)
            && MeshUtils.IsNearOutline(place, coast, VisibleSeaWidth);
    }

    protected override void Draw(DrawList list)
    {
        var view = Bounds.Grown(MaxWidth);
        for (var i = 0; i < _places.Length; i++)
            if (view.Contains(_places[i]))
                Things[i % Things.Length].Draw(list, _places[i].WithZ(0), BoatWidth);
    }
}
