using Tolva2.Scenery;

namespace Tolva2.BattleRoyale;

/// <summary>Draws the ring of lava with a bright inner edge, and the dark rock around it.</summary>
public sealed class LavaView : Visual
{
    const float EdgeWidth = 0.9f;
    const float RockWidth = 120;
    const float PulseSeconds = 1.6f;

    /// <summary>Number of bright lines in the lava. They move towards the safe area.</summary>
    const int Waves = 4;
    const float WaveWidth = 1.1f;
    const float WaveSeconds = 9;

    public static readonly Colour Lava = "#FF6A2B";
    static readonly Colour HotLava = "#FF8E3C";
    static readonly Colour Glow = "#FFE066";
    static readonly Colour DarkRock = "#3B2433";

    /// <summary>Number of corners of each ring, enough to make it look round from nearby.</summary>
    const int RingPointCount = 240;

    static readonly Vector2[] UnitCircle = Polygons.Ellipse(Vector2.Zero, 1, 1, RingPointCount);

    readonly CachedService<BattleRoyaleController> _match = new();
    readonly Vector2[] _ring = new Vector2[RingPointCount];

    public LavaView() => RenderQueue = ArenaRenderQueues.GroundEffect;

    public override Bounds Bounds => Bounds.Around(Vector2.Zero, 2 * RockWidth + RockWidth);

    protected override void Draw(DrawList list)
    {
        if (_match.Get().DangerZone is not { } danger)
            return;
        var (centre, free, outer) = (danger.SafeCentre, danger.SafeRadius, danger.OuterRadius);
        var pulse = (1 + MathF.Sin(Clock.Time / PulseSeconds * MathF.Tau)) / 2;
        AddRing(outer + RockWidth / 2, RockWidth, DarkRock);
        AddRing((free + outer) / 2, outer - free, Lava.Mix(HotLava, pulse));
        for (var i = 0; i < Waves; i++)
        {
            var share = 1 - (Clock.Time / WaveSeconds + i / (float)Waves) % 1;
            AddRing(free + (outer - free) * share, WaveWidth, Glow.WithAlpha(0.35f * (1 - share)));
        }
        AddRing(free, EdgeWidth * (1 + pulse / 2), Glow);

        void AddRing(float radius, float width, Colour colour)
        {
            for (var i = 0; i < RingPointCount; i++)
                _ring[i] = centre + UnitCircle[i] * radius;
            list.AddLine(_ring, width, colour, isClosed: true);
        }
    }
}
