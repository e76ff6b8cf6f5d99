using Tolva2.Geometry;
using Tolva2.Scenery;

namespace Tolva2.Match;

/// <summary>Land, as far as <see cref="ZonesManager{TZone}"/> needs to know it.</summary>
public interface IZone
{
    int ZoneId { get; }

    bool IsOwnedBy(int ownerId);

    bool IsPointInside(Vector2 point);
}

/// <summary>Base class for land in the arena: its outline, its collider, and the views that draw it.</summary>
public abstract class ZoneBase : Component, IZone
{
    const int PlaceTries = 100;
    const int PlaceCorners = 4;

    readonly ColourOverrides _colourOverrides = new();

    public abstract int ZoneId { get; }

    /// <summary>Corners of the land. The first corner is not repeated at the end.</summary>
    public Vector2[] ZonePoints { get; private set; } = [];

    public PolygonCollider ZoneCollider { get; } = new();

    public LandView LandView { get; } = new();

    /// <summary>Animates the ground that was won last.</summary>
    public WonLandView WonLandView { get; } = new() { RenderQueue = ArenaRenderQueues.WonLand };

    /// <summary>Normal colour of the land. <see cref="OverrideColour"/> can replace it for a time.</summary>
    public Colour Color
    {
        get;
        set
        {
            field = value;
            LandView.Tint = _colourOverrides.ActiveColour ?? value;
        }
    }

    public abstract bool IsOwnedBy(int ownerId);

    public bool IsPointInside(Vector2 point) => ZoneCollider.Contains(point);

    public bool IsIntersecting(ZoneBase other) =>
        ZoneCollider.Bounds.Overlaps(other.ZoneCollider.Bounds);

    /// <summary>Returns the area of the land in square units.</summary>
    public float GetMeshArea() => MathUtils.GetPolygonSurface(ZonePoints);

    /// <summary>Picks a random position well inside the land. Returns false if there is none.</summary>
    public bool TryPickPositionInside(out Vector2 position)
    {
        position = default;
        if (ZonePoints.Length == 0)
            return false;
        Span<Vector2> corners = stackalloc Vector2[PlaceCorners];
        for (var i = 0; i < PlaceTries; i++)
        {
            foreach (ref var corner in corners)
                corner = Dice.Game.Pick(ZonePoints);
            position = Bounds.Of(corners).Centre;
            if (IsPointInside(position))
                return true;
        }
        return false;
    }

    /// <summary>Replaces the outline. An outline of fewer than three points is ignored.</summary>
    public void GenerateZoneMesh(Vector2[] points)
    {
        if (points.Length < 3)
            return;
        ZonePoints = points;
        ZoneCollider.SetOutline(points);
        LandView.SetOutline(points);
    }

    /// <summary>Colours the land for as long as an effect lasts. At its end, the same source passes null.</summary>
    public void OverrideColour(Colour? colour, object source)
    {
        _colourOverrides.Paint(source, colour);
        LandView.Tint = _colourOverrides.ActiveColour ?? Color;
    }

    protected override void OnCreated()
    {
        Object.Layer = MatchPhysicsLayers.Zone;
        Object.Tag = MatchTags.Zone;
        Object.Add(ZoneCollider);
        Object.Add(LandView);
        Object.Add(WonLandView);
    }
}
