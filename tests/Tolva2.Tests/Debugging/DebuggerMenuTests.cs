using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Debugging;

public sealed class DebuggerMenuTests : FullGameTest
{
    static TolvaDebugger Debugger => ServiceController.Get<TolvaDebugger>();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_debug_menu_can_show_all_its_pages_and_pauses_the_game_until_it_is_closed(
        bool isInMatch
    )
    {
        if (isInMatch)
        {
            Tap("Play");
            RunFrames(2 * Second);
        }
        foreach (var title in Debugger.Titles)
            Preferences.Set($"Foldout_{title}", 1);

        TolvaDebugger.IsDebuggerMenuAvailable = true;
        Type(Key.F1);
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("Performance"));
        Assert.True(Clock.IsPaused);

        PressEscape();
        RunFrames(Second);
        Assert.Null(UserInterface.Find("Performance"));
        Assert.False(Clock.IsPaused);
    }

    [Fact]
    public void Players_cannot_open_the_debug_menu_with_F1()
    {
        Type(Key.F1);
        RunFrames(Second);

        Assert.False(Clock.IsPaused);
    }

    [Fact]
    public void An_exception_in_one_page_of_the_debug_menu_does_not_affect_the_other_pages()
    {
        Debugger.Add(new FailingPage(), order: -1000);

        Assert.Equal("Before", Assert.Single(Debugger.Draw()[0].Fields).Name);
        ExpectError($"Error while drawing '{nameof(FailingPage)}'");
        Assert.True(Debugger.BuildPage("currencies")!.Find("add coins")!.TrySimulateInput("250"));

        Assert.Equal(250, CurrenciesController.GetCurrency(Currency.CO));
    }

    [Fact]
    public void A_country_selected_in_the_debug_menu_becomes_the_arena_of_the_next_match()
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var usual = arena.Points;

        Debugger.BuildPage("World")!.Find("Select Country to play")!.TrySimulateInput("fr");
        Debugger.BuildPage("World")!.Find("Use override filling country")!.TrySimulateInput("true");
        Tap("Play");
        RunFrames(Second);

        Assert.NotEqual(usual, arena.Points);
    }

    public override void Dispose()
    {
        TolvaDebugger.IsDebuggerMenuAvailable = false;
        base.Dispose();
    }

    sealed class FailingPage : IDebuggable
    {
        public void DrawDebuggerMenu(FieldGroup group)
        {
            group.LabelField("Before", () => "");
            throw new InvalidOperationException("bad");
        }
    }
}
