using System.Numerics;
using Clipper2Lib;
using Tolva2.Engine;

namespace Tolva2.Atlas;

/// <summary>An arena seen as a whole.</summary>
static class ArenaPicture
{
    public const float Size = 220;

    public static Action<Drawing> Of(Country country)
    {
        var ring = ArenaShaper.Smooth(country.Corners);
        var box = Clipper.GetBounds(ring);
        var scale = Size / Math.Max(box.Width, box.Height);
        Vector2[] points =
        [
            .. ring.Select(point => new Vector2(
                (float)(Size / 2 + point.x * scale),
                (float)(Size / 2 - point.y * scale)
            )),
        ];
        return drawing => drawing.Fill(Shape.Polygon(points), "#F5F7FC");
    }
}
