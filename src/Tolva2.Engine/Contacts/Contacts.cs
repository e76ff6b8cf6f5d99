using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What a ray met, and how far away.</summary>
public readonly record struct RayHit(Collider Collider, Vector2 Point, float Distance);

/// <summary>Questions about what is where. They see every change at once and answer in a stable order.</summary>
public static class Contacts
{
    public const uint AllLayers = uint.MaxValue;

    /// <summary>Adds every shape that touches the circle to the list.</summary>
    public static void OverlapCircle(
        Vector2 centre,
        float radius,
        List<Collider> into,
        uint layers = AllLayers
    )
    {
        var start = into.Count;
        var bounds = Bounds.Around(centre, radius);
        foreach (var collider in ContactWorld.All)
            if (
                IsAsked(collider, layers)
                && collider.Bounds.Overlaps(bounds)
                && IsWithin(collider, centre, radius)
            )
                into.Add(collider);
        into.Sort(start, into.Count - start, ByNumber);
    }

    public static Collider? FirstAt(Vector2 point, uint layers = AllLayers)
    {
        Collider? first = null;
        foreach (var collider in ContactWorld.All)
            if (
                IsAsked(collider, layers)
                && (first is null || collider.Number < first.Number)
                && collider.Contains(point)
            )
                first = collider;
        return first;
    }

    /// <summary>Adds what the ray meets to the list, the nearest first.</summary>
    public static void Ray(
        Vector2 from,
        Vector2 direction,
        float length,
        List<RayHit> into,
        uint layers = AllLayers
    )
    {
        var start = into.Count;
        var way = direction.NormalizedOrZero() * length;
        var bounds = Bounds.Empty.With(from).With(from + way);
        foreach (var collider in ContactWorld.All)
            if (
                IsAsked(collider, layers)
                && collider.Bounds.Overlaps(bounds)
                && collider.Hit(from, way) is { } share
            )
                into.Add(new(collider, from + way * share, share * length));
        into.Sort(start, into.Count - start, ByDistance);
    }

    /// <summary>The layers as the bits that the questions ask for.</summary>
    public static uint Layers(params ReadOnlySpan<int> layers)
    {
        var bits = 0u;
        foreach (var layer in layers)
            bits |= 1u << layer;
        return bits;
    }

    static readonly Comparer<Collider> ByNumber = Comparer<Collider>.Create(
        static (a, b) => a.Number - b.Number
    );

    static readonly Comparer<RayHit> ByDistance = Comparer<RayHit>.Create(
        static (a, b) =>
            a.Distance == b.Distance
                ? a.Collider.Number - b.Collider.Number
                : a.Distance.CompareTo(b.Distance)
    );

    static bool IsAsked(Collider collider, uint layers) =>
        collider.IsActiveAndEnabled && (layers >> collider.Object.Layer & 1) != 0;

    static bool IsWithin(Collider collider, Vector2 centre, float radius) =>
        Vector2.DistanceSquared(collider.ClosestPoint(centre), centre) <= radius * radius;
}
