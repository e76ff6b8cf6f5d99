using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Width or height of a picture whose middle is stretched between two borders. X belongs to the start of the axis, Y to its
/// end.
/// </summary>
readonly record struct NineSliceAxis(float Length, Vector2 Border, Vector2 Overhang)
{
    /// <summary>The lines around and between the three parts, in shares of the whole.</summary>
    public Vector4 SliceFractions
    {
        get
        {
            var whole = Overhang.X + Length + Overhang.Y;
            var (middle, end) = (Overhang.X + Border.X, Overhang.X + Length - Border.Y);
            return new Vector4(0, middle, end, whole) / whole;
        }
    }

    /// <summary>The same lines when the picture is stretched to this length; borders give way when it is too short.</summary>
    public Vector4 GetSlicePositions(float start, float length)
    {
        var end = start + length;
        var border = Border * Math.Min(1, length / Math.Max(1, Border.X + Border.Y));
        return new(start - Overhang.X, start + border.X, end - border.Y, end + Overhang.Y);
    }
}
