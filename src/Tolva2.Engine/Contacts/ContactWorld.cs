/*
 * Runs the physics step for the registered colliders and bodies. Step drops what is switched off,
 * moves the bodies, sweeps over the colliders to stamp each touching pair with the number of the
 * step, and compares that stamp with what each side was told before. The differences gather in
 * ToTell, are sorted and go to components that implement IHearsContacts. Handlers run only after
 * all pairs are judged, so news may name a collider that an earlier handler destroyed, and Tell
 * checks for that.
 */
namespace Tolva2.Engine;

/// <summary>Moves the bodies, judges every pair of shapes once a physics step, and tells both sides what changed.</summary>
static class ContactWorld
{
    /// <summary>
    /// The order of these values is the order of telling, because Tell sorts by it first: ends come
    /// before beginnings, and beginnings before what lasts.
    /// </summary>
    enum Change
    {
        Ended,
        Began,
        Stayed,
    }

    readonly record struct News(Change Change, Collider Own, Collider Other, Pair Pair);

    /// <summary>Two shapes that met, and what each side was told last.</summary>
    sealed class Pair
    {
        public Collider First = null!;
        public Collider Second = null!;
        /// <summary>
        /// Each side has its own memory, since one collider may be switched off while the other
        /// still hears news.
        /// </summary>
        public bool FirstKnows;
        public bool SecondKnows;
        /// <summary>
        /// The step in which the shapes last touched. They touch now if it equals _step, so no mark
        /// has to be cleared between steps.
        /// </summary>
        public long LastTouch;

        public bool Knows(Collider side) => side == First ? FirstKnows : SecondKnows;

        public void Learn(Collider side, bool isTouching)
        {
            if (side == First)
                FirstKnows = isTouching;
            else
                SecondKnows = isTouching;
        }
    }

    static readonly List<Collider> Colliders = [];
    static readonly List<Body> Bodies = [];
    static readonly List<EdgeCollider> SolidList = [];
    static readonly Dictionary<(int, int), Pair> Pairs = [];
    static readonly List<(int, int)> Parted = [];
    static readonly Stack<Pair> Spare = new();
    static readonly List<News> ToTell = [];
    static int _lastNumber;
    static long _step;

    public static List<EdgeCollider> Solids => SolidList;

    /// <summary>
    /// The sweep sorts this very list, so its order follows the left edges and can change with each
    /// step.
    /// </summary>
    public static IReadOnlyList<Collider> All => Colliders;

    public static int NextNumber() => ++_lastNumber;

    public static void Add(Collider collider)
    {
        if (!Colliders.Contains(collider))
            Colliders.Add(collider);
    }

    public static void Add(Body body)
    {
        // A body listed twice would move twice in one step.
        if (!Bodies.Contains(body))
            Bodies.Add(body);
    }

    public static void Step()
    {
        _step++;
        // A collider that is switched off at this point leaves the list, and must be added again
        // to be judged later.
        Colliders.RemoveAll(static c => !c.IsActiveAndEnabled);
        Bodies.RemoveAll(static b => !b.IsActiveAndEnabled);
        // Must come before the moves, so that Solids is up to date while the bodies move.
        FindSolids();
        for (var i = 0; i < Bodies.Count; i++)
            Bodies[i].Move(Clock.Step);
        FindTouching();
        Compare();
        Tell();
    }

    public static void Reset()
    {
        Colliders.Clear();
        Bodies.Clear();
        SolidList.Clear();
        Pairs.Clear();
        ToTell.Clear();
        ContactLayers.Reset();
        _lastNumber = 0;
    }

    static void FindSolids()
    {
        SolidList.Clear();
        foreach (var collider in Colliders)
            if (collider is EdgeCollider { IsSolid: true } solid)
                SolidList.Add(solid);
    }

    /// <summary>Sweeps over the shapes from left to right, so that only neighbours are compared.</summary>
    static void FindTouching()
    {
        // All shapes must follow their objects first, because the sort and the sweep read their
        // bounds.
        foreach (var collider in Colliders)
            collider.Follow();
        SortByLeftEdge();
        for (var i = 0; i < Colliders.Count; i++)
        {
            var one = Colliders[i];
            var bounds = one.Bounds;
            for (var n = i + 1; n < Colliders.Count; n++)
            {
                var other = Colliders[n];
                // The list is sorted by left edge, so all later shapes start even further right.
                // If this one spans 0 to 2 and the next starts at 3, nothing after it can touch.
                if (other.Bounds.Min.X > bounds.Max.X)
                    break;
                if (IsJudged(one, other) && one.Touches(other))
                    PairOf(one, other).LastTouch = _step;
            }
        }
    }

    /// <summary>Little changes between two steps, so sorting by insertion is nearly free.</summary>
    static void SortByLeftEdge()
    {
        for (var i = 1; i < Colliders.Count; i++)
        {
            var moving = Colliders[i];
            var left = moving.Bounds.Min.X;
            var place = i;
            while (place > 0 && Colliders[place - 1].Bounds.Min.X > left)
            {
                Colliders[place] = Colliders[place - 1];
                place--;
            }
            Colliders[place] = moving;
        }
    }

    /// <summary>
    /// Shapes of the same body are never judged, and either body can refuse the other's collider.
    /// Two shapes without a body depend on their layers alone.
    /// </summary>
    static bool IsJudged(Collider one, Collider other) =>
        ContactLayers.AreJudged(one.Object.Layer, other.Object.Layer)
        && (one.Body is null || (one.Body != other.Body && !one.Body.Ignores(other)))
        && (other.Body is null || !other.Body.Ignores(one));

    static Pair PairOf(Collider one, Collider other)
    {
        // The sweep meets two shapes in either order, depending on their places. With the lower
        // number first, 7 and 3 share the key (3, 7) with 3 and 7.
        if (one.Number > other.Number)
            (one, other) = (other, one);
        var key = (one.Number, other.Number);
        if (Pairs.TryGetValue(key, out var pair))
            return pair;
        pair = Spare.TryPop(out var spare) ? spare : new();
        (pair.First, pair.Second) = (one, other);
        return Pairs[key] = pair;
    }

    /// <summary>Finds out what each side has not been told yet.</summary>
    static void Compare()
    {
        foreach (var (key, pair) in Pairs)
        {
            var touching = pair.LastTouch == _step;
            Compare(pair, pair.First, pair.Second, touching);
            Compare(pair, pair.Second, pair.First, touching);
            // A pair is dropped only once neither side remembers it, so a switched-off side that
            // still does keeps it here.
            if (!touching && !pair.FirstKnows && !pair.SecondKnows)
                Parted.Add(key);
        }
        // A pair that news still refers to is not reused, because Tell may yet write to it and
        // would then change the memory of another contact.
        foreach (var key in Parted)
            if (Pairs.Remove(key, out var pair) && !ToTell.Exists(news => news.Pair == pair))
                Spare.Push(pair);
        Parted.Clear();
    }

    /// <summary>
    /// Turns one side's memory and the present state into at most one piece of news. A side that is
    /// destroyed or switched off gets none.
    /// </summary>
    static void Compare(Pair pair, Collider own, Collider other, bool touching)
    {
        if (own.IsDestroyed)
        {
            pair.Learn(own, false);
            return;
        }
        if (!own.IsActiveAndEnabled)
        {
            // A body that is switched off remembers what it touched and later hears only the differences.
            if (own.Body is null)
                pair.Learn(own, false);
            return;
        }
        var knew = pair.Knows(own);
        if (!touching && !knew)
            return;
        pair.Learn(own, touching);
        var change =
            !touching ? Change.Ended
            : knew ? Change.Stayed
            : Change.Began;
        ToTell.Add(new(change, own, other, pair));
    }

    static void Tell()
    {
        // The comparison goes down to both numbers, so equal changes and ranks still give the same
        // order each time, although the sort itself is not stable.
        ToTell.Sort(
            static (a, b) =>
            {
                var order = a.Change.CompareTo(b.Change);
                if (order == 0)
                    order =
                        ContactLayers.RankOf(a.Other.Object.Layer)
                        - ContactLayers.RankOf(b.Other.Object.Layer);
                if (order == 0)
                    order = a.Own.Number - b.Own.Number;
                return order != 0 ? order : a.Other.Number - b.Other.Number;
            }
        );
        // Counts by index because a handler may lead to Reset, which empties the list and so ends
        // the loop.
        for (var i = 0; i < ToTell.Count; i++)
            Tell(ToTell[i]);
        ToTell.Clear();
    }

    static void Tell(News news)
    {
        var (change, own, other, pair) = news;
        if (own.IsDestroyed)
            return;
        // For a lasting contact the memory stays, so the next step finds the pair parted and
        // reports its end.
        if (change != Change.Ended && other.IsDestroyed)
        {
            // An earlier handler destroyed it: who never heard of the beginning need not hear of the end.
            if (change == Change.Began)
                pair.Learn(own, false);
            return;
        }
        TellObject(own.Object, news);
        // A body on another object hears of its colliders' contacts too, after the collider's own
        // object.
        if (own.Body is { } body && body.Object != own.Object)
            TellObject(body.Object, news);
    }

    static void TellObject(SceneObject thing, News news)
    {
        // Counts by index because a handler may add or remove components, which would break an
        // enumeration.
        for (var i = 0; i < thing.Components.Count; i++)
        {
            if (
                thing.Components[i] is not IHearsContacts listener
                || thing.Components[i].IsDestroyed
            )
                continue;
            // A handler that throws is logged, and the listeners after it still get the news.
            try
            {
                if (news.Change == Change.Began)
                    listener.OnContactBegan(news.Own, news.Other);
                else if (news.Change == Change.Stayed)
                    listener.OnContactStayed(news.Own, news.Other);
                else
                    listener.OnContactEnded(news.Own, news.Other);
            }
            catch (Exception e)
            {
                Log.Error($"A contact failed in {listener}", e);
            }
        }
    }
}
