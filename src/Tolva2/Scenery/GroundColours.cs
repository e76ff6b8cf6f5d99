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

/// <summary>Colours of the ground in the arena, and of the small marks on it.</summary>
/// <param name="SecondTop">Colour in the middle of the large terraces on the ground.</param>
/// <param name="MarkColour">Colour of the marks, and of plants.</param>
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

    /// <summary>How different land and ground must look, measured in OKLab.</summary>
    const float MinLandDistance = 0.215f;

    /// <summary>How different they must look if both have the same hue.</summary>
    const float MinLandDistanceInSameHue = 0.3f;

    /// <summary>How much lighter the ground becomes if land does not stand out from it, from 0 to 1.</summary>
    const float Paling = 0.55f;

    /// <summary>The same if this is enough for land to stand out nearly as well, as orange does from meadows.</summary>
    const float SlightPaling = 0.15f;

    /// <summary>Share of the necessary distance that is enough after <see cref="SlightPaling"/>.</summary>
    const float NearlyEnough = 0.8f;

    /// <summary>How much lighter marks and plants become, as a fraction of the change of the ground.</summary>
    const float MarkPalingShare = 0.55f;

    /// <summary>What stands on the ground while nobody owns it.</summary>
    public Landscape Landscape { get; init; } = Landscape.Barren;

    public Colour Water => SecondTop.Mix(Palette.WaterTop, 0.6f);

    /// <summary>Colour of the ground in the shadow of plants.</summary>
    public Colour Shadow => SecondTop.Mix(MarkColour, 0.6f);

    /// <summary>Colour of the shadows beside terraces. On dark ground, marks are too light for it.</summary>
    public Colour TerraceShadow =>
        MarkColour.GetBrightness() < Top.GetBrightness() ? MarkColour : Side;

    public Colour Stone => Side.Lighter(0.38f);

    public Colour StoneShade => Side.Lighter(0.22f);

    /// <summary>Colour of borders between countries on the world map.</summary>
    public Colour Border => Top.Mix(MarkColour, 0.6f);

    public static readonly GroundColours Light = new(
        "Light",
        "#CBE1F7",
        "#AFCFF1",
        Palette.GroundSide,
        "#879EC7",
        GroundMark.Snowflake
    )
    {
        Landscape = new(
            "#66A9A3",
            [WildPlantPictures.SnowyFirs],
            [WildPlacePictures.FrozenLake, WildPlacePictures.Mountains],
            PlantGroups.Forests
        ),
    };

    /// <summary>
    /// Returns this ground if land of the given colour stands out from it. Otherwise, returns a paler ground of the same hue, so
    /// that a desert still looks like a desert.
    /// </summary>
    public GroundColours MakeContrastWith(Colour land)
    {
        if (ContrastsWith(land))
            return this;
        var slightlyPaler = MakePaler(SlightPaling);
        return slightlyPaler.ContrastsWith(land, NearlyEnough) ? slightlyPaler : MakePaler(Paling);
    }

    GroundColours MakePaler(float fraction)
    {
        var markFraction = fraction * MarkPalingShare;
        return this with
        {
            Id = FormattableString.Invariant($"{Id}, {fraction} paler"),
            Top = Top.Lighter(fraction),
            SecondTop = SecondTop.Lighter(fraction),
            MarkColour = MarkColour.Lighter(markFraction),
            Landscape = Landscape with { Leaves = Landscape.Leaves.Lighter(markFraction) },
        };
    }

    /// <summary>Returns whether land of the given colour stands out from this ground.</summary>
    /// <param name="distanceShare">How much of the usual distance is enough, from 0 to 1.</param>
    public bool ContrastsWith(Colour land, float distanceShare = 1)
    {
        var minDistance = land.HasSameHueAs(Top) ? MinLandDistanceInSameHue : MinLandDistance;
        return Vector3.Distance(Top.ToOklab(), land.ToOklab()) > distanceShare * minDistance
            && !land.IsSimilarTo(Top)
            && !land.IsSimilarTo(SecondTop);
    }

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
}
