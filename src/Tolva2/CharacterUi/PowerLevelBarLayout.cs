namespace Tolva2.CharacterUi;

/// <summary>Measures for the level bar of a power. It is empty at level 1, and full at the highest level.</summary>
readonly record struct PowerLevelBarLayout(int Level, int MaxLevel)
{
    /// <summary>Width of the full bar, without its frame.</summary>
    public const float Width = 288;

    /// <summary>Thickness of the frame around the bar.</summary>
    public const float Margin = 6;

    public int Count => Math.Max(0, MaxLevel - 1);

    public float LevelSegmentWidth => Width / Math.Max(1, Count);

    public float Reached => GetFillWidth(Level - 1);

    /// <summary>Width to which the power's next level will fill the bar.</summary>
    public float Next => GetFillWidth(Level);

    /// <summary>Centre of the next level's segment, measured from the left edge of the frame.</summary>
    public float NextLevelCentreX => (Level - 0.5f) * LevelSegmentWidth + Margin;

    /// <summary>Returns the width of the first segments. A power with only one level has no segments and a full bar.</summary>
    float GetFillWidth(int segmentCount) =>
        Count == 0 ? Width : Math.Clamp(segmentCount * LevelSegmentWidth, 0, Width);
}
