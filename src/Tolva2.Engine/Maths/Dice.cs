namespace Tolva2.Engine;

/// <summary>
/// Random number generator with a seed. Use <see cref="Game"/> for everything that affects a match and <see cref="Effects"/> for
/// decoration. A match with the same seed then repeats exactly, even if it is not drawn.
/// </summary>
public sealed class Dice(ulong seed)
{
    const ulong Multiplier = 6364136223846793005;
    const ulong Increment = 1442695040888963407;

    ulong _state = ScrambleBits(seed);

    public static Dice Game { get; private set; } = new((ulong)DateTime.UtcNow.Ticks);
    public static Dice Effects { get; private set; } = new((ulong)DateTime.UtcNow.Ticks + 1);

    public static void Seed(ulong seed)
    {
        Game = new(seed);
        Effects = new(~seed);
    }

    /// <summary>
    /// Returns a whole number from the first one up to, but not including, the second. If the range is empty, returns the first.
    /// </summary>
    public int Next(int from, int below) =>
        below <= from
            ? from
            : from + (int)(((ulong)NextBits() * (ulong)((long)below - from)) >> 32);

    public int Next(int below) => Next(0, below);

    /// <summary>Returns a number from 0 to 1, both included.</summary>
    public float Next() => (NextBits() >> 8) / (float)0xFFFFFF;

    /// <summary>Returns a number between these two, both included.</summary>
    public float Between(float from, float to) => from + (to - from) * Next();

    public bool Chance(float probability) => Next() < probability;

    public T Pick<T>(IReadOnlyList<T> from) => from[Next(from.Count)];

    public void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var other = Next(i + 1);
            (items[i], items[other]) = (items[other], items[i]);
        }
    }

    /// <summary>Returns a random point at most 1 away from the origin. All points are equally likely.</summary>
    public Vector2 PickPointInUnitCircle() => MathF.Sqrt(Next()) * Maths.Direction(Next() * 360);

    uint NextBits()
    {
        var old = _state;
        _state = old * Multiplier + Increment;
        var shifted = (uint)(((old >> 18) ^ old) >> 27);
        return BitOperations.RotateRight(shifted, (int)(old >> 59));
    }

    static ulong ScrambleBits(ulong seed)
    {
        seed = (seed ^ (seed >> 30)) * 0xBF58476D1CE4E5B9;
        seed = (seed ^ (seed >> 27)) * 0x94D049BB133111EB;
        return seed ^ (seed >> 31);
    }
}
