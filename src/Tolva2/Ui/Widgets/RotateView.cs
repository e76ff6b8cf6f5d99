namespace Tolva2.Ui;

/// <summary>Rotates its object while it is active, either smoothly or in steps like the hand of a clock.</summary>
public sealed class RotateView : Component
{
    /// <summary>Seconds that a full turn takes.</summary>
    public float FullRotationTime { get; init; } = 1;

    /// <summary>Number of steps in a full turn. 0 makes the object rotate smoothly.</summary>
    public int SplitCount { get; init; }

    protected override void OnUpdate()
    {
        var turns = Clock.UnscaledTime / FullRotationTime % 1;
        if (SplitCount > 0)
            turns = MathF.Floor(turns * SplitCount) / SplitCount;
        Object.LocalDegreesAboutZ = -360 * turns;
    }
}
