using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws the arena so small that it fits into a circle.</summary>
public sealed class MinimapArena : Visual
{
    /// <summary>In units of the canvas.</summary>
    const float DotSize = 22;
    const float RivalSize = 10;
    const float MarkSize = 16;
    const float SignSize = 44;
    const float LostEdge = 5;
    const float CircleEdge = 9;
    const float CoastEdge = 5;

    static readonly Colour Coast = new(0.03f, 0.21f, 0.37f);

    /// <summary>Of the plate below the arena, in shares of the radius: what a radar reaches ends there.</summary>
    const float Rim = 1.1f;

    static readonly Vector2[] Round = Rings.Ellipse(Vector2.Zero, 1, 1, 60);

    /// <summary>Fills what is round.</summary>
    static readonly int[] Fan =
    [
        .. Enumerable.Range(1, Round.Length - 2).SelectMany(i => (int[])[0, i, i + 1]),
    ];

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<SpawnManager> _things = new();

    LandSurface _ground = LandSurface.None;
    Vector2 _centre;
    float _reach = 1;
    Vector2[] _places = new Vector2[1024];

    /// <summary>In units of the canvas.</summary>
    public required float Radius { get; init; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Radius * Object.WorldScale.X);

    protected override void Draw(DrawList list)
    {
        if (_playground.TryGet() is not { Points.Length: > 2 } playground)
            return;
        if (_ground.Ring != playground.Points)
            Measure(playground);
        Add(list, _ground, Palette.Ground.WithAlpha(0.9f));
        if (IGameModeController.Current is not { } mode)
            return;
        for (var i = 0; i < mode.Land.Count; i++)
            if (mode.Land[i].Land is { Surface.Ring.Length: > 2 } land)
                Add(list, land.Surface, land.Tint);
        var radar = mode.MainPlayer.OrNull()?.Get<MinimapRadar>();
        AddEdge(list, _ground, CoastEdge, radar is null ? Coast : Palette.Gold);
        if (_things.TryGet() is { } things)
            AddSigns(list, things.SpawnedObjects);
        AddRivals(list, mode.Characters);
        if (mode.MainPlayer is not { IsDead: false } player)
            return;
        if (player.Get<LocalPlayerLosses>() is { Brightness: > 0 } losses)
            AddLost(list, losses);
        if (radar is not null && !player.IsPumping)
            AddRadar(list, radar);
        if (player.Get<MinimapCircle>() is { } circle && circle.Radius < _reach)
            AddCircle(list, circle);
        AddDot(list, player, DotSize, Colour.White);
        AddDot(list, player, DotSize * 0.7f, player.LandColour.Darker());
    }

    void AddRivals(DrawList list, IReadOnlyList<PlayerBase> characters)
    {
        for (var i = 0; i < characters.Count; i++)
            if (characters[i] is { IsAI: true, IsDead: false } rival)
                AddDot(list, rival, RivalSize, rival.LandColour.Darker());
    }

    void AddDot(DrawList list, Component at, float size, Colour colour) =>
        list.AddPicture(
            Dot,
            new(size * Object.WorldScale.X),
            Matrix4x4.CreateTranslation(Small(at.Position.XY()).WithZ(0)),
            colour
        );

    void AddSigns(DrawList list, IReadOnlyList<Spawnable> things)
    {
        var size = new Vector2(SignSize * Object.WorldScale.X);
        for (var i = 0; i < things.Count; i++)
            if (things[i].Kind?.MapSign is { } sign)
                list.AddPicture(
                    sign,
                    size,
                    Matrix4x4.CreateTranslation(Small(things[i].Position.XY()).WithZ(0)),
                    Colour.White
                );
    }

    void AddLost(DrawList list, LocalPlayerLosses losses)
    {
        for (var i = 0; i < losses.LostLand.Count; i++)
        {
            var land = losses.LostLand[i];
            Add(list, land, Palette.Danger.WithAlpha(losses.Brightness));
            AddEdge(list, land, LostEdge, Colour.White.WithAlpha(losses.Brightness));
        }
    }

    void AddRadar(DrawList list, MinimapRadar radar)
    {
        var disc = _places.AsSpan(0, Round.Length);
        var (middle, rim) = (Position.XY(), Rim * Radius * Object.WorldScale.X);
        for (var i = 0; i < disc.Length; i++)
        {
            var way = Small(radar.Position.XY() + Round[i] * radar.Radius) - middle;
            disc[i] = middle + way * Math.Min(1, rim / way.Length());
        }
        list.AddSurface(disc, Fan, Palette.Gold.WithAlpha(0.4f));
        for (var i = 0; i < radar.Found.Count; i++)
            AddDot(list, radar.Found[i], MarkSize, Palette.Gold);
    }

    void AddCircle(DrawList list, MinimapCircle circle)
    {
        var places = _places.AsSpan(0, Round.Length);
        for (var i = 0; i < places.Length; i++)
            places[i] = Small(circle.Centre + Round[i] * circle.Radius);
        list.AddLine(places, CircleEdge * Object.WorldScale.X, circle.Colour, isClosed: true);
    }

    static Picture Dot =>
        Picture.Of("Minimap Dot", 40, 40, drawing =>
            drawing.Fill(Shape.Circle(20, 20, 20), Colour.White)
        );

    void Measure(PlaygroundView playground)
    {
        _ground = new LandSurface(playground.Points);
        _centre = playground.Bounds.Centre;
        _reach = 1;
        foreach (var point in playground.Points)
            _reach = MathF.Max(_reach, Vector2.Distance(point, _centre));
    }

    void Add(DrawList list, LandSurface surface, Colour colour) =>
        list.AddSurface(Small(surface.Ring), surface.Triangles, colour);

    void AddEdge(DrawList list, LandSurface surface, float width, Colour colour) =>
        list.AddLine(Small(surface.Ring), width * Object.WorldScale.X, colour, isClosed: true);

    Span<Vector2> Small(Vector2[] ring)
    {
        if (_places.Length < ring.Length)
            _places = new Vector2[ring.Length * 2];
        for (var i = 0; i < ring.Length; i++)
            _places[i] = Small(ring[i]);
        return _places.AsSpan(0, ring.Length);
    }

    Vector2 Small(Vector2 place) =>
        Position.XY() + (place - _centre) * (Radius / _reach * Object.WorldScale.X);
}
