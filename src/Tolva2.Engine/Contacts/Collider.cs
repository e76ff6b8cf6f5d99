using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// A shape in the plane of the world that follows its object. What touches what is judged after each physics step; the
/// layers of the two objects say whether a pair is judged at all.
/// </summary>
public abstract class Collider : Component
{
    int _placement = -1;

    /// <summary>Solid edges hold bodies back. All other shapes only notice each other.</summary>
    public bool IsSolid { get; set; }

    /// <summary>The body that this shape belongs to, if it moves by itself.</summary>
    public Body? Body { get; internal set; }

    public Bounds Bounds
    {
        get
        {
            Follow();
            return CurrentBounds;
        }
    }

    /// <summary>Where it stands in every order that must repeat.</summary>
    internal int Number { get; private set; }

    private protected Bounds CurrentBounds { get; set; } = Bounds.Empty;

    public abstract bool Contains(Vector2 point);

    /// <summary>The nearest place of the shape; the point itself where it lies inside.</summary>
    public abstract Vector2 ClosestPoint(Vector2 to);

    public bool Touches(Collider other)
    {
        Follow();
        other.Follow();
        return CurrentBounds.Overlaps(other.CurrentBounds) && Shapes.Touch(this, other);
    }

    internal abstract float? Hit(Vector2 from, Vector2 way);

    /// <summary>Brings the shape to where its object is now.</summary>
    internal void Follow()
    {
        if (_placement == Object.PlacementVersion)
            return;
        // Reading the matrix first settles the placement that the version stands for.
        ref readonly var toWorld = ref Object.ToWorldMatrix;
        _placement = Object.PlacementVersion;
        Place(toWorld);
    }

    private protected abstract void Place(in Matrix4x4 toWorld);

    /// <summary>Says that the shape itself changed.</summary>
    private protected void Reshape() => _placement = -1;

    private protected float WorldRadius(float radius) => radius * MathF.Abs(Object.WorldScale.X);

    protected override void OnCreated() => Number = ContactWorld.NextNumber();

    protected override void OnEnabled() => ContactWorld.Add(this);
}

/// <summary>A disc.</summary>
public sealed class CircleCollider : Collider
{
    public float Radius
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    } = 0.5f;

    public Vector2 Offset
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    }

    internal Vector2 Centre { get; private set; }

    internal float CurrentRadius { get; private set; }

    public override bool Contains(Vector2 point)
    {
        Follow();
        return Vector2.DistanceSquared(point, Centre) <= CurrentRadius * CurrentRadius;
    }

    public override Vector2 ClosestPoint(Vector2 to)
    {
        Follow();
        return Centre.MoveTowards(to, CurrentRadius);
    }

    internal override float? Hit(Vector2 from, Vector2 way)
    {
        Follow();
        var (a, b) = (way.LengthSquared(), Vector2.Dot(from - Centre, way));
        var c = Vector2.DistanceSquared(from, Centre) - CurrentRadius * CurrentRadius;
        var root = b * b - a * c;
        if (c <= 0)
            return 0;
        if (root < 0 || a == 0)
            return null;
        var share = (-b - MathF.Sqrt(root)) / a;
        return share is >= 0 and <= 1 ? share : null;
    }

    private protected override void Place(in Matrix4x4 toWorld)
    {
        Centre = Vector2.Transform(Offset, toWorld);
        CurrentRadius = WorldRadius(Radius);
        CurrentBounds = Bounds.Around(Centre, CurrentRadius);
    }
}
