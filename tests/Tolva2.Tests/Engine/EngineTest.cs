namespace Tolva2.Tests.Engine;

/// <summary>
/// Base class for tests of the engine. Each test starts with a new engine, and fails if it logs an unexpected error.
/// </summary>
public class EngineTest : IDisposable
{
    /// <summary>Number of frames in a second.</summary>
    protected const int Second = 60;

    protected const float FrameSeconds = 1f / Second;

    readonly List<LogEntry> _errors = [];

    protected EngineTest()
    {
        GameLoop.Reset();
        // Tests that open a window or translate texts may have changed these values.
        Atlas.PixelsPerCanvasUnit = 1;
        Localization.Find = static _ => null;
        Dice.Seed(1);
        Log.Written += RecordError;
    }

    protected void RunFrames(int count = 1, float frameSeconds = FrameSeconds)
    {
        for (var i = 0; i < count; i++)
            GameLoop.RunFrame(frameSeconds);
    }

    /// <summary>Clicks on the element with the given name.</summary>
    protected void Tap(string elementName) => TapAt(UserInterface.Find(elementName)!.CanvasCentre);

    protected void TapAt(Vector2 position)
    {
        Input.FeedPointer(position, isDown: true);
        RunFrames(2);
        Input.FeedPointer(position, isDown: false);
        RunFrames(2);
    }

    /// <summary>Presses and releases a key of the keyboard.</summary>
    protected void Type(Key key)
    {
        Input.FeedKey(key, isDown: true);
        RunFrames();
        Input.FeedKey(key, isDown: false);
        RunFrames();
    }

    /// <summary>Presses and releases a button of the gamepad.</summary>
    protected void PressPadButton(Key button)
    {
        Pad.FeedState(Vector2.Zero, button);
        RunFrames(2);
        Pad.FeedState(Vector2.Zero);
        RunFrames(2);
    }

    /// <summary>Checks that exactly one error with this text was logged, and returns it. It no longer fails the test.</summary>
    protected LogEntry ExpectError(string containing)
    {
        var entry = Assert.Single(_errors, e =>
            $"{e.Message} {e.Exception?.Message}".Contains(containing)
        );
        _errors.Remove(entry);
        return entry;
    }

    /// <summary>Returns all logged errors, which no longer fail the test. For faults that cause several errors.</summary>
    protected LogEntry[] TakeLoggedErrors()
    {
        LogEntry[] errors = [.. _errors];
        _errors.Clear();
        return errors;
    }

    public virtual void Dispose()
    {
        GameLoop.Reset();
        Log.Written -= RecordError;
        Assert.Empty(_errors);
        GC.SuppressFinalize(this);
    }

    void RecordError(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            _errors.Add(entry);
    }
}
