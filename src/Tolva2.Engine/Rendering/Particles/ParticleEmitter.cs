namespace Tolva2.Engine;

/// <summary>One particle that has reached its target.</summary>
/// <param name="Number">Counted from 1 since the effect began.</param>
/// <param name="IsLast">Nothing is in the air any more, and nothing will follow.</param>
public readonly record struct ParticleArrival(int Number, bool IsLast)
{
    public bool IsFirst => Number == 1;
}

/// <summary>
/// Sends out particles: a burst, a steady stream, or both. They move and arrive whether or not anybody sees them. Below an
/// element of the interface they fly over the canvas.
/// </summary>
public sealed class ParticleEmitter : Visual
{
    static readonly Material AdditiveMaterial = new() { IsAdditive = true };

    ParticleCloud _cloud = new();
    float _time = -1;
    float _particlesDue;
    bool _hasBurst;
    int _arrivalCount;

    public required ParticleSettings ParticleSettings { get; set; }

    /// <summary>Particles at once, at the beginning of each round.</summary>
    public int ParticlesPerBurst { get; set; }

    /// <summary>Particles a second.</summary>
    public float ParticlesPerSecond { get; set; }

    /// <summary>Length of a round.</summary>
    public float Duration { get; set; } = 1;

    public float Delay { get; set; }

    public bool Loops { get; set; }

    /// <summary>While it is off nothing new is sent out; what flies goes on.</summary>
    public bool IsEmissionEnabled { get; set; } = true;

    public bool PlaysWhenEnabled { get; set; } = true;

    /// <summary>How fast time passes for this effect.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Each particle draws its own colour between the ends.</summary>
    public Gradient? RandomStartColours { get; set; }

    public EmissionShape Shape { get; set; } = EmissionShape.Point;

    /// <summary>
    /// Where each particle arrives at the end of its life, wherever that has moved. Those in the air when the emitter is switched
    /// off arrive at once, so that nobody waits for them in vain.
    /// </summary>
    public SceneObject? Target { get; set; }

    public TimeSource TimeSource { get; set; }

    /// <summary>A particle reached its target or the attractor.</summary>
    public event Action<ParticleArrival>? ParticleArrived;

    /// <summary>Particles that are in the air.</summary>
    public int Count => _cloud.Count;

    /// <summary>Whether something is still to come or in the air.</summary>
    public bool IsPlaying => _time >= 0 || Count > 0;

    public override Bounds Bounds => _cloud.Bounds;

    /// <summary>Begins from the start, and with it the emitters below this object.</summary>
    public void Play()
    {
        foreach (var emitter in Object.GetAll<ParticleEmitter>())
            emitter.StartEmission();
    }

    /// <summary>Sends out nothing more, nor do the emitters below; what flies goes on.</summary>
    public void Stop()
    {
        foreach (var emitter in Object.GetAll<ParticleEmitter>())
            emitter._time = -1;
    }

    public void Clear() => _cloud.Clear();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysWhenEnabled)
            StartEmission();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        var inTheAir = Count;
        _time = -1;
        Clear();
        if (Target is not null && !IsDestroyed)
            RaiseArrivals(inTheAir);
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying)
            return;
        var elapsed = Clock.GetDelta(TimeSource) * TimeScale;
        if (_time >= 0)
            UpdateEmission(elapsed);
        var attractor = Object.GetInChildren<ParticleAttractor>();
        RaiseArrivals(
            _cloud.Move(elapsed, ParticleSettings, Object, Target.AliveOrNull(), attractor)
        );
    }

    protected internal override void Draw(DrawList list)
    {
        if (ParticleSettings.IsAdditive)
            Material ??= AdditiveMaterial;
        _cloud.Draw(list, ParticleSettings, Tint, Position.Z, Object.WorldScale.X);
    }

    void StartEmission()
    {
        (_time, _particlesDue, _hasBurst, _arrivalCount) = (0, 0, false, 0);
    }

    void RaiseArrivals(int count)
    {
        var isOver = Count == 0 && (_time < 0 || (_hasBurst && ParticlesPerSecond == 0 && !Loops));
        for (var i = 1; i <= count; i++)
            Safely.Raise(ParticleArrived, new(++_arrivalCount, isOver && i == count));
    }

    void UpdateEmission(float elapsed)
    {
        _time += elapsed;
        var since = _time - Delay;
        if (since < 0)
            return;
        if (!_hasBurst)
            EmitParticles(ParticlesPerBurst);
        _hasBurst = true;
        _particlesDue += Math.Min(elapsed, since) * ParticlesPerSecond;
        EmitParticles((int)_particlesDue);
        _particlesDue -= (int)_particlesDue;
        if (since < Duration)
            return;
        (_time, _hasBurst) = (Loops ? Delay + since - Duration : -1, false);
    }

    void EmitParticles(int count)
    {
        if (IsEmissionEnabled)
            for (var i = 0; i < count; i++)
                _cloud.Add(ParticleSettings, Shape, Object, RandomStartColours);
    }
}
