namespace Tolva2.CharacterUi;

/// <summary>Where things stand on the bar of a power, whose first level is its empty end and whose last one is its full end.</summary>
readonly record struct PowerLevelBarLayout(int Level, int MaxLevel)
{
    /// <summary>The full bar.</summary>
    public const float Width = 288;

    /// <summary>The frame before the bar.</summary>
    public const float Margin = 6;

    public int Count => Math.Max(0, MaxLevel - 1);

    public float LevelSegmentWidth => Width / Math.Max(1, Count);

    public float Reached => GetFillWidth(Level - 1);

    /// <summary>As the next level will fill it.</summary>
    public float Next => GetFillWidth(Level);

    /// <summary>The middle of the next rank, from the outer edge of the frame.</summary>
    public float NextLevelCentreX => (Level - 0.5f) * LevelSegmentWidth + Margin;

    /// <summary>A power that cannot grow is complete.</summary>
    float GetFillWidth(int segmentCount) =>
        Count == 0 ? Width : Math.Clamp(segmentCount * LevelSegmentWidth, 0, Width);
}
