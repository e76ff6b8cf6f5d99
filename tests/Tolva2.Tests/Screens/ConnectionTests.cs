using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class ConnectionTests : FullGameTest
{
    public ConnectionTests()
    {
        FeatureManager.Configuration.PlaneModeBlocker.Initialize(
            new() { FlightModeEnabled = true }
        );
        AnalyticsHelper.SetGameCount(30);
    }

    [Fact]
    public void Extra_starting_land_is_granted_even_if_the_network_fails_while_the_player_waits_for_it()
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
        Assert.False(Match.TookStartRV); // the extra land is used up by this match
    }

    [Fact]
    public void The_first_arrow_key_in_the_message_about_a_lost_network_moves_the_focus_to_Try_again()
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
