namespace Tolva2.Ui;

/// <summary>The letters of a label jump one after another, and rest before the next wave.</summary>
public sealed class WaveJumpsAnimation : Component
{
    float _time;

    public float JumpHeight { get; init; } = 20;

    public float JumpDuration { get; init; } = 0.4f;

    /// <summary>Seconds from one letter to the next.</summary>
    public float StepDelay { get; init; } = 0.05f;

    public float PauseDuration { get; init; } = 1.5f;

    protected override void OnUpdate()
    {
        _time += Clock.UnscaledDelta;
        var letters = Get<Label>()!.Letters;
        var round = PauseDuration + StepDelay * letters.Length;
        foreach (ref var letter in letters)
        {
            // The first wave comes after a whole round, too.
            var time = _time - round - StepDelay * letter.Index;
            letter.Offset = new(0, time < 0 ? 0 : HeightAt(time % round));
        }
    }

    /// <summary>Slows down on the way up and gathers speed on the way down.</summary>
    float HeightAt(float time)
    {
        var fromTop = Math.Abs(1 - time / JumpDuration * 2);
        return JumpHeight * Math.Max(0, 1 - fromTop * fromTop * fromTop);
    }
}
