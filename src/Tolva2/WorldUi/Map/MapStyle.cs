using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>The colours and materials of the map.</summary>
static class MapStyle
{
    /// <summary>Height of land above the sea, in world units.</summary>
    public const float Thickness = 3;

    /// <summary>
    /// How far the bottom of a country lies south of its top, as a fraction of its height, to show its south side.
    /// </summary>
    public const float Slant = 0.75f;

    /// <summary>Camera height from which the player usually looks around. Sizes on the map are meant for it.</summary>
    public const float ReferenceCameraHeight = 340;

    const float BorderWidthPerHeight = 0.0215f;

    /// <summary>
    /// How many of the opponents' colours are used first. The others are used only if these are taken. On dark ground, a few skins
    /// leave fewer colours that differ from the player's.
    /// </summary>
    const int MainOpponentColours = 6;

    /// <summary>
    /// Colours of opponents: six hues, first light, then deeper. All are calmer than the land of any skin, so that the player's
    /// land stands out. None is green like free land.
    /// </summary>
    static readonly Colour[] Opponents =
    [
        "#F79BB6",
        "#FBA67C",
        "#FCC85F",
        "#EEA0DC",
        "#99B1F8",
        "#CAA4F2",
        "#F07EA2",
        "#F78E64",
        "#F4B43A",
        "#DD83CF",
        "#8AA6F2",
        "#B087E6",
    ];

    /// <summary>How far the hue of opponents' land is from that of the player's land, at least, in degrees.</summary>
    const float MinHueDistanceToOwn = 48;

    /// <summary>How often each opponent gets a colour. The later ones take the colours of all neighbours into account.</summary>
    const int ColourPasses = 3;

    /// <summary>Hues of opponents' land that are nearer to each other than this look like one colour, in degrees.</summary>
    const float MinHueDistanceOfNeighbours = 20;

    static readonly CachedService<SkinController> Skins = new();

    /// <summary>Colour of countries that nobody owns, and of land that nobody can own.</summary>
    public static readonly Colour FreeLand = "#E6ECF7";

    /// <summary>Colour of countries whose continent is locked.</summary>
    public static readonly Colour Locked = "#BCC9E2";

    /// <summary>Colour of the sides of all land.</summary>
    public static readonly Colour Side = "#A3B2D3";

    /// <summary>
    /// Material for the top of a country, with a border. It can fill the country with the player's colour from left to right,
    /// and let it flash.
    /// </summary>
    public static readonly Material TopMaterial = new(
        """
        uniform vec4 edgeColour;
        uniform vec4 fillColour;
        uniform vec4 fillRange;
        uniform float fillAmount;
        uniform float flash;
        vec4 colour(vec4 texel, vec4 tint)
        {
            if (normal.z > 0.0)
                return edgeColour;
            if (fillAmount > 0.0)
            {
                float wave = fillRange.z * (sin(worldPosition.y * 0.35 + time * 9.0) + sin(worldPosition.y * 0.13 - time * 5.0));
                float distanceToFill = worldPosition.x - toWorld[3].x - mix(fillRange.x, fillRange.y, fillAmount) + wave;
                tint = mix(fillColour, tint, step(0.0, distanceToFill));
                tint = mix(tint, vec4(1.0), 0.7 * step(abs(distanceToFill), fillRange.z));
            }
            return mix(tint, vec4(1.0), flash);
        }
        """,
        """
        uniform float edgeWidth;
        uniform float edgeGrowth;
        vec3 moveVertex(vec3 position, vec2 uv)
        {
            return vec3(position.xy + uv * edgeWidth * (1.0 + edgeGrowth), position.z);
        }
        """
    );

    /// <summary>Adapts the border width to the camera's height. From higher up, borders look thinner, but stay visible.</summary>
    public static void ScaleBorders(float cameraHeight) =>
        TopMaterial.Set("edgeWidth", BorderWidthPerHeight * MathF.Sqrt(cameraHeight));

    /// <summary>Colour of the player's land, the same as in a match.</summary>
    public static Colour Own => Skins.Get().GetCurrentSkin().ZoneColor;

    /// <summary>Returns a colour that differs from the player's. Two opponents may have the same.</summary>
    public static Colour GetOpponentColour(int opponentId)
    {
        var colours = GetOpponentColours();
        return colours[opponentId % Math.Min(MainOpponentColours, colours.Length)];
    }

    /// <summary>
    /// Returns a colour for each opponent. Neighbours have different hues if possible. Others have the same colour only if there are
    /// more opponents than colours. When others come or go, most opponents keep their colour.
    /// </summary>
    public static Dictionary<WorldV3PlayerModel, Colour> AssignOpponentColours(
        IEnumerable<WorldV3PlayerModel> opponents
    )
    {
        var colours = GetOpponentColours();
        var mainCount = Math.Min(MainOpponentColours, colours.Length);
        var assigned = new Dictionary<WorldV3PlayerModel, Colour>();
        WorldV3PlayerModel[] ordered = [.. opponents.OrderBy(opponent => opponent.Id)];
        foreach (var opponent in Enumerable.Repeat(ordered, ColourPasses).SelectMany(all => all))
        {
            assigned.Remove(opponent);
            var preferred = opponent.Id % mainCount;
            assigned[opponent] = colours[preferred..mainCount]
                .Concat(colours[..preferred])
                .Concat(colours[mainCount..])
                .MinBy(colour => GetConfusion(opponent, colour));
        }
        return assigned;

        // Counts the other opponents of this colour. Neighbours of a similar colour count more than all others together.
        int GetConfusion(WorldV3PlayerModel opponent, Colour colour) =>
            assigned.Sum(other =>
                GetHueDistance(other.Value, colour) < MinHueDistanceOfNeighbours
                && AreNeighbours(opponent, other.Key)
                    ? (other.Value == colour ? 10000 : 100)
                : other.Value == colour ? 1
                : 0
            );
    }

    static bool AreNeighbours(WorldV3PlayerModel player, WorldV3PlayerModel other) =>
        player.Countries.Any(country =>
            country.NearestCountries.Any(near => other.Countries.Contains(near.CountryModel))
        );

    static Colour[] GetOpponentColours() =>
        Array.FindAll(Opponents, colour =>
            GetHueDistance(colour, Own) > MinHueDistanceToOwn && !colour.IsNearlySameAs(Own)
        );

    /// <summary>Returns how different the hues look, from 0 to 180 degrees. More exact than <see cref="Colour.HueDistanceTo"/>.</summary>
    internal static float GetHueDistance(Colour colour, Colour other)
    {
        var (a, b) = (GetHue(colour), GetHue(other));
        return float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector2.Dot(a, b), -1, 1)));

        static Vector2 GetHue(Colour colour)
        {
            var lab = colour.ToOklab();
            return Vector2.Normalize(new(lab.Y, lab.Z));
        }
    }
}
