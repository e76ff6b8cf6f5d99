namespace Tolva2.World;

/// <summary>
/// Outline of a shape as text, such as "10,20 30,40". The text is parsed when <see cref="Points"/> is read, which makes loading
/// faster.
/// </summary>
sealed class SerializedOutline(string text)
{
    public static readonly SerializedOutline Empty = new("");

    public Vector2[] Points =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ParsePoint)];

    public static Vector2 ParsePoint(string text)
    {
        var comma = text.IndexOf(',');
        return new(ParseNumber(text.AsSpan(0, comma)), ParseNumber(text.AsSpan(comma + 1)));
    }

    static float ParseNumber(ReadOnlySpan<char> number) => float.Parse(number);
}
