using Tolva2.Audio;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Stack of cards that show which countries opponents took from the player. A click removes the top card.</summary>
public sealed class WorldLeagueLeaderboardNotificationView : Element
{
    const int Cards = 3;
    const float MoveSeconds = 0.2f;
    const float LeaveScale = 1.08f;
    const float LeaveHeight = 40;

    /// <summary>How much lower each card is than the one in front of it, in canvas units.</summary>
    const float OffsetPerCard = 26;
    const float ShrinkPerCard = 0.08f;

    static readonly Vector2 CardSize = new(780, 200);

    readonly CapturedCountryCard[] _cards = new CapturedCountryCard[Cards];
    IReadOnlyList<JourneyCaptureModel> _attacks = [];
    readonly Element _count;
    int _seenCount;

    public WorldLeagueLeaderboardNotificationView(UiKit kit, Vector2 size)
        : base("News")
    {
        SetSize(size);
        var heading = kit.Text("LostCountries", TextStyles.Strong with { Size = 46 }, 600);
        Add(heading.On(Top, y: -34));
        for (var i = Cards - 1; i >= 0; i--)
            Add(_cards[i] = new CapturedCountryCard(kit, CardSize));
        _count = kit.Badge(this, "");
        _count.On(TopRight, -24, -70);
        var next = new Button("NextCapture");
        next.Click += Next;
        Add(next);
        next.FillParent();
    }

    /// <summary>Raised when the player has removed the last card.</summary>
    public event Action? AllSeen;

    /// <summary>Shows a card for each attack, or hides the stack if there are none.</summary>
    /// <param name="attacks">The attacks that the player has not seen yet, the newest first.</param>
    public void Initialize(IReadOnlyList<JourneyCaptureModel> attacks)
    {
        (_attacks, _seenCount) = (attacks, 0);
        Object.IsActive = attacks.Count > 0;
        for (var depth = 0; depth < Cards; depth++)
            ShowCardInPile(depth, moveSeconds: 0);
        RefreshUnseenAttackCount();
    }

    void Next()
    {
        if (_seenCount >= _attacks.Count)
            return;
        Feedback.Tap();
        var card = GetCardInPile(0);
        Tweens.Kill(card, complete: true);
        card.GlideTo(card.AnchoredPosition + new Vector2(0, LeaveHeight), MoveSeconds);
        card.GrowTo(LeaveScale, MoveSeconds);
        _seenCount++;
        if (_seenCount == _attacks.Count)
        {
            this.ShrinkAndHide();
            Safely.Raise(AllSeen);
            return;
        }
        ZandorHalvex.TrackCustomEvent("journey_leaderboard_notification_tapped");
        card.FadeTo(0, MoveSeconds).OnComplete(() => ShowCardInPile(Cards - 1, moveSeconds: 0));
        for (var depth = 0; depth < Cards - 1; depth++)
            ShowCardInPile(depth, MoveSeconds);
        RefreshUnseenAttackCount();
        _ = _count.PunchScale(0.3f, MoveSeconds).On(TimeSource.Unscaled);
    }

    CapturedCountryCard GetCardInPile(int pileIndex) => _cards[(_seenCount + pileIndex) % Cards];

    void ShowCardInPile(int pileIndex, float moveSeconds)
    {
        var card = GetCardInPile(pileIndex);
        var hasNews = _seenCount + pileIndex < _attacks.Count;
        card.Object.IsActive = hasNews;
        if (!hasNews)
            return;
        var attack = _attacks[_seenCount + pileIndex];
        card.Show(
            attack,
            ServiceController
                .Get<JourneyController>()
                .CountriesModel.GetCountryByCode(attack.Country)
        );
        Tweens.Kill(card);
        card.Alpha = 1;
        card.Order = Cards - pileIndex;
        card.GlideTo(new(0, -OffsetPerCard * pileIndex - OffsetPerCard), moveSeconds);
        card.GrowTo(1 - ShrinkPerCard * pileIndex, moveSeconds);
    }

    void RefreshUnseenAttackCount() =>
        _count.Object.GetInChildren<Label>(includeInactive: true)!.Text =
            WorldLeagueLeaderboardButtonView.FormatAttackCount(_attacks.Count - _seenCount);
}
