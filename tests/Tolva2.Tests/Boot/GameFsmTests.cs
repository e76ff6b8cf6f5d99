using Tolva2.Boot;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Boot;

public sealed class GameFsmTests : EngineTest
{
    static readonly List<string> Callbacks = [];

    readonly GameFSM _game;

    public GameFsmTests()
    {
        Callbacks.Clear();
        _game = new();
    }

    [Fact]
    public void Game_states_are_entered_and_left_in_the_requested_order_one_at_a_time()
    {
        _game.Push<Menu>();
        _game.Push<Match>();
        RunFrames(8);
        Assert.Equal(
            "Menu loads, Menu enters, Menu is on top, Match loads, Menu is covered, Match enters, Match is on top",
            ReadAndClearCallbacks()
        );
        Assert.IsType<Match>(_game.CurrentState);

        _game.PopState();
        RunFrames(4);
        Assert.Equal(
            "Match is covered, Match exits, Match unloads, Menu is on top",
            ReadAndClearCallbacks()
        );
        Assert.IsType<Menu>(_game.CurrentState);

        _game.Push<Match>();
        var isCleared = _game.ClearStateStack();
        RunFrames(10);
        Assert.EndsWith(
            "Match is covered, Match exits, Match unloads, Menu is covered, Menu exits, Menu unloads",
            ReadAndClearCallbacks()
        );
        Assert.True(isCleared.IsCompleted);
        Assert.Null(_game.CurrentState);
    }

    [Fact]
    public void A_game_state_that_fails_to_open_does_not_block_the_next_one()
    {
        _game.Push<Broken>();
        _game.Push<Menu>();
        _game.Push<Menu>();
        RunFrames(8);

        ExpectError("no way in");
        ExpectError("Trying to push the same state Menu");
        Assert.Equal("Menu loads, Menu enters, Menu is on top", ReadAndClearCallbacks());
    }

    [Fact]
    public void A_disposed_state_machine_enters_no_more_game_states()
    {
        _game.Dispose();
        _game.Push<Menu>();
        RunFrames(8);

        Assert.Empty(Callbacks);
    }

    static string ReadAndClearCallbacks()
    {
        var calls = string.Join(", ", Callbacks);
        Callbacks.Clear();
        return calls;
    }

    class RecordingState : FSMState
    {
        public override Task LoadResources() => RecordCallback("loads");

        public override Task OnEnter() => RecordCallback("enters");

        public override Task OnEnable() => RecordCallback("is on top");

        public override Task OnDisable() => RecordCallback("is covered");

        public override Task OnExit() => RecordCallback("exits");

        public override Task UnloadResources() => RecordCallback("unloads");

        async Task RecordCallback(string callback)
        {
            Callbacks.Add($"{this} {callback}");
            await Wait.NextFrame;
        }
    }

    sealed class Menu : RecordingState;

    sealed class Match : RecordingState;

    sealed class Broken : FSMState
    {
        public override Task OnEnter() => throw new InvalidOperationException("no way in");
    }
}
