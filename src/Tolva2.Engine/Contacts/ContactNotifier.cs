using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// Remembers what each listening side has heard, so that it hears of every contact once when it begins and once when it
/// ends. All that is told in a step was found before the first handler runs.
/// </summary>
sealed class ContactNotifier
{
    /// <summary>One side of a contact.</summary>
    struct Entry
    {
        public Collider Own;
        public Collider Other;
        public long Order;
        public bool IsTouching;
        public bool HasBegun;
    }

    readonly List<Entry> _entries = [];

    /// <summary>Keeps what has to be remembered; whatever is not noted again has ended.</summary>
    public void BeginStep()
    {
        _entries.RemoveAll(static entry => !entry.HasBegun || !KeepsContacts(entry.Own));
        foreach (ref var entry in CollectionsMarshal.AsSpan(_entries))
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
        for (var i = 0; i < _entries.Count; i++)
            NotifyContactEnded(ref CollectionsMarshal.AsSpan(_entries)[i]);
        for (var i = 0; i < _entries.Count; i++)
            NotifyContactStayed(_entries[i]);
        for (var i = 0; i < _entries.Count; i++)
            NotifyContactBegan(ref CollectionsMarshal.AsSpan(_entries)[i]);
    }

    public void Clear() => _entries.Clear();

    /// <summary>A body that is switched off keeps its contacts and later hears only the differences.</summary>
    static bool KeepsContacts(Collider own) =>
        !own.IsDestroyed
        && (
            own.IsActiveAndEnabled
                ? own.Object.ContactListeners.Length > 0
                : own.Object.Get<Body>() is not null
        );

    void AddContact(Collider own, Collider other) =>
        _entries.Add(
            new()
            {
                Own = own,
                Other = other,
                Order = GetSortOrder(own, other),
                IsTouching = true,
            }
        );

    /// <summary>Lines before discs before surfaces, so that what a line does is done when a surface is entered.</summary>
    static long GetSortOrder(Collider own, Collider other)
    {
        var rank =
            own is ChainCollider || other is ChainCollider ? 0L
            : own is PolygonCollider || other is PolygonCollider ? 2L
            : 1L;
        return rank << 60 | (long)own.CreationOrder << 30 | (long)other.CreationOrder;
    }

    /// <summary>Sorts the entries and joins those that were both remembered and found again.</summary>
    void MergeWithPreviousStep()
    {
        _entries.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        var entries = CollectionsMarshal.AsSpan(_entries);
        var kept = 0;
        for (var i = 0; i < entries.Length; i++)
        {
            if (kept > 0 && entries[kept - 1].Order == entries[i].Order)
                entries[kept - 1].IsTouching = entries[kept - 1].HasBegun = true;
            else
                entries[kept++] = entries[i];
        }
        _entries.RemoveRange(kept, entries.Length - kept);
    }

    static void NotifyContactEnded(ref Entry entry)
    {
        if (entry.IsTouching || !entry.Own.IsActiveAndEnabled)
            return;
        entry.HasBegun = false;
        NotifyListeners(entry, Component.HookCalls.ContactEnded, "OnContactEnded");
    }

    static void NotifyContactStayed(in Entry entry)
    {
        if (entry.IsTouching && entry.HasBegun && AreBothActive(entry))
            NotifyListeners(entry, Component.HookCalls.ContactStayed, "OnContactStayed");
    }

    static void NotifyContactBegan(ref Entry entry)
    {
        if (!entry.IsTouching || entry.HasBegun || !AreBothActive(entry))
            return;
        entry.HasBegun = true;
        NotifyListeners(entry, Component.HookCalls.ContactBegan, "OnContactBegan");
    }

    /// <summary>An earlier handler may have switched off or destroyed either side.</summary>
    static bool AreBothActive(in Entry entry) =>
        entry.Own.IsActiveAndEnabled && entry.Other.IsActiveAndEnabled;

    static void NotifyListeners(Entry entry, Component.ContactHook hook, string hookName)
    {
        foreach (var listener in entry.Own.Object.ContactListeners)
        {
            if (!listener.IsActiveAndEnabled)
                continue;
            try
            {
                hook(listener, entry.Own, entry.Other);
            }
            catch (Exception e)
            {
                Log.Error($"{hookName} failed in {listener}", e);
            }
        }
    }
}
