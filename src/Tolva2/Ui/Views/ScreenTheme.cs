namespace Tolva2.Ui;

/// <summary>Colours of a <see cref="ThemedBackground"/>.</summary>
/// <param name="Top">Colour at the top of the window.</param>
/// <param name="Bottom">Colour at the bottom of the window.</param>
public sealed record ScreenTheme(Colour Top, Colour Bottom)
{
    /// <summary>The sea, on which everything in the game stands.</summary>
    public static readonly ScreenTheme Water = new("#74E2E4", "#2AB0CC");

    // Other skies, for prizes and events.
    public static readonly ScreenTheme Sunset = new("#FF9A76", "#5A4FB8");
    public static readonly ScreenTheme Dusk = new("#E85FA8", "#3B2388");
    public static readonly ScreenTheme Night = new("#4B2F96", "#1B1458");

    static readonly ScreenTheme[] Skies = [Water, Sunset, Dusk, Night];

    /// <summary>Makes a theme in pale shades of one colour.</summary>
    public static ScreenTheme Make(Colour colour) =>
        new(colour.Lighter(0.55f), colour.Lighter(0.3f));

    /// <summary>Returns the background on which something in the given colour is easiest to see.</summary>
    public static ScreenTheme GetContrastWith(Colour prize) =>
        Skies.MaxBy(theme =>
            Math.Min(theme.Top.DistanceTo(prize), theme.Bottom.DistanceTo(prize))
        )!;
}
