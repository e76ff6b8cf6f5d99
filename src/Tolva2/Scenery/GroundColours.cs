using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Colours of the ground in the arena, and of the pattern of small crosses on it.</summary>
public sealed record GroundColours(string Id, Colour Top, Colour Side, Colour CrossPattern)
{
    public static readonly GroundColours Light = new(
        "Light",
        Palette.Ground,
        Palette.GroundSide,
        Palette.GroundMark.Darker(0.08f)
    );

    /// <summary>Dark colours that the configuration can choose by their id.</summary>
    static readonly GroundColours[] Variations =
    [
        new("DarkTile", "#3A4468", "#232A47", "#4C5781"),
        new("Night", "#262C4B", "#171B33", "#353D63"),
    ];

    /// <summary>The last unknown id in the configuration, stored so that the warning is logged only once.</summary>
    static string? _unknownPattern;

    /// <summary>The ground's colours in the current match. Only the normal game mode can have a dark ground.</summary>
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
}
