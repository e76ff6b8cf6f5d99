namespace Tolva2.Engine;

/// <summary>
/// A collider that was hit by a ray, the point where the ray enters it, and that point's distance from the ray's start.
/// </summary>
public readonly record struct RayHit(Collider Collider, Vector2 Point, float Distance);

/// <summary>
/// Searches for colliders by position. Disabled ones are ignored. Movements count immediately, even before the next physics step.
/// </summary>
public static class Physics
{
    /// <summary>Cached colliders for each layer mask. An empty list is filled again by the next search.</summary>
    static readonly Dictionary<uint, List<Collider>> CollidersByLayerMask = [];

    /// <summary>Replaces the content of the list with all colliders that overlap the circle, the oldest first.</summary>
    public static void OverlapCircle(
        Vector2 centre,
        float radius,
        List<Collider> found,
        uint layerMask = ContactLayers.All
    )
    {
        found.Clear();
        foreach (var collider in GetCollidersOnLayers(layerMask))
            if (collider.IsActiveAndEnabled && collider.IsWithin(radius, centre))
                found.Add(collider);
    }

    /// <summary>
    /// Returns the oldest collider that overlaps the circle, or null. With radius 0, it must contain the point.
    /// </summary>
    public static Collider? FindFirstAt(
        Vector2 centre,
        float radius = 0,
        uint layerMask = ContactLayers.All
    )
    {
        foreach (var collider in GetCollidersOnLayers(layerMask))
            if (collider.IsActiveAndEnabled && collider.IsWithin(radius, centre))
                return collider;
        return null;
    }

    /// <summary>
    /// Replaces the content of the list with all colliders that the ray hits, the nearest first. A collider that contains the
    /// start of the ray is hit at distance 0.
    /// </summary>
    public static void Raycast(
        Vector2 from,
        Vector2 direction,
        float length,
        List<RayHit> hits,
        uint layerMask = ContactLayers.All
    )
    {
        hits.Clear();
        var ray = direction.NormalizedOrZero() * length;
        foreach (var collider in GetCollidersOnLayers(layerMask))
        {
            if (!collider.IsActiveAndEnabled)
                continue;
            var fraction = collider.GetEntryFraction(new(from, from + ray));
            if (fraction <= 1)
                hits.Add(new(collider, from + ray * fraction, length * fraction));
        }
        hits.Sort(
            static (a, b) =>
                a.Distance == b.Distance
                    ? a.Collider.CreationOrder - b.Collider.CreationOrder
                    : a.Distance.CompareTo(b.Distance)
        );
    }

    /// <summary>Clears the cached lists. Called when a collider is added or removed, or an object changes its layer.</summary>
    internal static void ClearCachedColliders()
    {
        foreach (var colliders in CollidersByLayerMask.Values)
            colliders.Clear();
    }

    static List<Collider> GetCollidersOnLayers(uint layerMask)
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
