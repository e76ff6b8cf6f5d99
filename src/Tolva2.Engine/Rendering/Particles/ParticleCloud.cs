using System.Buffers;

namespace Tolva2.Engine;

/// <summary>The particles of one <see cref="ParticleEmitter"/>. Moves and draws them.</summary>
sealed class ParticleCloud
{
    struct Particle
    {
        public Vector2 Position;
        public Vector2 Speed;
        public float Age;
        public float Lifetime;
        public float Size;
        public float Angle;
        public float Spin;
        public Colour Colour;
    }

    /// <summary>Fraction of its lifetime after which a particle starts to fly towards the emitter's target.</summary>
    const float HomingStartFraction = 0.3f;

    const int InitialCapacity = 32;

    static DrawVertex[] _vertices = new DrawVertex[256];
    static int[] _indices = [];

    Particle[] _particles = [];

    public int Count { get; private set; }

    public Bounds Bounds { get; private set; } = Bounds.Empty;

    /// <summary>Removes all particles, and frees their array: it may be large, and pooled emitters live long.</summary>
    public void Clear()
    {
        ReturnArray(_particles);
        _particles = [];
        Count = 0;
        Bounds = Bounds.Empty;
    }

    public void Add(
        ParticleSettings settings,
        EmissionShape shape,
        SceneObject emitter,
        Gradient? startColours
    )
    {
        if (Count == _particles.Length)
            Grow();
        var dice = Dice.Effects;
        var (place, way) = shape.PickPositionAndDirection(emitter, dice);
        _particles[Count++] = new()
        {
            Position = place,
            Speed = way * settings.Speed.Pick(dice) * emitter.WorldScale.X,
            Lifetime = Math.Max(0.01f, settings.LifetimeSeconds.Pick(dice)),
            Size = settings.Size.Pick(dice),
            Angle = settings.StartAngleDegrees.Pick(dice),
            Spin = settings.SpinDegreesPerSecond.Pick(dice),
            Colour = startColours?.Evaluate(dice.Next()) ?? Colour.White,
        };
    }

    /// <summary>Moves all particles and removes old ones. Returns how many reached the target or the attractor.</summary>
    public int Move(
        float elapsed,
        ParticleSettings settings,
        SceneObject emitter,
        SceneObject? target,
        ParticleAttractor? attractor
    )
    {
        var (kept, arrived) = (0, 0);
        var scale = emitter.WorldScale.X;
        var gravity = settings.Gravity * scale;
        var slowness = MathF.Pow(1 - Math.Clamp(settings.Drag, 0, 0.999f), elapsed);
        Bounds = Bounds.Empty;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += elapsed;
            particle.Speed = (particle.Speed + gravity * elapsed) * slowness;
            var isCaught =
                attractor is not null && PullAndCheckArrival(ref particle, attractor, elapsed);
            particle.Position += particle.Speed * elapsed;
            particle.Angle += particle.Spin * elapsed;
            if (target is not null)
                MoveTowardsTarget(ref particle, target.Position.XY(), elapsed);
            if (isCaught || particle.Age >= particle.Lifetime)
            {
                arrived += isCaught || target is not null ? 1 : 0;
                continue;
            }
            Bounds = Bounds.With(particle.Position);
            _particles[kept++] = particle;
        }
        Count = kept;
        Bounds = Bounds.Grown(settings.Size.To * scale);
        return arrived;
    }

    public void Draw(DrawList list, ParticleSettings settings, Colour tint, float z, float scale)
    {
        if (Count == 0)
            return;
        if (_vertices.Length < Count * 4)
            _vertices = new DrawVertex[Count * 8];
        if (_indices.Length < Count * 6)
            MakeQuadIndices(Count * 2);
        var size = settings.Size.To * scale * list.CanvasUnitsPerWorldUnit;
        var region = settings.Picture?.GetRegion(size / settings.Picture.Size.X);
        var (min, max) = region is { } part ? (part.Min, part.Max) : (Vector2.Zero, Vector2.One);
        var shape = settings.Picture is { Size: var full } ? full.Y / full.X : 1;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            var age = particle.Age / particle.Lifetime;
            var half = particle.Size * scale * settings.SizeOverLife.Evaluate(age) / 2;
            var colour = particle.Colour * settings.ColourOverLife.Evaluate(age) * tint;
            var right = Maths.Direction(particle.Angle) * half;
            var up = new Vector2(-right.Y, right.X) * shape;
            var (rgba, at) = (colour.ToRgba(), particle.Position);
            var corners = _vertices.AsSpan(i * 4, 4);
            corners[0] = new((at - right + up).WithZ(z), min, rgba);
            corners[1] = new((at + right + up).WithZ(z), new(max.X, min.Y), rgba);
            corners[2] = new((at + right - up).WithZ(z), max, rgba);
            corners[3] = new((at - right - up).WithZ(z), new(min.X, max.Y), rgba);
        }
        list.Add(
            region?.Texture,
            null,
            _vertices.AsSpan(0, Count * 4),
            _indices.AsSpan(0, Count * 6)
        );
    }

    /// <summary>Takes a larger array from the pool, because effects start and end all the time in a match.</summary>
    void Grow()
    {
        var larger = ArrayPool<Particle>.Shared.Rent(Math.Max(InitialCapacity, Count * 2));
        _particles.AsSpan(0, Count).CopyTo(larger);
        ReturnArray(_particles);
        _particles = larger;
    }

    static void ReturnArray(Particle[] particles)
    {
        if (particles.Length > 0)
            ArrayPool<Particle>.Shared.Return(particles);
    }

    static bool PullAndCheckArrival(
        ref Particle particle,
        ParticleAttractor attractor,
        float elapsed
    )
    {
        var way = attractor.Position.XY() - particle.Position;
        particle.Speed += way.NormalizedOrZero() * attractor.Acceleration * elapsed;
        return attractor.Acceleration > 0
            && way.Length() < attractor.Radius + particle.Speed.Length() * elapsed;
    }

    /// <summary>Moves a particle towards the target, so that it arrives exactly at the end of its lifetime.</summary>
    static void MoveTowardsTarget(ref Particle particle, Vector2 target, float elapsed)
    {
        var before = GetRemainingDistanceFraction(particle.Age - elapsed, particle.Lifetime);
        var taken =
            before <= 0
                ? 1
                : 1 - GetRemainingDistanceFraction(particle.Age, particle.Lifetime) / before;
        particle.Position = Vector2.Lerp(particle.Position, target, taken);

        static float GetRemainingDistanceFraction(float age, float lifetime)
        {
            var share = Maths.InverseLerp(HomingStartFraction, 1, age / lifetime);
            return 1 - share * share;
        }
    }

    static void MakeQuadIndices(int quadCount)
    {
        _indices = new int[quadCount * 6];
        for (var i = 0; i < _indices.Length; i++)
            _indices[i] = i / 6 * 4 + DrawList.QuadIndices[i % 6];
    }
}
