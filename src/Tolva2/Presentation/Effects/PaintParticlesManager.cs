using Tolva2.Boot;
using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Keeps emitters of paint ready.</summary>
public sealed class PaintParticlesPool : ComponentPool<ParticleEmitter>
{
    protected override bool IsEnabled =>
        FeatureManager.Configuration.GameplayVfx.Config.IsPaintParticlesEnabled;
}

/// <summary>Lets paint jump up from land that its character wins, and flow to the character.</summary>
public sealed class PaintParticlesManager : Component
{
    const int PumpTowerParticlesCount = 50;
    const float ZoneParticlesCountRatio = 0.6f;
    const float SmallestSurface = 0.1f;
    const float Pull = 30;
    const float PullAfter = 0.4f;
    const float PullSeconds = 0.5f;

    readonly CachedService<PaintParticlesPool> _pool = new();
    readonly List<ParticleEmitter> _playing = [];

    public required Player Player { get; init; }

    static bool IsOn => FeatureManager.Configuration.GameplayVfx.Config.IsPaintParticlesEnabled;

    public static int GetZoneParticlesCount(int vertices) =>
        (int)MathF.Ceiling(vertices * ZoneParticlesCountRatio);

    public void PlayZoneParticles(Vector2[] points, int[] triangles, float delay = 0)
    {
        var isTiny = Bounds.Of(points).Size.LengthSquared() < SmallestSurface;
        if (!IsOn || triangles.Length == 0 || isTiny || Take() is not { } emitter)
            return;
        emitter.Cover(points, triangles, GetZoneParticlesCount(points.Length), delay);
        Attract(emitter, delay);
    }

    public void PlayPumpTowerParticles(float colorPumpRadius)
    {
        if (!IsOn || Take() is not { } emitter)
            return;
        emitter.Surround(colorPumpRadius, PumpTowerParticlesCount);
        Attract(emitter, delay: 0);
    }

    protected override void OnUpdate()
    {
        for (var i = _playing.Count - 1; i >= 0; i--)
            if (!_playing[i].IsPlaying)
                GiveBack(i);
    }

    protected override void OnDestroyed()
    {
        for (var i = _playing.Count - 1; i >= 0; i--)
            GiveBack(i);
    }

    ParticleEmitter? Take()
    {
        if (_pool.Get().Get() is not { } emitter)
            return null;
        emitter.Position = Position;
        emitter.Tint = Player.SkinModel?.ZoneColor ?? Colour.White;
        _playing.Add(emitter);
        return emitter;
    }

    /// <summary>The paint jumps freely at first, and is drawn to the character then.</summary>
    void Attract(ParticleEmitter emitter, float delay)
    {
        emitter.Attractor = Object;
        emitter.Pull = 0;
        Tweens
            .Number(0, Pull, PullSeconds, pull => emitter.Pull = pull)
            .Delay(delay + PullAfter)
            .WithTarget(emitter);
    }

    void GiveBack(int index)
    {
        var emitter = _playing[index];
        _playing.RemoveAt(index);
        Tweens.Kill(emitter);
        emitter.Attractor = null;
        if (_pool.TryGet() is { } pool && emitter.IsAlive())
            pool.Return(emitter);
    }
}
