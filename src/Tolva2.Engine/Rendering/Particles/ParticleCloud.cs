using System.Numerics;

namespace Tolva2.Engine;

/// <summary>The particles of one emitter in a plain array: where they are, how they move, what they look like.</summary>
sealed class ParticleCloud
{
    struct Particle
    {
        public Vector2 Place;
        public Vector2 Speed;
        public float Age;
        public float Life;
        public float Size;
        public float Angle;
        public float Spin;
        public Colour Colour;
    }

    /// <summary>The share of its life after which a particle turns towards its target.</summary>
    const float TurnsHome = 0.3f;

    const int FirstRoom = 32;

    static FlatVertex[] _corners = new FlatVertex[256];
    static int[] _indices = [];

    Particle[] _particles = [];

    public int Count { get; private set; }

    public Bounds Bounds { get; private set; } = Bounds.Empty;

    /// <summary>Gives back the room too: an emitter that waits in a pool once had its largest burst.</summary>
    public void Clear() => (_particles, Count, Bounds) = ([], 0, Bounds.Empty);

    public void Add(
        ParticleLook look,
        EmissionShape shape,
        SceneObject emitter,
        Gradient? startColours
    )
    {
        if (Count == _particles.Length)
            Array.Resize(ref _particles, Math.Max(FirstRoom, Count * 2));
        var dice = Dice.Effects;
        var (place, way) = shape.Pick(emitter, dice);
        _particles[Count++] = new()
        {
            Place = place,
            Speed = way * look.Speed.Pick(dice) * emitter.WorldScale.X,
            Life = Math.Max(0.01f, look.Life.Pick(dice)),
            Size = look.Size.Pick(dice),
            Angle = look.Angle.Pick(dice),
            Spin = look.Spin.Pick(dice),
            Colour = startColours?.Evaluate(dice.Next()) ?? Colour.White,
        };
    }

    /// <summary>Moves all, takes away the old, and answers how many of these have arrived somewhere.</summary>
    public int Move(
        float elapsed,
        ParticleLook look,
        SceneObject emitter,
        SceneObject? target,
        Attractor? attractor
    )
    {
        var (kept, arrived) = (0, 0);
        var scale = emitter.WorldScale.X;
        var gravity = look.Gravity * scale;
        var slowness = MathF.Pow(1 - Math.Clamp(look.Drag, 0, 0.999f), elapsed);
        Bounds = Bounds.Empty;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += elapsed;
            particle.Speed = (particle.Speed + gravity * elapsed) * slowness;
            var isCaught = attractor is not null && IsCaught(ref particle, attractor, elapsed);
            particle.Place += particle.Speed * elapsed;
            particle.Angle += particle.Spin * elapsed;
            if (target is not null)
                GoHome(ref particle, target.Position.XY(), elapsed);
            if (isCaught || particle.Age >= particle.Life)
            {
                arrived += isCaught || target is not null ? 1 : 0;
                continue;
            }
            Bounds = Bounds.With(particle.Place);
            _particles[kept++] = particle;
        }
        Count = kept;
        Bounds = Bounds.Grown(look.Size.To * scale);
        return arrived;
    }

    public void Draw(DrawList list, ParticleLook look, Colour tint, float z, float scale)
    {
        if (Count == 0)
            return;
        if (_corners.Length < Count * 4)
            _corners = new FlatVertex[Count * 8];
        if (_indices.Length < Count * 6)
            MakeIndices(Count * 2);
        var size = look.Size.To * scale * list.CanvasUnitsPerWorldUnit;
        var region = look.Picture.Region(size / look.Picture.Size.X);
        var shape = look.Picture.Size.Y / look.Picture.Size.X;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            var age = particle.Age / particle.Life;
            var half = particle.Size * scale * look.SizeOverLife.Evaluate(age) / 2;
            var colour = particle.Colour * look.ColourOverLife.Evaluate(age) * tint;
            var right = Maths.Direction(particle.Angle) * half;
            var up = new Vector2(-right.Y, right.X) * shape;
            var (rgba, at) = (colour.ToRgba(), particle.Place);
            var corners = _corners.AsSpan(i * 4, 4);
            corners[0] = new((at - right + up).WithZ(z), region.Min, rgba);
            corners[1] = new((at + right + up).WithZ(z), new(region.Max.X, region.Min.Y), rgba);
            corners[2] = new((at + right - up).WithZ(z), region.Max, rgba);
            corners[3] = new((at - right - up).WithZ(z), new(region.Min.X, region.Max.Y), rgba);
        }
        list.Add(region.Page, null, _corners.AsSpan(0, Count * 4), _indices.AsSpan(0, Count * 6));
    }

    static bool IsCaught(ref Particle particle, Attractor attractor, float elapsed)
    {
        var way = attractor.Position.XY() - particle.Place;
        particle.Speed += way.NormalizedOrZero() * attractor.Gravity * elapsed;
        return attractor.Gravity > 0
            && way.Length() < attractor.Radius + particle.Speed.Length() * elapsed;
    }

    /// <summary>Takes away a growing part of the distance, all of it at the end of the particle's life.</summary>
    static void GoHome(ref Particle particle, Vector2 target, float elapsed)
    {
        var before = LeftToGo(particle.Age - elapsed, particle.Life);
        var taken = before <= 0 ? 1 : 1 - LeftToGo(particle.Age, particle.Life) / before;
        particle.Place = Vector2.Lerp(particle.Place, target, taken);

        static float LeftToGo(float age, float life)
        {
            var share = Maths.InverseLerp(TurnsHome, 1, age / life);
            return 1 - share * share;
        }
    }

    static void MakeIndices(int count)
    {
        _indices = new int[count * 6];
        for (var i = 0; i < _indices.Length; i++)
            _indices[i] = i / 6 * 4 + DrawList.TwoTriangles[i % 6];
    }
}
