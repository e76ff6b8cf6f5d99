namespace Tolva2.Stage;

/// <summary>
/// A screen and the machine before it, in a time of their own: what the game shows there, and when, as if somebody filmed it.
/// </summary>
/// <param name="refreshRate">Refreshes a second.</param>
/// <param name="frameMilliseconds">Milliseconds that a frame takes.</param>
sealed class SimulatedMonitor(double refreshRate, (double Least, double Most) frameMilliseconds)
{
    const double Seconds = 30;

    /// <summary>The first ones find out how fast the machine is.</summary>
    const double WarmUpSeconds = 5;

    /// <summary>In milliseconds: the system wakes nobody on the spot.</summary>
    const double MaxWakeUpDelay = 0.5;

    /// <summary>Of the time for which a picture is usually seen.</summary>
    const double NoticeableDifference = 0.1;

    readonly List<(double At, double Place)> _pictures = [];
    double _now;

    /// <summary>Whether the system lets a program wait for its refreshes.</summary>
    public bool SupportsVSync { get; init; } = true;

    /// <summary>Lets somebody run for a while, and answers how many pictures a second that were, and how many of them uneven.</summary>
    /// <param name="maxFramesPerSecond">Pictures a second that are enough.</param>
    public (double Pictures, double Uneven) Play(int maxFramesPerSecond)
    {
        var runner = new SceneObject("Runner").Add(new PhysicsBody { Velocity = Vector2.UnitX });
        // The system names whole numbers only.
        var cadence = new FrameSchedule(1 / Math.Round(refreshRate), maxFramesPerSecond, now: 0);
        for (var last = 0.0; _now < Seconds; )
        {
            var start = _now;
            GameLoop.RunFrame(start - last);
            last = start;
            AdvanceTime(
                Dice.Effects.Between((float)frameMilliseconds.Least, (float)frameMilliseconds.Most)
            );
            SleepUntil(cadence.PresentTime);
            if (cadence.UsesVSync && SupportsVSync)
                _now = (Math.Floor(_now * refreshRate) + 1) / refreshRate;
            if (_now > WarmUpSeconds)
                _pictures.Add((_now, runner.Position.X));
            AdvanceTime(Dice.Effects.Between(0, (float)MaxWakeUpDelay));
            SleepUntil(cadence.NextFrameTime);
            cadence.OnFramePresented(_now);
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
