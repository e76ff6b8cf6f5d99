namespace Tolva2.World;

/// <summary>The corners of a shape, written as "x,y x,y …" and read when they are needed.</summary>
sealed class Outline(string text)
{
    public static readonly Outline Empty = new("");

    public Vector2[] Points =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ReadPoint)];

    public static Vector2 ReadPoint(string text)
    {
        var comma = text.IndexOf(',');
        return new(Read(text.AsSpan(0, comma)), Read(text.AsSpan(comma + 1)));
    }

    static float Read(ReadOnlySpan<char> number) => float.Parse(number);
}
