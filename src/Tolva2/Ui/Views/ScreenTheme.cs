namespace Tolva2.Ui;

/// <summary>Colours of a <see cref="ThemedBackground"/>, by which the player recognises a screen or an occasion.</summary>
/// <param name="Top">Colour at the top of the window.</param>
/// <param name="Bottom">Colour at the bottom of the window.</param>
public sealed record ScreenTheme(Colour Top, Colour Bottom)
{
    public static readonly ScreenTheme Shop = new("#8F55E6", "#4A2A9E");
    public static readonly ScreenTheme Skins = new("#FF92BA", "#C24A8C");
    public static readonly ScreenTheme Heroes = new("#4E7BE6", "#2A3D8C");
    public static readonly ScreenTheme PowerUps = new("#4658CC", "#232C74");
    public static readonly ScreenTheme Missions = new("#FFA765", "#D9573F");
    public static readonly ScreenTheme Ranks = new("#DB4F76", "#7A2160");

    // Times of day, for prizes and events.
    public static readonly ScreenTheme Noon = new("#74E2E4", "#2AB0CC");
    public static readonly ScreenTheme Sunset = new("#FF9A76", "#5A4FB8");
    public static readonly ScreenTheme Dusk = new("#E85FA8", "#3B2388");
    public static readonly ScreenTheme Night = new("#4B2F96", "#1B1458");

    static readonly ScreenTheme[] TimesOfDay = [Noon, Sunset, Dusk, Night];

    /// <summary>Returns the time of day on which something in the given colour is easiest to see.</summary>
    public static ScreenTheme GetContrastWith(Colour prize) =>
        TimesOfDay.MaxBy(theme =>
            Math.Min(theme.Top.DistanceTo(prize), theme.Bottom.DistanceTo(prize))
        )!;
}
