using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// A wave of paint that spreads from the middle of the window until it covers everything, and then drains off. Behind the paint, a
/// screen appears or disappears.
/// </summary>
public sealed class PaintWaveView : FullWidthElement
{
    /// <summary>Part of the time in which the paint spreads, from 0 to 1. In the rest of it, the paint drains off.</summary>
    const float SpreadFraction = 0.4f;

    /// <summary>Drawing order over popups, because the paint also covers the offer to revive, which is still closing.</summary>
    const int OrderOverPopups = 23;

    float _spread;
    float _drain;

    public PaintWaveView(Element screen)
        : base("Paint wave")
    {
        Screen = screen;
        IgnoresPointer = true;
        Order = OrderOverPopups;
        Object.Add(new Surface(this));
        Object.IsActive = false;
    }

    public Colour Colour { get; set; }

    /// <summary>Element that appears or disappears when the paint covers the window.</summary>
    internal Element Screen { get; }

    /// <summary>Starts the wave. When the paint covers the window, the screen appears or, if showsScreen is false, disappears.</summary>
    public Sequence Play(float seconds, bool showsScreen = true)
    {
        Object.IsActive = true;
        _spread = _drain = 0;
        Screen.Alpha = showsScreen ? 0 : 1;
        return Tweens
            .Sequence()
            .Append(
                Tweens
                    .FromTo(0, 1, seconds * SpreadFraction, spread => _spread = spread)
                    .Ease(Ease.OutQuad)
            )
            .AppendCallback(() => Screen.Alpha = showsScreen ? 1 : 0)
            .Append(
                Tweens
                    .FromTo(0, 1, seconds * (1 - SpreadFraction), drain => _drain = drain)
                    .Ease(Ease.InOutSine)
            )
            .AppendCallback(() => Object.IsActive = false);
    }

    /// <summary>Removes the paint and shows the screen at once, even if a wave has hidden it or is still on its way.</summary>
    public void Reset()
    {
        Object.IsActive = false;
        Screen.Alpha = 1;
    }

    sealed class Surface(PaintWaveView wave) : WindowVisual(wave, Wave)
    {
        /// <summary>"wave" holds the radius of the paint, the height of its surface, and a number that moves the ripples.</summary>
        const string Paint = """
            uniform vec4 paintColour;
            uniform vec4 wave;
            vec4 colour(vec4 texel, vec4 tint)
            {
                float angle = atan(uv.y, uv.x);
                float blob = wave.x * (1.0 + 0.05 * sin(angle * 7.0 + 1.0) + 0.04 * sin(angle * 12.0)) - length(uv);
                float surface = wave.y + 0.07 * sin(uv.x * 5.0 + wave.z) + 0.05 * sin(uv.x * 11.0 - wave.z) - uv.y;
                float depth = min(blob, surface);
                vec3 paint = mix(paintColour.rgb, vec3(1.0), 0.14 * step(0.5, fract((uv.x + uv.y) * 4.0)));
                paint = mix(paint, mix(paintColour.rgb, vec3(1.0), 0.4), smoothstep(0.075, 0.07, depth));
                paint = mix(paint, vec3(1.0), smoothstep(0.024, 0.02, depth));
                return vec4(paint, 1.0) * smoothstep(0.0, 0.004, depth) * tint.a;
            }
            """;

        /// <summary>Height of the highest ripples and the thickness of the rim, in thousands of canvas units.</summary>
        const float RippleHeight = 0.2f;

        /// <summary>How much farther the paint must spread because its edge is uneven.</summary>
        const float MaxSpread = 1.15f;
        const float RippleTravel = 5;

        static readonly Material Wave = new(Paint);

        protected override void Draw(DrawList list)
        {
            var halfWindow = new Vector2(WindowWidth, WindowHeight) / 2 / CanvasUnitsPerUv;
            var radius = (halfWindow.Length() * MaxSpread + RippleHeight) * wave._spread;
            var surface = (halfWindow.Y + RippleHeight) * (1 - 2 * wave._drain);
            MaterialOverrides.Set("paintColour", wave.Colour);
            MaterialOverrides.Set(
                "wave",
                new Vector4(radius, surface, wave._drain * RippleTravel, 0)
            );
            Fill(list, Area.Centre);
        }
    }
}
