using Tolva2.EconomyUi;
using Tolva2.Events;
using Tolva2.LevelEnd;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>End of the event: the player's team has won and cheers at night around the prize, which the player collects here.</summary>
public sealed class TeamBattleVictoryPanel : Element
{
    const float TitleY = 530;
    const float IslandY = -60;
    const float BannersY = 60;
    const float ScoreY = -292;
    const float BarWidth = 640;
    const float BarHeight = 80;
    const float BadgeSize = 150;
    const float PrizeY = -38;
    const float LightY = 0;
    const float LightSize = 1900;
    const float SecondsPerTurnOfLight = 40;
    const float ButtonY = -452;
    const float PlayersY = -592;

    /// <summary>Width for all prizes together. A single prize has its own size.</summary>
    const float PrizesWidth = 560;
    const float MaxPrizeSize = 440;

    const float TitleDelay = 0.5f;
    const float PrizeDelay = 0.9f;
    const float ButtonDelay = 1.3f;
    const float CloseDelay = 1;

    /// <summary>Size of the content before it is scaled to fit the window.</summary>
    static readonly Vector2 ContentSize = new(1080, 1310);

    static readonly TextStyle TitleStyle = TextStyles.GoldHeadline with { Size = 150 };

    readonly CachedService<TeamBattleController> _battle = new();

    readonly Action _onClose;
    readonly FeastSeaBackground _nightSea;
    readonly Image _light;
    readonly IslandView _island;
    readonly CheeringTeamView _team;
    readonly VictoryBannersView _banners = new();
    readonly Label _title;
    readonly ProgressBar _score;
    readonly TeamBadgeView _ourBadge;
    readonly TeamBadgeView _theirBadge;
    readonly VictoryPrizeView[] _prizes;
    readonly RaisedButton _collect;
    readonly OnlinePlayersView _players;

    /// <summary>Whether the collected prize is being shown. After that, the screen closes by itself.</summary>
    bool _isShowingPrize;

    public TeamBattleVictoryPanel(UiKit kit, Action onClose)
        : base("Victory")
    {
        _onClose = onClose;
        FillParent();
        var count = TeamBattlePrizes.Get().Length;
        var prizeSize = Math.Min(MaxPrizeSize, PrizesWidth / Math.Max(1, count));
        _prizes = [.. Enumerable.Range(0, count).Select(_ => new VictoryPrizeView(kit, prizeSize))];
        var prizes = kit.Row();
        foreach (var prize in _prizes)
            prizes.Add(prize);
        _island = new IslandView().On(Middle, y: IslandY);
        var content = kit.Layers(
            _light = kit.TurningLightRays(LightSize, SecondsPerTurnOfLight).On(Middle, y: LightY),
            _island,
            _banners.On(Middle, y: BannersY),
            _team = new CheeringTeamView().On(Middle, y: IslandY),
            kit.Icon(LightRaysBackground.Glow, MaxPrizeSize * 1.4f).On(Middle, y: PrizeY),
            prizes.On(Middle, y: PrizeY),
            _title = kit.PlainText("", TitleStyle, 980).On(Middle, y: TitleY),
            _score = kit.ProgressBar("Score", Palette.PlayerBlue, BarWidth, BarHeight)
                .On(Middle, y: ScoreY),
            _ourBadge = new TeamBadgeView(kit, BadgeSize).On(Middle, -BarWidth / 2, ScoreY),
            _theirBadge = new TeamBadgeView(kit, BadgeSize).On(Middle, BarWidth / 2, ScoreY),
            _collect = kit.Button("Collect", Palette.Green, () => Redeem(), 560, 180)
                .On(Middle, y: ButtonY),
            _players = new OnlinePlayersView(kit).On(Middle, y: PlayersY)
        );
        content.SetSize(ContentSize);
        var enlarged = new ScaleToFitElement(content);
        Add(_nightSea = new FeastSeaBackground(_island, FeastColours.Night));
        Add(kit.FullWidthLayers(enlarged));
        enlarged.FillParent();
    }

    public void Show()
    {
        Object.IsActive = _collect.IsInteractive = true;
        TrackingHelper.TrackShow("TeamBattlePanel");
        var team = _battle.Get().OurTeamColor;
        var data = _battle.Get().GenerateTeamBattleData();
        // The final score includes it. Otherwise, the next event would celebrate it once more.
        _ = _battle.Get().GetAndClearHasNewPoint();
        _island.Show(Island.MakeWinnersLand(team.GetColour()));
        _title.Text = TeamNames.GetWinnerText(team);
        _score.SetColours(team.GetColour(), team.Opposite().GetColour());
        _score.SetFillFraction(data.OurScoreFraction);
        _score.Label.Text = $"{data.OurScore} : {data.TheirScore}";
        _ourBadge.Initialize(team);
        _theirBadge.Initialize(team.Opposite());
        _players.Show(data);
        foreach (var (view, prize) in _prizes.Zip(TeamBattlePrizes.Get()))
        {
            view.Show(prize);
            _ = view.PopIn().Delay(PrizeDelay);
        }
        _light.Tint = team.GetColour().Lighter();
        _nightSea.Show();
        _ = _island.PopIn();
        _team.Cheer(team);
        _banners.Raise(team.GetColour());
        _ = _title.SlamIn(delay: TitleDelay);
        _ = _score.PopIn().Delay(TitleDelay);
        _ = _collect.PopIn().Delay(ButtonDelay);
        ServiceController.Get<PersistentConfettiView>().Play();
    }

    /// <summary>Collects the prize if it is due. Returns whether a prize is being shown now.</summary>
    public bool Redeem()
    {
        if (TeamBattleController.Redeem() is not { } prizes)
            return _isShowingPrize;
        _isShowingPrize = true;
        _collect.IsInteractive = false;
        foreach (var prize in _prizes)
            prize.ShowAsCollected(CloseDelay);
        if (prizes.All.Any(prize => prize.IsNormalCurrency()))
            ServiceController.Get<HeaderView>().Show(showPlus: false);
        prizes.FlyToHeader(_prizes.Where(prize => !prize.IsSkin));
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
}
