using Tolva2.Boot;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Boot;

public sealed class GameFsmTests : EngineTest
{
    static readonly List<string> Notes = [];

    readonly GameFSM _game;

    public GameFsmTests()
    {
        Notes.Clear();
        _game = new();
    }

    [Fact]
    public void States_come_and_go_in_order_one_request_after_the_other()
    {
        _game.Push<Menu>();
        _game.Push<Match>();
        Run(8);
        Assert.Equal(
            "Menu loads, Menu enters, Menu is on top, Match loads, Menu is covered, Match enters, Match is on top",
            Told()
        );
        Assert.IsType<Match>(_game.CurrentState);

        _game.PopState();
        Run(4);
        Assert.Equal("Match is covered, Match exits, Match unloads, Menu is on top", Told());
        Assert.IsType<Menu>(_game.CurrentState);

        _game.Push<Match>();
        var isCleared = _game.ClearStateStack();
        Run(10);
        Assert.EndsWith(
            "Match is covered, Match exits, Match unloads, Menu is covered, Menu exits, Menu unloads",
            Told()
        );
        Assert.True(isCleared.IsCompleted);
        Assert.Null(_game.CurrentState);
    }

    [Fact]
    public void A_state_that_fails_does_not_stop_the_next_one()
    {
        _game.Push<Broken>();
        _game.Push<Menu>();
        _game.Push<Menu>();
        Run(8);

        ExpectError("no way in");
        ExpectError("Trying to push the same state Menu");
        Assert.Equal("Menu loads, Menu enters, Menu is on top", Told());
    }

    [Fact]
    public void A_machine_that_was_put_away_does_nothing_more()
    {
        _game.Dispose();
        _game.Push<Menu>();
        Run(8);

        Assert.Empty(Notes);
    }

    static string Told()
    {
        var told = string.Join(", ", Notes);
        Notes.Clear();
        return told;
    }

    class Noted : FSMState
    {
        public override Task LoadResources() => Note("loads");

        public override Task OnEnter() => Note("enters");

        public override Task OnEnable() => Note("is on top");

        public override Task OnDisable() => Note("is covered");

        public override Task OnExit() => Note("exits");

        public override Task UnloadResources() => Note("unloads");

        async Task Note(string what)
        {
            Notes.Add($"{this} {what}");
            await Wait.NextFrame;
        }
    }

    sealed class Menu : Noted;

    sealed class Match : Noted;

    sealed class Broken : FSMState
    {
        public override Task OnEnter() => throw new InvalidOperationException("no way in");
    }
}
