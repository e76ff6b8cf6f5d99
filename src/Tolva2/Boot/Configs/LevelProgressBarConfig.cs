namespace Tolva2.Boot;

public sealed class LevelProgressBarConfig : FeatureConfig
{
    /// <summary>The small bar.</summary>
    public bool PositionB = false;
}
