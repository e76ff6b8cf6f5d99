using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// The second half of each physics step, after the <c>OnPhysicsStep</c> hooks: moves all bodies, finds the colliders that touch,
/// and calls the contact hooks.
/// </summary>
static class PhysicsWorld
{
    /// <summary>How close a collider must be to a wall to touch it, because walls stop bodies just before an overlap.</summary>
    const float WallTouchDistance = 0.01f;

    /// <summary>A collider with the data that rules out most pairs before their shapes are compared.</summary>
    readonly record struct ContactCandidate(
        Collider Collider,
        Bounds Bounds,
        uint Layer,
        uint TouchableLayers
    );

    /// <summary>All colliders in order of creation, including disabled ones.</summary>
    public static readonly List<Collider> Colliders = [];

    public static readonly List<PhysicsBody> Bodies = [];
    public static readonly List<WallCollider> BlockingWalls = [];

    static readonly List<ContactCandidate> Candidates = [];
    static readonly ContactNotifier Notifier = new();
    static int _lastCreationOrder;

    public static int AssignCreationOrder() => ++_lastCreationOrder;

    public static void Add(Collider collider)
    {
        Colliders.Add(collider);
        Physics.ClearCachedColliders();
    }

    public static void Remove(Collider collider)
    {
        Colliders.Remove(collider);
        Physics.ClearCachedColliders();
    }

    public static void RunStep()
    {
        FindBlockingWalls();
        foreach (var body in Bodies)
            if (body.IsActiveAndEnabled)
                body.Move(Clock.Step);
        // Components that were created in this step must get OnStart before any contact hook.
        Lifecycle.CallStartHooks();
        Notifier.BeginPhysicsStep();
        FindContacts();
        Notifier.NotifyListeners();
    }

    public static void Reset()
    {
        Colliders.Clear();
        Physics.ClearCachedColliders();
        Bodies.Clear();
        BlockingWalls.Clear();
        Candidates.Clear();
        Notifier.Clear();
        ContactLayers.Reset();
        _lastCreationOrder = 0;
    }

    static void FindBlockingWalls()
    {
        BlockingWalls.Clear();
        foreach (var collider in Colliders)
            if (collider is WallCollider { BlocksMovement: true, IsActiveAndEnabled: true } wall)
                BlockingWalls.Add(wall);
    }

    static void FindContacts()
    {
        Candidates.Clear();
        AddContactCandidates(hasContactListeners: true);
        var listening = Candidates.Count;
        AddContactCandidates(hasContactListeners: false);

        var all = CollectionsMarshal.AsSpan(Candidates);
        for (var i = 0; i < listening; i++)
        {
            ref readonly var one = ref all[i];
            for (var n = i + 1; n < all.Length; n++)
            {
                ref readonly var other = ref all[n];
                if (
                    (one.TouchableLayers & other.Layer) != 0
                    && one.Bounds.Overlaps(other.Bounds)
                    && AreTouching(one.Collider, other.Collider)
                )
                    Notifier.AddContact(one.Collider, other.Collider, bothListen: n < listening);
            }
        }
    }

    /// <summary>
    /// Adds the active colliders whose objects have contact listeners or, if hasContactListeners is false, all others.
    /// </summary>
    static void AddContactCandidates(bool hasContactListeners)
    {
        foreach (var collider in Colliders)
            if (
                collider.IsActiveAndEnabled
                && collider.Object.ContactListeners.Length > 0 == hasContactListeners
            )
                Candidates.Add(
                    new(
                        collider,
                        collider.Bounds.Grown(WallTouchDistance),
                        1u << collider.Object.Layer,
                        ContactLayers.GetTouchableLayers(collider.Object.Layer)
                    )
                );
    }

    static bool AreTouching(Collider one, Collider other) =>
        one.Object != other.Object
        && one.IsWithin(BlocksMovement(one) || BlocksMovement(other) ? WallTouchDistance : 0, other)
        && !IgnoresCollisions(one, other)
        && !IgnoresCollisions(other, one);

    static bool BlocksMovement(Collider collider) =>
        collider is WallCollider { BlocksMovement: true };

    static bool IgnoresCollisions(Collider own, Collider other) =>
        own.Object.Get<PhysicsBody>() is { } body && body.IgnoresCollisionsWith(other);
}
