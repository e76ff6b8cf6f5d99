using System.Globalization;

namespace Tolva2.Engine;

/// <summary>A colour whose channels are from 0 to 1. Red, green and blue are not multiplied by alpha.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(1, 1, 1, 0);

    /// <summary>Parses a colour in the form "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Colour FromHex(string hex) =>
        TryParse(hex, out var colour) ? colour : throw new FormatException($"'{hex}' is no colour");

    public static bool TryParse(ReadOnlySpan<char> hex, out Colour colour)
    {
        colour = default;
        var digits = hex.TrimStart('#');
        if (digits.Length is not (6 or 8))
            return false;
        if (
            !uint.TryParse(
                digits,
                NumberStyles.HexNumber,
                CultureInfo.InvariantCulture,
                out var value
            )
        )
            return false;
        if (digits.Length == 6)
            value = (value << 8) | 0xFF;
        colour = FromRgba(value);
        return true;
    }

    /// <summary>Returns the colour for 0xRRGGBBAA.</summary>
    public static Colour FromRgba(uint rgba) =>
        FromBytes((byte)(rgba >> 24), (byte)(rgba >> 16), (byte)(rgba >> 8), (byte)rgba);

    public static Colour FromBytes(byte r, byte g, byte b, byte a = 255) =>
        new(r / 255f, g / 255f, b / 255f, a / 255f);

    public static implicit operator Colour(string hex) => FromHex(hex);

    /// <summary>Multiplies the channels, which tints one colour with the other.</summary>
    public static Colour operator *(Colour a, Colour b) =>
        new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Colour WithAlpha(float alpha) => this with { A = alpha };

    public Colour Mix(Colour other, float otherFraction) =>
        new(
            R + (other.R - R) * otherFraction,
            G + (other.G - G) * otherFraction,
            B + (other.B - B) * otherFraction,
            A + (other.A - A) * otherFraction
        );

    /// <summary>
    /// Returns a shade with a slightly different hue, as paint has it in light and shadow. Amber becomes yellow if it is lighter,
    /// and orange if it is deeper. White remains white.
    /// </summary>
    /// <param name="depth">1 for the same colour, less for a lighter shade, more for a deeper one.</param>
    public Colour Shaded(float depth) =>
        new(MathF.Pow(R, depth), MathF.Pow(G, depth), MathF.Pow(B, depth), A);

    /// <summary>Returns how different the colours look to the human eye, from 0 (equal) to 3 (black and white).</summary>
    public float DistanceTo(Colour other)
    {
        var (red, r, g, b) = ((R + other.R) / 2, R - other.R, G - other.G, B - other.B);
        return MathF.Sqrt((2 + red) * r * r + 4 * g * g + (3 - red) * b * b);
    }

    /// <summary>
    /// Returns the colour in the OKLab colour space: lightness, green to red, and blue to yellow. The distance between two such
    /// vectors is how different the colours look. It is more exact than <see cref="DistanceTo"/>, but slower.
    /// </summary>
    public Vector3 ToOklab()
    {
        var (r, g, b) = (ToLinear(R), ToLinear(G), ToLinear(B));
        var l = MathF.Cbrt(0.4122f * r + 0.5363f * g + 0.0514f * b);
        var m = MathF.Cbrt(0.2119f * r + 0.6807f * g + 0.1074f * b);
        var s = MathF.Cbrt(0.0883f * r + 0.2817f * g + 0.63f * b);
        return new(
            0.2105f * l + 0.7936f * m - 0.0041f * s,
            1.978f * l - 2.4286f * m + 0.4506f * s,
            0.0259f * l + 0.7828f * m - 0.8087f * s
        );

        static float ToLinear(float channel) =>
            channel <= 0.04045f ? channel / 12.92f : MathF.Pow((channel + 0.055f) / 1.055f, 2.4f);
    }

    /// <summary>Returns how far apart the hues are on the colour wheel, from 0 to 180 degrees. Lightness does not count.</summary>
    public float HueDistanceTo(Colour other)
    {
        var distance = MathF.Abs(HueDegrees - other.HueDegrees);
        return MathF.Min(distance, 360 - distance);
    }

    /// <summary>Angle on a colour wheel with yellow at 90 degrees, blue at -90, red near 27 and green near 153.</summary>
    float HueDegrees => float.RadiansToDegrees(MathF.Atan2((R + G) / 2 - B, R - G));

    /// <summary>The colour as 0xRRGGBBAA.</summary>
    public uint ToRgba() =>
        ((uint)ToByte(R) << 24) | ((uint)ToByte(G) << 16) | ((uint)ToByte(B) << 8) | ToByte(A);

    public string ToHex() => A >= 1 ? $"#{ToRgba() >> 8:X6}" : $"#{ToRgba():X8}";

    static byte ToByte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
}
