using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Drawing order of everything on the map. Objects in a queue with a higher number cover the others.</summary>
static class MapRenderQueues
{
    public const int Sea = 0;
    public const int Sides = 1;
    public const int Tops = 2;

    /// <summary>Sides of countries that are raised above their neighbours.</summary>
    public const int RaisedSides = 3;
    public const int RaisedTops = 4;
    public const int CoastLines = 5;
    public const int Player = 6;
    public const int Effects = 7;

    /// <summary>Light and shade of the globe, drawn over everything on it.</summary>
    public const int Light = 8;
}

/// <summary>The colours and materials of the map.</summary>
static class MapStyle
{
    /// <summary>Height of land above the sea, in world units.</summary>
    public const float Thickness = 2.8f;

    /// <summary>
    /// How far the bottom of a country lies south of its top, as a fraction of its height, to show its south side.
    /// </summary>
    public const float Slant = 0.75f;

    const float EdgeWidthPerHeight = 0.0215f;
    const float PatternWidthPerHeight = 1.74f;

    /// <summary>How much lighter hills are than the land around them, from 0 (not at all) to 1 (white).</summary>
    const float HillLight = 0.13f;

    /// <summary>Camera height from which hills are too small to be seen.</summary>
    const float HillsEnd = 800;

    static readonly Colour[] Opponents =
    [
        "#FF5B6E",
        "#FFB020",
        "#22C08A",
        "#A65BFF",
        "#FF7AC3",
        "#19B5D8",
    ];

    /// <summary>
    /// Replacements for opponents' colours that look like the player's. A turquoise player resembles two of these, one with an
    /// even and one with an odd index, so two replacements are enough. Neither is blue: players begin with blue, and would take
    /// the land for their own.
    /// </summary>
    static readonly Colour[] SpareOpponentColours = ["#9ED22E", "#943F78"];

    static readonly CachedService<SkinController> Skins = new();

    public static readonly Colour Neutral = "#EDF1F9";

    /// <summary>Colour of land that nobody can own.</summary>
    public static readonly Colour UnplayableLand = "#E6D7B5";
    public static readonly Colour Locked = Palette.WaterTop.Lighter(0.32f);
    public static readonly Colour LockedEdge = Palette.WaterTop.Lighter(0.62f);

    /// <summary>
    /// Material for the top of a country, with a white border. It can fill the country with the player's colour from left to right,
    /// and let it flash. The texture is the pattern of the player's land. It covers the filled part, and the rest as strongly as
    /// "patternStrength" says.
    /// </summary>
    public static readonly Material TopMaterial = MakeCountryTopMaterial(
        $$"""
        {{SurfaceTones.BendFunction}}
        {{SurfaceTones.ToneFunctions}}
        uniform vec4 edgeColour;
        uniform vec4 fillColour;
        uniform vec4 fillRange;
        uniform float fillAmount;
        uniform float flash;
        uniform float patternStrength;
        uniform vec4 patternSize;
        uniform float hillLight;
        vec4 colour(vec4 texel, vec4 tint)
        {
            if (normal.z > 0.0)
                return edgeColour;
            float strength = patternStrength;
            if (fillAmount > 0.0)
            {
                float wave = fillRange.z * (sin(worldPosition.y * 0.35 + time * 9.0) + sin(worldPosition.y * 0.13 - time * 5.0));
                float distanceToFill = worldPosition.x - mix(fillRange.x, fillRange.y, fillAmount) + wave;
                tint = mix(fillColour, tint, step(0.0, distanceToFill));
                strength = mix(1.0, strength, step(0.0, distanceToFill));
                tint = mix(tint, vec4(1.0), 0.7 * step(abs(distanceToFill), fillRange.z));
            }
            if (hillLight > 0.0)
            {
                vec2 hill = worldPosition.xy * 0.6;
                tint = mix(tint, vec4(1.0), hillLight * tone(hills(hill + 3.0 * bend(hill))));
            }
            if (strength > 0.0)
            {
                vec2 place = worldPosition.xy * vec2(1.0, -1.0) / patternSize.x;
                vec4 pattern = strength * mix(texture(texture0, place), texture(texture0, place / 2.0), patternSize.y);
                tint = tint * (1.0 - pattern.a) + pattern;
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

    /// <summary>Material for the sides of a country. They are darker than the top, and darkest at the water.</summary>
    public static readonly Material SideMaterial = new(
        """
        vec4 colour(vec4 texel, vec4 tint)
        {
            return vec4(tint.rgb * vec3(0.8, 0.84, 0.92) * (1.0 - 0.12 * uv.y), tint.a);
        }
        """
    );

    /// <summary>
    /// Adapts the land to the camera's height. From higher up, borders and patterns look smaller, but stay visible, while hills
    /// fade away. The size of patterns doubles in steps, so that they do not creep over the land while the camera moves.
    /// </summary>
    public static void ScaleToCameraHeight(float cameraHeight)
    {
        TopMaterial.Set(
            "hillLight",
            HillLight * Math.Clamp(Maths.InverseLerp(HillsEnd, HillsEnd / 2, cameraHeight), 0, 1)
        );
        var scale = MathF.Sqrt(cameraHeight);
        TopMaterial.Set("edgeWidth", EdgeWidthPerHeight * scale);
        var size = MathF.Log2(PatternWidthPerHeight * scale);
        var smaller = MathF.Floor(size);
        var shareOfLarger = Math.Clamp(Maths.InverseLerp(0.4f, 0.55f, size - smaller), 0, 1);
        TopMaterial.Set("patternSize", new Vector2(MathF.Pow(2, smaller), shareOfLarger));
    }

    /// <summary>Colour of the player's land, the same as in a match.</summary>
    public static Colour Own => Skins.Get().GetCurrentSkin().ZoneColor;

    /// <summary>Pattern of the player's land, the same as in a match.</summary>
    public static Texture OwnPattern =>
        LandView.GetPatternTexture(Skins.Get().GetCurrentSkin().Pattern);

    public static Colour GetLandColour(WorldV3PlayerModel? owner) =>
        owner switch
        {
            null => Neutral,
            { IsLocalPlayer: true } => Own,
            _ => GetOpponentColour(owner.Id),
        };

    public static Colour GetOpponentColour(int opponentId)
    {
        var colour = Opponents[opponentId % Opponents.Length];
        return colour.IsNearlySameAs(Own)
            ? SpareOpponentColours[opponentId % SpareOpponentColours.Length]
            : colour;
    }

    static Material MakeCountryTopMaterial(string colourShader, string positionShader)
    {
        var material = new Material(colourShader, positionShader);
        material.Set("edgeColour", Colour.White);
        return material;
    }
}
