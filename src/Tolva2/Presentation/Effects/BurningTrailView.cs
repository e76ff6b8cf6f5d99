using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>Flames along both edges of the trail of a character in Fever, and the glow of its fire on the ground.</summary>
public sealed class BurningTrailView : FeverFireView
{
    /// <summary>Number of points of the trail that burn, counted from the character.</summary>
    const int BurningPoints = 110;

    /// <summary>Distance of the flames from the middle of the trail, which covers their lower ends, in world units.</summary>
    const float DistanceFromMiddle = 0.35f;
    const float FlameLength = 1.2f;

    /// <summary>Number of points of the trail from one flame to the next on the same side.</summary>
    const int PointsPerFlame = 3;
    const float GlowSize = 9;
    const float GlowOpacity = 0.5f;

    public BurningTrailView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    public override Bounds Bounds => Bounds.Around(Position.XY(), BurningPoints);

    protected override void Draw(DrawList list)
    {
        if (Presence <= 0)
            return;
        list.AddPicture(
            ParticleSprites.Puff,
            new(GlowSize),
            Matrix4x4.CreateTranslation(Position),
            FireDrawing.GlowColour.WithAlpha(GlowOpacity * Presence)
        );
        for (var layer = 0; layer < FireDrawing.LayerCount; layer++)
            DrawFlames(list, Player.Trail.DrawnLine, layer);
    }

    void DrawFlames(DrawList list, IReadOnlyList<Vector2> line, int layer)
    {
        var first = Math.Max(1, line.Count - BurningPoints);
        // The flames stay where they are when the trail grows.
        first += (PointsPerFlame - first % PointsPerFlame) % PointsPerFlame;
        for (var i = first; i < line.Count; i += PointsPerFlame)
        {
            var heading = (line[i] - line[i - 1]).NormalizedOrZero();
            var fromStart = 1 - (line.Count - i) / (float)BurningPoints;
            var length = FlameLength * Presence * Math.Min(1, 3 * fromStart);
            for (var side = -1; side <= 1; side += 2)
            {
                var aside = heading.Rotated(90) * side;
                list.AddFlame(
                    layer,
                    line[i] + aside * DistanceFromMiddle,
                    (aside - heading * 0.8f) * length * FireDrawing.GetFlicker(i * side)
                );
            }
        }
    }
}
