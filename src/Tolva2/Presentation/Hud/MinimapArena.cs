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

    const float SafeZoneLineWidth = 9;
    const float CoastLineWidth = 5;
    const float OwnLandRimWidth = 3;

    /// <summary>Longest side of the arena on the minimap, in canvas units.</summary>
    const float LongestSide = 216;

    /// <summary>How far the ground and all land reach over their edge, so that thin countries stay readable.</summary>
    const float ExtraReach = 3;

    static readonly Colour CoastColour = new(0.03f, 0.21f, 0.37f);

    static readonly Vector2[] Round = Polygons.Ellipse(Vector2.Zero, 1, 1, 60);

    /// <summary>Indices of the triangles that fill the circle <see cref="Round"/>.</summary>
    static readonly int[] CircleTriangles =
    [
        .. Enumerable.Range(1, Round.Length - 2).SelectMany(i => (int[])[0, i, i + 1]),
    ];

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<SpawnManager> _spawnManager = new();

    TriangulatedPolygon _ground = TriangulatedPolygon.None;
    Bounds _arenaBounds;
    Vector2[] _pointBuffer = new Vector2[1024];

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), LongestSide * Object.WorldScale.X);

    /// <summary>Returns the size of an arena on the minimap, in canvas units.</summary>
    public static Vector2 MeasureOnMinimap(Bounds arena) => arena.Size * GetScale(arena);

    /// <summary>Returns how many canvas units on the minimap stand for one world unit.</summary>
    static float GetScale(Bounds arena) =>
        LongestSide / MathF.Max(1, MathF.Max(arena.Size.X, arena.Size.Y));

    protected override void Draw(DrawList list)
    {
        if (_playground.TryGet() is not { Points.Length: > 2 } playground)
            return;
        if (_ground.Outline != playground.Points)
            (_ground, _arenaBounds) = (new(playground.Points), playground.Bounds);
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
        var ownLand = mode.MainPlayer?.OwnZone.AliveOrNull()?.LandView;
        for (var i = 0; i < mode.Zones.Count; i++)
            if (mode.Zones[i].LandView != ownLand)
                DrawLand(list, mode.Zones[i].LandView, rimWidth: 0);
        DrawLand(list, ownLand, OwnLandRimWidth);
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

    void DrawLand(DrawList list, LandView? land, float rimWidth)
    {
        if (land is not { Polygon.Outline.Length: > 2 })
            return;
        if (rimWidth > 0)
            DrawOutline(list, land.Polygon, 2 * (ExtraReach + rimWidth), Colour.White);
        AddEnlarged(list, land.Polygon, land.Tint);
    }

    /// <summary>Draws the range of the player's radar, and the safe zone.</summary>
    void DrawAreas(DrawList list, PlayerBase player, MinimapRadar? radar)
    {
        if (radar is not null && !player.IsPumping)
            DrawRadar(list, radar);
        if (
            player.Get<MinimapSafeZone>() is { } safeZone
            && safeZone.Radius < _arenaBounds.Size.Length() / 2
        )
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

    void DrawRadar(DrawList list, MinimapRadar radar)
    {
        var disc = _pointBuffer.AsSpan(0, Round.Length);
        for (var i = 0; i < disc.Length; i++)
            disc[i] = ArenaToMinimap(
                Vector2.Clamp(
                    radar.Position.XY() + Round[i] * radar.Radius,
                    _arenaBounds.Min,
                    _arenaBounds.Max
                )
            );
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
        Position.XY()
        + (position - _arenaBounds.Centre) * (GetScale(_arenaBounds) * Object.WorldScale.X);
}
