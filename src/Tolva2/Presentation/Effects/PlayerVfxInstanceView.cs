namespace Tolva2.Presentation;

/// <summary>Which colour of its character an effect takes.</summary>
public enum PlayerColorType
{
    ZoneTextureColor = 0,
    TrailColor = 1,
}

/// <summary>One effect: everything that emits below its object plays, stops and changes its colour together.</summary>
public sealed class PlayerVfxInstanceView : Component
{
    const float FadeOutSeconds = 5;

    ParticleEmitter[] _emitters = [];

    public PlayerColorType ColorType { get; init; }

    public bool IsPlaying => Array.Exists(_emitters, emitter => emitter.IsPlaying);

    /// <summary>From the start to the end of the last particle.</summary>
    public float Duration { get; private set; }

    /// <summary>An effect of these particles, which lie over each other in this order.</summary>
    public static Template Of(int queue, params ParticleLook[] looks) =>
        new(() =>
        {
            var effect = new SceneObject("Effect");
            effect.Add(new PlayerVfxInstanceView());
            foreach (var look in looks)
                new SceneObject("Particles", effect).Add(
                    new ParticleEmitter { Look = look, Queue = queue }
                );
            return effect;
        });

    public void Play()
    {
        foreach (var emitter in _emitters)
            emitter.Play();
    }

    public void Stop() => SetEmissionEnabled(false, instantly: false);

    public void SetColor(Colour zoneTextureColor, Colour? trailColor = null)
    {
        var colour = ColorType == PlayerColorType.TrailColor ? trailColor : null;
        foreach (var emitter in _emitters)
            emitter.Tint = colour ?? zoneTextureColor;
    }

    public void SetScaleFactor(float factor) => Object.LocalScale = new(factor);

    public void SetSimulationSpeed(float speed)
    {
        foreach (var emitter in _emitters)
            emitter.SimulationSpeed = speed;
    }

    /// <summary>Lets the effect take this time, and answers how much faster it runs for it.</summary>
    public float AdaptSimulationSpeed(float desiredDuration)
    {
        var speed = Duration / desiredDuration;
        SetSimulationSpeed(speed);
        return speed;
    }

    public void SetEmissionEnabled(bool isEnabled, bool instantly = false)
    {
        foreach (var emitter in _emitters)
        {
            emitter.Emits = isEnabled;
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

    protected override void OnCreated()
    {
        _emitters = [.. Object.GetAll<ParticleEmitter>(inactive: true)];
        foreach (var emitter in _emitters)
            Duration = Math.Max(Duration, emitter.Duration);
    }
}
