using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Blurred shadow of a polygon that never changes. It is drawn into a texture when it is first shown.</summary>
/// <param name="blurRadius">How soft the edge is, in world units.</param>
public sealed class SoftShadow(Vector2[] polygon, float blurRadius) : IDisposable
{
    /// <summary>Length of the texture's longer side. A blurred picture needs no more pixels.</summary>
    const int MaxPixels = 512;

    /// <summary>How far the shadow is visible beyond the polygon, as a multiple of the blur radius.</summary>
    const float ReachInBlurRadii = 3;

    BitmapTexture? _page;

    public Bounds Bounds { get; } = Bounds.Of(polygon).Grown(blurRadius * ReachInBlurRadii);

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
