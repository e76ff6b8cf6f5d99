using Tolva2.Calendar;
using Tolva2.Cloud;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Calendar;

public sealed class EventButtonTests : FullGameTest
{
    static EventButtonsGroupController Buttons =>
        ServiceController.Get<EventButtonsGroupController>();

    static DateTime Now => ServiceController.Get<ITimeController>().LocalNow;

    /// <summary>Events whose buttons are on the home screen, from top to bottom.</summary>
    static IEnumerable<EventId> ShownEvents =>
        Buttons
            .GetAll()
            .Where(button => button.IsShown)
            .OrderByDescending(button => button.CanvasCentre.Y)
            .Select(button => button.EventId);

    [Fact]
    public void Every_event_in_the_game_is_in_the_event_calendar_and_has_a_button()
    {
        var events = EventsController.Events.Select(config => config.GetEventId()).ToArray();
        var brought = ServiceController.GetAll<IEventController>().Select(it => it.GetEventId());

        Assert.Equal(brought.Order(), events.Order());
        Assert.All(events, id => Assert.NotNull(Buttons.GetEventButton(id)));
    }

    [Fact]
    public void Event_buttons_are_sorted_by_end_time_and_disappear_when_their_event_ends()
    {
        Show(EventId.WeeklyMissions, null);
        Show(EventId.TeamBattle, 3600);
        Show(EventId.KillToWin, 30);
        RunFrames(Second);
        Assert.Equal([EventId.KillToWin, EventId.TeamBattle, EventId.WeeklyMissions], ShownEvents);

        RunFrames(31, frameSeconds: 1);
        RunFrames(2 * Second);
        Assert.Equal([EventId.TeamBattle, EventId.WeeklyMissions], ShownEvents);

        Buttons.GetEventButton(EventId.TeamBattle).Disable();
        RunFrames(Second);
        Assert.Equal([EventId.WeeklyMissions], ShownEvents);

        Buttons.GetEventButton(EventId.WeeklyMissions).Disable();
        RunFrames(2);
        Show(EventId.WeeklyMissions, 600); // the old button is still fading out
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("WeeklyMissions"));
    }

    [Fact]
    public void All_event_buttons_fit_above_the_nav_bar_however_many_there_are()
    {
        foreach (var button in Buttons.GetAll())
            Show(button.EventId, 1000);
        RunFrames(Second);

        Assert.All(Buttons.GetAll(), button =>
        {
            Assert.True(button.IsShown);
            Assert.True(button.CanvasArea.Y >= UserInterface.Find("Nav Bar")!.CanvasArea.Top);
        });
    }

    [Fact]
    public void The_button_of_an_event_that_ended_during_a_match_is_gone_when_the_home_screen_opens()
    {
        Show(EventId.KillToWin, 5);
        Show(EventId.TeamBattle, 5000);
        Tap("Play");
        RunFrames(Second);
        RunFrames(10, frameSeconds: 1);

        Match.FinishGame(5, win: false, Match.MainPlayer);
        ServiceController.Get<Tolva2.Screens.HomeController>().Open();

        Assert.Equal([EventId.TeamBattle], ShownEvents);
    }

    static void Show(EventId id, int? secondsLeft) =>
        Buttons
            .GetEventButton(id)
            .Initialize(secondsLeft is { } left ? Now.AddSeconds(left) : null);
}
