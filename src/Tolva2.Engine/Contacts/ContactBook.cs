using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// Remembers what each listening side has heard, so that it hears of every contact once when it begins and once when it
/// ends. All that is told in a step was found before the first handler runs.
/// </summary>
sealed class ContactBook
{
    /// <summary>One side of a contact.</summary>
    struct Entry
    {
        public Collider Own;
        public Collider Other;
        public long Order;
        public bool IsTouching;
        public bool IsKnown;
    }

    readonly List<Entry> _entries = [];

    /// <summary>Keeps what has to be remembered; whatever is not noted again has ended.</summary>
    public void TurnPage()
    {
        _entries.RemoveAll(static entry => !entry.IsKnown || !Remembers(entry.Own));
        foreach (ref var entry in CollectionsMarshal.AsSpan(_entries))
            entry.IsTouching = false;
    }

    public void Note(Collider one, Collider other, bool bothListen)
    {
        Note(one, other);
        if (bothListen)
            Note(other, one);
    }

    public void Tell()
    {
        MergeWithMemory();
        for (var i = 0; i < _entries.Count; i++)
            TellEnd(ref CollectionsMarshal.AsSpan(_entries)[i]);
        for (var i = 0; i < _entries.Count; i++)
            TellStay(_entries[i]);
        for (var i = 0; i < _entries.Count; i++)
            TellBegin(ref CollectionsMarshal.AsSpan(_entries)[i]);
    }

    public void Clear() => _entries.Clear();

    /// <summary>A body that is switched off keeps its contacts and later hears only the differences.</summary>
    static bool Remembers(Collider own) =>
        !own.IsDestroyed
        && (
            own.IsActiveAndEnabled
                ? own.Object.ContactListeners.Length > 0
                : own.Object.Get<Body>() is not null
        );

    void Note(Collider own, Collider other) =>
        _entries.Add(
            new()
            {
                Own = own,
                Other = other,
                Order = OrderOf(own, other),
                IsTouching = true,
            }
        );

    /// <summary>Lines before discs before surfaces, so that what a line does is done when a surface is entered.</summary>
    static long OrderOf(Collider own, Collider other)
    {
        var rank =
            own is ChainCollider || other is ChainCollider ? 0L
            : own is OutlineCollider || other is OutlineCollider ? 2L
            : 1L;
        return rank << 60 | (long)own.Number << 30 | (long)other.Number;
    }

    /// <summary>Sorts the entries and joins those that were both remembered and found again.</summary>
    void MergeWithMemory()
    {
        _entries.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        var entries = CollectionsMarshal.AsSpan(_entries);
        var kept = 0;
        for (var i = 0; i < entries.Length; i++)
        {
            if (kept > 0 && entries[kept - 1].Order == entries[i].Order)
                entries[kept - 1].IsTouching = entries[kept - 1].IsKnown = true;
            else
                entries[kept++] = entries[i];
        }
        _entries.RemoveRange(kept, entries.Length - kept);
    }

    static void TellEnd(ref Entry entry)
    {
        if (entry.IsTouching || !entry.Own.IsActiveAndEnabled)
            return;
        entry.IsKnown = false;
        Tell(entry, Component.Calls.ContactEnded, "OnContactEnded");
    }

    static void TellStay(in Entry entry)
    {
        if (entry.IsTouching && entry.IsKnown && AreOn(entry))
            Tell(entry, Component.Calls.ContactStayed, "OnContactStayed");
    }

    static void TellBegin(ref Entry entry)
    {
        if (!entry.IsTouching || entry.IsKnown || !AreOn(entry))
            return;
        entry.IsKnown = true;
        Tell(entry, Component.Calls.ContactBegan, "OnContactBegan");
    }

    /// <summary>An earlier handler may have switched off or destroyed either side.</summary>
    static bool AreOn(in Entry entry) =>
        entry.Own.IsActiveAndEnabled && entry.Other.IsActiveAndEnabled;

    static void Tell(Entry entry, Component.ContactHook hook, string name)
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
                Log.Error($"{name} failed in {listener}", e);
            }
        }
    }
}
