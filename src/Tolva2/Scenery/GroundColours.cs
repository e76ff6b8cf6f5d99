using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Colours of the ground in the arena, and what grows on it while nobody owns it.</summary>
public sealed record GroundColours(string Id, Colour Top, Colour Side)
{
    /// <summary>How different land and ground must look, measured in OKLab.</summary>
    const float MinLandDistance = 0.215f;

    /// <summary>How different they must look if both have the same hue.</summary>
    const float MinLandDistanceInSameHue = 0.3f;

    /// <summary>How much lighter the ground becomes if land does not stand out from it, from 0 to 1.</summary>
    const float Paling = 0.55f;

    /// <summary>Name of the plants or rocks on the ground, or null. Players recognise a country by them.</summary>
    public string? Plant { get; init; }

    /// <summary>Codes of the countries with this ground, with spaces between them.</summary>
    public string Countries { get; init; } = "";

    public Picture? PlantPicture => Plant is null ? null : DecorationPictures.Get(Plant);

    public static readonly GroundColours Light = new("Light", "#CBE1F7", Palette.GroundSide)
    {
        Plant = "Fir",
    };

    /// <summary>
    /// Returns this ground if land of the given colour stands out from it. Otherwise, returns a paler ground of the same hue, so
    /// that a desert still looks like a desert.
    /// </summary>
    public GroundColours MakeContrastWith(Colour land)
    {
        var minDistance = land.HasSameHueAs(Top) ? MinLandDistanceInSameHue : MinLandDistance;
        return
            Vector3.Distance(Top.ToOklab(), land.ToOklab()) > minDistance && !land.IsSimilarTo(Top)
            ? this
            : this with
            {
                Top = Top.Lighter(Paling),
            };
    }

    /// <summary>Dark colours that the configuration can choose by their id.</summary>
    static readonly GroundColours[] Variations =
    [
        new("DarkTile", "#3A4468", "#232A47"),
        new("Night", "#262C4B", "#171B33"),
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
            if (
                !feature.IsEnabled
                || !ServiceController.IsRegistered(ServiceControllerIds.SceneGameplay)
            )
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
