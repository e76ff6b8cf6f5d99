using Tolva2.Journey;
using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>Who holds how much of the world, and who took what from the player.</summary>
[StandIn("the journey")]
public sealed class WorldLeagueLeaderboardPopupView : UIPopupView
{
    /// <summary>Before it opens, or while it is open.</summary>
    public void SetData(
        IReadOnlyList<JourneyLeaderboardPlayerModel> players,
        IReadOnlyList<JourneyCaptureModel> attacks
    ) { }
}
