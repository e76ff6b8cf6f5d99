namespace Tolva2.Presentation;

/// <summary>Which of the character's colours an effect has.</summary>
public enum PlayerColorType
{
    ZoneTextureColor = 0,
    TrailColor = 1,
}

/// <summary>One effect of a character. Its particle emitters start, stop and change colour together.</summary>
public sealed class PlayerVfxInstanceView : Component
{
    const float FadeOutSeconds = 5;

    readonly List<(ParticleSpray Spray, ParticleEmitter Emitter)> _emitters = [];
    Colour? _colour;

    public PlayerColorType ColorType { get; init; }

    public bool IsPlaying => _emitters.Exists(entry => entry.Emitter.IsPlaying);

    /// <summary>Seconds from the start of the effect until its last particle disappears.</summary>
    public float Duration { get; private set; }

    /// <summary>
    /// Returns a prefab for an effect with an emitter for each spray. Later sprays are drawn over earlier ones.
    /// </summary>
    internal static Template MakeTemplate(int renderQueue, params ParticleSpray[] sprays) =>
        new(() =>
        {
            var effectObject = new SceneObject("Effect");
            var effect = effectObject.Add(new PlayerVfxInstanceView());
            foreach (var spray in sprays)
            {
                var emitter = new SceneObject("Particles", effectObject).Add(
                    spray.MakeEmitter(renderQueue)
                );
                effect._emitters.Add((spray, emitter));
                effect.Duration = Math.Max(effect.Duration, emitter.Duration);
            }
            return effectObject;
        });

    public void Play()
    {
        foreach (var (_, emitter) in _emitters)
            emitter.Play();
    }

    public void Stop()
    {
        foreach (var (_, emitter) in _emitters)
            emitter.Stop();
    }

    public void SetColor(Colour zoneTextureColor, Colour? trailColor = null)
    {
        var colour = ColorType == PlayerColorType.TrailColor ? trailColor : null;
        colour ??= zoneTextureColor;
        if (_colour == colour)
            return;
        _colour = colour;
        foreach (var (spray, emitter) in _emitters)
            emitter.RandomStartColours = spray.GetStartColours(colour.Value);
    }

    public void SetScaleFactor(float factor) => Object.LocalScale = new(factor);

    public void SetSimulationSpeed(float speed)
    {
        foreach (var (_, emitter) in _emitters)
            emitter.TimeScale = speed;
    }

    /// <summary>Changes the speed so that the effect takes the given number of seconds. Returns the speed; 1 is normal.</summary>
    public float AdaptSimulationSpeed(float desiredDuration)
    {
        var speed = Duration / desiredDuration;
        SetSimulationSpeed(speed);
        return speed;
    }

    /// <summary>Starts or stops emitting particles. Existing ones remain, unless <paramref name="instantly"/> is true.</summary>
    public void SetEmissionEnabled(bool isEnabled, bool instantly = false)
    {
        foreach (var (_, emitter) in _emitters)
        {
            emitter.IsEmissionEnabled = isEnabled;
            if (!isEnabled && instantly)
                emitter.Clear();
        }
    }

    /// <summary>Stops the effect and detaches it from its character. It then shrinks and is destroyed.</summary>
    public void FadeOutAndDestroy()
    {
        SetEmissionEnabled(false);
        Object.SetParent(null);
        this.ScaleTo(0, FadeOutSeconds).OnComplete(Object.Destroy);
    }
}
