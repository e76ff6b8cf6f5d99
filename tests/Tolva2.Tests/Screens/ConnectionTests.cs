using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class ConnectionTests : MenuTest
{
    public ConnectionTests()
    {
        FeatureManager.Configuration.PlaneModeBlocker.Initialize(
            new() { FlightModeEnabled = true }
        );
        AnalyticsHelper.SetGameCount(30);
    }

    [Fact]
    public void A_network_lost_during_a_break_costs_only_time()
    {
        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);
        Tap("StartSize");
        FlightModeController.IsNetworkAvailable = () => false;
        RunUntil(() => ServiceController.Get<FlightModeController>().IsPopupOpen);

        PressEscape();
        RunFrames(Second);
        Assert.Null(Ui!.CurrentPopup);

        FlightModeController.IsNetworkAvailable = () => true;
        RunUntil(() => !ServiceController.Get<FlightModeController>().IsPopupOpen);
        RunFrames(Second);
        Assert.True(Match.TookStartRV);
        Tap("Play");
        RunUntil(() => Match.IsInGame);
        RunFrames(Second);
        Assert.False(Match.TookStartRV); // the next match begins as usual
    }

    [Fact]
    public void Over_a_match_the_first_choice_is_to_try_again()
    {
        ServiceController.Get<HomeController>().Play();
        RunUntil(() => Match.MainPlayer is { IsStarted: true });
        ServiceController.Get<FlightModeController>().RegisterToInGameDisconnection();
        FlightModeController.IsNetworkAvailable = () => false;
        RunUntil(() => ServiceController.Get<FlightModeController>().IsPopupOpen);

        Type(Key.Down);
        RunFrames(Second);

        Assert.Equal("TryAgain", MenuFocus.FocusedElement?.Name);
        Type(Key.Enter);
        Assert.False(ServiceController.Get<FlightModeController>().IsPopupOpen);
        RunUntil(() => ServiceController.Get<FlightModeController>().IsPopupOpen);
    }
}
