namespace Tolva2.Tests.Engine;

/// <summary>A fresh engine for one test; every error that the test does not expect fails it.</summary>
public class EngineTest : IDisposable
{
    /// <summary>In frames.</summary>
    protected const int Second = 60;

    protected const float Frame = 1f / Second;

    readonly List<LogEntry> _errors = [];

    protected EngineTest()
    {
        GameLoop.Reset();
        // A test with a window or words of its own may have left them.
        Atlas.PixelsPerCanvasUnit = 1;
        Localization.Find = static _ => null;
        Dice.Seed(1);
        Log.Written += Note;
    }

    protected void Run(int frames = 1, float each = Frame)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.RunFrame(each);
    }

    /// <summary>Clicks on the control of this name, as a player would.</summary>
    protected void Tap(string name) => TapAt(UserInterface.Find(name)!.CanvasCentre);

    protected void TapAt(Vector2 place)
    {
        Input.FeedPointer(place, isDown: true);
        Run(2);
        Input.FeedPointer(place, isDown: false);
        Run(2);
    }

    /// <summary>Presses a key of the keyboard and lets it go.</summary>
    protected void Type(Key key)
    {
        Input.FeedKey(key, isDown: true);
        Run();
        Input.FeedKey(key, isDown: false);
        Run();
    }

    /// <summary>Presses a button of the pad and lets it go.</summary>
    protected void Press(Key button)
    {
        Pad.FeedState(Vector2.Zero, button);
        Run(2);
        Pad.FeedState(Vector2.Zero);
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

    /// <summary>Takes back all of them, where one thing that is broken fails at several places.</summary>
    protected LogEntry[] TakeErrors()
    {
        LogEntry[] errors = [.. _errors];
        _errors.Clear();
        return errors;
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
