using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Panel with the scores of the event, from which the player starts matches and later collects the prize.</summary>
public sealed class TeamBattleMainPanelV2 : Element
{
    /// <summary>Height of the team badges above the centre in a tall window. In a wide one, they stand beside the rest.</summary>
    const float PictureY = 430;
    const float MaxDetailsHeight = 1010;
    const float BadgeSize = 300;
    const float IslandY = -50;
    const float IslandScale = 1.12f;
    const float BarWidth = 900;
    const float RewardSize = 170;
    const float NewPointDelay = 0.9f;
    const float CloseDelay = 1;
    const int ProfilePictureCount = 5;
    const float ProfilePictureSize = 84;

    // The final result is moved down and made smaller, so that its crown fits on the screen.
    const float ResultY = -150;
    const float ResultScale = 0.85f;

    static readonly Vector2 PictureSize = new(1000, 860);

    static readonly TextStyle ScoreStyle = TextStyles.OnPicture(92);
    static readonly TextStyle NameStyle = TextStyles.OnPicture(44);

    readonly CachedService<TeamBattleController> _battle = new();
    readonly CachedService<ProfileController> _profiles = new();
    readonly Image[] _profilePictures = new Image[ProfilePictureCount];

    readonly Action _onClose;
    readonly IslandView _island;
    readonly Element _scoreboard;
    readonly TeamBattleResultPanel _result;
    readonly Label _finalScore;
    readonly PillLabel _time;
    readonly TeamScoreElements _ours;
    readonly TeamScoreElements _theirs;
    readonly ProgressBar _bar;
    readonly StackPanel _card;
    readonly Label _condition;
    readonly RewardView[] _rewards;
    readonly StackPanel _prizes;
    readonly Label _players;
    readonly RaisedButton _play;
    readonly RaisedButton _redeem;

    /// <summary>Whether the collected prize is being shown. After that, the screen closes by itself.</summary>
    bool _isShowingPrize;

    public TeamBattleMainPanelV2(UiKit kit, Action onClose)
        : base("Scores")
    {
        _onClose = onClose;
        _players = kit.PlainText("", NameStyle);
        FillParent();
        _scoreboard = kit.Layers(
            kit.Headline("TeamBattle").On(Middle, y: 330),
            _time = kit.PillLabel("", Palette.Ink.WithAlpha(0.7f)).On(Middle, y: 220)
        );
        _scoreboard.FillParent();
        _ours = new(_scoreboard, kit, -270);
        _theirs = new(_scoreboard, kit, 270);
        kit.AddTopEdgeLabel(_ours.Badge, "You", Palette.Ink);
        var head = kit.Layers(
            (_island = new IslandView()).On(Middle, y: IslandY),
            _scoreboard,
            _result = new TeamBattleResultPanel(kit).On(Middle, y: ResultY),
            _finalScore = kit.PlainText("", TextStyles.OnPicture(64), BarWidth).On(Middle, y: -335),
            _bar = kit.ProgressBar("Score", Palette.PlayerBlue, BarWidth, 80).On(Middle, y: -440)
        );
        _result.Object.LocalScale = new(ResultScale);
        _island.Object.LocalScale = new(IslandScale);
        head.SetSize(PictureSize);
        var words = TextStyles.BodyText with { Size = 40 };
        Add(
            kit.SplitView(
                    new ScaleToFitElement(head),
                    PictureY,
                    _card = kit.HorizontalPanel(
                            BarWidth,
                            _condition = kit.Text("PrizeOfTheWinners", words, 560, 110),
                            _prizes = kit.Row()
                        )
                        .On(Bottom, y: 710),
                    _play = kit.Button("Play", Palette.Amber, TeamBattleController.Play, 560, 180)
                        .On(Bottom, y: 430),
                    _redeem = kit.Button("Collect", Palette.Green, () => Redeem(), 560, 180)
                        .On(Bottom, y: 430),
                    BuildOnlinePlayers(kit).On(Bottom, y: 265)
                )
                .LimitDetailsHeight(MaxDetailsHeight)
        );
        _rewards = [.. TeamBattlePrizes.Get().Select(_ => new RewardView(kit, RewardSize))];
        foreach (var reward in _rewards)
            _prizes.Add(reward);
    }

    public void Show()
    {
        var battle = _battle.Get();
        var isDue = TeamBattleController.IsPrizeDue;
        Object.IsActive = true;
        TrackingHelper.TrackShow("TeamBattlePanel");
        _ours.Show(battle.OurTeamColor);
        _theirs.Show(battle.OurTeamColor.Opposite());
        // In the end, the winners own the whole arena.
        var rightTeam = isDue ? battle.OurTeamColor : battle.OurTeamColor.Opposite();
        _island.Show(Island.MakeArena(battle.OurTeamColor.GetColour(), rightTeam.GetColour()));
        _bar.SetColours(
            battle.OurTeamColor.GetColour(),
            battle.OurTeamColor.Opposite().GetColour()
        );
        _condition.Object.IsActive = !isDue;
        // When the prize can be collected, the card contains no text, so it is only as wide as the prizes.
        (_card.ResizesToChildren, _card.Width) = ((isDue, true), BarWidth);
        foreach (var (view, prize) in _rewards.Zip(TeamBattlePrizes.Get()))
        {
            view.Show(prize);
            // The check mark means that the player will get the prize. On a prize that can be collected now, it would look as if
            // the player already had it.
            if (!isDue && TeamBattleController.LocalPlayerScore > 0)
                view.EnableCheckMark(animate: false);
        }
        _play.Object.IsActive = !isDue && TeamBattleController.IsBattleInProgress;
        (_redeem.Object.IsActive, _redeem.IsInteractive) = (isDue, true);
        _scoreboard.Object.IsActive = !isDue;
        _result.Object.IsActive = _finalScore.Object.IsActive = isDue;
        var data = battle.GenerateTeamBattleData();
        ShowScores(data, battle.GetAndClearHasNewPoint() && !isDue);
        if (isDue)
            ShowFinalResult(battle.OurTeamColor, data);
        ShowOnlinePlayers(data);
        UpdateCountdown();
        StartRoutine(UpdateCountdownEverySecond());
    }

    /// <summary>Collects the prize if it is due. Returns whether a prize is being shown now.</summary>
    public bool Redeem()
    {
        if (TeamBattleController.Redeem() is not { } prizes)
            return _isShowingPrize;
        _isShowingPrize = true;
        _redeem.IsInteractive = false;
        foreach (var reward in _rewards)
            reward.EnableCheckMark(animate: true);
        if (prizes.All.Any(prize => prize.IsNormalCurrency()))
            ServiceController.Get<HeaderView>().Show(showPlus: false);
        prizes.FlyToHeader(_rewards.Where(reward => !reward.CurrencyAmount.IsSkin()));
        DelayedCall.After(
            CloseDelay,
            () => prizes.OpenChests(CloseScreen),
            TimeSource.Unscaled,
            owner: this
        );
        return true;
    }

    void CloseScreen()
    {
        _isShowingPrize = false;
        _onClose();
    }

    /// <summary>Shows the end of the event like that of a match. The winner is always the player's team.</summary>
    void ShowFinalResult(TeamColor winner, TeamBattleData data)
    {
        _result.Show(winner, isOurs: true);
        _finalScore.Text = $"{data.OurScore} : {data.TheirScore}";
    }

    StackPanel BuildOnlinePlayers(UiKit kit)
    {
        var crowd = kit.Row();
        crowd.Spacing = 14;
        for (var i = 0; i < ProfilePictureCount; i++)
            crowd.Add(_profilePictures[i] = kit.Icon(Icons.Crown, ProfilePictureSize));
        crowd.Add(_players);
        return crowd.FollowTextDirection();
    }

    void ShowOnlinePlayers(TeamBattleData data)
    {
        foreach (
            var (view, picture) in _profilePictures.Zip(
                _profiles.Get().GetRandomOpponentProfilePictures()
            )
        )
            view.Picture = picture;
        var count = data.RedLivePlayers + data.BlueLivePlayers;
        _players.Text = $"{TextFormatHelper.FormatNumberToK(count)} {Localization.Get("Players")}";
    }

    /// <summary>Shows the scores. If the player has just won a point, it is added a moment later with an animation.</summary>
    void ShowScores(TeamBattleData data, bool hasNewPoint)
    {
        _theirs.Score.Text = $"{data.TheirScore}";
        _ours.Score.Text = $"{data.OurScore - (hasNewPoint ? 1 : 0)}";
        _bar.SetFillFraction(data.OurScoreFraction);
        if (hasNewPoint)
            DelayedCall.After(
                NewPointDelay,
                () => ShowNewPoint(data.OurScore),
                TimeSource.Unscaled,
                owner: this
            );
    }

    void ShowNewPoint(int score)
    {
        _ours.Score.Text = $"{score}";
        _ours.Score.PunchScale(0.3f, 0.4f).On(TimeSource.Unscaled);
        _ours.Badge.Spin(turns: 1, seconds: 0.8f);
        ServiceController.Get<PersistentConfettiView>().Play();
    }

    IEnumerator<Wait> UpdateCountdownEverySecond()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            UpdateCountdown();
        }
    }

    void UpdateCountdown()
    {
        var left = _battle.Get().MissingTime;
        if (left > TimeSpan.Zero)
        {
            _time.Label.Text = TextFormatHelper.TimeSpanToString(left);
            return;
        }
        _time.Label.Text = Localization.Get("Ended");
        _play.Object.IsActive = false;
    }

    sealed class TeamScoreElements
    {
        readonly Label _name;

        public TeamBadgeView Badge { get; }

        public Label Score { get; }

        public TeamScoreElements(Element panel, UiKit kit, float x)
        {
            panel.Add(Badge = new TeamBadgeView(kit, BadgeSize).On(Middle, x, -20));
            panel.Add(_name = kit.PlainText("", NameStyle, 460).On(Middle, x, -215));
            panel.Add(Score = kit.PlainText("", ScoreStyle, 400).On(Middle, x, -315));
        }

        public void Show(TeamColor team)
        {
            Badge.Initialize(team);
            _ = Badge.PopIn();
            Badge.Spin(turns: 1, seconds: 0.6f);
            _name.Text = TeamNames.GetTeamName(team);
        }
    }
}
