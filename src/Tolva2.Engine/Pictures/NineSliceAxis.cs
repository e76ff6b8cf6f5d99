namespace Tolva2.Engine;

/// <summary>
/// The horizontal or vertical axis of a nine-slice picture, whose middle is stretched while its borders keep their size. In the
/// vectors, X is the value at the left or lower end of the axis, and Y the value at the other end.
/// </summary>
readonly record struct NineSliceAxis(float Length, Vector2 Border, Vector2 Overhang)
{
    /// <summary>The four lines around and between the three slices, as fractions of the length including the overhang.</summary>
    public Vector4 SliceFractions
    {
        get
        {
            var whole = Overhang.X + Length + Overhang.Y;
            var (middle, end) = (Overhang.X + Border.X, Overhang.X + Length - Border.Y);
            return new Vector4(0, middle, end, whole) / whole;
        }
    }

    /// <summary>
    /// Returns the positions of the same four lines if the picture is stretched to this length. If it is too short for the
    /// borders, they shrink.
    /// </summary>
    public Vector4 GetSlicePositions(float start, float length)
    {
        var end = start + length;
        var border = Border * Math.Min(1, length / Math.Max(1, Border.X + Border.Y));
        return new(start - Overhang.X, start + border.X, end - border.Y, end + Overhang.Y);
    }
}
