using Tolva2.Scenery;

namespace Tolva2.BattleRoyale;

/// <summary>Draws the ring of lava with a glowing inner edge, and dark rock around it.</summary>
public sealed class LavaView : Visual
{
    const float RockWidth = 120;
    const float GlowWidth = 1;

    /// <summary>Number of corners of each ring, enough to make it look round from nearby.</summary>
    const int RingPointCount = 240;

    public static readonly Colour Lava = "#FF6A2B";
    static readonly Colour Glow = "#FFE98A";
    static readonly Colour DarkRock = "#3B2433";

    static readonly Vector2[] UnitCircle = Polygons.Ellipse(Vector2.Zero, 1, 1, RingPointCount);

    readonly CachedService<BattleRoyaleController> _match = new();
    readonly Vector2[] _ring = new Vector2[RingPointCount];

    public LavaView() => RenderQueue = ArenaRenderQueues.GroundEffect;

    public override Bounds Bounds => Bounds.Around(Vector2.Zero, 2 * RockWidth + RockWidth);

    protected override void Draw(DrawList list)
    {
        var danger = _match.Get().DangerZone;
        var (centre, inner, outer) = (danger.SafeCentre, danger.SafeRadius, danger.OuterRadius);
        AddRing(list, centre, outer, outer + RockWidth, DarkRock);
        AddRing(list, centre, inner, outer, Lava);
        AddRing(list, centre, inner, inner + GlowWidth, Glow);
    }

    void AddRing(DrawList list, Vector2 centre, float inner, float outer, Colour colour)
    {
        for (var i = 0; i < RingPointCount; i++)
            _ring[i] = centre + UnitCircle[i] * (inner + outer) / 2;
        list.AddLine(_ring, outer - inner, colour, isClosed: true);
    }
}
