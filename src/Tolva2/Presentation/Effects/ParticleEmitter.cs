using System.Runtime.InteropServices;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Throws particles into the arena. They stay where they flew when their emitter moves on, and die out when it stops.
/// </summary>
public sealed class ParticleEmitter : Visual
{
    /// <summary>A particle pops up in this share of its life.</summary>
    const float PopShare = 0.15f;

    /// <summary>From this share of its life on it shrinks.</summary>
    const float ShrinkShare = 0.55f;

    readonly List<Particle> _particles = [];
    readonly List<Quad> _quads = [];
    float _due;
    Bounds _bounds = Bounds.Empty;

    public required ParticleLook Look { get; init; }

    /// <summary>Whether new ones come at the rate of the look.</summary>
    public bool Emits { get; set; }

    public float SimulationSpeed { get; set; } = 1;

    /// <summary>Draws all particles near, the more the larger the pull.</summary>
    public SceneObject? Attractor { get; set; }

    public float Pull { get; set; }

    public bool IsPlaying => Emits || _particles.Count > 0;

    /// <summary>How long it takes until the last particle of a burst is gone.</summary>
    public float Duration => Look.Life.To;

    public override Bounds Bounds => _bounds;

    public void Play()
    {
        Emits = Look.Rate > 0;
        Surround(Look.Radius, Look.Burst);
    }

    /// <summary>Spreads so many particles in a circle around its place.</summary>
    public void Surround(float radius, int count)
    {
        for (var i = 0; i < count; i++)
            Add(Place + Dice.Effects.InCircle() * Scaled(radius), delay: 0);
    }

    public void Clear() => _particles.Clear();

    /// <summary>Spreads so many particles evenly over a surface.</summary>
    public void Cover(
        ReadOnlySpan<Vector2> points,
        ReadOnlySpan<int> triangles,
        int count,
        float delay = 0
    )
    {
        var whole = 0f;
        for (var i = 0; i < triangles.Length; i += 3)
            whole += AreaOf(points, triangles.Slice(i, 3));
        var due = 0f;
        for (var i = 0; i < triangles.Length && whole > 0; i += 3)
        {
            var corners = triangles.Slice(i, 3);
            for (due += AreaOf(points, corners) / whole * count; due >= 1; due--)
                Add(PlaceIn(points, corners), delay);
        }
    }

    protected override void OnUpdate()
    {
        var time = Clock.Delta * SimulationSpeed;
        if (Emits)
            for (_due += Look.Rate * time; _due >= 1; _due--)
                Surround(Look.Radius, 1);
        Move(time);
    }

    protected override void OnDisabled()
    {
        Clear();
        base.OnDisabled();
    }

    protected override void Draw(DrawList list)
    {
        _quads.Clear();
        var region = Look.Sprite().Region();
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(_particles))
        {
            if (particle.Age < 0)
                continue;
            var (size, alpha) = SizeAndAlpha(particle);
            var area = new Area(-size / 2, -size / 2, size, size);
            var quad = new Quad(region, area, particle.Colour.WithAlpha(alpha * Tint.A));
            quad.UpperLeft = particle.Place + quad.UpperLeft.Turned(particle.Angle);
            quad.UpperRight = particle.Place + quad.UpperRight.Turned(particle.Angle);
            quad.LowerRight = particle.Place + quad.LowerRight.Turned(particle.Angle);
            quad.LowerLeft = particle.Place + quad.LowerLeft.Turned(particle.Angle);
            _quads.Add(quad);
        }
        list.Add(CollectionsMarshal.AsSpan(_quads), Matrix3x2.Identity, Colour.White);
    }

    Vector2 Place => Position.XY();

    float Scaled(float length) => length * Object.WorldScale.X;

    void Add(Vector2 place, float delay)
    {
        var outwards = (place - Place).NormalizedOrZero();
        var way =
            outwards == Vector2.Zero || Dice.Effects.Chance(0.3f)
                ? Maths.Direction(Dice.Effects.Next() * 360)
                : outwards;
        _particles.Add(
            new()
            {
                Place = place,
                Velocity = way * Scaled(Look.Speed.Draw()),
                Age = -delay,
                Life = Look.Life.Draw(),
                Size = Scaled(Look.Size.Draw()),
                Angle = Look.Turns ? Dice.Effects.Next() * 360 : 0,
                Spin = Look.Turns ? Dice.Effects.Between(-300, 300) : 0,
                Colour = (Look.Colour ?? Tint).Lighter(Look.Lightness.Draw()),
            }
        );
    }

    void Move(float time)
    {
        _bounds = Bounds.Empty;
        var kept = 0;
        var particles = CollectionsMarshal.AsSpan(_particles);
        var kept01 = MathF.Exp(-Look.Drag * time);
        foreach (ref var particle in particles)
        {
            particle.Age += time;
            if (particle.Age >= particle.Life)
                continue;
            if (particle.Age >= 0)
            {
                particle.Velocity = particle.Velocity * kept01 + PullOn(particle.Place) * time;
                particle.Velocity.Y -= Look.Weight * time;
                particle.Place += particle.Velocity * time;
                particle.Angle += particle.Spin * time;
            }
            _bounds = _bounds.With(particle.Place);
            particles[kept++] = particle;
        }
        CollectionsMarshal.SetCount(_particles, kept);
        _bounds = _bounds.Grown(Scaled(Look.Size.To));
    }

    Vector2 PullOn(Vector2 place) =>
        Pull > 0 && Attractor.IsAlive() ? (Attractor.Position.XY() - place) * Pull : Vector2.Zero;

    (float Size, float Alpha) SizeAndAlpha(in Particle particle)
    {
        var share = particle.Age / particle.Life;
        if (Look.IsRing)
            return (particle.Size * (1 - (1 - share) * (1 - share)), 1 - share);
        var size = Math.Min(1, share / PopShare) * Math.Min(1, (1 - share) / (1 - ShrinkShare));
        return (particle.Size * size, 1);
    }

    static Vector2 PlaceIn(ReadOnlySpan<Vector2> points, ReadOnlySpan<int> corners)
    {
        var (along, up) = (Dice.Effects.Next(), Dice.Effects.Next());
        if (along + up > 1)
            (along, up) = (1 - along, 1 - up);
        var origin = points[corners[0]];
        return origin + (points[corners[1]] - origin) * along + (points[corners[2]] - origin) * up;
    }

    static float AreaOf(ReadOnlySpan<Vector2> points, ReadOnlySpan<int> corners) =>
        MathF.Abs(
            Maths.Cross(
                points[corners[1]] - points[corners[0]],
                points[corners[2]] - points[corners[0]]
            )
        ) / 2;

    struct Particle
    {
        public Vector2 Place,
            Velocity;
        public float Age,
            Life,
            Size,
            Angle,
            Spin;
        public Colour Colour;
    }
}
