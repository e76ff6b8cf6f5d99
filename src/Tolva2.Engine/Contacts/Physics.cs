using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What a ray met, and how far away.</summary>
public readonly record struct RayHit(Collider Collider, Vector2 Point, float Distance);

/// <summary>
/// Questions about what is where. They see every change at once and leave out what is switched off; the elder collider
/// comes first.
/// </summary>
public static class Physics
{
    /// <summary>What lies on the layers for which somebody has asked. An empty list is filled at the next question.</summary>
    static readonly Dictionary<uint, List<Collider>> CollidersByLayerMask = [];

    /// <summary>Fills the list with every collider that reaches into the circle.</summary>
    public static void OverlapCircle(
        Vector2 centre,
        float radius,
        List<Collider> found,
        uint layerMask = ContactLayers.All
    )
    {
        found.Clear();
        foreach (var collider in On(layerMask))
            if (collider.IsActiveAndEnabled && collider.IsWithin(radius, centre))
                found.Add(collider);
    }

    /// <summary>The first collider that reaches into the circle; without a radius, the one that holds the point.</summary>
    public static Collider? FindFirstAt(
        Vector2 centre,
        float radius = 0,
        uint layerMask = ContactLayers.All
    )
    {
        foreach (var collider in On(layerMask))
            if (collider.IsActiveAndEnabled && collider.IsWithin(radius, centre))
                return collider;
        return null;
    }

    /// <summary>Fills the list with what the ray meets, the nearest first. What holds its start is met at once.</summary>
    public static void Raycast(
        Vector2 from,
        Vector2 direction,
        float length,
        List<RayHit> hits,
        uint layerMask = ContactLayers.All
    )
    {
        hits.Clear();
        var way = direction.NormalizedOrZero() * length;
        foreach (var collider in On(layerMask))
        {
            if (!collider.IsActiveAndEnabled)
                continue;
            var share = collider.GetEntryFraction(new(from, from + way));
            if (share <= 1)
                hits.Add(new(collider, from + way * share, length * share));
        }
        hits.Sort(
            static (a, b) =>
                a.Distance == b.Distance
                    ? a.Collider.CreationOrder - b.Collider.CreationOrder
                    : a.Distance.CompareTo(b.Distance)
        );
    }

    /// <summary>A collider came or went, or an object is on another layer.</summary>
    internal static void Forget()
    {
        foreach (var colliders in CollidersByLayerMask.Values)
            colliders.Clear();
    }

    static List<Collider> On(uint layerMask)
    {
        if (layerMask == ContactLayers.All)
            return PhysicsWorld.Colliders;
        if (!CollidersByLayerMask.TryGetValue(layerMask, out var colliders))
            CollidersByLayerMask[layerMask] = colliders = [];
        if (colliders.Count > 0)
            return colliders;
        foreach (var collider in PhysicsWorld.Colliders)
            if ((layerMask >> collider.Object.Layer & 1) != 0)
                colliders.Add(collider);
        return colliders;
    }
}
