namespace Tolva2.Configuration;

public sealed class LevelProgressBarConfig : FeatureConfig
{
    /// <summary>Whether the leaderboard is further down, and the progress bar of matches without prizes is shorter.</summary>
    public bool PositionB = false;
}
