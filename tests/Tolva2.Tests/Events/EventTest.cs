using Tolva2.Calendar;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Events;

/// <summary>Base class for tests of events. The player has played enough matches for all of them.</summary>
public abstract class EventTest : FullGameTest
{
    protected static readonly DateTime Monday = new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc);

    const int ManyMatches = 50;

    protected static void SetDateAndUpdateEvents(DateTime date)
    {
        AnalyticsHelper.SetGameCount(ManyMatches);
        Clock.SetUtc(date);
        ServiceController.Get<EventsController>().ForceUpdate();
    }

    /// <summary>Quits the game and starts it again at the given date.</summary>
    protected void RestartGameAt(DateTime date)
    {
        RestartProgram();
        Clock.SetUtc(date);
        Start();
    }

    protected void PlayMatch(Action? duringMatch = null)
    {
        Match.Play();
        RunFrames(2 * Second);
        duringMatch?.Invoke();
        Match.FinishGame(5, win: false, Match.MainPlayer);
    }

    protected void RunUntilOpen<T>(int seconds = 20)
        where T : Component
    {
        for (var i = 0; i < seconds && !IsOpen(); i++)
            RunFrames(Second);
        Assert.True(IsOpen(), $"{typeof(T).Name} did not open, but {Ui!.CurrentScreen}");

        static bool IsOpen() => Ui is { CurrentPopup: T } or { CurrentScreen: T };
    }
}
