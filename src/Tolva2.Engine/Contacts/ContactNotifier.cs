using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// Calls the contact hooks of components: once when two colliders begin to touch, in each step while they touch, and once when
/// they stop. All contacts of a step are found before the first hook runs, so hooks may move or destroy anything.
/// </summary>
sealed class ContactNotifier
{
    /// <summary>A contact as seen from one of its two colliders.</summary>
    struct ContactRecord
    {
        public Collider Own;
        public Collider Other;
        public long Order;
        public bool IsTouching;
        public bool HasBegun;
    }

    readonly List<ContactRecord> _contacts = [];

    /// <summary>Marks all contacts of the last step as ended, until <c>AddContact</c> is called for them again.</summary>
    public void BeginPhysicsStep()
    {
        _contacts.RemoveAll(static entry =>
            !entry.HasBegun || !KeepsContactsBetweenSteps(entry.Own)
        );
        foreach (ref var entry in CollectionsMarshal.AsSpan(_contacts))
            entry.IsTouching = false;
    }

    public void AddContact(Collider one, Collider other, bool bothListen)
    {
        AddContact(one, other);
        if (bothListen)
            AddContact(other, one);
    }

    public void NotifyListeners()
    {
        MergeWithPreviousStep();
        for (var i = 0; i < _contacts.Count; i++)
            NotifyContactEnded(ref CollectionsMarshal.AsSpan(_contacts)[i]);
        for (var i = 0; i < _contacts.Count; i++)
            NotifyContactStayed(_contacts[i]);
        for (var i = 0; i < _contacts.Count; i++)
            NotifyContactBegan(ref CollectionsMarshal.AsSpan(_contacts)[i]);
    }

    public void Clear() => _contacts.Clear();

    /// <summary>
    /// Whether the contacts of a collider are remembered until the next step. If its object has a <see cref="PhysicsBody"/>, this
    /// is so even while the collider is disabled: once enabled again, it gets callbacks only for what has changed.
    /// </summary>
    static bool KeepsContactsBetweenSteps(Collider own) =>
        !own.IsDestroyed
        && (
            own.IsActiveAndEnabled
                ? own.Object.ContactListeners.Length > 0
                : own.Object.Get<PhysicsBody>() is not null
        );

    void AddContact(Collider own, Collider other) =>
        _contacts.Add(
            new()
            {
                Own = own,
                Other = other,
                Order = GetSortOrder(own, other),
                IsTouching = true,
            }
        );

    /// <summary>
    /// Returns a number by which contacts are sorted: those with a line come first, those with a polygon last. An object that
    /// crosses a line and enters a polygon in the same step thus touches the line first.
    /// </summary>
    static long GetSortOrder(Collider own, Collider other)
    {
        var rank =
            own is ChainCollider || other is ChainCollider ? 0L
            : own is PolygonCollider || other is PolygonCollider ? 2L
            : 1L;
        return rank << 60 | (long)own.CreationOrder << 30 | (long)other.CreationOrder;
    }

    /// <summary>Merges the contacts of the last step with those just found. A contact that is in both has continued.</summary>
    void MergeWithPreviousStep()
    {
        _contacts.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        var entries = CollectionsMarshal.AsSpan(_contacts);
        var kept = 0;
        for (var i = 0; i < entries.Length; i++)
        {
            if (kept > 0 && entries[kept - 1].Order == entries[i].Order)
                entries[kept - 1].IsTouching = entries[kept - 1].HasBegun = true;
            else
                entries[kept++] = entries[i];
        }
        _contacts.RemoveRange(kept, entries.Length - kept);
    }

    static void NotifyContactEnded(ref ContactRecord contact)
    {
        if (contact.IsTouching || !contact.Own.IsActiveAndEnabled)
            return;
        contact.HasBegun = false;
        NotifyListeners(contact, Component.HookDelegates.ContactEnded, "OnContactEnded");
    }

    static void NotifyContactStayed(in ContactRecord contact)
    {
        if (contact.IsTouching && contact.HasBegun && AreBothActive(contact))
            NotifyListeners(contact, Component.HookDelegates.ContactStayed, "OnContactStayed");
    }

    static void NotifyContactBegan(ref ContactRecord contact)
    {
        if (!contact.IsTouching || contact.HasBegun || !AreBothActive(contact))
            return;
        contact.HasBegun = true;
        NotifyListeners(contact, Component.HookDelegates.ContactBegan, "OnContactBegan");
    }

    /// <summary>Whether both colliders are still active. An earlier hook may have disabled or destroyed one of them.</summary>
    static bool AreBothActive(in ContactRecord contact) =>
        contact.Own.IsActiveAndEnabled && contact.Other.IsActiveAndEnabled;

    static void NotifyListeners(ContactRecord contact, Component.ContactHook hook, string hookName)
    {
        foreach (var listener in contact.Own.Object.ContactListeners)
        {
            if (!listener.IsActiveAndEnabled)
                continue;
            try
            {
                hook(listener, contact.Own, contact.Other);
            }
            catch (Exception e)
            {
                Log.Error($"{hookName} failed in {listener}", e);
            }
        }
    }
}
