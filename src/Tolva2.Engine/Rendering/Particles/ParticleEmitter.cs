namespace Tolva2.Engine;

/// <summary>One particle that has reached its target.</summary>
/// <param name="Number">Counted from 1 since the effect began.</param>
/// <param name="IsLast">Nothing is in the air any more, and nothing will follow.</param>
public readonly record struct Arrival(int Number, bool IsLast)
{
    public bool IsFirst => Number == 1;
}

/// <summary>
/// Sends out particles: a burst, a steady stream, or both. They move and arrive whether or not anybody sees them. Below an
/// element of the interface they fly over the canvas.
/// </summary>
public sealed class ParticleEmitter : Visual
{
    static readonly Material Glowing = new() { IsGlowing = true };

    ParticleCloud _cloud = new();
    float _time = -1;
    float _owed;
    bool _hasBurst;
    int _arrived;

    public required ParticleLook Look { get; set; }

    /// <summary>Particles at once, at the beginning of each round.</summary>
    public int Burst { get; set; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>Length of a round.</summary>
    public float Duration { get; set; } = 1;

    public float Delay { get; set; }

    public bool Loops { get; set; }

    /// <summary>While it is off nothing new is sent out; what flies goes on.</summary>
    public bool Emits { get; set; } = true;

    public bool PlaysWhenEnabled { get; set; } = true;

    /// <summary>How fast time passes for this effect.</summary>
    public float Haste { get; set; } = 1;

    /// <summary>Each particle draws its own colour between the ends.</summary>
    public Gradient? StartColours { get; set; }

    public EmissionShape Shape { get; set; } = EmissionShape.Point;

    /// <summary>
    /// Where each particle arrives at the end of its life, wherever that has moved. Those in the air when the emitter is switched
    /// off arrive at once, so that nobody waits for them in vain.
    /// </summary>
    public SceneObject? Target { get; set; }

    public Pace Pace { get; set; }

    /// <summary>A particle reached its target or the attractor.</summary>
    public event Action<Arrival>? Arrived;

    /// <summary>Particles that are in the air.</summary>
    public int Count => _cloud.Count;

    /// <summary>Whether something is still to come or in the air.</summary>
    public bool IsPlaying => _time >= 0 || Count > 0;

    public override Bounds Bounds => _cloud.Bounds;

    /// <summary>Begins from the start, and with it the emitters below this object.</summary>
    public void Play()
    {
        foreach (var emitter in Object.GetAll<ParticleEmitter>())
            emitter.Begin();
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
            Begin();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        var inTheAir = Count;
        _time = -1;
        Clear();
        if (Target is not null && !IsDestroyed)
            Report(inTheAir);
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying)
            return;
        var elapsed = Clock.DeltaOf(Pace) * Haste;
        if (_time >= 0)
            Emit(elapsed);
        var attractor = Object.GetBelow<Attractor>();
        Report(_cloud.Move(elapsed, Look, Object, Target.OrNull(), attractor));
    }

    protected internal override void Draw(DrawList list)
    {
        if (Look.IsGlowing)
            Material ??= Glowing;
        _cloud.Draw(list, Look, Tint, Position.Z, Object.WorldScale.X);
    }

    void Begin()
    {
        (_time, _owed, _hasBurst, _arrived) = (0, 0, false, 0);
    }

    void Report(int arrived)
    {
        var isOver = Count == 0 && (_time < 0 || (_hasBurst && Rate == 0 && !Loops));
        for (var i = 1; i <= arrived; i++)
            Safely.Raise(Arrived, new(++_arrived, isOver && i == arrived));
    }

    void Emit(float elapsed)
    {
        _time += elapsed;
        var since = _time - Delay;
        if (since < 0)
            return;
        if (!_hasBurst)
            Send(Burst);
        _hasBurst = true;
        _owed += Math.Min(elapsed, since) * Rate;
        Send((int)_owed);
        _owed -= (int)_owed;
        if (since < Duration)
            return;
        (_time, _hasBurst) = (Loops ? Delay + since - Duration : -1, false);
    }

    void Send(int count)
    {
        if (Emits)
            for (var i = 0; i < count; i++)
                _cloud.Add(Look, Shape, Object, StartColours);
    }
}
