namespace Tolva2.Ui;

/// <summary>Colours of a <see cref="SkyBackground"/>: a time of day that suits an occasion.</summary>
/// <param name="Sky">Colour at the top of the sky.</param>
/// <param name="Horizon">Colour of the sky just above the sea.</param>
/// <param name="Sea">Colour of the nearest water.</param>
/// <param name="Light">Colour of the light behind the prize.</param>
public sealed record SkyColours(Colour Sky, Colour Horizon, Colour Sea, Colour Light)
{
    public static readonly SkyColours Noon = new("#2F9BE8", "#A9ECF7", "#1F9FC9", "#FFF6D0");
    public static readonly SkyColours Sunset = new("#5A4FB8", "#FF9A76", "#3A4FA8", "#FFE08A");
    public static readonly SkyColours Dusk = new("#2A1B6B", "#E85FA8", "#3B2388", "#FFC48A");
    public static readonly SkyColours Night = new("#1B1458", "#7A45C8", "#2C1C7A", "#FFA53A")
    {
        HasStars = true,
    };

    /// <summary>Polar lights.</summary>
    public static readonly SkyColours Aurora = new("#10224F", "#23A6A0", "#123A6B", "#C9FFE9")
    {
        HasStars = true,
    };

    static readonly SkyColours[] All = [Noon, Sunset, Dusk, Night, Aurora];

    public bool HasStars { get; init; }

    /// <summary>Returns the time of day on which something in the given colour is easiest to see.</summary>
    public static SkyColours GetContrastWith(Colour prize) =>
        All.MaxBy(colours =>
            Math.Min(
                colours.Light.DistanceTo(prize),
                Math.Min(colours.Horizon.DistanceTo(prize), colours.Sky.DistanceTo(prize))
            )
        )!;
}
