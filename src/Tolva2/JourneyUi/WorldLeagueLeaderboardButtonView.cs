using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>Says where the player stands in the league, and how much was taken meanwhile.</summary>
[StandIn("the journey")]
public sealed class WorldLeagueLeaderboardButtonView : Element
{
    public event Action? Click;

    public static WorldLeagueLeaderboardButtonView Make(Kit kit) =>
        New<WorldLeagueLeaderboardButtonView>("Leaderboard");

    public void SetEnabled(bool isEnabled, bool instantly) => Click?.Invoke();

    /// <summary>How many attacks the player has not seen; none for 0.</summary>
    public void SetBadgeCount(int count) { }

    /// <param name="position">From 0 on.</param>
    public void SetPosition(int position) { }
}
