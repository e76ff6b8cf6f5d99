namespace Tolva2.Stage;

/// <summary>
/// Simulates a computer with a monitor, to measure how smoothly the game shows movement. It has its own time, so the speed of the
/// real computer does not matter.
/// </summary>
/// <param name="refreshRate">Refreshes per second.</param>
/// <param name="frameMilliseconds">Shortest and longest time that the computer takes for a frame.</param>
sealed class SimulatedMonitor(double refreshRate, (double Min, double Max) frameMilliseconds)
{
    const double Seconds = 30;

    /// <summary>Time before the measurement begins. The game finds out meanwhile how fast the computer is.</summary>
    const double WarmUpSeconds = 5;

    /// <summary>How late the system may wake the game after a pause, in milliseconds.</summary>
    const double MaxWakeUpDelay = 0.5;

    /// <summary>
    /// How much a picture may differ from the others before it counts as uneven, as a fraction of its duration.
    /// </summary>
    const double NoticeableDifference = 0.1;

    readonly List<(double At, double Place)> _pictures = [];
    double _now;

    /// <summary>Whether the system lets the game wait for the next refresh of the monitor.</summary>
    public bool SupportsVSync { get; init; } = true;

    /// <summary>
    /// Moves an object across the monitor. Returns how many pictures appear per second, and how many of them are uneven.
    /// </summary>
    public (double PerSecond, double Uneven) CountPictures(int maxFramesPerSecond)
    {
        var runner = new SceneObject("Runner").Add(new PhysicsBody { Velocity = Vector2.UnitX });
        // Systems report the refresh rate as a whole number.
        var schedule = new FrameSchedule(1 / Math.Round(refreshRate), maxFramesPerSecond, now: 0);
        for (var last = 0.0; _now < Seconds; )
        {
            var start = _now;
            GameLoop.RunFrame(start - last);
            last = start;
            AdvanceTime(
                Dice.Effects.Between((float)frameMilliseconds.Min, (float)frameMilliseconds.Max)
            );
            SleepUntil(schedule.PresentTime);
            if (schedule.UsesVSync && SupportsVSync)
                _now = (Math.Floor(_now * refreshRate) + 1) / refreshRate;
            if (_now > WarmUpSeconds)
                _pictures.Add((_now, runner.Position.X));
            AdvanceTime(Dice.Effects.Between(0, (float)MaxWakeUpDelay));
            SleepUntil(schedule.NextFrameTime);
            schedule.OnFramePresented(_now);
        }
        return MeasureFramePacing();
    }

    void AdvanceTime(double milliseconds) => _now += milliseconds / 1000;

    void SleepUntil(double time)
    {
        if (time > _now)
            _now = time + Dice.Effects.Between(0, (float)MaxWakeUpDelay) / 1000;
    }

    (double Pictures, double Uneven) MeasureFramePacing()
    {
        var seen = _pictures.Zip(_pictures.Skip(1), (a, b) => b.At - a.At).ToArray();
        var moved = _pictures.Zip(_pictures.Skip(1), (a, b) => b.Place - a.Place).ToArray();
        var usual = seen.Order().ElementAt(seen.Length / 2);
        var uneven = seen.Zip(moved)
            .Count(picture =>
                Math.Abs(picture.First - usual) > usual * NoticeableDifference
                || Math.Abs(picture.Second - picture.First) > usual * NoticeableDifference
            );
        var seconds = seen.Sum();
        return (seen.Length / seconds, uneven / seconds);
    }
}
