using Tolva2.Geometry;
using Tolva2.Journey;

namespace Tolva2.Match;

/// <summary>
/// The arena: the outline of the country that is played for, or a circle. It says how much of it a territory is, and finds
/// free places in it.
/// </summary>
public sealed class PlaygroundView : Component, IService
{
    const float RoundSpacing = 0.15f;
    const float WallWidth = 20;

    /// <summary>So far beside the outline characters can run: on no water, and at home where the coast is theirs.</summary>
    const float BeachWidth = 0.7f;
    const float RoundWallDistance = 1;
    const int PositionTries = 100;
    const int AroundTargetTries = 50;
    const float GridNodeSize = 2;
    const float QuickSpawnSeconds = 1;

    static readonly Vector2[] Directions =
    [
        new(-1, -1),
        new(1, -1),
        new(-1, 1),
        new(1, 1),
        new(0, -1),
        new(-1, 0),
        new(0, 1),
        new(1, 0),
    ];

    readonly CachedService<ZoneManager> _zoneManager = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();
    readonly CachedService<AbstractBotsController> _bots = new();
    readonly CachedService<GameplayContainerController> _containers = new();

    readonly List<Bounds> _gridChanges = [];

    /// <summary>The arena is round whatever the map says.</summary>
    public bool ForceRoundArena { get; set; }

    /// <summary>The arena is built and cleared; until then no match goes on.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Of a round arena, from the next time on that it is built.</summary>
    public float Radius { get; set; } = 100;

    /// <summary>One ring, without a repeated last point.</summary>
    public Vector2[] Points { get; private set; } = [];

    /// <summary>All that can be land, with the beach.</summary>
    public Vector2[] OutlineWithBeach { get; private set; } = [];

    public PolygonCollider Walls { get; private set; } = null!;

    /// <summary>Where bots can walk.</summary>
    public NavigationGrid? Grid { get; private set; }

    public float SurfaceArea { get; private set; }

    public Bounds Bounds { get; private set; }

    public bool IsRound => ForceRoundArena || _world.Get().IsRoundArena;

    /// <summary>Builds the arena anew; every bot in it is gone a frame later.</summary>
    public void GenerateNewLevel()
    {
        IsReady = false;
        var scale = IsRound
            ? 1
            : MathF.Sqrt(ServiceController.Get<AbstractLevelSizeController>().GetScaleFactor());
        var country = IsRound ? null : _world.Get().CurrentPlayerPlayingCountry;
        if (country is null)
            BuildRoundArena();
        else
        {
            SetOutline(Scaled(country.Points, scale));
            SetWalls(Scaled(country.CollisionPoints, scale));
        }
        EventBus.FirePlaygroundRegenerated();
        StartRoutine(FinishNewArena());
    }

    /// <summary>Builds a circle for a mode that looks after its characters itself.</summary>
    public void GenerateRoundArena(float radius)
    {
        Radius = radius;
        BuildRoundArena();
        EventBus.FirePlaygroundRegenerated();
        IsReady = true;
    }

    /// <summary>
    /// The share of the arena in percent. Half a point is given away, so that nobody hunts the last crumbs of a coast.
    /// </summary>
    public float GetPercent(float areaToCompare) =>
        MathF.Min(100, (areaToCompare / SurfaceArea + 0.005f) * 100);

    public float GetPercentUnclamped(float areaToCompare) =>
        MathF.Max(0, areaToCompare / SurfaceArea * 100);

    public float GetArea(float percentToCompare) => SurfaceArea * percentToCompare / 100;

    public bool IsPositionInside(Vector2 position) => MeshUtils.IsPointInside(position, Points);

    /// <summary>Whether a place lies this far from the coast and, unless that does not matter, from everything else.</summary>
    public bool IsPositionAvailable(
        Vector2 position,
        float edgeOffset,
        float zoneOffset,
        bool canBeOccupied
    )
    {
        if (!IsPositionInside(position) || (!canBeOccupied && IsOccupied(position)))
            return false;
        foreach (var direction in Directions)
            if (!IsPositionInside(position + direction * edgeOffset))
                return false;
        if (canBeOccupied)
            return true;
        foreach (var corner in Directions.AsSpan(0, 4))
            if (IsOccupied(position + corner * zoneOffset))
                return false;
        return true;
    }

    public bool TryGetAvailablePositionWithCheck(
        float edgeOffset,
        float zoneOffset,
        out Vector2 result,
        bool canBeOccupied = false
    )
    {
        result = Draw(Bounds);
        return IsPositionAvailable(result, edgeOffset, zoneOffset, canBeOccupied);
    }

    /// <summary>A place in the arena; the zero point stands for none.</summary>
    public Vector2 GetAvailablePosition(float radius) =>
        GetAvailablePointInPlaygroundWithRate(1, radius);

    public Vector2 GetAvailablePointInPlaygroundWithRate(float rate, float radius)
    {
        var area = new Bounds(Bounds.Min * rate, Bounds.Max * rate).Grown(-radius);
        for (var i = 0; i < PositionTries; i++)
            if (Draw(area) is var position && IsPositionInside(position))
                return position;
        return Vector2.Zero;
    }

    public Vector2 GetAvailablePositionAroundTarget(
        Bounds around,
        Bounds excluded,
        float edgeOffset
    )
    {
        var excludesNothing = excluded.Size.LengthSquared() < 1e-10f;
        for (var i = 0; i < AroundTargetTries; i++)
        {
            var position = Draw(around);
            if (!excludesNothing && excluded.Contains(position))
                continue;
            if (IsPositionAvailable(position, Math.Max(0, edgeOffset), 0, canBeOccupied: true))
                return position;
        }
        return Vector2.Zero;
    }

    /// <summary>Asks anew where bots can walk in a part of the arena, after a trail grew or went there.</summary>
    public void UpdateNavigationGrid(Bounds changedBounds) => Grid?.Update(changedBounds);

    /// <summary>Asks in the next frame, when the trail that was there is gone.</summary>
    public void AddPathGridRecalculation(Bounds part) => _gridChanges.Add(part);

    protected override void OnCreated()
    {
        Object.Layer = MatchPhysicsLayers.Wall;
        Object.Tag = MatchTags.Playground;
        Walls = Object.Add(new PolygonCollider { BlocksMovement = true });
    }

    protected override void OnUpdate()
    {
        foreach (var part in _gridChanges)
            UpdateNavigationGrid(part);
        _gridChanges.Clear();
    }

    void BuildRoundArena()
    {
        SetOutline(Circles.MakeOutline(Vector2.Zero, Radius, RoundSpacing));
        SetWalls(Circles.MakeOutline(Vector2.Zero, Radius + RoundWallDistance, RoundSpacing));
    }

    internal void SetOutline(Vector2[] outline)
    {
        Points = outline;
        OutlineWithBeach = TolvaClipper.Union(outline, CountrySmoother.Expand(outline, BeachWidth));
        Bounds = Bounds.Of(outline);
        SurfaceArea = MeshUtils.GetMeshArea(outline, Triangulator.Triangulate(outline));
    }

    void SetWalls(Vector2[] innerOutline)
    {
        var outer = Bounds.Grown(WallWidth);
        Walls.SetOutline(
            [outer.Min, new(outer.Min.X, outer.Max.Y), outer.Max, new(outer.Max.X, outer.Min.Y)],
            innerOutline
        );
        Grid = new(Bounds, IsPositionInside, IsFreeOfTrails, GridNodeSize);
    }

    /// <summary>The bots of the old arena go a frame later, and those of the new one come without waiting.</summary>
    IEnumerator<Wait> FinishNewArena()
    {
        _containers.Get().Object.IsActive = true;
        yield return Wait.NextFrame;
        var zones = _zoneManager.Get();
        zones.KillBots(countAsKill: false);
        zones.QuickSpawnsEndTime = Clock.Time + QuickSpawnSeconds;
        _bots.Get().ResetSpawnedAllBots();
        IsReady = true;
    }

    static bool IsFreeOfTrails(Vector2 position) =>
        Physics.FindFirstAt(position, GridNodeSize / 2, MatchPhysicsLayers.Trails) is null;

    bool IsOccupied(Vector2 position) => _zoneManager.Get().IsPositionOccupied(position);

    static Vector2 Draw(Bounds area) =>
        new(Dice.Game.Between(area.Min.X, area.Max.X), Dice.Game.Between(area.Min.Y, area.Max.Y));

    static Vector2[] Scaled(Vector2[] points, float scale) =>
        Array.ConvertAll(points, point => point * scale);
}
