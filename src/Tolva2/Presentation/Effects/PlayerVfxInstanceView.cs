namespace Tolva2.Presentation;

/// <summary>Which colour of its character an effect takes.</summary>
public enum PlayerColorType
{
    ZoneTextureColor = 0,
    TrailColor = 1,
}

/// <summary>One effect of a character: all its particles play, stop and change their colour together.</summary>
public sealed class PlayerVfxInstanceView : Component
{
    const float FadeOutSeconds = 5;

    readonly List<(ParticleSpray Spray, ParticleEmitter Emitter)> _emitters = [];
    Colour? _colour;

    public PlayerColorType ColorType { get; init; }

    public bool IsPlaying => _emitters.Exists(part => part.Emitter.IsPlaying);

    /// <summary>From the start until the last particle is gone.</summary>
    public float Duration { get; private set; }

    /// <summary>An effect of these particles, which lie over each other in this order.</summary>
    internal static Template MakeTemplate(int renderQueue, params ParticleSpray[] sprays) =>
        new(() =>
        {
            var thing = new SceneObject("Effect");
            var effect = thing.Add(new PlayerVfxInstanceView());
            foreach (var spray in sprays)
            {
                var emitter = new SceneObject("Particles", thing).Add(
                    spray.MakeEmitter(renderQueue)
                );
                effect._emitters.Add((spray, emitter));
                effect.Duration = Math.Max(effect.Duration, emitter.Duration);
            }
            return thing;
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

    /// <summary>Lets the effect take this time, and answers how much faster it runs for it.</summary>
    public float AdaptSimulationSpeed(float desiredDuration)
    {
        var speed = Duration / desiredDuration;
        SetSimulationSpeed(speed);
        return speed;
    }

    /// <summary>What flies goes on when the emission ends, unless it shall end instantly.</summary>
    public void SetEmissionEnabled(bool isEnabled, bool instantly = false)
    {
        foreach (var (_, emitter) in _emitters)
        {
            emitter.IsEmissionEnabled = isEnabled;
            if (!isEnabled && instantly)
                emitter.Clear();
        }
    }

    /// <summary>Leaves its character, dies out where it is, and is gone then.</summary>
    public void FadeOutAndDestroy()
    {
        SetEmissionEnabled(false);
        Object.SetParent(null);
        this.ScaleTo(0, FadeOutSeconds).OnComplete(Object.Destroy);
    }
}
