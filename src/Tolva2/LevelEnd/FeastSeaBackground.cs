using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Colours of a <see cref="FeastSeaBackground"/>: the water at the top and at the bottom, and the light on it.</summary>
public sealed record FeastColours(Colour Top, Colour Bottom, Colour Light)
{
    public static readonly FeastColours Night = new("#16396F", "#101C4C", "#59D9D9");

    /// <summary>Water that glows like lava.</summary>
    public static readonly FeastColours Lava = new("#8E2B45", "#431136", "#FF9A4A");
}

/// <summary>
/// The sea during a great celebration, seen from above. What the player has won lights up the water, and fireworks are reflected
/// in it.
/// </summary>
public sealed class FeastSeaBackground : SeaBackground
{
    const float NightfallSeconds = 0.35f;

    readonly FeastLightView _light;

    /// <param name="prize">Element that shows what the player has won. The light spreads from its middle.</param>
    public FeastSeaBackground(Element prize, FeastColours colours)
        : base(colours.Top, colours.Bottom)
    {
        // A child is drawn after the water.
        var light = new Element("Light");
        Add(light);
        light.FillParent();
        _light = light.Object.Add(new FeastLightView(this, prize, colours.Light));
    }

    /// <summary>Area on the canvas that stays calm, because prizes and buttons are there. Fireworks burst above it instead.</summary>
    public Rect AreaWithoutFireworks
    {
        set => _light.AreaWithoutFireworks = value;
    }

    /// <summary>Starts the light and the fireworks without a nightfall, for a celebration that opens at night.</summary>
    public void ShowAtOnce()
    {
        Object.IsActive = true;
        _light.Restart();
    }

    /// <summary>Turns day into night.</summary>
    public void Show()
    {
        ShowAtOnce();
        Alpha = 0;
        _ = this.FadeTo(1, NightfallSeconds);
    }
}

/// <summary>Draws all light on the water: a ring that spreads once, the glow of the prize, glints and fireworks.</summary>
sealed class FeastLightView(Element sea, Element prize, Colour lightColour) : WindowVisual(sea)
{
    /// <summary>
    /// In this code, "uv" is the distance from the middle of the prize. "feast" holds half the size of the lit area, the seconds
    /// since the feast began, and the number of fireworks. "view" holds the lower left and the upper right corner of the window,
    /// and "calm" the left, right and upper edge of the area without fireworks, if there is one.
    /// </summary>
    const string Paint = """
        uniform vec4 feast;
        uniform vec4 view;
        uniform vec4 lightColour;
        uniform vec4 calm;
        float random(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }
        float glints(vec2 place)
        {
            vec2 cell = floor(place);
            float chance = random(cell);
            vec2 fromMiddle = fract(place) - 0.5 - 0.5 * (vec2(random(cell + 3.0), random(cell + 7.0)) - 0.5);
            float twinkle = max(0.0, sin(time * (1.2 + 1.6 * chance) + chance * 60.0));
            float length = 0.22 * twinkle * (0.3 + 0.7 * random(cell + 5.0));
            vec2 fromGlint = vec2(max(0.0, abs(fromMiddle.x) - length) * 2.6, fromMiddle.y);
            return step(0.6, chance) * step(0.05, twinkle) * smoothstep(0.03, 0.0, sqrt(dot(fromGlint, fromGlint)) - 0.09 * twinkle);
        }
        vec3 sparkColour(float number)
        {
            return number < 0.25 ? vec3(1.0, 0.79, 0.16) : number < 0.5 ? vec3(1.0, 0.42, 0.5)
                : number < 0.75 ? vec3(0.42, 0.95, 0.66) : vec3(1.0, 0.95, 0.8);
        }
        vec4 colour(vec4 texel, vec4 tint)
        {
            float glint = glints(uv * vec2(9.0, 24.0));
            float distance = length(uv / feast.xy);
            distance += 0.03 * sin(atan(uv.y, uv.x) * 5.0 + time * 0.5);
            float glow = 0.07 * (smoothstep(1.42, 1.39, distance) + smoothstep(1.14, 1.11, distance)) + 0.42 * exp(-1.5 * distance * distance);
            vec3 paint = lightColour.rgb * glow;
            paint += vec3(1.0, 0.86, 0.5) * glint * (0.1 + 0.75 * exp(-0.9 * distance * distance));
            for (int i = 0; i < 6; i++)
            {
                if (float(i) >= feast.w)
                    break;
                float age = feast.z / 2.3 + float(i) * 0.381;
                vec2 seed = vec2(floor(age), float(i) * 7.0);
                age = fract(age);
                vec2 place = mix(view.xy, view.zw, vec2((float(i) + random(seed)) / feast.w, random(seed + 3.0)));
                float size = 0.2 + 0.16 * random(seed + 9.0);
                if (calm.x < calm.y && place.x > calm.x - size && place.x < calm.y + size && place.y < calm.z + size)
                    place.y = mix(calm.z + size, view.w, random(seed + 5.0));
                vec2 away = uv - place;
                float far = length(away);
                float spread = size * (1.0 - pow(1.0 - age, 4.0));
                float fade = 1.0 - smoothstep(0.45, 1.0, age);
                vec3 light = sparkColour(random(seed + 11.0));
                float turn = atan(away.y, away.x) / 6.2832 * 14.0;
                spread *= 1.0 - 0.2 * mod(floor(turn), 2.0);
                float side = (fract(turn) - 0.5) / 14.0 * 6.2832 * far;
                float tail = 0.001 + 0.6 * spread * (1.0 - age);
                float along = max(0.0, max(far - spread, spread - tail - far));
                float thickness = fade * mix(0.002, 0.011, clamp((far - spread) / tail + 1.0, 0.0, 1.0));
                float spark = smoothstep(0.003, 0.0, length(vec2(along, side)) - thickness);
                float inner = smoothstep(0.003, 0.0, length(vec2(far - 0.55 * spread, side)) - 0.008 * fade);
                float reflection = exp(-3.5 * far * far / (size * size)) * fade;
                paint += light * ((spark + inner) * step(0.01, fade) + reflection * (0.25 + 0.75 * glint));
            }
            float front = feast.z * (1.5 + 7.0 * feast.z) - length(uv);
            paint += vec3(exp(-abs(front) * 9.0));
            return vec4(min(paint, vec3(1.0)), 0.0) * tint.a;
        }
        """;

    /// <summary>Width of the window for each of the fireworks that are visible at the same time, in canvas units.</summary>
    const float WidthPerFirework = 560;

    /// <summary>Highest number of fireworks, for which the loop in <see cref="Paint"/> ends.</summary>
    const int MaxFireworks = 6;

    static readonly Material Light = new(Paint);

    float _startTime;

    public Rect AreaWithoutFireworks { get; set; }

    public void Restart() => _startTime = Clock.UnscaledTime;

    protected override void OnCreated()
    {
        Material = Light;
        // The first frame is drawn with these values only if they exist before it.
        MaterialOverrides.Clear();
    }

    protected override void Draw(DrawList list)
    {
        var (window, land) = (Area, prize.CanvasArea);
        var lower = (new Vector2(window.X, window.Y) - land.Centre) / CanvasUnitsPerUv;
        var upper = (new Vector2(window.Right, window.Top) - land.Centre) / CanvasUnitsPerUv;
        var halfSize = land.Size / 2 / CanvasUnitsPerUv;
        var seconds = Clock.UnscaledTime - _startTime;
        var fireworks = Math.Min(MaxFireworks, MathF.Ceiling(window.Width / WidthPerFirework));
        MaterialOverrides.Set("lightColour", lightColour);
        MaterialOverrides.Set("feast", new Vector4(halfSize, seconds, fireworks));
        MaterialOverrides.Set("view", new Vector4(lower, upper.X, upper.Y));
        var (calm, centre) = (AreaWithoutFireworks, land.Centre);
        var edges = new Vector4(calm.X - centre.X, calm.Right - centre.X, calm.Top - centre.Y, 0);
        MaterialOverrides.Set("calm", edges / CanvasUnitsPerUv);
        Fill(list, land.Centre);
    }
}
