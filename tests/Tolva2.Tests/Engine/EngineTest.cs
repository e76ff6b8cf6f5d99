namespace Tolva2.Tests.Engine;

/// <summary>A fresh engine for one test; every error that the test does not expect fails it.</summary>
public class EngineTest : IDisposable
{
    /// <summary>In frames.</summary>
    protected const int Second = 60;

    protected const float FrameSeconds = 1f / Second;

    readonly List<LogEntry> _errors = [];

    protected EngineTest()
    {
        GameLoop.Reset();
        // A test with a window or words of its own may have left them.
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

    /// <summary>Clicks on the control of this name, as a player would.</summary>
    protected void Tap(string elementName) => TapAt(UserInterface.Find(elementName)!.CanvasCentre);

    protected void TapAt(Vector2 position)
    {
        Input.FeedPointer(position, isDown: true);
        RunFrames(2);
        Input.FeedPointer(position, isDown: false);
        RunFrames(2);
    }

    /// <summary>Presses a key of the keyboard and lets it go.</summary>
    protected void Type(Key key)
    {
        Input.FeedKey(key, isDown: true);
        RunFrames();
        Input.FeedKey(key, isDown: false);
        RunFrames();
    }

    /// <summary>Presses a button of the pad and lets it go.</summary>
    protected void PressPadButton(Key button)
    {
        Pad.FeedState(Vector2.Zero, button);
        RunFrames(2);
        Pad.FeedState(Vector2.Zero);
        RunFrames(2);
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
