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
/// <param name="SecondTop">Colour in the middle of the large rounded areas on the ground.</param>
public sealed record GroundColours(
    string Id,
    Colour Top,
    Colour SecondTop,
    Colour Side,
    Colour MarkColour,
    GroundMark Mark = GroundMark.Cross
)
{
    public static readonly GroundColours Light = new(
        "Light",
        Palette.Ground,
        "#DDE6F6",
        Palette.GroundSide,
        Palette.GroundMark.Darker(0.08f)
    );

    /// <summary>
    /// The light ground of each climate, and the distance from the equator at which the climate begins, measured on the world map.
    /// The tints are faint, so that the land and trail of every skin stand out.
    /// </summary>
    public static readonly (float FromDistance, GroundColours Ground)[] Climates =
    [
        (0, new("Tropics", "#EEFAF5", "#D9F2E5", "#9CCBB4", "#A3D6BC", GroundMark.Flower)),
        (90, new("Desert", "#FCF3DD", "#EEF4D2", "#D5BE90", "#E2CA98", GroundMark.Ripple)),
        (150, new("Prairie", "#F6F5E4", "#E2F1D0", "#C3C79B", "#BFD29A", GroundMark.Grass)),
        (200, new("Meadow", "#EFF8E8", "#DDF1CF", "#A9C893", "#A6CF90", GroundMark.Grass)),
        (270, new("Snow", "#F3F8FF", "#DFF1FC", "#A5C3E4", "#A9CBEC", GroundMark.Snowflake)),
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
