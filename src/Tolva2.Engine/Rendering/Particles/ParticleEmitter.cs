namespace Tolva2.Engine;

/// <summary>Tells that a particle has reached its target.</summary>
/// <param name="Number">How many particles have arrived since the effect started, including this one.</param>
/// <param name="IsLast">Whether no more particles are in the air, and none will be emitted.</param>
public readonly record struct ParticleArrival(int Number, bool IsLast)
{
    public bool IsFirst => Number == 1;
}

/// <summary>
/// Emits particles: a burst, a steady stream, or both. They move and arrive even off-screen. If the emitter is below an element
/// of the interface, they fly over the canvas.
/// </summary>
public sealed class ParticleEmitter : Visual
{
    ParticleCloud _cloud = new();
    float _time = -1;
    float _particlesDue;
    bool _hasBurst;
    int _arrivalCount;

    public required ParticleSettings ParticleSettings { get; set; }

    /// <summary>Number of particles that are emitted at once when the effect starts, and again whenever it loops.</summary>
    public int ParticlesPerBurst { get; set; }

    public float ParticlesPerSecond { get; set; }

    /// <summary>Seconds until the emission ends or, if <see cref="Loops"/> is true, starts again.</summary>
    public float Duration { get; set; } = 1;

    public float Delay { get; set; }

    public bool Loops { get; set; }

    /// <summary>Whether new particles are emitted. If this is false, those in the air still fly on.</summary>
    public bool IsEmissionEnabled { get; set; } = true;

    public bool PlaysWhenEnabled { get; set; } = true;

    /// <summary>Speed of the whole effect. 2 is twice as fast as normal.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Each particle gets a random colour from this gradient, or white if it is null.</summary>
    public Gradient? RandomStartColours { get; set; }

    public EmissionShape Shape { get; set; } = EmissionShape.Point;

    /// <summary>
    /// Object that each particle reaches at the end of its lifetime, even if the object moves. Null if there is none. If the
    /// emitter is disabled, its particles arrive at once, so that nothing waits for them forever.
    /// </summary>
    public SceneObject? Target { get; set; }

    public TimeSource TimeSource { get; set; }

    /// <summary>Raised when a particle reaches the <see cref="Target"/> or a <see cref="ParticleAttractor"/>.</summary>
    public event Action<ParticleArrival>? ParticleArrived;

    /// <summary>Number of particles in the air.</summary>
    public int Count => _cloud.Count;

    /// <summary>Whether particles are in the air or will still be emitted.</summary>
    public bool IsPlaying => _time >= 0 || Count > 0;

    public override Bounds Bounds => _cloud.Bounds;

    /// <summary>Starts the effect from the beginning, together with all emitters below this object.</summary>
    public void Play()
    {
        foreach (var emitter in Object.GetAll<ParticleEmitter>())
            emitter.StartEmission();
    }

    /// <summary>Stops emitting, also for all emitters below this object. Particles in the air fly on.</summary>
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

    protected internal override void Draw(DrawList list) =>
        _cloud.Draw(list, ParticleSettings, Tint, Position.Z, Object.WorldScale.X);

    void StartEmission()
    {
        _time = 0;
        _particlesDue = 0;
        _hasBurst = false;
        _arrivalCount = 0;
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
