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
/// The sea during a great celebration, seen from above. What the player has won lights up the water, and fireworks burst over it.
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
        Add(new FireworksView());
    }

    /// <summary>Starts the light without a nightfall, for a celebration that opens at night.</summary>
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

/// <summary>Draws the light of the prize on the water: a glow, and a ring that spreads once.</summary>
sealed class FeastLightView(Element sea, Element prize, Colour lightColour)
    : WindowVisual(sea, Light)
{
    /// <summary>
    /// In this code, "uv" is the distance from the middle of the prize. "feast" holds half the size of the lit area, and the
    /// seconds since the feast began.
    /// </summary>
    const string Paint = """
        uniform vec4 feast;
        uniform vec4 lightColour;
        vec4 colour(vec4 texel, vec4 tint)
        {
            float distance = length(uv / feast.xy);
            float glow = exp(-1.1 * distance * distance);
            vec3 paint = lightColour.rgb * (0.4 * glow + 0.1 * exp(-0.3 * distance * distance));
            float front = feast.z * (1.5 + 7.0 * feast.z) - length(uv);
            paint += vec3(exp(-abs(front) * 9.0));
            return vec4(min(paint, vec3(1.0)), 0.0) * tint.a;
        }
        """;

    static readonly Material Light = new(Paint);

    float _startTime;

    public void Restart() => _startTime = Clock.UnscaledTime;

    protected override void Draw(DrawList list)
    {
        var land = prize.CanvasArea;
        var halfSize = land.Size / 2 / CanvasUnitsPerUv;
        var seconds = Clock.UnscaledTime - _startTime;
        MaterialOverrides.Set("lightColour", lightColour);
        MaterialOverrides.Set("feast", new Vector4(halfSize, seconds, 0));
        Fill(list, land.Centre);
    }
}
