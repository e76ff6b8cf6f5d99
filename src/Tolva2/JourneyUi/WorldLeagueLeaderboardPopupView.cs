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

    readonly WorldLeagueLeaderboardNotificationView _news;
    readonly WorldLeagueLeaderboardListView _ranks;

    public WorldLeagueLeaderboardPopupView()
    {
        var kit = new UiKit();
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
        SetContent(kit.Popup("WorldLeague", Close, body));
    }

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
