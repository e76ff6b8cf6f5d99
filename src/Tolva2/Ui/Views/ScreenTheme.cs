namespace Tolva2.Ui;

/// <summary>Colours and icons of a <see cref="ThemedBackground"/>, by which the player recognises a screen.</summary>
/// <param name="Top">Colour at the top of the window.</param>
/// <param name="Bottom">Colour at the bottom of the window.</param>
/// <param name="Icons">Icons of the faint pattern, which alternate.</param>
public sealed record ScreenTheme(Colour Top, Colour Bottom, params IReadOnlyList<Picture> Icons)
{
    public static readonly ScreenTheme Shop = new(
        "#8F55E6",
        "#4A2A9E",
        Ui.Icons.Coin,
        Ui.Icons.Gem,
        Ui.Icons.Ticket
    );

    public static readonly ScreenTheme Skins = new(
        "#FF92BA",
        "#C24A8C",
        Ui.Icons.Cube(Colour.White),
        Ui.Icons.Heart
    );

    public static readonly ScreenTheme Heroes = new(
        "#4E7BE6",
        "#2A3D8C",
        Ui.Icons.Crown,
        Ui.Icons.Cards
    );

    public static readonly ScreenTheme PowerUps = new(
        "#4658CC",
        "#232C74",
        Ui.Icons.Flame,
        Ui.Icons.Shield,
        Ui.Icons.Star
    );

    public static readonly ScreenTheme Missions = new(
        "#FFA765",
        "#D9573F",
        Ui.Icons.Gift,
        Ui.Icons.Star
    );

    public static readonly ScreenTheme Ranks = new(
        "#DB4F76",
        "#7A2160",
        Ui.Icons.Crown,
        Ui.Icons.Star
    );
}
