using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A strip of land around the arena, with foam at the water's edge and a rail near the arena.</summary>
sealed class ShoreView : Visual
{
    /// <summary>Width of the strip in world units. Its inner half is hidden below the arena.</summary>
    const float Width = 7;
    const float FoamWidth = 1.2f;
    const float Thickness = 0.7f;
    const float RailDistance = 0.9f;
    const float RailWidth = 0.28f;
    const float RailHeight = 0.3f;

    Vector2[] _outline = [];
    Vector2[] _bottomOutline = [];
    Vector2[] _rail = [];
    Vector2[] _railShadow = [];
    Bounds _bounds;
    Colour _railColour;

    public ShoreView() => RenderQueue = ArenaRenderQueues.Ground - 1;

    public override Bounds Bounds => _bounds;

    public void Show(Vector2[] outline, GameplayDecorationsAssets assets)
    {
        _outline = outline;
        _bottomOutline = MoveOutlineDown(outline, Thickness);
        _railShadow = CountrySmoother.Expand(outline, RailDistance);
        _rail = MoveOutlineDown(_railShadow, -RailHeight);
        _bounds = Bounds.Of(outline).Grown(Width);
        (Tint, _railColour) = (assets.Shore, assets.Rail);
    }

    protected override void Draw(DrawList list)
    {
        if (_outline.Length == 0)
            return;
        list.AddLine(
            _bottomOutline,
            Width + FoamWidth,
            Colour.White.WithAlpha(0.45f),
            isClosed: true
        );
        list.AddLine(_bottomOutline, Width, Tint.Darker(0.22f), isClosed: true);
        list.AddLine(_outline, Width, Tint, isClosed: true);
        list.AddLine(_railShadow, RailWidth, Tint.Darker(0.2f), isClosed: true);
        list.AddLine(_rail, RailWidth, _railColour, isClosed: true);
    }

    static Vector2[] MoveOutlineDown(Vector2[] outline, float distance) =>
        Array.ConvertAll(outline, point => point - new Vector2(0, distance));
}

/// <summary>Draws the decorations on the shore. Those nearer to the viewer are drawn over the others.</summary>
sealed class ShoreDecorationsView : Visual
{
    const float Size = 3.2f;
    const float MinDistance = 2.2f;
    const float RippleRadius = 1.7f;
    const float RippleWidth = 0.16f;
    const float RipplesPerSecond = 0.35f;

    readonly List<Decoration> _decorations = [];

    Bounds _bounds;

    public ShoreDecorationsView() => RenderQueue = ArenaRenderQueues.Ground + 1;

    public override Bounds Bounds => _bounds;

    public void Clear() => _decorations.Clear();

    public void Add(SpotsGroup group, Vector2 place, float scale) =>
        _decorations.Add(new(Dice.Effects.Pick(group.Objects)(), place, scale, group.HasRipples));

    public bool IsSpotFree(Vector2 position) =>
        !_decorations.Exists(decoration =>
            Vector2.Distance(decoration.Place, position) < MinDistance
        );

    public void Sort()
    {
        _decorations.Sort(static (a, b) => b.Place.Y.CompareTo(a.Place.Y));
        _bounds = Bounds.Of([.. _decorations.Select(decoration => decoration.Place)]).Grown(Size);
    }

    protected override void Draw(DrawList list)
    {
        foreach (var (picture, place, scale, hasRipples) in _decorations)
        {
            if (hasRipples)
                DrawRipple(list, place, scale);
            var size = new Vector2(Size, Size * picture.Size.Y / picture.Size.X) * scale;
            list.AddPicture(
                picture,
                size,
                Matrix4x4.CreateTranslation((place + new Vector2(0, size.Y / 2)).WithZ(0)),
                Colour.White
            );
        }
    }

    static void DrawRipple(DrawList list, Vector2 position, float scale)
    {
        var age = (Clock.Time * RipplesPerSecond + position.X) % 1;
        list.AddRing(
            position + new Vector2(0, 0.3f),
            scale * RippleRadius * (0.6f + 0.4f * MathF.Abs(age)),
            RippleWidth,
            Colour.White.WithAlpha(0.6f * (1 - MathF.Abs(age)))
        );
    }

    readonly record struct Decoration(Picture Picture, Vector2 Place, float Scale, bool HasRipples);
}
