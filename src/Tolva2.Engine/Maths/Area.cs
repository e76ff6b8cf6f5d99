using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A rectangle on the canvas, from its lower left corner.</summary>
public readonly record struct Area(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);
    public Vector2 Size => new(Width, Height);

    public bool Contains(Vector2 point) =>
        point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    public bool Contains(Area other) =>
        other.X >= X && other.Right <= Right && other.Y >= Y && other.Top <= Top;

    public Area Scaled(float by) => new(X * by, Y * by, Width * by, Height * by);

    public Area Shrunk(float by) => new(X + by, Y + by, Width - 2 * by, Height - 2 * by);

    /// <summary>What both cover; empty where they do not meet.</summary>
    public Area Intersection(Area other)
    {
        var (x, y) = (Math.Max(X, other.X), Math.Max(Y, other.Y));
        return new(
            x,
            y,
            Math.Max(0, Math.Min(Right, other.Right) - x),
            Math.Max(0, Math.Min(Top, other.Top) - y)
        );
    }
}
