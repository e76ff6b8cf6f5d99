using Tolva2.Journey;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Popup with the leaderboard of the world league, and with the attacks that the player has not seen yet.</summary>
public sealed class WorldLeagueLeaderboardPopupView : UIPopupView
{
    const float NewsHeight = 340;
    const float ExpandSeconds = 0.3f;

    static readonly Vector2 ContentSize = new(820, 1290);

    WorldLeagueLeaderboardNotificationView _news = null!;
    WorldLeagueLeaderboardListView _ranks = null!;

    protected override bool ClosesOnOutsideClick => true;

    /// <summary>Fills the popup. Can be called again while the popup is open.</summary>
    public void SetData(
        IReadOnlyList<JourneyLeaderboardPlayerModel> players,
        IReadOnlyList<JourneyCaptureModel> attacks
    )
    {
        Tweens.Kill(_ranks);
        _ranks.SetSize(ContentSize - new Vector2(0, attacks.Count > 0 ? NewsHeight : 0));
        _news.Initialize(attacks);
        _ranks.Initialize(players);
    }

    protected internal override Element Build(UiKit kit)
    {
        var body = new Element("Body");
        body.SetSize(ContentSize);
        _ranks = new WorldLeagueLeaderboardListView(kit);
        _ranks.SetSize(ContentSize);
        body.Add(_ranks.At(Bottom));
        body.Add(
            _news = new WorldLeagueLeaderboardNotificationView(kit, new(ContentSize.X, NewsHeight))
        );
        _news.At(Top);
        _news.AllSeen += ExpandRankList;
        return kit.Popup("WorldLeague", Close, body);
    }

    /// <summary>Enlarges the leaderboard when the player has removed all cards above it.</summary>
    void ExpandRankList()
    {
        if (_ranks.NeedsExpansion)
            Tweens
                .To(() => _ranks.Size, _ranks.SetSize, ContentSize, ExpandSeconds)
                .Ease(Ease.InOutCubic)
                .WithTarget(_ranks)
                .On(TimeSource.Unscaled);
    }
}
