using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// The blurred shadow of an outline that stays as it is: drawn once, when somebody sees it, and laid below in each frame.
/// </summary>
/// <param name="blurRadius">How far the edge spreads, in units of the world.</param>
public sealed class SoftShadow(Vector2[] polygon, float blurRadius) : IDisposable
{
    /// <summary>A blurred picture needs few pixels.</summary>
    const int MaxPixels = 512;

    /// <summary>Beyond so many times its softness nothing of a shadow is left.</summary>
    const float Reach = 3;

    BitmapTexture? _page;

    public Bounds Bounds { get; } = Bounds.Of(polygon).Grown(blurRadius * Reach);

    public void AddTo(DrawList list, Vector2 offset, Colour colour)
    {
        var (min, max, rgba) = (Bounds.Min + offset, Bounds.Max + offset, colour.ToRgba());
        list.Add(
            _page ??= Draw(),
            null,
            [
                new(min, new(0, 1), rgba),
                new(new Vector2(min.X, max.Y), new(0, 0), rgba),
                new(max, new(1, 0), rgba),
                new(new Vector2(max.X, min.Y), new(1, 1), rgba),
            ],
            DrawList.QuadIndices
        );
    }

    public void Dispose() => _page?.Dispose();

    BitmapTexture Draw()
    {
        var scale = MaxPixels / Math.Max(Bounds.Size.X, Bounds.Size.Y);
        var points = Array.ConvertAll(polygon, point =>
            new Vector2(point.X - Bounds.Min.X, Bounds.Max.Y - point.Y) * scale
        );
        return BitmapTexture.Draw(
            (int)MathF.Ceiling(Bounds.Size.X * scale),
            (int)MathF.Ceiling(Bounds.Size.Y * scale),
            drawing =>
                drawing.DrawShadow(
                    Shape.Polygon(points),
                    Colour.White,
                    blurRadius * scale,
                    offsetY: 0
                )
        );
    }
}
