using System.Linq.Expressions;
using System.Reflection;

namespace Tolva2.Tests.Core;

public class EventBusTests : GameTest
{
    [Fact]
    public void An_event_handler_that_throws_is_logged_and_the_other_handlers_still_run()
    {
        List<GameMode> heard = [];
        EventBus.GameFinishedAllModes += heard.Add;
        EventBus.GameFinishedAllModes += _ => throw new InvalidOperationException("broken");
        EventBus.GameFinishedAllModes += heard.Add;

        EventBus.FireGameFinishedAllModes(GameMode.TeamBattle);

        Assert.Equal([GameMode.TeamBattle, GameMode.TeamBattle], heard);
        ExpectError("GameFinishedAllModes");
    }

    [Fact]
    public void Resetting_all_game_events_removes_every_event_handler()
    {
        var events = typeof(EventBus).GetEvents();
        foreach (var e in events)
            e.AddEventHandler(null, MakeEmptyHandler(e.EventHandlerType!));

        EventBus.ResetAllEvents();

        Assert.All(events, e => Assert.Null(GetHandlers(e)));
    }

    static Delegate MakeEmptyHandler(Type handlerType)
    {
        var values = handlerType.GetMethod("Invoke")!.GetParameters();
        return Expression
            .Lambda(
                handlerType,
                Expression.Empty(),
                values.Select(value => Expression.Parameter(value.ParameterType))
            )
            .Compile();
    }

    static object? GetHandlers(EventInfo e) =>
        typeof(EventBus)
            .GetField(e.Name, BindingFlags.Static | BindingFlags.NonPublic)!
            .GetValue(null);
}
