using Clipper2Lib;

namespace Tolva2.Geometry;

/// <summary>Parts rings that touch themselves in a point</summary>
static class Pinches
{
    static readonly Dictionary<long, int> Places = [];
    static readonly Path64 Open = [];
    public static int Found;
    public static Action<Path64, Path64>? Seen;

    public static void Part(Paths64 rings)
    {
        for (var i = rings.Count - 1; i >= 0; i--)
            Part(rings[i], rings);
    }

    static void Part(Path64 ring, Paths64 parts)
    {
        Places.Clear();
        Open.Clear();
        foreach (var point in ring)
        {
            var place = Find(point);
            if (place >= 0)
            {
                var part = new Path64();
                for (var i = place; i < Open.Count; i++)
                {
                    part.Add(Open[i]);
                    Places.Remove(Key(Open[i].X, Open[i].Y));
                }
                Open.RemoveRange(place, Open.Count - place);
                if (part.Count > 2)
                {
                    Found++;
                    Seen?.Invoke(ring, part);
                    parts.Add(part);
                }
            }
            Places[Key(point.X, point.Y)] = Open.Count;
            Open.Add(point);
        }
        if (Open.Count < ring.Count)
        {
            ring.Clear();
            ring.AddRange(Open);
        }
    }

    static int Find(Point64 p)
    {
        var (dx, dy) = ((p.X & 1) * 2 - 1, (p.Y & 1) * 2 - 1);
        if (Places.TryGetValue(Key(p.X, p.Y), out var at))
            return at;
        if (Places.TryGetValue(Key(p.X + dx, p.Y), out at) && Near(Open[at], p))
            return at;
        if (Places.TryGetValue(Key(p.X, p.Y + dy), out at) && Near(Open[at], p))
            return at;
        if (Places.TryGetValue(Key(p.X + dx, p.Y + dy), out at) && Near(Open[at], p))
            return at;
        return -1;
    }

    static bool Near(Point64 a, Point64 b) => Math.Abs(a.X - b.X) <= 1 && Math.Abs(a.Y - b.Y) <= 1;

    static long Key(long x, long y) => (x >> 1) << 32 ^ (uint)(y >> 1);
}
