namespace Tolva2.Configuration;

public sealed class LevelProgressBarConfig : FeatureConfig
{
    /// <summary>The small bar.</summary>
    public bool PositionB = false;
}
