namespace Tolva2.Ui;

/// <summary>The colours that the whole game uses, and methods that change and compare colours.</summary>
public static class Palette
{
    public static readonly Colour Ink = "#242B4A";

    /// <summary>Darkens what is behind a popup, which is multiplied by this colour. Orange and green stay clear colours.</summary>
    public static readonly Colour Dusk = "#7078AC";
    public static readonly Colour WaterTop = "#74E2E4";
    public static readonly Colour WaterBottom = "#2AB0CC";

    public static readonly Colour Ground = "#F5F7FC";
    public static readonly Colour GroundSide = "#B9C4DE";
    public static readonly Colour GroundMark = "#DDE4F2";

    public static readonly Colour PlayerBlue = "#3D7BFF";
    public static readonly Colour Danger = "#FF5B6E";

    /// <summary>Arrows that lead to pickups in the arena.</summary>
    public static readonly Colour GuideArrow = "#8B4DFF";
    public static readonly Colour Amber = "#FFB81C";
    public static readonly Colour Green = "#2FCB74";
    public static readonly Colour Gold = "#FFC928";

    /// <summary>For headers over gifts, in the shop and on the season screen.</summary>
    public static readonly Colour GiftHeader = "#F25C8E";

    /// <summary>Light of the shield that protects characters, their land and their trail.</summary>
    public static readonly Colour ShieldGlow = "#3A86FF";

    /// <summary>For buttons that should not attract attention, such as the one that quits the game.</summary>
    public static readonly Colour Quiet = "#93A3CC";

    /// <summary>Two colours with a smaller distance look the same to the player.</summary>
    const float NearlySameDistance = 0.45f;

    /// <summary>Two colours with a smaller distance are easy to confuse during a match.</summary>
    const float SimilarDistance = 0.65f;

    /// <summary>Hues that are nearer to each other than this look like shades of one colour, in degrees.</summary>
    const float SameHueDistance = 24;

    /// <summary>How far the hues of lime and turquoise are from <see cref="MiddleGreen"/>, in degrees.</summary>
    const float GreenHueDistance = 52;

    static readonly Colour MiddleGreen = "#4FC04B";

    public static bool IsNearlySameAs(this Colour colour, Colour other) =>
        colour.DistanceTo(other) < NearlySameDistance;

    public static bool IsSimilarTo(this Colour colour, Colour other) =>
        colour.DistanceTo(other) < SimilarDistance;

    /// <summary>Returns whether both colours have nearly the same hue, or are both green.</summary>
    public static bool HasSameHueAs(this Colour colour, Colour other) =>
        colour.HueDistanceTo(other) < SameHueDistance || (colour.IsGreen() && other.IsGreen());

    /// <summary>Returns how bright the colour looks, from 0 for black to 1 for white. Green looks brighter than red and blue.</summary>
    public static float GetBrightness(this Colour colour) =>
        0.3f * colour.R + 0.59f * colour.G + 0.11f * colour.B;

    /// <summary>Returns whether the colour is any green from lime to turquoise.</summary>
    public static bool IsGreen(this Colour colour) =>
        colour.HueDistanceTo(MiddleGreen) < GreenHueDistance;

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
