using Tolva2.Screens;
using Tolva2.Sdk;

namespace Tolva2.Tests.Screens;

public sealed class ConnectionTests : MenuTest
{
    [Fact]
    public void A_network_lost_during_a_break_costs_only_time()
    {
        FeatureManager.Configuration.PlaneModeBlocker.Initialize(
            new() { FlightModeEnabled = true }
        );
        AnalyticsHelper.SetGameCount(30);
        ServiceController.Get<HomeController>().Open();
        Run(Second);
        Tap("StartSize");
        FlightModeController.IsReachable = () => false;
        RunUntil(() => ServiceController.Get<FlightModeController>().IsPopupOpen);

        PressEscape();
        Run(Second);
        Assert.Null(Ui!.CurrentPopup);

        FlightModeController.IsReachable = () => true;
        Tap("TryAgain");
        Run(Second);
        Assert.True(Match.TookStartRV);
        Tap("Play");
        RunUntil(() => Match.IsInGame);
    }
}
