namespace Tolva2.Tests.Engine;

public class ParticleTests : EngineTest
{
    readonly List<ParticleArrival> _arrivals = [];

    static ParticleSettings MakeCoinSettings(RandomRange lifetime) =>
        new(Picture.GetOrMake("Coin of a test", 10, 10, _ => { }))
        {
            LifetimeSeconds = lifetime,
            Speed = 3,
        };

    [Fact]
    public void Each_particle_of_a_burst_reaches_its_target_even_if_the_target_moves()
    {
        var purse = new SceneObject { LocalPosition = new(5, 5, 0) };
        var emitter = AddEmitter(burstCount: 12, purse);
        RunFrames(30);
        Assert.Empty(_arrivals);
        purse.LocalPosition = new(-5, 5, 0);
        RunFrames(40);

        Assert.Equal(Enumerable.Range(1, 12), _arrivals.Select(arrival => arrival.Number));
        Assert.Equal([1], _arrivals.Where(arrival => arrival.IsFirst).Select(a => a.Number));
        Assert.Equal([12], _arrivals.Where(arrival => arrival.IsLast).Select(a => a.Number));
        Assert.False(emitter.IsPlaying);
    }

    [Fact]
    public void Particles_are_reported_as_arrived_at_their_target_if_their_emitter_is_deactivated()
    {
        var emitter = AddEmitter(burstCount: 3, new());
        RunFrames();
        emitter.Object.IsActive = false;

        Assert.Equal(3, _arrivals.Count);
        Assert.True(_arrivals[^1].IsLast);
    }

    [Theory]
    [InlineData(0, 0.5f, 30)] // one second at 60 particles per second, after the delay
    [InlineData(10, 0, 70)]
    public void A_particle_emitter_emits_its_burst_and_stream_after_the_delay_until_it_is_stopped(
        int burstCount,
        float delay,
        int expectedCount
    )
    {
        var emitter = new SceneObject().Add(
            new ParticleEmitter
            {
                ParticleSettings = MakeCoinSettings(lifetime: 9),
                ParticlesPerBurst = burstCount,
                ParticlesPerSecond = 60,
                Delay = delay,
                Duration = 5,
            }
        );
        RunFrames(60);

        Assert.InRange(emitter.Count, expectedCount - 1, expectedCount + 1);
        emitter.Stop();
        RunFrames(60);
        Assert.InRange(emitter.Count, expectedCount - 1, expectedCount + 1);
    }

    [Fact]
    public void Particles_spread_over_a_surface_are_pulled_into_an_attractor_and_disappear_there()
    {
        var surface = new Mesh();
        surface.Set([new(0, 0, 0), new(0, 4, 0), new(4, 4, 0), new(4, 0, 0)], [0, 1, 2, 0, 2, 3]);
        var place = new SceneObject { LocalPosition = new(10, 0, 0) };
        var emitter = new SceneObject().Add(
            new ParticleEmitter
            {
                ParticleSettings = MakeCoinSettings(lifetime: 9) with { Speed = 0 },
                ParticlesPerBurst = 200,
                Shape = EmissionShape.Surface(surface, meshObject: place),
            }
        );
        var pull = new SceneObject("Pull", emitter.Object) { LocalPosition = new(12, 2, 0) }.Add(
            new ParticleAttractor()
        );
        RunFrames();
        var spread = emitter.Bounds;
        pull.Acceleration = 30;
        RunFrames(120);

        Assert.InRange(spread.Min.X, 9, 10.5f);
        Assert.InRange(spread.Max.Y, 3.5f, 5);
        Assert.Equal(0, emitter.Count);
    }

    [Fact]
    public void A_particle_effect_that_starts_again_allocates_no_memory()
    {
        var emitter = AddEmitter(burstCount: 5, target: null);
        RestartEffect();
        // The first effect that ends makes room for the arrays of all later ones.
        RestartEffect();

        var before = GC.GetAllocatedBytesForCurrentThread();
        RestartEffect();
        Assert.Equal((0, 5), (GC.GetAllocatedBytesForCurrentThread() - before, emitter.Count));

        void RestartEffect()
        {
            emitter.Object.IsActive = false;
            emitter.Object.IsActive = true;
            RunFrames();
        }
    }

    ParticleEmitter AddEmitter(int burstCount, SceneObject? target)
    {
        var emitter = new SceneObject().Add(
            new ParticleEmitter
            {
                ParticleSettings = MakeCoinSettings((0.6f, 1)),
                ParticlesPerBurst = burstCount,
                Target = target,
            }
        );
        emitter.ParticleArrived += _arrivals.Add;
        return emitter;
    }
}
