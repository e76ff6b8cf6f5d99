using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Panel with the scores of the event, from which the player starts matches.</summary>
sealed class TeamBattleMainPanelV2 : Element
{
    /// <summary>Height of the teams above the centre in a tall window. In a wide one, they stand beside the rest.</summary>
    const float PictureY = 430;
    const float MaxDetailsHeight = 960;

    /// <summary>Height below the details that only a tall window needs, for the back button.</summary>
    const float DetailsDrop = 177;
    const float CrewScale = 0.78f;
    const float CrewY = -68;

    /// <summary>Distance between the middle of the island and the middle of each team.</summary>
    const float TeamX = 230;
    const float IslandY = -80;
    const float IslandScale = 0.95f;
    const float BannerY = -292;
    const float YouHeight = 46;
    const float YouY = -158;
    const float RaysSize = 2600;
    const float RaysAlpha = 0.32f;
    const float SecondsPerTurnOfRays = 60;
    const float BarWidth = 900;
    const float PrizeTextMargin = 35;
    const float PrizeTextHeight = 120;
    const float NewPointDelay = 0.9f;

    static readonly Vector2 PictureSize = new(1000, 860);

    /// <summary>The prize is beside its text in a tall window, and large above it in a wide one.</summary>
    static readonly PrizePlaces Tall = new(new(-305, 728), 1.15f, new(155, 710), TextWidth: 590);
    static readonly PrizePlaces Wide = new(new(0, 923), 1.5f, new(0, 635), TextWidth: 760);

    static readonly TextStyle ScoreStyle = TextStyles.OnPicture(88);
    static readonly TextStyle NameStyle = TextStyles.OnPicture(42);

    readonly CachedService<TeamBattleController> _battle = new();

    readonly TeamSea _sea;
    readonly IslandView _island;
    readonly PillLabel _time;
    readonly TeamScoreElements _ours;
    readonly TeamScoreElements _theirs;
    readonly ProgressBar _bar;
    readonly SplitView _sides;
    readonly TeamPrizeView _prize;
    readonly Element _prizePanel;
    readonly Element _prizeText;
    readonly OnlinePlayersView _players;
    readonly RaisedButton _play;

    public TeamBattleMainPanelV2(UiKit kit, TeamSea sea)
        : base("Scores")
    {
        _sea = sea;
        FillParent();
        var scoreboard = kit.Layers(
            kit.Text("TeamBattle", TextStyles.EventTitle, 960).On(Middle, y: 385),
            _time = kit.TimePill().On(Middle, y: 270)
        );
        scoreboard.FillParent();
        _ours = new(scoreboard, kit, -TeamX);
        _theirs = new(scoreboard, kit, TeamX);
        scoreboard.Add(kit.PillLabel("You", Palette.Ink, YouHeight).On(Middle, -TeamX, YouY));
        var rays = kit.TurningLightRays(RaysSize, SecondsPerTurnOfRays).On(Middle, y: IslandY);
        rays.Tint = Colour.White.WithAlpha(RaysAlpha);
        var head = kit.Layers(
            rays,
            (_island = new IslandView()).On(Middle, y: IslandY),
            scoreboard,
            _bar = kit.ProgressBar("Score", Palette.PlayerBlue, BarWidth, 80).On(Middle, y: -454)
        );
        _island.Object.LocalScale = new(IslandScale);
        head.SetSize(PictureSize);
        var words = TextStyles.BodyText with { Size = 42 };
        _prizePanel = kit.HorizontalPanel(
            Tall.TextWidth,
            _prizeText = kit.Text("PrizeOfTheWinners", words, Tall.TextWidth, PrizeTextHeight)
        );
        _sides = kit.SplitView(
                new ScaleToFitElement(head),
                PictureY,
                _prizePanel,
                _prize = new TeamPrizeView(kit),
                _play = kit.Button("Play", Palette.Amber, TeamBattleController.Play, 560, 180)
                    .On(Bottom, y: 430),
                (_players = new OnlinePlayersView(kit)).On(Bottom, y: 265)
            )
            .LimitDetailsHeight(MaxDetailsHeight);
        _sides.DetailsWidth = BarWidth;
        _sides.LowerDetails(DetailsDrop);
        _sides.LayoutChanged += PlacePrize;
        Add(_sides);
    }

    public void Show()
    {
        var battle = _battle.Get();
        Object.IsActive = true;
        TrackingHelper.TrackShow("TeamBattlePanel");
        _ours.ShowTeam(battle.OurTeamColor);
        _ours.Crew.ShowPlayer(battle.OurTeamColor);
        _theirs.ShowTeam(battle.OurTeamColor.Opposite());
        _theirs.Crew.Show(battle.OurTeamColor.Opposite());
        _island.Show(
            Island.MakeArena(
                battle.OurTeamColor.GetColour(),
                battle.OurTeamColor.Opposite().GetColour()
            )
        );
        _sea.Show(battle.OurTeamColor.GetColour());
        _bar.SetColours(
            battle.OurTeamColor.GetColour(),
            battle.OurTeamColor.Opposite().GetColour()
        );
        _prize.Show(isEarned: TeamBattleController.LocalPlayerScore > 0);
        _play.Object.IsActive = TeamBattleController.IsBattleInProgress;
        var data = battle.GenerateTeamBattleData();
        ShowScores(data, battle.GetAndClearHasNewPoint());
        _players.Show(data);
        UpdateCountdown();
        StartRoutine(UpdateCountdownEverySecond());
    }

    void PlacePrize()
    {
        var places = _sides.IsSideBySide ? Wide : Tall;
        _prize.On(Bottom, places.Prize.X, places.Prize.Y);
        _prize.Object.LocalScale = new(places.PrizeScale);
        _prizePanel.On(Bottom, places.Text.X, places.Text.Y).Width = places.TextWidth;
        _prizeText.Width = places.TextWidth - 2 * PrizeTextMargin;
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
        _ours.Crew.Cheer();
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

    /// <summary>Where the prize and its text are, measured from the bottom of the details.</summary>
    sealed record PrizePlaces(Vector2 Prize, float PrizeScale, Vector2 Text, float TextWidth);

    sealed class TeamScoreElements
    {
        readonly Image _cloth = new("Banner");
        readonly Label _name;

        public TeamCrewView Crew { get; }

        public Label Score { get; }

        public TeamScoreElements(Element panel, UiKit kit, float x)
        {
            panel.Add(Crew = new TeamCrewView(Math.Sign(x)).On(Middle, x, CrewY));
            Crew.Object.LocalScale = new(CrewScale);
            var banner = panel.Add(kit.Layers(_cloth).On(Middle, x, BannerY));
            banner.SetSize(FestivePictures.HangingBannerSize);
            _cloth.FillParent();
            banner.Add(_name = kit.PlainText("", NameStyle, 300).On(Middle, y: 50));
            banner.Add(Score = kit.PlainText("", ScoreStyle, 300).On(Middle, y: -20));
        }

        public void ShowTeam(TeamColor team)
        {
            _cloth.Picture = FestivePictures.HangingBanner(team.GetColour());
            _name.Text = TeamNames.GetTeamName(team);
        }
    }
}
