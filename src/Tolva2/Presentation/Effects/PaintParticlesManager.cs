using Tolva2.Match;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>Pool of the particle emitters that <see cref="PaintParticlesManager"/> uses.</summary>
public sealed class PaintParticlesPool : ComponentPool<ParticleEmitter>
{
    public static readonly Template Template = new(() =>
    {
        var paint = new SceneObject("Paint");
        paint.Add(MatchParticleEffects.Paint.MakeEmitter(ArenaRenderQueues.AirEffect));
        // The drops vanish before they cover the character.
        paint.Add(new ParticleAttractor { Radius = 2.2f });
        return paint;
    });

    protected override bool IsEnabled =>
        FeatureManager.Configuration.GameplayVfx.Config.IsPaintParticlesEnabled;
}

/// <summary>Makes drops of paint jump up from land that the player wins, and fly to the player's character.</summary>
public sealed class PaintParticlesManager : Component
{
    const int PumpTowerParticlesCount = 50;
    const float ZoneParticlesCountRatio = 0.6f;
    const float MinDiagonalSquared = 0.1f;
    const float Gravity = 30;

    /// <summary>Seconds until the drops begin to fly to the player's character.</summary>
    const float PullDelay = 0.4f;

    /// <summary>Replaces <see cref="PullDelay"/> for drops that appear with a delay themselves.</summary>
    const float PullDelayAfterWait = 0.3f;
    const float PullSeconds = 0.5f;

    readonly CachedService<PaintParticlesPool> _pool = new();
    readonly List<ParticleEmitter> _playing = [];

    public required PlayerBase Player { get; init; }

    static bool AreParticlesEnabled =>
        FeatureManager.Configuration.GameplayVfx.Config.IsPaintParticlesEnabled;

    public static int GetZoneParticlesCount(int vertexCount) =>
        (int)MathF.Ceiling(vertexCount * ZoneParticlesCountRatio);

    /// <summary>Shows drops of paint all over a piece of land, but none if the land is tiny. The delay is in seconds.</summary>
    public void PlayZoneParticles(TriangulatedPolygon land, float delay = 0)
    {
        var (outline, triangles) = (land.Outline, land.Triangles);
        if (triangles.Length == 0 || Bounds.Of(outline).Size.LengthSquared() < MinDiagonalSquared)
            return;
        var surface = new Mesh();
        surface.Set(Array.ConvertAll(outline, point => point.WithZ(0)), triangles);
        Play(
            EmissionShape.Surface(surface, _pool.Get().Object),
            GetZoneParticlesCount(outline.Length),
            delay
        );
    }

    public void PlayPumpTowerParticles(float colorPumpRadius) =>
        Play(EmissionShape.Circle(colorPumpRadius), PumpTowerParticlesCount, delay: 0);

    protected override void OnStart() => Player.LoopClosed += PlayWonLandParticles;

    protected override void OnUpdate()
    {
        for (var i = _playing.Count - 1; i >= 0; i--)
            if (_playing[i].IsPlaying)
                _playing[i].Position = Position;
            else
                ReturnEmitterToPool(i);
    }

    protected override void OnDestroyed()
    {
        for (var i = _playing.Count - 1; i >= 0; i--)
            ReturnEmitterToPool(i);
    }

    void PlayWonLandParticles(PlayerBase player)
    {
        if (player.OwnZone.AliveOrNull() is { } zone)
            PlayZoneParticles(zone.WonLandView.Polygon);
    }

    void Play(EmissionShape shape, int count, float delay)
    {
        if (!AreParticlesEnabled || _pool.Get().Get() is not { } emitter)
            return;
        _playing.Add(emitter);
        emitter.Position = Position;
        emitter.RandomStartColours = MatchParticleEffects.Paint.GetStartColours(Player.LandColour);
        emitter.Shape = shape;
        emitter.ParticlesPerBurst = count;
        emitter.Delay = delay;
        emitter.Play();
        // The drops first fly apart freely. Then the attractor pulls them to the character.
        var attractor = emitter.Get<ParticleAttractor>()!;
        attractor.Acceleration = 0;
        Tweens
            .FromTo(0, Gravity, PullSeconds, gravity => attractor.Acceleration = gravity)
            .Delay(delay > 0 ? delay + PullDelayAfterWait : PullDelay)
            .WithTarget(emitter);
    }

    void ReturnEmitterToPool(int index)
    {
        var emitter = _playing[index];
        _playing.RemoveAt(index);
        Tweens.Kill(emitter);
        if (_pool.TryGet() is { } pool && emitter.IsAlive())
            pool.Return(emitter);
    }
}
