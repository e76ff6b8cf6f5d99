namespace Tolva2.Ui;

/// <summary>The colours of the game. Darker is a mix with ink, lighter a mix with white.</summary>
public static class Palette
{
    public static readonly Colour Ink = "#242B4A";
    public static readonly Colour WaterTop = "#58C4F0";
    public static readonly Colour WaterFoot = "#2F93D8";
    public static readonly Colour Ground = "#F5F7FC";
    public static readonly Colour GroundSide = "#B9C4DE";
    public static readonly Colour GroundMark = "#DDE4F2";
    public static readonly Colour You = "#3D7BFF";
    public static readonly Colour Danger = "#FF5B6E";
    public static readonly Colour Go = "#FFB81C";
    public static readonly Colour Gain = "#2FCB74";
    public static readonly Colour Gold = "#FFC928";

    /// <summary>From here on nobody takes one colour for the other.</summary>
    const float ClearDistance = 0.45f;

    /// <summary>The same for who has no time to compare.</summary>
    const float GlanceDistance = 0.65f;

    public static bool IsTakenFor(this Colour colour, Colour other) =>
        colour.DistanceTo(other) < ClearDistance;

    public static bool Resembles(this Colour colour, Colour other) =>
        colour.DistanceTo(other) < GlanceDistance;

    public static Colour Darker(this Colour colour, float by = 0.28f) =>
        colour.Mix(Ink.WithAlpha(colour.A), by);

    public static Colour Lighter(this Colour colour, float by = 0.35f) =>
        colour.Mix(Colour.White.WithAlpha(colour.A), by);
}
