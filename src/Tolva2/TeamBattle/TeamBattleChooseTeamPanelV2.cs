using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Panel on which the player chooses a team for the whole event.</summary>
public sealed class TeamBattleChooseTeamPanelV2 : Element
{
    const float BadgeSize = 400;
    const float PrizeWidth = 960;
    const float PrizeSize = 230;
    const float IslandY = -195;
    const float IslandScale = 1.5f;
    const float JoinSeconds = 2.2f;
    const float FlightSeconds = 0.8f;

    /// <summary>How far the island is raised in a wide window, so that it stays in place when the scores appear.</summary>
    const float IslandRise = 69;
    const float MaxDetailsHeight = 1077;

    /// <summary>Size of the island with the title. It only matters in a wide window.</summary>
    static readonly Vector2 PictureSize = new(1580, 1358);

    /// <summary>Places in a tall window, where everything is in one column.</summary>
    static readonly Places Stacked = new(
        TitleY: 590,
        TitleScale: 1,
        PrizeY: 390,
        RedBadge: new(250, -125),
        RedButton: new(250, -525)
    );

    /// <summary>Places in a wide window, where the prize and the buttons are beside the island.</summary>
    static readonly Places SideBySide = new(
        TitleY: 480,
        TitleScale: 1.45f,
        PrizeY: 30,
        RedBadge: new(360, -165),
        RedButton: new(265, -255)
    );

    static readonly TextStyle JoiningStyle = TextStyles.Headline with { Size = 84 };
    static readonly TextStyle PrizeStyle = TextStyles.BodyText with { Size = 42 };

    readonly Dictionary<int, (TeamBadgeView Badge, RaisedButton Button)> _teams = [];
    readonly Label _title;

    /// <summary>Moved and scaled instead of the title, because the title's own animation ends at scale 1.</summary>
    readonly Element _titleHolder;
    readonly Element _prizeCard;
    readonly RewardView[] _prizes;
    readonly SplitView _sides;

    public TeamBattleChooseTeamPanelV2(UiKit kit, Action<int> onTeamChosen)
        : base("Choice")
    {
        FillParent();
        var island = new IslandView(MakeArena()).On(Middle, y: IslandY);
        island.Object.LocalScale = new(IslandScale);
        _prizes = [.. TeamBattlePrizes.Get().Select(_ => new RewardView(kit, PrizeSize))];
        var picture = kit.Layers(
            island,
            _titleHolder = kit.Layers(_title = kit.Text("", JoiningStyle, 980))
        );
        picture.SetSize(PictureSize);
        _prizeCard = kit.HorizontalPanel(
            PrizeWidth,
            [kit.Text("PrizeOfTheWinners", PrizeStyle, 640, 120), .. _prizes]
        );
        var details = kit.Layers(_prizeCard);
        foreach (var team in new[] { TeamBattleController.Blue, TeamBattleController.Red })
        {
            _teams[team] = (BuildBadge(kit, team), BuildButton(kit, team, onTeamChosen));
            picture.Add(_teams[team].Badge);
            details.Add(_teams[team].Button);
        }
        _sides = new SplitView(new ScaleToFitElement(picture), pictureY: 0, details)
        {
            DetailsWidth = PrizeWidth,
            DownwardPictureOffset = -IslandRise,
        };
        _sides.LayoutChanged += Arrange;
        Add(_sides.LimitDetailsHeight(MaxDetailsHeight));
        Arrange();
    }

    Places CurrentPlaces => _sides.IsSideBySide ? SideBySide : Stacked;

    public void Show()
    {
        Object.IsActive = true;
        _title.TranslationKey = "ChooseYourTeam";
        foreach (var (view, prize) in _prizes.Zip(TeamBattlePrizes.Get()))
            view.Show(prize);
        _ = _prizeCard.PopIn();
        foreach (var (badge, button) in _teams.Values)
        {
            badge.Object.IsActive = button.Object.IsActive = true;
            _ = badge.PopIn();
            badge.Spin(turns: 3, seconds: 1);
            _ = button.PopIn().Delay(0.5f);
        }
    }

    /// <summary>Moves the badge of the chosen team to the middle, hides everything else, and then calls onFinished.</summary>
    public void PlayJoinAnimation(Action onFinished)
    {
        _ = _prizeCard.ShrinkAndHide();
        foreach (var (team, (badge, button)) in _teams)
        {
            _ = button.ShrinkAndHide();
            if (team != TeamBattleController.Team)
            {
                _ = badge.ShrinkAndHide();
                continue;
            }
            badge.Spin(turns: 5, seconds: 1.2f);
            badge.GlideTo(new(0, CurrentPlaces.RedBadge.Y), FlightSeconds);
        }
        _title.Text = TeamNames.JoiningText;
        _ = _title.PopIn();
        DelayedCall.After(JoinSeconds, onFinished, TimeSource.Unscaled, owner: this);
    }

    static Island MakeArena() =>
        Island.MakeArena(
            TeamNames.GetTeamColor(TeamBattleController.Blue).GetColour(),
            TeamNames.GetTeamColor(TeamBattleController.Red).GetColour()
        );

    void Arrange()
    {
        var places = CurrentPlaces;
        _titleHolder.On(Middle, y: places.TitleY).Object.LocalScale = new(places.TitleScale);
        _prizeCard.On(Middle, y: places.PrizeY);
        foreach (var (team, (badge, button)) in _teams)
        {
            var side = team == TeamBattleController.Red ? 1 : -1;
            badge.On(Middle, side * places.RedBadge.X, places.RedBadge.Y);
            button.On(Middle, side * places.RedButton.X, places.RedButton.Y);
        }
    }

    static TeamBadgeView BuildBadge(UiKit kit, int team)
    {
        var badge = new TeamBadgeView(kit, BadgeSize);
        badge.Initialize(TeamNames.GetTeamColor(team));
        return badge;
    }

    static RaisedButton BuildButton(UiKit kit, int team, Action<int> onTeamChosen)
    {
        var look = TeamNames.GetTeamColor(team);
        return kit.Button(
            TeamNames.GetNameTranslationKey(look),
            look.GetColour(),
            () => onTeamChosen(team),
            430,
            150
        );
    }

    /// <summary>Where everything is, measured from the middle. The blue team mirrors the red one.</summary>
    sealed record Places(
        float TitleY,
        float TitleScale,
        float PrizeY,
        Vector2 RedBadge,
        Vector2 RedButton
    );
}
