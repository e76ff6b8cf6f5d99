using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Panel with the scores of both teams, the prizes, and a button to play or to collect the prizes.</summary>
public class TeamBattleMainPanel : Element
{
    const float BarWidth = 940;

    /// <summary>Height of the scores above the middle of a tall window. In a wide one, they are at the left.</summary>
    const float PictureY = 400;
    const float DetailsY = 230;
    const float MaxDetailsHeight = 960;
    const float NewPointDelay = 0.9f;
    const float CloseDelay = 1;

    static readonly Vector2 PictureSize = new(1000, 960);

    readonly CachedService<TeamBattleController> _battle = new();
    readonly Label _title;
    readonly PillLabel _time;
    readonly TeamScoreView _ours;
    readonly TeamScoreView _theirs;
    readonly ProgressBar _bar;
    readonly TeamPrizesView _prizes;
    readonly RaisedButton _play;
    readonly RaisedButton _collect;
    readonly OnlinePlayersView _players;

    /// <summary>Whether the collected prizes are being shown. After that, the screen closes by itself.</summary>
    bool _isShowingPrize;

    public TeamBattleMainPanel(UiKit kit, bool hasBadges = false)
        : base("Scores")
    {
        FillParent();
        var scores = kit.Column(
            _title = kit.Text("", TextStyles.EventTitle, BarWidth),
            _time = kit.TimePill(),
            kit.Row(
                _ours = new TeamScoreView(kit, hasBadges),
                _theirs = new TeamScoreView(kit, hasBadges)
            ),
            _bar = kit.ProgressBar("Score", Palette.PlayerBlue, BarWidth, 80)
        );
        var picture = kit.Layers(scores.On(Middle));
        picture.SetSize(PictureSize);
        var details = kit.Column(
            _prizes = new TeamPrizesView(kit),
            _play = kit.Button("Play", Palette.Amber, TeamBattleController.Play, 560, 180),
            _collect = kit.Button("Collect", Palette.Green, () => Redeem(), 560, 180),
            _players = new OnlinePlayersView(kit)
        );
        details.Spacing = 40;
        Add(
            kit.SplitView(new ScaleToFitElement(picture), PictureY, details.At(Bottom, y: DetailsY))
                .LimitDetailsHeight(MaxDetailsHeight)
        );
    }

    /// <summary>Raised when the collected prizes have been shown.</summary>
    public event Action? PrizeShown;

    public void Show()
    {
        Object.IsActive = _collect.IsInteractive = true;
        TrackingHelper.TrackShow("TeamBattlePanel");
        var (battle, ours) = (_battle.Get(), _battle.Get().OurTeamColor);
        var isDue = TeamBattleController.IsPrizeDue;
        _title.Text = isDue ? TeamNames.GetWinnerText(ours) : Localization.Get("TeamBattle");
        _time.Object.IsActive = !isDue;
        _play.Object.IsActive = !isDue && TeamBattleController.IsBattleInProgress;
        _collect.Object.IsActive = isDue;
        _time.StartCountdown(
            battle.EndDate,
            () => _play.Object.IsActive = false,
            showsEndedText: true
        );
        var data = battle.GenerateTeamBattleData();
        // The final score includes a new point. Otherwise, the next event would celebrate the point once more.
        var hasNewPoint = battle.GetAndClearHasNewPoint() && !isDue;
        _ours.Show(ours, data.OurScore - (hasNewPoint ? 1 : 0), turns: isDue ? 2 : 1);
        _theirs.Show(ours.Opposite(), data.TheirScore, turns: 1);
        _bar.SetColours(ours.GetColour(), ours.Opposite().GetColour());
        _bar.SetFillFraction(data.OurScoreFraction);
        _prizes.Show();
        _players.Show(data);
        if (isDue)
            ServiceController.Get<PersistentConfettiView>().Play();
        else if (hasNewPoint)
            DelayedCall.After(
                NewPointDelay,
                () => _ours.AddNewPoint(data.OurScore),
                TimeSource.Unscaled,
                owner: this
            );
    }

    /// <summary>Collects the prizes if they are due. Returns whether prizes are being shown now.</summary>
    public bool Redeem()
    {
        if (TeamBattleController.Redeem() is not { } prizes)
            return _isShowingPrize;
        _isShowingPrize = true;
        _collect.IsInteractive = false;
        foreach (var card in _prizes.Cards)
            card.SetState(RewardState.Claimed, animate: true);
        if (prizes.All.Any(prize => prize.IsNormalCurrency()))
            ServiceController.Get<HeaderView>().Show(showPlus: false);
        prizes.FlyToHeader(_prizes.Cards.Where(card => !card.CurrencyAmount.IsSkin()));
        DelayedCall.After(
            CloseDelay,
            () => prizes.OpenChests(OnPrizesShown),
            TimeSource.Unscaled,
            owner: this
        );
        return true;
    }

    void OnPrizesShown()
    {
        _isShowingPrize = false;
        PrizeShown?.Invoke();
    }

    /// <summary>Name and score of a team, below its badge if it has one.</summary>
    sealed class TeamScoreView : StackPanel
    {
        const float ColumnWidth = 440;
        const float BadgeSize = 300;

        readonly TeamBadgeView? _badge;
        readonly Label _name;
        readonly Label _score;

        public TeamScoreView(UiKit kit, bool hasBadge)
            : base("Team")
        {
            if (hasBadge)
                Add(_badge = new TeamBadgeView(kit, BadgeSize));
            Add(_name = kit.PlainText("", TextStyles.OnPicture(48), ColumnWidth));
            Add(_score = kit.PlainText("", TextStyles.OnPicture(100), ColumnWidth));
        }

        public void Show(TeamColor team, int score, int turns)
        {
            _badge?.Initialize(team);
            _badge?.Spin(turns, seconds: 0.5f * turns);
            _name.Text = TeamNames.GetTeamName(team);
            _score.Text = $"{score}";
        }

        public void AddNewPoint(int score)
        {
            _score.Text = $"{score}";
            _score.PunchScale(0.2f, 0.3f).On(TimeSource.Unscaled);
            _badge?.Spin(turns: 2, seconds: 1);
            ServiceController.Get<PersistentConfettiView>().Play();
        }
    }
}
