namespace Tolva2.Tests.Engine;

/// <summary>A fresh engine for one test; every error that the test does not expect fails it.</summary>
public class EngineTest : IDisposable
{
    protected const float Frame = 1f / 60;

    readonly List<LogEntry> _errors = [];

    protected EngineTest()
    {
        GameLoop.Reset();
        // A test with a window of its own may have left another one.
        Atlas.PixelsPerUnit = 1;
        Dice.Seed(1);
        Log.Written += Note;
    }

    protected void Run(int frames = 1, float each = Frame)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.Frame(each);
    }

    /// <summary>Presses a button of the pad and lets it go.</summary>
    protected void Press(Key button)
    {
        Pad.Feed(Vector2.Zero, button);
        Run(2);
        Pad.Feed(Vector2.Zero);
        Run(2);
    }

    /// <summary>Takes back the one error that the test provoked.</summary>
    protected LogEntry ExpectError(string containing)
    {
        var entry = Assert.Single(_errors, e =>
            $"{e.Message} {e.Exception?.Message}".Contains(containing)
        );
        _errors.Remove(entry);
        return entry;
    }

    public virtual void Dispose()
    {
        GameLoop.Reset();
        Log.Written -= Note;
        Assert.Empty(_errors);
        GC.SuppressFinalize(this);
    }

    void Note(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            _errors.Add(entry);
    }
}

/// <summary>Writes down which of its hooks ran.</summary>
public sealed class Diary(string name, List<string> notes) : Component
{
    public Action<string>? OnNote { get; set; }

    protected override void OnCreated() => Note("created");

    protected override void OnEnabled() => Note("enabled");

    protected override void OnStart() => Note("start");

    protected override void OnUpdate() => Note("update");

    protected override void OnLateUpdate() => Note("late");

    protected override void OnPhysicsStep() => Note("step");

    protected override void OnDisabled() => Note("disabled");

    protected override void OnDestroyed() => Note("destroyed");

    void Note(string hook)
    {
        notes.Add($"{name} {hook}");
        OnNote?.Invoke(hook);
    }
}
