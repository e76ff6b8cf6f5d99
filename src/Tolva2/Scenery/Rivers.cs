namespace Tolva2.Scenery;

/// <summary>
/// Rivers that flow from the top of the arena to the bottom, and paths that lead from river to river over bridges. The graphics
/// card calculates both from the place in the world, with the same formulas as the methods below. <see cref="RiverCourses"/> says
/// where an arena really has rivers.
/// </summary>
static class Rivers
{
    /// <summary>Distance between two rivers, in world units.</summary>
    public const float Spacing = 62;

    /// <summary>Distance between two paths, and so between two bridges over the same river, in world units.</summary>
    const float BridgeSpacing = 25;

    /// <summary>How far <see cref="SurfaceTones.GetBend"/> moves paths at most, in world units.</summary>
    const float BendDistance = 3.6f;

    /// <summary>Distance from the middle of a river to the outer edge of its bank, in world units.</summary>
    public const float HalfWidth = 3.5f;

    /// <summary>Distance from the middle of a path to its edge, in world units.</summary>
    public const float PathHalfWidth = 0.55f;

    /// <summary>How far the bends of a river reach to the left and right, in world units. Bridges stand at the outermost places.</summary>
    const float Winding = 6;

    /// <summary>Half a bend lies between two bridges, so that the river flows straight down below each of them.</summary>
    const float WindingPerUnit = MathF.PI / BridgeSpacing;

    /// <summary>How far the river also strays in long bends, which do not depend on the bridges, in world units.</summary>
    const float LongWinding = 4;
    const float LongWindingPerUnit = 0.03f;

    /// <summary>How far the whole river, with its bends, strays from a straight line at most, in world units.</summary>
    public const float MaxWinding = Winding + LongWinding;

    /// <summary>Width of the beach along the coast, in world units. The banks become as wide at the mouth of a river.</summary>
    public const float BeachWidth = 1.5f;
    const float BankWidth = 0.65f;

    /// <summary>Average distance from the middle of a river to the edge of its water, in world units.</summary>
    const float WaterHalfWidth = 2.4f;

    /// <summary>How much that distance rises and falls along the river.</summary>
    const float WaterWidthChange = 0.4f;
    const float WaterWidthChangePerUnit = 0.31f;

    /// <summary>How far each bank moves aside where the river becomes sea, in world units.</summary>
    const float MouthWidening = 1.5f;

    /// <summary>Name of the shader's value for the map of a <see cref="RiverCourses"/>.</summary>
    public const string CourseMap = "riverCourses";

    /// <summary>Name of the shader's value for the area of that map.</summary>
    public const string CourseArea = "riverCourseArea";

    /// <summary>GLSL functions for rivers and paths. "bend" is the result of <see cref="SurfaceTones.BendFunction"/>.</summary>
    public static readonly string ShaderFunctions = FormattableString.Invariant(
        $$"""
        uniform sampler2D {{CourseMap}};
        uniform vec4 {{CourseArea}};
        // Returns the distances from the middle of the river and from its water. "course" becomes the pixel of the map.
        vec2 findRiver(vec2 place, vec2 bend, out vec3 course)
        {
            float row = place.y + float({{BendDistance}}) * bend.y;
            float winding = float({{Winding}}) * sin(row * float({{WindingPerUnit}}));
            float bentX = place.x + winding + float({{LongWinding}}) * sin(place.y * float({{LongWindingPerUnit}}));
            float number = floor(bentX / float({{Spacing}}) + 0.5);
            float across = bentX - number * float({{Spacing}});
            course = texture({{CourseMap}}, (vec2(number, place.y) - {{CourseArea}}.xy) / {{CourseArea}}.zw).rgb;
            float halfWidth = float({{WaterHalfWidth}}) + float({{WaterWidthChange}}) * sin(place.y * float({{WaterWidthChangePerUnit}}));
            halfWidth += float({{MouthWidening}}) * course.g * course.g - 3.6 * (1.0 - course.r);
            return vec2(across, abs(across) - halfWidth);
        }
        // Returns how far below the middle of the nearest path a place is, and the path's distance from its middle to its edge.
        vec2 findPath(vec2 place, vec2 bend, float beyondWater)
        {
            float aside = mod(place.y + float({{BendDistance}}) * bend.y, float({{BridgeSpacing}})) - 0.5 * float({{BridgeSpacing}});
            return vec2(aside, float({{PathHalfWidth}}) + 0.08 * sin(place.x * 1.3) + 0.45 * clamp(1.6 - 0.5 * beyondWater, 0.0, 1.0));
        }
        // Returns the opacity of paths, which end where a river without a bridge begins.
        float pathOpacity(vec2 path, float beyondWater, vec3 course)
        {
            float hasNoBridge = smoothstep(0.0, 0.15, max(course.g, course.r * (1.0 - course.r)));
            return mix(1.0, smoothstep(1.0, 9.0, beyondWater), hasNoBridge) * smoothstep(-0.03, 0.03, path.y - abs(path.x));
        }
        // Draws the paths, a river and its banks over a surface. The sea under the ground shows through at the mouth.
        vec4 river(vec4 surface, vec2 place, vec2 bend, vec4 water, vec4 bank)
        {
            vec3 course;
            vec2 found = findRiver(place, bend, course);
            float beyond = found.y;
            vec2 path = findPath(place, bend, beyond);
            vec4 shade = vec4(water.rgb * vec3(0.7, 0.88, 0.95), 1.0);
            vec4 pathColour = mix(bank, surface, 0.2 + 0.4 * smoothstep(-0.16, -0.12, path.x - path.y));
            surface = mix(surface, pathColour, pathOpacity(path, beyond, course));
            float bankWidth = mix(float({{BankWidth}}), float({{BeachWidth}}), course.g);
            surface = mix(surface, bank, smoothstep(-0.05, 0.05, bankWidth - beyond));
            vec4 flow = mix(shade, water, smoothstep(-2.0, -1.9, found.x)) * (1.0 - course.g);
            return mix(surface, flow, 1.0 - smoothstep(-0.05, 0.05, beyond));
        }
        // Returns how clear a river is that flows below land, from 0 to 1. Its banks are soft.
        float riverBed(vec2 place, vec2 bend)
        {
            vec3 course;
            float beyond = findRiver(place, bend, course).y;
            return (1.0 - course.g) * (1.0 - smoothstep(-1.2, 0.6, beyond));
        }
        // Returns the opacity of the coast, which fades where it turns into a river.
        float coastOpacity(vec2 place, vec2 bend)
        {
            vec3 course;
            float beyond = findRiver(place, bend, course).y;
            return max(smoothstep(-0.05, 0.05, beyond), course.b);
        }
        """
    );

    /// <summary>Returns the distance from the middle of the nearest river.</summary>
    public static float GetDistance(Vector2 place) =>
        GetDistanceFromMultiple(place.X + GetWinding(place), Spacing);

    /// <summary>Returns the number of the nearest river. Numbers increase from left to right.</summary>
    public static int GetNumber(Vector2 place) =>
        (int)MathF.Round((place.X + GetWinding(place)) / Spacing);

    /// <summary>Returns a place in or beside a river at a height in the world.</summary>
    /// <param name="across">Distance from the middle of the river. Negative on the left.</param>
    public static Vector2 GetPlace(int number, float y, float across = 0)
    {
        var straightX = number * Spacing + across;
        var place = new Vector2(straightX, y);
        // The place appears on both sides of the formula. Each step brings it nearer.
        for (var i = 0; i < 8; i++)
            place.X = straightX - GetWinding(place);
        return place;
    }

    /// <summary>Returns the distance from the middle of a river to the edge of its water, where it has become sea.</summary>
    public static float GetHalfWidthOfMouth(float y) =>
        WaterHalfWidth + WaterWidthChange * MathF.Sin(y * WaterWidthChangePerUnit) + MouthWidening;

    /// <summary>Returns how far above or below the middle of the nearest path a place is.</summary>
    public static float GetPathDistance(Vector2 place) =>
        GetDistanceFromMultiple(GetRow(place) - BridgeSpacing / 2, BridgeSpacing);

    /// <summary>Returns the middles of all bridges in an area, and the directions of their paths in degrees.</summary>
    public static IEnumerable<(Vector2 Middle, float Degrees)> GetBridges(Bounds area)
    {
        for (var y = MathF.Floor(area.Min.Y / BridgeSpacing); y * BridgeSpacing < area.Max.Y; y++)
        for (var x = MathF.Floor(area.Min.X / Spacing); x * Spacing < area.Max.X + Spacing; x++)
        {
            var straightPlace = new Vector2(x * Spacing, (y + 0.5f) * BridgeSpacing);
            var middle = straightPlace;
            // The place appears on both sides of the formula. Each step brings it nearer.
            for (var i = 0; i < 8; i++)
            {
                var bend = BendDistance * SurfaceTones.GetBend(middle).Y;
                middle = straightPlace - new Vector2(GetWinding(middle), bend);
            }
            var reach = new Vector2(HalfWidth, 0);
            var rise = GetRow(middle - reach) - GetRow(middle + reach);
            yield return (middle, float.RadiansToDegrees(MathF.Atan2(rise, 2 * HalfWidth)));
        }
    }

    /// <summary>Returns the height at which a place would be if its path were straight.</summary>
    static float GetRow(Vector2 place) => place.Y + BendDistance * SurfaceTones.GetBend(place).Y;

    static float GetWinding(Vector2 place) =>
        Winding * MathF.Sin(GetRow(place) * WindingPerUnit)
        + LongWinding * MathF.Sin(place.Y * LongWindingPerUnit);

    static float GetDistanceFromMultiple(float value, float factor) =>
        MathF.Abs(value - MathF.Round(value / factor) * factor);
}
