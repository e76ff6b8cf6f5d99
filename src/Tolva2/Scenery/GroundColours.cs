using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Shape of the small marks on the ground, which show players how fast they move.</summary>
public enum GroundMark
{
    None,
    Cross,
    Snowflake,
    Grass,
    Ripple,
    Flower,
}

/// <summary>Colours of the ground in the arena, and of the small marks on it.</summary>
/// <param name="SecondTop">Colour in the middle of the large terraces on the ground.</param>
/// <param name="MarkColour">Colour of the marks, of the front sides of the terraces, and of plants.</param>
/// <param name="Beach">Colour of the strip along the coast, or null if the ground has no beach.</param>
public sealed record GroundColours(
    string Id,
    Colour Top,
    Colour SecondTop,
    Colour Side,
    Colour MarkColour,
    GroundMark Mark = GroundMark.Cross,
    Colour? Beach = null
)
{
    public static readonly Colour Sand = "#FFF2CB";

    /// <summary>Colour of borders between countries on the world map.</summary>
    public Colour Border => Top.Mix(MarkColour, 0.6f);

    public static readonly GroundColours Light = new(
        "Light",
        "#E4EDFB",
        "#CBDAF3",
        Palette.GroundSide,
        "#A3B9E0",
        GroundMark.Snowflake
    );

    public static readonly GroundColours Meadow = new(
        "Meadow",
        "#DAF8C0",
        "#C1F3A0",
        "#BC9C64",
        "#92CB73",
        GroundMark.Grass,
        Sand
    );

    /// <summary>
    /// The ground of each climate, and the distance from the equator at which the climate begins, measured on the world map. The
    /// colours are lighter than any land, so that the land and trail of every skin stand out.
    /// </summary>
    public static readonly (float FromDistance, GroundColours Ground)[] Climates =
    [
        (0, new("Tropics", "#D3F6D8", "#C6F4B8", "#C9A468", "#7CCB95", GroundMark.Flower, Sand)),
        (
            90,
            new("Desert", "#FFF8D0", "#FFFCE6", "#C98F55", "#E5B56E", GroundMark.Ripple, "#F8DDA0")
        ),
        (150, new("Prairie", "#D8F5AC", "#C1F092", "#BF9F62", "#B3CF5A", GroundMark.Grass, Sand)),
        (200, Meadow),
        (
            270,
            new("Snow", "#E2EFFF", "#C6E0FA", "#86ABD8", "#8DB6E6", GroundMark.Snowflake, "#FFFFFF")
        ),
    ];

    /// <summary>Dark colours that the configuration can choose by their id.</summary>
    static readonly GroundColours[] Variations =
    [
        new("DarkTile", "#3A4468", "#333C5E", "#232A47", "#4C5781"),
        new("Night", "#262C4B", "#20253F", "#171B33", "#353D63"),
    ];

    /// <summary>The last unknown id in the configuration, stored so that the warning is logged only once.</summary>
    static string? _unknownPattern;

    /// <summary>
    /// The dark ground of the current match, or <see cref="Light"/>. Only the normal game mode can have a dark ground.
    /// </summary>
    public static GroundColours Current
    {
        get
        {
            var feature = FeatureManager.Configuration.DarkGroundPlane;
            if (!feature.IsEnabled || IGameModeController.Current is not GameplayController)
                return Light;
            var pattern = feature.Config.DesiredPattern;
            foreach (var look in Variations)
                if (look.Id == pattern)
                    return look;
            if (_unknownPattern != pattern)
                Log.Warning($"Invalid pattern name: {_unknownPattern = pattern}");
            return Light;
        }
    }

    /// <summary>Returns the light ground of a country, which depends on its climate.</summary>
    /// <param name="latitude">The country's distance from the equator on the world map. Negative in the south.</param>
    public static GroundColours GetForLatitude(float latitude) =>
        Array.FindLast(Climates, climate => climate.FromDistance <= MathF.Abs(latitude)).Ground;
}
