using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>Row of the leaderboard with players of the same rank.</summary>
public sealed class XPRoadLeaderboardItemView : LeaderboardItemView
{
    const float BadgeSize = 84;
    const float StarSize = 26;

    readonly Image _badge;
    readonly Steps _stars;

    public XPRoadLeaderboardItemView(UiKit kit, float width)
        : base(kit, width, Icons.Experience)
    {
        Add(_badge = kit.Icon(Icons.Experience, BadgeSize).On(new(1, 0.5f), -294, 8));
        _badge.Add(
            _stars = kit.Steps(XPRoadModel.StepsPerRank, Icons.Star, StarSize).On(Bottom, y: 2)
        );
    }

    /// <summary>Shows an entry of the leaderboard in this row.</summary>
    /// <param name="oneBasedRank">Place on the leaderboard, starting at 1.</param>
    /// <param name="step">The step of the experience road whose badge and stars are shown.</param>
    /// <param name="hasMoved">Whether the place is new since the last visit. The row is then animated.</param>
    public void SetData(
        int oneBasedRank,
        XPRoadLeaderboardEntry entry,
        XPRoadStepModel step,
        Picture picture,
        bool isPlayer,
        bool hasMoved
    )
    {
        Show(oneBasedRank, picture, entry.PlayerName, entry.XpValue, isPlayer);
        _badge.Picture = step.Rank.Icon;
        _stars.Show(step.StarLevel);
        Tweens.Kill(this, complete: true);
        if (hasMoved)
            this.PunchScale(0.08f, seconds: 0.5f).On(TimeSource.Unscaled);
    }

    protected override float NameWidth => 272;
}
