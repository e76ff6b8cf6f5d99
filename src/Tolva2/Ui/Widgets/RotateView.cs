namespace Tolva2.Ui;

/// <summary>Turns for as long as it is seen: evenly, or in steps like the hand of a clock.</summary>
public sealed class RotateView : Component
{
    /// <summary>Seconds of a full turn, clockwise.</summary>
    public float FullRotationTime { get; init; } = 1;

    /// <summary>Steps of a full turn; 0 turns evenly.</summary>
    public int SplitCount { get; init; }

    protected override void OnUpdate()
    {
        var turns = Clock.UnscaledTime / FullRotationTime % 1;
        if (SplitCount > 0)
            turns = MathF.Floor(turns * SplitCount) / SplitCount;
        Object.LocalDegreesAboutZ = -360 * turns;
    }
}
