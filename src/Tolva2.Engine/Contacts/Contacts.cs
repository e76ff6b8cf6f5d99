using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What a ray met, and how far away.</summary>
public readonly record struct RayHit(Collider Collider, Vector2 Point, float Distance);

/// <summary>
/// Questions about what is where. They see every change at once and leave out what is switched off; the elder collider
/// comes first.
/// </summary>
public static class Contacts
{
    /// <summary>Fills the list with every collider that reaches into the circle.</summary>
    public static void OverlapCircle(
        Vector2 centre,
        float radius,
        List<Collider> found,
        uint layers = ContactLayers.All
    )
    {
        found.Clear();
        foreach (var collider in ContactStep.Colliders)
            if (IsAsked(collider, layers) && collider.IsWithin(radius, centre))
                found.Add(collider);
    }

    /// <summary>The first collider that reaches into the circle; without a radius, the one that holds the point.</summary>
    public static Collider? FirstAt(
        Vector2 centre,
        float radius = 0,
        uint layers = ContactLayers.All
    )
    {
        foreach (var collider in ContactStep.Colliders)
            if (IsAsked(collider, layers) && collider.IsWithin(radius, centre))
                return collider;
        return null;
    }

    /// <summary>Fills the list with what the ray meets, the nearest first. What holds its start is met at once.</summary>
    public static void Ray(
        Vector2 from,
        Vector2 direction,
        float length,
        List<RayHit> hits,
        uint layers = ContactLayers.All
    )
    {
        hits.Clear();
        var way = direction.NormalizedOrZero() * length;
        foreach (var collider in ContactStep.Colliders)
        {
            if (!IsAsked(collider, layers))
                continue;
            var share = collider.Crossing(new(from, from + way));
            if (share <= 1)
                hits.Add(new(collider, from + way * share, length * share));
        }
        hits.Sort(
            static (a, b) =>
                a.Distance == b.Distance
                    ? a.Collider.Number - b.Collider.Number
                    : a.Distance.CompareTo(b.Distance)
        );
    }

    static bool IsAsked(Collider collider, uint layers) =>
        (layers >> collider.Object.Layer & 1) != 0 && collider.IsActiveAndEnabled;
}
