using Tolva2.Calendar;
using Tolva2.Cloud;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Calendar;

public sealed class EventButtonTests : FullGameTest
{
    static EventButtonsGroupController Buttons =>
        ServiceController.Get<EventButtonsGroupController>();

    static DateTime Now => ServiceController.Get<ITimeController>().LocalNow;

    /// <summary>From top to bottom, as players see them.</summary>
    static IEnumerable<EventId> Seen =>
        Buttons
            .GetAll()
            .Where(button => button.IsShown)
            .OrderByDescending(button => button.CanvasCentre.Y)
            .Select(button => button.EventId);

    [Fact]
    public void Each_event_that_somebody_brings_stands_in_the_calendar_and_has_a_button()
    {
        var events = EventsController.Events.Select(config => config.GetEventId()).ToArray();
        var brought = ServiceController.GetAll<IEventController>().Select(it => it.GetEventId());

        Assert.Equal(brought.Order(), events.Order());
        Assert.All(events, id => Assert.NotNull(Buttons.GetEventButton(id)));
    }

    [Fact]
    public void What_ends_first_stands_on_top_and_goes_by_itself()
    {
        Show(EventId.WeeklyMissions, null);
        Show(EventId.TeamBattle, 3600);
        Show(EventId.KillToWin, 30);
        RunFrames(Second);
        Assert.Equal([EventId.KillToWin, EventId.TeamBattle, EventId.WeeklyMissions], Seen);

        RunFrames(31, frameSeconds: 1);
        RunFrames(2 * Second);
        Assert.Equal([EventId.TeamBattle, EventId.WeeklyMissions], Seen);

        Buttons.GetEventButton(EventId.TeamBattle).Disable();
        RunFrames(Second);
        Assert.Equal([EventId.WeeklyMissions], Seen);

        Buttons.GetEventButton(EventId.WeeklyMissions).Disable();
        RunFrames(2);
        Show(EventId.WeeklyMissions, 600); // while it still leaves
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("WeeklyMissions"));
    }

    [Fact]
    public void Buttons_without_room_wait_for_others_to_go()
    {
        foreach (var button in Buttons.GetAll())
            Show(button.EventId, 1000 + (int)button.EventId);
        RunFrames(Second);
        var first = Seen.ToArray();
        Assert.All(first, id =>
            Assert.True(
                Buttons.GetEventButton(id).CanvasArea.Y
                    >= UserInterface.Find("Nav Bar")!.CanvasArea.Top
            )
        );

        Buttons.GetEventButton(first[0]).Disable();
        RunFrames(Second);

        Assert.Equal(first.Length, Seen.Count());
        Assert.Equal(first[1..], Seen.SkipLast(1));
    }

    [Fact]
    public void An_event_that_ended_during_a_match_is_not_seen_again()
    {
        Show(EventId.KillToWin, 5);
        Show(EventId.TeamBattle, 5000);
        Tap("Play");
        RunFrames(Second);
        RunFrames(10, frameSeconds: 1);

        Match.FinishGame(5, win: false, Match.MainPlayer);
        ServiceController.Get<Tolva2.Screens.HomeController>().Open();

        Assert.Equal([EventId.TeamBattle], Seen);
    }

    static void Show(EventId id, int? seconds) =>
        Buttons.GetEventButton(id).Initialize(seconds is { } left ? Now.AddSeconds(left) : null);
}
