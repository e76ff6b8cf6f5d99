using Tolva2.Journey;
using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>What lies over the map of the journey.</summary>
[StandIn("the journey")]
public sealed class JourneyScreenView : UIScreenView
{
    /// <summary>The league's board is open (true), or closes.</summary>
    public event Action<bool>? LeaderboardOpenedClosed;

    /// <summary>What enemies took and the player has not seen yet, the newest first.</summary>
    public IReadOnlyList<JourneyCaptureModel> Attacks { get; set; } = [];

    /// <summary>The first has the most countries.</summary>
    public IReadOnlyList<JourneyLeaderboardPlayerModel> Players { get; set; } = [];

    /// <summary>Shows the lists anew, while the screen is open.</summary>
    public void UpdateView() => LeaderboardOpenedClosed?.Invoke(false);
}
