namespace Tolva2.Ui;

/// <summary>The colours that the whole game uses, and methods that change and compare colours.</summary>
public static class Palette
{
    public static readonly Colour Ink = "#242B4A";
    public static readonly Colour WaterTop = "#74E2E4";
    public static readonly Colour WaterBottom = "#2AB0CC";

    /// <summary>The outer band of shallow water around land and other things that stand in the sea.</summary>
    public static readonly Colour OuterShallows = "#96FBE640";

    /// <summary>The inner band of shallow water. Draw it over <see cref="OuterShallows"/>.</summary>
    public static readonly Colour InnerShallows = "#96FBE666";
    public static readonly Colour Ground = "#F5F7FC";
    public static readonly Colour GroundSide = "#B9C4DE";
    public static readonly Colour GroundMark = "#DDE4F2";

    /// <summary>Land on the world map that nobody owns.</summary>
    public static readonly Colour FreeLand = "#FBF8F0";

    /// <summary>Hills and inner borders on land that nobody owns.</summary>
    public static readonly Colour FreeLandHills = "#D9C9A0";

    /// <summary>Cliffs of land that nobody owns.</summary>
    public static readonly Colour FreeLandSide = "#FFDFA0";

    public static readonly Colour PlayerBlue = "#3D7BFF";
    public static readonly Colour Danger = "#FF5B6E";
    public static readonly Colour Amber = "#FFB81C";
    public static readonly Colour Green = "#2FCB74";
    public static readonly Colour Gold = "#FFC928";

    /// <summary>Light of the shield that protects characters, their land and their trail.</summary>
    public static readonly Colour ShieldGlow = "#3A86FF";

    /// <summary>For buttons that should not attract attention, such as the one that quits the game.</summary>
    public static readonly Colour Quiet = "#93A3CC";

    /// <summary>Two colours with a smaller distance look the same to the player.</summary>
    const float NearlySameDistance = 0.45f;

    /// <summary>Two colours with a smaller distance are easy to confuse during a match.</summary>
    const float SimilarDistance = 0.65f;

    public static bool IsNearlySameAs(this Colour colour, Colour other) =>
        colour.DistanceTo(other) < NearlySameDistance;

    public static bool IsSimilarTo(this Colour colour, Colour other) =>
        colour.DistanceTo(other) < SimilarDistance;

    public static Colour Darker(this Colour colour, float fraction = 0.28f) =>
        colour.Mix(Ink.WithAlpha(colour.A), fraction);

    /// <summary>Returns a more colourful shade if the factor is above 1, or a greyer one if it is below 1.</summary>
    public static Colour Saturated(this Colour colour, float factor)
    {
        var lightness = (colour.R + colour.G + colour.B) / 3;
        return new(Scale(colour.R), Scale(colour.G), Scale(colour.B), colour.A);

        float Scale(float channel) => Math.Clamp(lightness + (channel - lightness) * factor, 0, 1);
    }

    public static Colour Lighter(this Colour colour, float fraction = 0.35f) =>
        colour.Mix(Colour.White.WithAlpha(colour.A), fraction);
}
