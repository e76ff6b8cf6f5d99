using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>The colours of the ground and of the small marks on it.</summary>
public sealed record GroundColours(string Id, Colour Top, Colour Side, Colour CrossPattern)
{
    public static readonly GroundColours Light = new(
        "Light",
        Palette.Ground,
        Palette.GroundSide,
        Palette.GroundMark.Darker(0.08f)
    );

    /// <summary>What the configuration may choose instead, by its name.</summary>
    static readonly GroundColours[] Variations =
    [
        new("DarkTile", "#3A4468", "#232A47", "#4C5781"),
        new("Night", "#262C4B", "#171B33", "#353D63"),
    ];

    /// <summary>Told already.</summary>
    static string? _unknownPattern;

    /// <summary>
    /// The ground of the match that is loaded. Only the classic one may lie in the dark. Read in every frame, for the colours on it.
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
}
