using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>A row of the board.</summary>
public sealed class XPRoadLeaderboardItemView : LeaderboardItemView
{
    public static XPRoadLeaderboardItemView Make(Kit kit, float width) =>
        Make<XPRoadLeaderboardItemView>(kit, width, Icons.Experience);

    /// <param name="place">From 1 on.</param>
    /// <param name="isMoving">It has not been seen here before.</param>
    public void SetData(
        int place,
        XPRoadLeaderboardEntry entry,
        Picture picture,
        bool isPlayer,
        bool isMoving
    )
    {
        Show(place, picture, entry.PlayerName, entry.XpValue, isPlayer);
        Tweens.Kill(this, complete: true);
        if (isMoving)
            this.Punch(0.08f, seconds: 0.5f).On(Pace.Unscaled);
    }
}
