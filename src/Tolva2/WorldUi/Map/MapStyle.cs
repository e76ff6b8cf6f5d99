using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>The colours and materials of the map.</summary>
static class MapStyle
{
    /// <summary>Largest height of land above the sea, in world units.</summary>
    public const float MaxThickness = 4.8f;

    /// <summary>Camera height from which the player usually looks around. Sizes on the map are meant for it.</summary>
    public const float ReferenceCameraHeight = 340;

    /// <summary>
    /// How fast land becomes lower while the camera sinks below <see cref="ReferenceCameraHeight"/>, so that the player does not look
    /// at high walls. At 1, its sides always look equally high.
    /// </summary>
    const float ThicknessExponent = 0.65f;

    /// <summary>
    /// How far the bottom of a country lies south of its top, as a fraction of its height, to show its south side.
    /// </summary>
    public const float Slant = 0.75f;

    /// <summary>How much wider the rim around the player's land is than a border, as a fraction of the border.</summary>
    public const float RimGrowth = 3.6f;

    /// <summary>How much wider the dark outline around that rim is than a border, as a fraction of the border.</summary>
    public const float OwnOutlineGrowth = 6.6f;

    const float EdgeWidthPerHeight = 0.0215f;

    /// <summary>
    /// How much wider borders become above <see cref="ReferenceCameraHeight"/>, so that a large empire does not melt together. At
    /// 0.5, they look equally wide from any height above it.
    /// </summary>
    const float DistantEdgeExponent = 0.35f;
    const float PatternWidthPerHeight = 1.74f;

    /// <summary>How much scenery fades while the player chooses a country, from 0 to 1.</summary>
    const float SceneryFade = 0.6f;

    /// <summary>How much of the hills' colour is in the darkest shadows beside them, from 0 to 1.</summary>
    const float HillStrength = 0.5f;

    /// <summary>How much smaller the shadows beside hills are in matches.</summary>
    const string HillShadowScale = "0.4";

    /// <summary>How dark low land is, compared with these shadows.</summary>
    const string ValleyDepth = "0.22";

    /// <summary>How much white is in the highest parts of land, compared with these shadows.</summary>
    const string HillLight = "0.24";

    /// <summary>How clear hills are on land that somebody owns, so that borders and markers stand out there.</summary>
    const string OwnedHillShare = "0.6";

    /// <summary>Camera height from which hills are too small to be seen.</summary>
    const float HillsEnd = 800;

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

    /// <summary>How much deeper forests of opponents are than their land (see <see cref="Colour.Shaded"/>).</summary>
    const float OpponentForestDepth = 1.7f;

    /// <summary>How much deeper the darkest tone of opponents' mountains and borders is than their land.</summary>
    const float OpponentMountainDepth = 2.4f;

    static readonly CachedService<SkinController> Skins = new();

    /// <summary>Colour that all free countries get close to, whatever their climate, so that they form one calm map.</summary>
    static readonly Colour CommonGround = "#BCE983";

    /// <summary>How much of the common colour is mixed into that of a free country, from 0 to 1.</summary>
    const float CommonShare = 0.32f;

    /// <summary>How much more colourful free countries are on the map than in matches, where land must stand out from them.</summary>
    const float GroundSaturation = 1.25f;

    /// <summary>
    /// How much of the strong colour of plants is mixed into raised free countries, from 0 to 1. Their white borders would make paler
    /// land look white.
    /// </summary>
    const float RaisedGroundStrength = 0.45f;

    /// <summary>How much more colourful raised countries of sand are. The strong colour of their plants would make them olive.</summary>
    const float RaisedSandSaturation = 1.35f;

    /// <summary>How much lighter snow is on the map than in matches, from 0 to 1, so that it does not look like blue land.</summary>
    const float SnowLight = 0.5f;

    /// <summary>Colour of the sides of all free countries. It is warmer than in matches, where sides are less visible.</summary>
    static readonly Colour Cliffs = "#E8A857";

    /// <summary>Colours of land in the far north that nobody can own, such as Greenland.</summary>
    public static readonly GroundColours Ice = new(
        "Ice cap",
        "#EDF5F4",
        "#EDF5F4",
        "#E2F0F1",
        Colour.White
    );

    /// <summary>Colours of all other land that nobody can own. It looks like the free countries around it.</summary>
    public static readonly GroundColours UnplayableLand = GetMapGround(Climates.LakeLand);

    /// <summary>Colour of countries whose continent is locked: a toy without paint, darker than ice.</summary>
    public static readonly Colour Locked = "#C5CEE3";

    /// <summary>Colour of borders between these countries.</summary>
    public static readonly Colour LockedBorder = "#DCE3F1";

    /// <summary>Colour of low hills on these countries, which are visible from any height.</summary>
    public static readonly Colour LockedHills = "#AEBAD6";

    /// <summary>Colour of a bright edge along their coasts, which makes the land look thick.</summary>
    public static readonly Colour LockedCoast = "#EEF2FA";

    /// <summary>How much of its colour the player's land keeps while the player chooses a country, from 0 to 1.</summary>
    public const float OwnKeptColour = 0.9f;

    /// <summary>
    /// GLSL function that makes land look misty while the player chooses a country. "keptColour" says how little this affects
    /// the land, from 0 to 1.
    /// </summary>
    const string HazeFunction = """
        uniform float haze;
        uniform float keptColour;
        vec4 addHaze(vec4 surface)
        {
            float light = dot(surface.rgb, vec3(0.3, 0.55, 0.15));
            vec3 faded = mix(mix(vec3(light), surface.rgb, 0.8), vec3(0.74, 0.82, 0.86), 0.5);
            return vec4(mix(surface.rgb, faded, haze * (1.0 - keptColour)), surface.a);
        }
        """;

    /// <summary>
    /// Material for the top of a country, with a border. It can fill the country with the player's colour from left to right,
    /// and let it flash. Hills have shadows in "hillColour", or in a deeper tone of the land if that is transparent. The texture is
    /// the pattern of the player's land. It covers the filled part, and the rest as strongly as "patternStrength" says.
    /// </summary>
    public static readonly Material TopMaterial = MakeCountryTopMaterial(
        $$"""
        {{SurfaceTones.BendFunction}}
        {{SurfaceTones.ToneFunctions}}
        {{SurfaceTones.TerraceShadowFunction}}
        uniform vec4 edgeColour;
        uniform vec4 fillColour;
        uniform vec4 fillEdgeColour;
        uniform vec4 fillRange;
        uniform float fillAmount;
        uniform float flash;
        uniform float patternStrength;
        uniform vec4 patternSize;
        uniform float hillStrength;
        uniform vec4 hillColour;
        uniform vec4 beachColour;
        uniform vec4 coastEdgeColour;
        {{HazeFunction}}
        vec4 land(vec4 texel, vec4 tint)
        {
            float distanceToFill = 1.0;
            if (fillAmount > 0.0)
            {
                float wave = fillRange.z * (sin(worldPosition.y * 0.35 + time * 9.0) + sin(worldPosition.y * 0.13 - time * 5.0));
                distanceToFill = worldPosition.x - mix(fillRange.x, fillRange.y, fillAmount) + wave;
            }
            if (normal.z > 0.0 && distanceToFill < 0.0)
                return fillEdgeColour;
            if (normal.z > 0.0)
                return normal.x > 0.5 ? coastEdgeColour : edgeColour;
            if (normal.z > -0.1)
                tint = mix(tint, beachColour, beachColour.a);
            float strength = patternStrength;
            if (fillAmount > 0.0)
            {
                tint = mix(fillColour, tint, step(0.0, distanceToFill));
                strength = mix(1.0, strength, step(0.0, distanceToFill));
                tint = mix(tint, vec4(1.0), 0.7 * step(abs(distanceToFill), fillRange.z));
            }
            if (hillStrength > 0.0)
            {
                vec2 hill = worldPosition.xy * 0.6;
                float height = hills(hill + 3.0 * bend(hill));
                vec2 slope = vec2(dFdx(height) / dFdx(worldPosition.x), dFdy(height) / dFdy(worldPosition.y)) / {{HillShadowScale}};
                float shade = max(terraceShadow(height, {{SurfaceTones.OuterEdge}}, slope), terraceShadow(height, {{SurfaceTones.InnerEdge}}, slope));
                float area = tone(height);
                bool isOwned = hillColour.a == 0.0 || distanceToFill < 0.0;
                vec4 deep = isOwned ? vec4(tint.rgb * tint.rgb, 1.0) : hillColour;
                float relief = isOwned ? {{OwnedHillShare}} * hillStrength : hillStrength;
                tint = mix(tint, deep, relief * ({{ValleyDepth}} * (1.0 - area) + shade));
                tint = mix(tint, vec4(1.0), relief * {{HillLight}} * area);
            }
            if (strength > 0.0)
            {
                vec2 bent = worldPosition.xy * 0.5 + 5.0 * bend(worldPosition.xy * 0.5);
                float swathe = smoothstep(-0.03, 0.03, sin(bent.x * 0.08 + bent.y * 0.16));
                tint = mix(tint, vec4(1.0), 0.13 * strength * swathe);
                vec2 place = worldPosition.xy * vec2(1.0, -1.0) / patternSize.x;
                vec4 pattern = strength * mix(texture(texture0, place), texture(texture0, place / 2.0), patternSize.y);
                tint = tint * (1.0 - pattern.a) + pattern;
            }
            return mix(tint, vec4(1.0), flash);
        }
        vec4 colour(vec4 texel, vec4 tint)
        {
            return addHaze(land(texel, tint));
        }
        """,
        """
        uniform float edgeWidth;
        uniform float edgeGrowth;
        vec3 moveVertex(vec3 position, vec2 uv)
        {
            float growth = normal.z > 0.0 ? edgeGrowth : 0.0;
            return vec3(position.xy + uv * edgeWidth * (1.0 + growth), position.z);
        }
        """
    );

    /// <summary>Material for the sides of a country. They are darker than the top, and darkest at the water.</summary>
    public static readonly Material SideMaterial = new(
        $$"""
        {{HazeFunction}}
        vec4 colour(vec4 texel, vec4 tint)
        {
            return addHaze(vec4(tint.rgb * vec3(0.84, 0.85, 0.9) * (1.0 - 0.14 * uv.y), tint.a));
        }
        """
    );

    /// <summary>Height of land above the sea for the current height of the camera, in world units.</summary>
    public static float Thickness { get; private set; } = MaxThickness;

    /// <summary>
    /// Adapts the land to the camera's height. From higher up, borders and patterns look smaller, but stay visible, while hills
    /// fade away. The size of patterns doubles in steps, so that they do not creep over the land while the camera moves.
    /// </summary>
    public static void ScaleToCameraHeight(float cameraHeight)
    {
        TopMaterial.Set(
            "hillStrength",
            HillStrength * Math.Clamp(Maths.InverseLerp(HillsEnd, HillsEnd / 2, cameraHeight), 0, 1)
        );
        Thickness =
            MaxThickness
            * MathF.Pow(Math.Min(cameraHeight / ReferenceCameraHeight, 1), ThicknessExponent);
        var scale = MathF.Sqrt(cameraHeight);
        var distance = Math.Max(cameraHeight / ReferenceCameraHeight, 1);
        TopMaterial.Set(
            "edgeWidth",
            EdgeWidthPerHeight * scale * MathF.Pow(distance, DistantEdgeExponent)
        );
        var size = MathF.Log2(PatternWidthPerHeight * scale);
        var smaller = MathF.Floor(size);
        var shareOfLarger = Math.Clamp(Maths.InverseLerp(0.4f, 0.55f, size - smaller), 0, 1);
        TopMaterial.Set("patternSize", new Vector2(MathF.Pow(2, smaller), shareOfLarger));
    }

    /// <summary>How visible trees, boats and the like are on land and sea that fade while the player chooses a country.</summary>
    public static float SceneryAlpha { get; private set; } = 1;

    /// <summary>Sets how much land and scenery fade while the player chooses a country, from 0 to 1.</summary>
    public static void SetHaze(float strength)
    {
        SceneryAlpha = 1 - strength * SceneryFade;
        TopMaterial.Set("haze", strength);
        SideMaterial.Set("haze", strength);
    }

    /// <summary>Colour of the player's land, the same as in a match.</summary>
    public static Colour Own => Skins.Get().GetCurrentSkin().ZoneColor;

    /// <summary>Pattern of the player's land, the same as in a match.</summary>
    public static Texture OwnPattern =>
        LandView.GetPatternTexture(Skins.Get().GetCurrentSkin().Pattern);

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

    /// <summary>Returns the colours in which a free country is shown on the map. They are calmer than those in a match.</summary>
    public static GroundColours GetMapGround(GroundColours ground)
    {
        if (ground.Mark == GroundMark.Snowflake)
        {
            var snow = ground.Top.Lighter(SnowLight);
            return ground with { Top = snow, SecondTop = snow, Side = Cliffs };
        }
        return ground with
        {
            Top = Calm(ground.Top),
            SecondTop = IsSand(ground.Top)
                ? ground.Top.Saturated(RaisedSandSaturation)
                : ground.SecondTop.Mix(ground.MarkColour, RaisedGroundStrength),
            Side = Cliffs,
            MarkColour = Calm(ground.MarkColour),
            Beach = GroundColours.Sand,
        };

        static bool IsSand(Colour colour) => colour.R > colour.G;

        // Sand keeps its colour, because more yellow or green would make it look like lemon.
        static Colour Calm(Colour colour) =>
            IsSand(colour)
                ? colour
                : colour.Saturated(GroundSaturation).Mix(CommonGround, CommonShare);
    }

    /// <summary>Returns tones of one colour for an opponent's land, its borders, and the forests and mountains on it.</summary>
    public static GroundColours GetOpponentGround(Colour land)
    {
        var mountains = land.Shaded(OpponentMountainDepth);
        return new(
            $"Opponent {land.ToHex()}",
            Top: land,
            SecondTop: land,
            Side: mountains,
            MarkColour: mountains
        )
        {
            Landscape = Landscape.Barren with { Leaves = land.Shaded(OpponentForestDepth) },
        };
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

    static Material MakeCountryTopMaterial(string colourShader, string positionShader)
    {
        var material = new Material(colourShader, positionShader);
        material.Set("edgeColour", Colour.White);
        material.Set("coastEdgeColour", Colour.White);
        material.Set("hillColour", Colour.White);
        return material;
    }
}
