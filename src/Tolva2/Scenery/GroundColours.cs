using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Shape of the small marks on the ground, which show players how fast they move.</summary>
public enum GroundMark
{
    Cross,
    Snowflake,
    Grass,
    Ripple,
    Flower,
}

/// <summary>Colours of the ground in the arena, and of the pattern of small marks on it.</summary>
public sealed record GroundColours(
    string Id,
    Colour Top,
    Colour Side,
    Colour MarkColour,
    GroundMark Mark = GroundMark.Cross
)
{
    public static readonly GroundColours Light = new(
        "Light",
        Palette.Ground,
        Palette.GroundSide,
        Palette.GroundMark.Darker(0.08f)
    );

    /// <summary>
    /// The light ground of each climate, and the distance from the equator at which the climate begins, measured on the world map.
    /// The tints are faint, so that the land and trail of every skin stand out.
    /// </summary>
    public static readonly (float FromDistance, GroundColours Ground)[] Climates =
    [
        (0, new("Tropics", "#ECF9F5", "#A4CDC3", "#C6E5DC", GroundMark.Flower)),
        (90, new("Desert", "#FBF6E8", "#D9C8A4", "#EBDDBD", GroundMark.Ripple)),
        (150, Light),
        (200, new("Meadow", "#F1F8E9", "#B4CBA2", "#D2E3C1", GroundMark.Grass)),
        (270, new("Snow", "#EBF5FF", "#A5C3E4", "#C8DCF2", GroundMark.Snowflake)),
    ];

    /// <summary>Dark colours that the configuration can choose by their id.</summary>
    static readonly GroundColours[] Variations =
    [
        new("DarkTile", "#3A4468", "#232A47", "#4C5781"),
        new("Night", "#262C4B", "#171B33", "#353D63"),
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
