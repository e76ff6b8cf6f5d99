using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Pedestal with a hero on it, in a beam of light whose brightness changes slowly.</summary>
public sealed class CharacterPedestal : Element
{
    const float BeamAlpha = 0.5f;
    const float LightPulseSeconds = 4;

    /// <summary>How much of the brightness is lost when the light is darkest, from 0 to 1.</summary>
    const float LightPulseDepth = 0.2f;

    /// <summary>Height of the pedestal's top relative to the centre of this element, as a fraction of its size.</summary>
    const float FloorY = -0.34f;

    const float OpenSeconds = 0.45f;

    /// <summary>Width of the pedestal below which the clouds of dust get smaller, too.</summary>
    const float MinWidthWithFullClouds = 560;

    static readonly Colour StoneColour = "#F1F4FC";

    readonly Image _beam;
    readonly Image _glow;
    readonly ParticleEmitter _clouds;
    float _brightness = 1;

    public CharacterPedestal()
        : base("Pedestal")
    {
        Add(_beam = MakeImage(LightBeam));
        Add(_glow = MakeImage(PedestalGlow));
        var dust = new Element("Dust");
        Add(dust);
        Add(Figure = new CharacterFigure(100, isRotatableByPlayer: true));
        Figure.PedestalColour = StoneColour;
        _clouds = dust.Object.Add(
            new ParticleEmitter
            {
                ParticleSettings = DustClouds,
                ParticlesPerBurst = 34,
                Shape = EmissionShape.Circle(260),
                PlaysWhenEnabled = false,
                TimeSource = TimeSource.Unscaled,
            }
        );
    }

    public CharacterFigure Figure { get; }

    /// <summary>Makes clouds of dust rise around the hero's feet.</summary>
    public void EmitClouds() => _clouds.Play();

    /// <summary>Makes the pedestal swell for a moment.</summary>
    public void Open(float strength = 0.08f)
    {
        Tweens.Kill(this, complete: true);
        this.PunchScale(strength, OpenSeconds, swingsPerSecond: 2).On(TimeSource.Unscaled);
    }

    /// <summary>Switches the lights off for a while, and on again.</summary>
    public void DimLights(float fadeOutSeconds, float darkSeconds, float fadeInSeconds)
    {
        Tweens.Kill(_beam);
        Tweens
            .Sequence()
            .Append(Light(0, fadeOutSeconds, Ease.OutCubic))
            .AppendInterval(darkSeconds)
            .Append(Light(1, fadeInSeconds, Ease.InCubic))
            .On(TimeSource.Unscaled)
            .WithTarget(_beam);

        ValueTween<float> Light(float to, float seconds, Ease ease) =>
            Tweens.To(() => _brightness, value => _brightness = value, to, seconds).Ease(ease);
    }

    /// <summary>Stops all animations, and restores the normal look.</summary>
    public void StopAnimations()
    {
        Tweens.Kill(this);
        Tweens.Kill(_beam);
        // The jumps are completed, so that the hero is on the ground again.
        Tweens.Kill(Figure, complete: true);
        _brightness = 1;
        Object.LocalScale = Vector3.One;
        Figure.Object.LocalScale = Vector3.One;
        _clouds.Clear();
    }

    protected override void OnResized()
    {
        var unit = Width;
        Figure.SetSize(Size);
        PlaceLight(_beam, new(1.35f, 1.25f), FloorY + 0.6f);
        PlaceLight(_glow, new(1.7f, 0.62f), FloorY - 0.05f);
        var dust = _clouds.Get<Element>()!;
        dust.AnchoredPosition = new(0, unit * FloorY);
        dust.Object.LocalScale = new(Math.Min(1, unit / MinWidthWithFullClouds));

        void PlaceLight(Element light, Vector2 relativeSize, float relativeOffsetY)
        {
            light.SetSize(relativeSize * unit);
            light.AnchoredPosition = new(0, relativeOffsetY * unit);
        }
    }

    protected override void OnUpdate()
    {
        var breath =
            1
            - LightPulseDepth
                * (0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime * MathF.Tau / LightPulseSeconds));
        _beam.Alpha = _brightness * breath * BeamAlpha;
        _glow.Alpha = _brightness * breath;
        // As in a match, each hero stands on land of its own colour.
        Figure.PedestalColour = Figure.Skin?.ZoneColor ?? StoneColour;
    }

    static Image MakeImage(Picture picture)
    {
        var image = new Image(picture.Name);
        image.Picture = picture;
        return image;
    }

    static Picture LightBeam =>
        Picture.GetOrMake(
            "Beam",
            200,
            200,
            drawing =>
            {
                foreach (var inset in (float[])[0, 14, 28])
                    drawing.Fill(
                        Shape.Polygon(
                            new(inset * 0.6f, 0),
                            new(200 - inset * 0.6f, 0),
                            new(168 - inset, 200),
                            new(32 + inset, 200)
                        ),
                        Colour.White.WithAlpha(0),
                        Colour.White.WithAlpha(0.3f)
                    );
            },
            resolutionScale: 0.35f
        );

    static Picture PedestalGlow =>
        Picture.GetOrMake(
            "Glow of a pedestal",
            200,
            80,
            drawing =>
                drawing.DrawShadow(
                    Shape.Ellipse(100, 40, 70, 24),
                    Colour.White.WithAlpha(0.8f),
                    10,
                    0
                ),
            resolutionScale: 0.35f
        );

    /// <summary>Particles for the clouds of dust that a landing character stirs up.</summary>
    public static ParticleSettings DustClouds =>
        new(DustPuff)
        {
            LifetimeSeconds = (0.6f, 1.2f),
            Size = (110, 240),
            Speed = (150, 420),
            Drag = 0.9f,
            SizeOverLife = new((0, 0.4f), (0.3f, 1), (1, 0)),
        };

    static Picture DustPuff =>
        Picture.GetOrMake("Puff of dust", 60, 60, drawing =>
            drawing.FillRadialGradient(
                Shape.Circle(30, 30, 29),
                Colour.White.WithAlpha(0.9f),
                Colour.White.WithAlpha(0)
            )
        );
}
