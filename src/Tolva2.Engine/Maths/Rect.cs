namespace Tolva2.Engine;

/// <summary>A rectangle on the canvas. X and Y are its lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);
    public Vector2 Size => new(Width, Height);

    public static Rect Around(Vector2 centre, Vector2 size) =>
        new(centre.X - size.X / 2, centre.Y - size.Y / 2, size.X, size.Y);

    public bool Contains(Vector2 point) =>
        point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    public bool Contains(Rect other) =>
        other.X >= X && other.Right <= Right && other.Y >= Y && other.Top <= Top;

    /// <summary>Whether the rectangles share an area. A shared edge is not enough.</summary>
    public bool Overlaps(Rect other) => Intersection(other) is { Width: > 0, Height: > 0 };

    public Rect Scaled(float factor) =>
        new(X * factor, Y * factor, Width * factor, Height * factor);

    public Rect Shrunk(float margin) =>
        new(X + margin, Y + margin, Width - 2 * margin, Height - 2 * margin);

    /// <summary>Returns the area that both rectangles cover. If they do not overlap, its width or height is 0.</summary>
    public Rect Intersection(Rect other)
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
