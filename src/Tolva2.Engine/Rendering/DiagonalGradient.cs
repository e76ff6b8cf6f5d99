using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Colours that change evenly from the upper left corner of an area to its lower right corner.</summary>
public readonly record struct DiagonalGradient(Bounds Area, Colour UpperLeft, Colour LowerRight)
{
    public Colour GetColourAt(Vector2 place)
    {
        var size = Vector2.Max(Area.Max - Area.Min, new(0.01f));
        var (right, up) = ((place.X - Area.Min.X) / size.X, (place.Y - Area.Min.Y) / size.Y);
        return UpperLeft.Mix(LowerRight, Math.Clamp((right + 1 - up) / 2, 0, 1));
    }
}
