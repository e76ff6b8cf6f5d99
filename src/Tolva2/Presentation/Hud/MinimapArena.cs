using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws the arena on the minimap, with all land, the characters, and icons for important objects.</summary>
public sealed class MinimapArena : Visual
{
    /// <summary>Diameter of the player's dot in canvas units.</summary>
    const float DotSize = 21;
    const float BotDotSize = 10;
    const float RadarDotSize = 16;
    const float IconSize = 32;

    const float LostLandLineWidth = 5;
    const float SafeZoneLineWidth = 9;
    const float CoastLineWidth = 5;

    /// <summary>How far the ground and all land reach over their edge, so that thin countries stay readable.</summary>
    const float ExtraReach = 3;

    /// <summary>Steps in which the middle of the arena is found. The last one moves it by half a percent.</summary>
    const int StepsToMiddle = 200;

    static readonly Colour CoastColour = new(0.03f, 0.21f, 0.37f);

    /// <summary>Radius of the minimap's background, relative to <see cref="Radius"/>. A radar's range is cut off there.</summary>
    const float PlateRadiusFactor = 1.1f;

    static readonly Vector2[] Round = Polygons.Ellipse(Vector2.Zero, 1, 1, 60);

    /// <summary>Indices of the triangles that fill the circle <see cref="Round"/>.</summary>
    static readonly int[] CircleTriangles =
    [
        .. Enumerable.Range(1, Round.Length - 2).SelectMany(i => (int[])[0, i, i + 1]),
    ];

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<SpawnManager> _spawnManager = new();

    TriangulatedPolygon _ground = TriangulatedPolygon.None;
    Vector2 _centre;
    float _arenaRadius = 1;
    Vector2[] _pointBuffer = new Vector2[1024];

    /// <summary>Radius of the arena on the minimap, in canvas units.</summary>
    public required float Radius { get; init; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Radius * Object.WorldScale.X);

    protected override void Draw(DrawList list)
    {
        if (_playground.TryGet() is not { Points.Length: > 2 } playground)
            return;
        if (_ground.Outline != playground.Points)
            MeasureArena(playground);
        var mode = IGameModeController.Current;
        var radar = mode?.MainPlayer.AliveOrNull()?.Get<MinimapRadar>();
        DrawOutline(
            list,
            _ground,
            2 * (ExtraReach + CoastLineWidth),
            radar is null ? CoastColour : Palette.Gold
        );
        AddEnlarged(list, _ground, Palette.Ground);
        if (mode is null)
            return;
        for (var i = 0; i < mode.Zones.Count; i++)
            if (mode.Zones[i].LandView is { Polygon.Outline.Length: > 2 } land)
                AddEnlarged(list, land.Polygon, land.Tint);
        if (_spawnManager.TryGet() is { } spawnManager)
            DrawMapIcons(list, spawnManager.SpawnedObjects);
        DrawBots(list, mode.Characters);
        if (mode.MainPlayer is not { IsDead: false } player)
            return;
        DrawAreas(list, player, radar);
        DrawDot(list, player, DotSize * 1.3f, Palette.Ink);
        DrawDot(list, player, DotSize, Colour.White);
        DrawDot(list, player, DotSize * 0.7f, player.LandColour.Darker());
    }

    /// <summary>Draws land that the player has just lost, the range of their radar, and the safe zone.</summary>
    void DrawAreas(DrawList list, PlayerBase player, MinimapRadar? radar)
    {
        if (player.Get<LocalPlayerLandLossesView>() is { LostLandOpacity: > 0 } losses)
            DrawLostLand(list, losses);
        if (radar is not null && !player.IsPumping)
            DrawRadar(list, radar);
        if (player.Get<MinimapSafeZone>() is { } safeZone && safeZone.Radius < _arenaRadius)
            DrawSafeZone(list, safeZone);
    }

    void DrawBots(DrawList list, IReadOnlyList<PlayerBase> characters)
    {
        for (var i = 0; i < characters.Count; i++)
            if (characters[i] is { IsAI: true, IsDead: false } bot)
                DrawDot(list, bot, BotDotSize, bot.LandColour.Darker());
    }

    void DrawDot(DrawList list, Component target, float size, Colour colour) =>
        DrawPicture(list, Dot, target, size, colour);

    void DrawPicture(DrawList list, Picture picture, Component target, float size, Colour colour) =>
        list.AddPicture(
            picture,
            new(size * Object.WorldScale.X),
            Matrix4x4.CreateTranslation(ArenaToMinimap(target.Position.XY()).WithZ(0)),
            colour
        );

    void DrawMapIcons(DrawList list, IReadOnlyList<Spawnable> objects)
    {
        for (var i = 0; i < objects.Count; i++)
            if (objects[i].Spawnee?.MinimapIcon is { } icon)
                DrawPicture(list, icon, objects[i], IconSize, Colour.White);
    }

    void DrawLostLand(DrawList list, LocalPlayerLandLossesView losses)
    {
        for (var i = 0; i < losses.LostLand.Count; i++)
        {
            var land = losses.LostLand[i];
            Add(list, land, Palette.Danger.WithAlpha(losses.LostLandOpacity));
            DrawOutline(
                list,
                land,
                LostLandLineWidth,
                Colour.White.WithAlpha(losses.LostLandOpacity)
            );
        }
    }

    void DrawRadar(DrawList list, MinimapRadar radar)
    {
        var disc = _pointBuffer.AsSpan(0, Round.Length);
        var (middle, rim) = (Position.XY(), PlateRadiusFactor * Radius * Object.WorldScale.X);
        for (var i = 0; i < disc.Length; i++)
        {
            var offset = ArenaToMinimap(radar.Position.XY() + Round[i] * radar.Radius) - middle;
            disc[i] = middle + offset * Math.Min(1, rim / offset.Length());
        }
        list.AddPolygon(disc, CircleTriangles, Palette.Gold.WithAlpha(0.4f));
        for (var i = 0; i < radar.FoundObjects.Count; i++)
            DrawDot(list, radar.FoundObjects[i], RadarDotSize, Palette.Gold);
    }

    void DrawSafeZone(DrawList list, MinimapSafeZone safeZone)
    {
        var points = _pointBuffer.AsSpan(0, Round.Length);
        for (var i = 0; i < points.Length; i++)
            points[i] = ArenaToMinimap(safeZone.Centre + Round[i] * safeZone.Radius);
        list.AddLine(
            points,
            SafeZoneLineWidth * Object.WorldScale.X,
            safeZone.BorderColour,
            isClosed: true
        );
    }

    static Picture Dot =>
        Picture.GetOrMake("Minimap Dot", 40, 40, drawing =>
            drawing.Fill(Shape.Circle(20, 20, 20), Colour.White)
        );

    void MeasureArena(PlaygroundView playground)
    {
        _ground = new TriangulatedPolygon(playground.Points);
        _centre = playground.Bounds.Centre;
        // Each step goes a little less far towards the farthest point. This ends in the middle of the smallest circle around all.
        for (var step = 2; step < StepsToMiddle; step++)
            _centre += (FindFarthestPoint(playground.Points) - _centre) / step;
        _arenaRadius = MathF.Max(
            1,
            Vector2.Distance(FindFarthestPoint(playground.Points), _centre)
        );
    }

    Vector2 FindFarthestPoint(Vector2[] points)
    {
        var farthest = _centre;
        foreach (var point in points)
            if (
                Vector2.DistanceSquared(point, _centre) > Vector2.DistanceSquared(farthest, _centre)
            )
                farthest = point;
        return farthest;
    }

    void AddEnlarged(DrawList list, TriangulatedPolygon polygon, Colour colour)
    {
        Add(list, polygon, colour);
        DrawOutline(list, polygon, 2 * ExtraReach, colour);
    }

    void Add(DrawList list, TriangulatedPolygon polygon, Colour colour) =>
        list.AddPolygon(ArenaToMinimap(polygon.Outline), polygon.Triangles, colour);

    void DrawOutline(DrawList list, TriangulatedPolygon polygon, float width, Colour colour) =>
        list.AddLine(
            ArenaToMinimap(polygon.Outline),
            width * Object.WorldScale.X,
            colour,
            isClosed: true
        );

    Span<Vector2> ArenaToMinimap(Vector2[] outline)
    {
        if (_pointBuffer.Length < outline.Length)
            _pointBuffer = new Vector2[outline.Length * 2];
        for (var i = 0; i < outline.Length; i++)
            _pointBuffer[i] = ArenaToMinimap(outline[i]);
        return _pointBuffer.AsSpan(0, outline.Length);
    }

    Vector2 ArenaToMinimap(Vector2 position) =>
        Position.XY() + (position - _centre) * (Radius / _arenaRadius * Object.WorldScale.X);
}
