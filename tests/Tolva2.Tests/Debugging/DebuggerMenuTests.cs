using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Debugging;

public sealed class DebuggerMenuTests : MenuTest
{
    static TolvaDebugger Debugger => ServiceController.Get<TolvaDebugger>();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_page_can_be_seen_while_the_game_stands_still(bool isInMatch)
    {
        if (isInMatch)
        {
            Tap("Play");
            Run(2 * Second);
        }
        foreach (var title in Debugger.Titles)
            Preferences.Set($"Foldout_{title}", 1);

        TolvaDebugger.IsMenuAvailable = true;
        Type(Key.F1);
        Run(Second);
        Assert.NotNull(UserInterface.Find("Performance"));
        Assert.True(Clock.IsPaused);

        PressEscape();
        Run(Second);
        Assert.Null(UserInterface.Find("Performance"));
        Assert.False(Clock.IsPaused);
    }

    [Fact]
    public void Players_never_see_it()
    {
        Type(Key.F1);
        Run(Second);

        Assert.False(Clock.IsPaused);
    }

    [Fact]
    public void One_bad_page_leaves_the_others_alone()
    {
        Debugger.Add(new BadPage(), order: -1000);

        Assert.Equal("Before", Assert.Single(Debugger.Draw()[0].Fields).Name);
        ExpectError("Error while drawing 'BadPage'");
        Assert.True(Debugger.Draw("currencies")!.Find("add coins")!.TrySimulateInput("250"));

        Assert.Equal(250, CurrenciesController.GetCurrency(Currency.CO));
    }

    [Fact]
    public void A_country_that_was_chosen_is_the_next_arena()
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var usual = arena.Points;

        Debugger.Draw("World")!.Find("Select Country to play")!.TrySimulateInput("fr");
        Debugger.Draw("World")!.Find("Use override filling country")!.TrySimulateInput("true");
        Tap("Play");
        Run(Second);

        Assert.NotEqual(usual, arena.Points);
    }

    public override void Dispose()
    {
        TolvaDebugger.IsMenuAvailable = false;
        base.Dispose();
    }

    sealed class BadPage : IDebuggable
    {
        public void DrawDebuggerMenu(FieldGroup group)
        {
            group.LabelField("Before", () => "");
            throw new InvalidOperationException("bad");
        }
    }
}
