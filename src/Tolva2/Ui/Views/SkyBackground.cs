namespace Tolva2.Ui;

/// <summary>
/// Background for the great moments of the game, as large as the window: sky and sea, with a light behind whatever the player has
/// won. New colours spread from that light.
/// </summary>
public sealed class SkyBackground : FullCanvasElement
{
    /// <summary>Time after which new colours have reached the edges of any window.</summary>
    const float MaxSpreadSeconds = 1.2f;

    /// <summary>The visible background that has appeared last, or null. It may belong to a popup that is closing now.</summary>
    static SkyBackground? _latest;

    readonly SkyView _previous;
    readonly SkyView _current;

    public SkyBackground()
        : base("Sky")
    {
        _previous = AddView("Previous");
        _current = AddView("Current");
        _current.Colours = SkyColours.Noon;
        var decoration = new DecorationView(this);
        Add(decoration);
        decoration.FillParent();
    }

    /// <summary>Element behind which the light is. If it is null, the light is over the middle of the sea.</summary>
    public Element? LightSource { get; set; }

    /// <summary>Element in the water, or null. The horizon rises if it would be in front of this element otherwise.</summary>
    public Element? Island { get; set; }

    /// <summary>Pictures in front of the sky that suit the occasion, or null if there are none.</summary>
    public DriftingPictures? Decoration { get; set; }

    /// <summary>The time of day. If it changes while the sky is visible, the new colours spread over the old ones.</summary>
    public SkyColours Colours
    {
        get => _current.Colours!;
        set
        {
            if (value == _current.Colours)
                return;
            if (_current.SpreadSeconds > 0)
            {
                _previous.Colours = _current.Colours;
                _current.StartSpreading();
            }
            else if (_previous.Colours == _current.Colours)
                _previous.Colours = value;
            _current.Colours = value;
        }
    }

    /// <summary>Whether the colours differ from those before. Without a difference, a circle that grows would look like a bubble.</summary>
    internal bool HasOldColours => _previous.Colours is { } old && old != Colours;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Without an older sky, the new colours are everywhere at once, so that the old screen never shines through.
        _previous.Colours = _latest?.Colours ?? Colours;
        _latest = this;
        _current.StartSpreading();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_current.SpreadSeconds > MaxSpreadSeconds)
            _previous.Colours = null;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (_latest == this)
            _latest = null;
    }

    SkyView AddView(string name)
    {
        var element = new Element(name);
        Add(element);
        element.FillParent();
        return element.Object.Add(new SkyView(this));
    }

    sealed class DecorationView(SkyBackground sky) : Element("Decoration")
    {
        protected override void Draw(Painter painter) => sky.Decoration?.Draw(painter, LocalArea);
    }
}

/// <summary>Draws sky and sea in one set of colours, up to a circle that grows around the light.</summary>
sealed class SkyView(SkyBackground background) : WindowVisual(background, Sky)
{
    /// <summary>
    /// In this code, "uv" is the distance from the middle of the horizon, in thousands of canvas units. "sun" holds the position of
    /// the light, the strength of the stars, and the radius up to which the colours have spread.
    /// </summary>
    const string Paint = """
        uniform vec4 skyColour;
        uniform vec4 horizonColour;
        uniform vec4 seaColour;
        uniform vec4 lightColour;
        uniform vec4 sun;
        float random(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }
        float stars(vec2 place)
        {
            vec2 cell = floor(place);
            float size = random(cell);
            vec2 middle = 0.2 + 0.6 * vec2(random(cell + 7.0), random(cell + 13.0));
            float twinkle = 0.6 + 0.4 * sin(time * (0.6 + size) + size * 40.0);
            return smoothstep(0.07, 0.03, distance(fract(place), middle) / (0.4 + size)) * twinkle * step(0.5, size);
        }
        float puffs(float x, float width)
        {
            float fromMiddle = fract(x / width) - 0.5;
            return sqrt(0.25 - fromMiddle * fromMiddle) * width;
        }
        float cloudTop(float x)
        {
            float height = 0.35 + 0.65 * smoothstep(-0.7, 0.9, sin(x * 2.1) + 0.5 * sin(x * 4.7));
            return max(puffs(x, 0.23), puffs(x + 0.09, 0.37)) * height;
        }
        vec3 shine(vec3 paint, float strength)
        {
            return paint + (1.0 - paint) * lightColour.rgb * lightColour.rgb * strength;
        }
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 toSun = uv - sun.xy;
            float sunDistance = length(toSun);
            float halo = exp(-2.2 * sunDistance * sunDistance);
            vec3 paint;
            if (uv.y > 0.0)
            {
                paint = mix(horizonColour.rgb, skyColour.rgb, smoothstep(-0.05, 1.0, uv.y));
                paint = mix(paint, vec3(1.0), sun.z * stars(uv * 9.0));
                float ray = smoothstep(-0.12, 0.12, sin(atan(toSun.y, toSun.x) * 14.0 + time * 0.12));
                paint = shine(paint, 0.2 * ray * exp(-0.7 * sunDistance) + 0.5 * halo);
                paint = shine(paint, 0.22 * smoothstep(0.61, 0.605, sunDistance));
                paint = mix(paint, mix(lightColour.rgb, vec3(1.0), 0.3), smoothstep(0.44, 0.436, sunDistance));
                vec3 cloud = shine(horizonColour.rgb, 0.2 + 0.5 * halo);
                float far = cloudTop(uv.x + time * 0.004) + 0.05;
                float near = cloudTop(uv.x * 0.8 + 4.0 + time * 0.008) - 0.02;
                paint = mix(paint, cloud, 0.5 * smoothstep(0.0, 0.004, far - uv.y));
                paint = mix(paint, mix(cloud, vec3(1.0), 0.2), 0.85 * smoothstep(0.0, 0.004, near - uv.y));
            }
            else
            {
                float depth = -uv.y;
                paint = mix(mix(seaColour.rgb, horizonColour.rgb, 0.6), seaColour.rgb, smoothstep(0.0, 0.7, depth));
                float row = log(depth + 0.06) * 11.0;
                float rowRandom = random(vec2(floor(row), 3.0));
                float inRow = abs(fract(row) - 0.5);
                float wave = sin(uv.x * 5.0 / (depth + 0.25) + rowRandom * 40.0 + time * (0.2 + 0.3 * rowRandom));
                paint = mix(paint, horizonColour.rgb, 0.22 * smoothstep(0.0, 0.06, wave - 0.8 - inRow * 0.5));
                float glintWidth = (0.2 + 0.3 * depth) * (0.6 + 0.7 * rowRandom) + 0.03 * sin(time + rowRandom * 9.0);
                float glint = smoothstep(0.0, 0.02, glintWidth * sqrt(max(0.0, 1.0 - 8.0 * inRow * inRow)) - abs(toSun.x));
                paint = shine(paint, 0.45 * glint * exp(-0.8 * depth) + 0.35 * exp(-3.0 * toSun.x * toSun.x - 1.5 * depth));
            }
            float front = sun.w - sunDistance;
            paint = mix(paint, vec3(1.0), exp(-abs(front) * 9.0) * step(0.0, front));
            return vec4(paint, 1.0) * smoothstep(0.0, 0.01, front) * tint.a;
        }
        """;

    /// <summary>Usual height of the horizon above the middle of the canvas, in canvas units.</summary>
    const float HorizonY = 190;

    /// <summary>How far the top of an island may be above the horizon, as a fraction of the island's height.</summary>
    const float IslandAboveHorizon = 0.12f;

    /// <summary>How fast the colours spread at first, in thousands of canvas units per second. They accelerate.</summary>
    const float SpreadSpeed = 1.5f;
    const float SpreadAcceleration = 7;

    /// <summary>Radius of colours that are everywhere, in thousands of canvas units.</summary>
    const float MaxSpread = 100;

    static readonly Material Sky = new(Paint);

    float _startTime;

    /// <summary>Colours to draw, or null to draw nothing.</summary>
    public SkyColours? Colours { get; set; }

    /// <summary>Seconds since the colours began to spread.</summary>
    public float SpreadSeconds => Clock.UnscaledTime - _startTime;

    public void StartSpreading() => _startTime = Clock.UnscaledTime;

    protected override void Draw(DrawList list)
    {
        if (Colours is not { } colours)
            return;
        var horizon = Area.Centre + new Vector2(0, HorizonY);
        if (background.Island is { CanvasArea: var island })
            horizon.Y = Math.Max(horizon.Y, island.Top - island.Height * IslandAboveHorizon);
        var light = background.LightSource is { } source
            ? (source.CanvasCentre - horizon) / CanvasUnitsPerUv
            : default;
        // The light is never in the water.
        light.Y = Math.Max(0, light.Y);
        var spread = background.HasOldColours
            ? SpreadSeconds * (SpreadSpeed + SpreadAcceleration * SpreadSeconds)
            : MaxSpread;
        MaterialOverrides.Set("skyColour", colours.Sky);
        MaterialOverrides.Set("horizonColour", colours.Horizon);
        MaterialOverrides.Set("seaColour", colours.Sea);
        MaterialOverrides.Set("lightColour", colours.Light);
        MaterialOverrides.Set("sun", new Vector4(light, colours.HasStars ? 1 : 0, spread));
        Fill(list, horizon);
    }
}
