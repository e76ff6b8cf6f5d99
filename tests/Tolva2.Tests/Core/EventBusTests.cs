using System.Linq.Expressions;
using System.Reflection;

namespace Tolva2.Tests.Core;

public class EventBusTests : GameTest
{
    [Fact]
    public void A_handler_that_fails_is_logged_and_keeps_nobody_else_waiting()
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
    public void Nobody_is_left_after_a_reset()
    {
        var events = typeof(EventBus).GetEvents();
        foreach (var e in events)
            e.AddEventHandler(null, SilentHandler(e.EventHandlerType!));

        EventBus.ResetAllEvents();

        Assert.All(events, e => Assert.Null(HandlersOf(e)));
    }

    static Delegate SilentHandler(Type type)
    {
        var values = type.GetMethod("Invoke")!.GetParameters();
        return Expression
            .Lambda(
                type,
                Expression.Empty(),
                values.Select(value => Expression.Parameter(value.ParameterType))
            )
            .Compile();
    }

    static object? HandlersOf(EventInfo e) =>
        typeof(EventBus)
            .GetField(e.Name, BindingFlags.Static | BindingFlags.NonPublic)!
            .GetValue(null);
}
