namespace Tolva2.Match;

/// <summary>Which objects of the arena notice each other.</summary>
public static class Layers
{
    public const int Zone = 8;
}
