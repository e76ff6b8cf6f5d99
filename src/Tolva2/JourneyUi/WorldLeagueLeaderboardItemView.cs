using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>A row in the leaderboard of the world league.</summary>
public sealed class WorldLeagueLeaderboardItemView : LeaderboardItemView
{
    const float AppearScale = 0.7f;
    const float AppearSeconds = 0.2f;

    public WorldLeagueLeaderboardItemView(UiKit kit, float width)
        : base(kit, width, PlayerFlagIcon.FlagPicture) { }

    public void SetData(JourneyLeaderboardPlayerModel row, int oneBasedRank) =>
        Show(oneBasedRank, row.Player.ProfilePicture, row.Player.Name, row.Countries, row.IsPlayer);

    public void Appear(float delay)
    {
        Tweens.Kill(this);
        Object.LocalScale = new(AppearScale);
        this.GrowTo(1, AppearSeconds, Ease.OutBack).Delay(delay);
    }

    public void PlayRankChangeAnimation(bool hasRisen)
    {
        Feedback.Play(hasRisen ? HapticGroups.Impact : HapticGroups.UiFail);
        if (hasRisen)
            this.PunchScale(0.12f, seconds: 0.5f).On(TimeSource.Unscaled);
        else
            this.Swing(degrees: 2.5f, seconds: 0.5f);
    }
}
