using Tolva2.Geometry;
using Tolva2.Scenery;

namespace Tolva2.Match;

/// <summary>Land as those see it who look after all of it.</summary>
public interface IZone
{
    int ZoneId { get; }

    bool IsOwnedBy(int ownerId);

    bool IsPointInside(Vector2 point);
}

/// <summary>Land in the arena: its outline, what can touch it, and what one sees of it.</summary>
public abstract class ZoneBase : Component, IZone
{
    const int PlaceTries = 100;
    const int PlaceCorners = 4;

    readonly ColourOverrides _colourOverrides = new();

    public abstract int ZoneId { get; }

    /// <summary>The outline, without a repeated last point.</summary>
    public Vector2[] ZonePoints { get; private set; } = [];

    public PolygonCollider ZoneCollider { get; } = new();

    public LandView LandView { get; } = new();

    /// <summary>What was won last.</summary>
    public WonLandView WonLandView { get; }

    /// <summary>The colour of the land.</summary>
    public Colour Color
    {
        get;
        set
        {
            field = value;
            LandView.Tint = _colourOverrides.ActiveColour ?? value;
        }
    }

    protected ZoneBase() =>
        WonLandView = new() { TargetLand = LandView, RenderQueue = ArenaRenderQueues.TakenLand };

    public abstract bool IsOwnedBy(int ownerId);

    public virtual bool IsPointInside(Vector2 point) => ZoneCollider.Contains(point);

    public bool IsIntersecting(ZoneBase other) =>
        ZoneCollider.Bounds.Overlaps(other.ZoneCollider.Bounds);

    /// <summary>The area in square units.</summary>
    public float GetMeshArea() => MathUtils.GetPolygonSurface(ZonePoints);

    /// <summary>Draws a place well inside; false where there is hardly any.</summary>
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

    /// <summary>Takes over a new outline; one that encloses nothing leaves the land as it is.</summary>
    public void GenerateZoneMesh(Vector2[] points)
    {
        if (points.Length < 3)
            return;
        ZonePoints = points;
        ZoneCollider.SetOutline(points);
        LandView.SetOutline(points);
    }

    /// <summary>Paints the land over; without a colour the painter takes its own away.</summary>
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
