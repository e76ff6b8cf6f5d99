namespace Tolva2.Engine;

/// <summary>A width for each side of a rectangle.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    /// <summary>The same on all sides.</summary>
    public static implicit operator Insets(float all) => new(all, all, all, all);
}
