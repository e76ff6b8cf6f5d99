using Tolva2.Geometry;
using Tolva2.Journey;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.Match;

/// <summary>
/// The arena: the outline of a country, or a circle. Measures areas in percent of the arena, and finds free positions.
/// </summary>
public sealed class PlaygroundView : Component, IService
{
    const float RoundSpacing = 0.15f;
    const float WallWidth = 20;

    /// <summary>How far beyond the outline of the country characters can run and own land, in world units.</summary>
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
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<GameplayContainerController> _containers = new();

    readonly List<Bounds> _gridChanges = [];

    GroundColours? _groundOfMode;

    /// <summary>Whether the arena is round even if the player plays for a country.</summary>
    public bool ForceRoundArena { get; set; }

    /// <summary>Whether the arena is built and the bots of the old one are gone. Matches wait for that.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Radius of the next arena if it is a circle, in world units.</summary>
    public float Radius { get; set; } = 100;

    /// <summary>Outline of the arena without the beach. The first point is not repeated at the end.</summary>
    public Vector2[] Points { get; private set; } = [];

    /// <summary>Outline of all ground that characters can own: the arena with its beach.</summary>
    public Vector2[] OutlineWithBeach { get; private set; } = [];

    public PolygonCollider Walls { get; } = new() { BlocksMovement = true };

    /// <summary>Grid in which bots find their way, or null before the first arena is built.</summary>
    public NavigationGrid? Grid { get; private set; }

    public float SurfaceArea { get; private set; }

    public Bounds Bounds { get; private set; }

    public bool IsRound => ForceRoundArena || _world.Get().IsRoundArena;

    /// <summary>The country that the arena shows, or null if it is round or belongs to a special game mode.</summary>
    public WorldV3CountryModel? Country =>
        IGameModeController.Current is GameplayController && !IsRound
            ? _world.Get().CurrentPlayerPlayingCountry
            : null;

    /// <summary>
    /// Colours of the ground. In countries, they depend on the climate, unless the ground is dark, and the player's land stands out
    /// from them. Some game modes have a ground of their own.
    /// </summary>
    public GroundColours GroundColours =>
        GroundColours.Current == GroundColours.Light && Country is { } country
            ? country.Ground.MakeContrastWith(_skins.Get().GetCurrentSkin().Colour)
            : _groundOfMode ?? GroundColours.Current;

    /// <summary>Builds a new arena for the current country. One frame later, the bots of the old arena are removed.</summary>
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

    /// <summary>Builds a round arena for a mode that spawns and removes its characters itself.</summary>
    /// <param name="ground">Ground that only this mode has, or null for the usual one.</param>
    public void GenerateRoundArena(float radius, GroundColours? ground = null)
    {
        _groundOfMode = ground;
        Radius = radius;
        BuildRoundArena();
        EventBus.FirePlaygroundRegenerated();
        IsReady = true;
    }

    /// <summary>
    /// Converts an area to percent of the arena. Adds half a percentage point, so that nobody has to hunt for the last bits of
    /// land along the coast.
    /// </summary>
    public float GetPercent(float areaToCompare) =>
        MathF.Min(100, (areaToCompare / SurfaceArea + 0.005f) * 100);

    public float GetPercentUnclamped(float areaToCompare) =>
        MathF.Max(0, areaToCompare / SurfaceArea * 100);

    public float GetArea(float percentToCompare) => SurfaceArea * percentToCompare / 100;

    public bool IsPositionInside(Vector2 position) => MeshUtils.IsPointInside(position, Points);

    /// <summary>
    /// Whether a position is far enough from the coast (<paramref name="edgeOffset"/>) and from land, trails and characters
    /// (<paramref name="zoneOffset"/>). The latter do not matter if <paramref name="canBeOccupied"/> is set.
    /// </summary>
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

    /// <summary>Tries one random position. Returns false if <see cref="IsPositionAvailable"/> rejects it.</summary>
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

    /// <summary>
    /// Returns a random position in the arena, or (0, 0) if none was found. The position may be occupied. It is at least
    /// <paramref name="radius"/> away from the edges of the arena's bounding box.
    /// </summary>
    public Vector2 GetAvailablePosition(float radius) =>
        GetAvailablePointInPlaygroundWithRate(1, radius);

    /// <summary>Returns a random position in the middle of the arena, or (0, 0) if none was found.</summary>
    /// <param name="rate">Size of that middle part, as a fraction of the arena's width and height.</param>
    /// <param name="radius">Distance from the edges of that part, in world units.</param>
    public Vector2 GetAvailablePointInPlaygroundWithRate(float rate, float radius)
    {
        var area = new Bounds(Bounds.Min * rate, Bounds.Max * rate).Grown(-radius);
        for (var i = 0; i < PositionTries; i++)
            if (Draw(area) is var position && IsPositionInside(position))
                return position;
        return Vector2.Zero;
    }

    /// <summary>
    /// Returns a random position inside <paramref name="around"/> but outside <paramref name="excluded"/>, or (0, 0) if none was
    /// found. <paramref name="edgeOffset"/> is the smallest distance from the coast.
    /// </summary>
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

    /// <summary>
    /// Checks again where trails block the way of bots. Called for the part of the arena where a trail has changed.
    /// </summary>
    public void UpdateNavigationGrid(Bounds changedBounds) => Grid?.Update(changedBounds);

    /// <summary>
    /// Calls <see cref="UpdateNavigationGrid"/> in the next frame, when a removed trail no longer blocks the way.
    /// </summary>
    public void AddPathGridRecalculation(Bounds part) => _gridChanges.Add(part);

    protected override void OnCreated()
    {
        Object.Layer = MatchPhysicsLayers.Wall;
        Object.Tag = MatchTags.Playground;
        Object.Add(Walls);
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

    /// <summary>Removes the bots of the old arena after one frame, and lets new bots come without delay.</summary>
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
