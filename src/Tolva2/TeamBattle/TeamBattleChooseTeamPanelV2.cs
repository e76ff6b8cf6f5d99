using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>
/// Panel on which the player chooses a team for the whole event. Both teams face each other on an island, with the prize between them.
/// </summary>
sealed class TeamBattleChooseTeamPanelV2 : FullWidthElement
{
    const float CrewX = 262;
    const float PrizeY = -78;
    const float RaysAlpha = 0.5f;
    const float RaysSize = 2600;
    const float SecondsPerTurnOfRays = 60;
    const float JoinSeconds = 2.2f;
    const float FlightSeconds = 0.8f;

    static readonly Vector2 ButtonSize = new(430, 150);

    static readonly Places Tall = new(
        Size: new(1080, 1820),
        TitleY: 640,
        TitleScale: 1,
        ArenaY: 150,
        ArenaScale: 1.04f,
        PrizeTextY: -325,
        RedButton: new(260, -525),
        ButtonScale: 1.08f
    );

    static readonly Places Wide = new(
        Size: new(2200, 1320),
        TitleY: 555,
        TitleScale: 1.35f,
        ArenaY: -10,
        ArenaScale: 1.52f,
        PrizeTextY: -530,
        RedButton: new(690, -500),
        ButtonScale: 1.3f
    );

    static readonly TextStyle PrizeStyle = TextStyles.BodyText with { Size = 42 };

    readonly Dictionary<int, (TeamCrewView Crew, RaisedButton Button)> _teams = [];
    readonly TeamSea _sea;
    readonly Element _scene;
    readonly Element _arena;

    /// <summary>Covers the island of both teams with one in the colour of the chosen team.</summary>
    readonly IslandView _chosenLand;
    readonly Label _title;

    /// <summary>Moved and scaled instead of the title, because the title's own animation ends at scale 1.</summary>
    readonly Element _titleHolder;
    readonly Element _prizeText;
    readonly TeamPrizeView _prize;

    public TeamBattleChooseTeamPanelV2(UiKit kit, TeamSea sea, Action<int> onTeamChosen)
        : base("Choice")
    {
        _sea = sea;
        _arena = kit.Layers(
            new IslandView(MakeArena()).On(Middle),
            _chosenLand = new IslandView().On(Middle)
        );
        _prizeText = kit.HorizontalPanel(760, kit.Text("PrizeOfTheWinners", PrizeStyle, 690, 120));
        _scene = kit.Layers(
            _arena,
            _titleHolder = kit.Layers(_title = kit.Text("", TextStyles.EventTitle, 1000)),
            _prizeText
        );
        foreach (var team in new[] { TeamBattleController.Blue, TeamBattleController.Red })
        {
            var crew = new TeamCrewView(GetSide(team));
            _teams[team] = (crew, BuildButton(kit, team, onTeamChosen));
            _arena.Add(crew.On(Middle, GetSide(team) * CrewX));
            _scene.Add(_teams[team].Button);
        }
        _arena.Add(_prize = new TeamPrizeView(kit).On(Middle, y: PrizeY));
        var rays = Add(kit.TurningLightRays(RaysSize, SecondsPerTurnOfRays).On(Middle));
        rays.Tint = Colour.White.WithAlpha(RaysAlpha);
        Add(_scene.On(Middle));
    }

    public void Show()
    {
        Object.IsActive = true;
        _sea.Show(GetColour(TeamBattleController.Blue), GetColour(TeamBattleController.Red));
        _chosenLand.Alpha = 0;
        _title.TranslationKey = "ChooseYourTeam";
        _prize.Show();
        _ = _prizeText.PopIn();
        _ = _prize.PopIn();
        foreach (var (team, (crew, button)) in _teams)
        {
            crew.On(Middle, GetSide(team) * CrewX).Show(TeamNames.GetTeamColor(team));
            button.Object.IsActive = true;
            _ = button.PopIn().Delay(0.5f);
        }
    }

    /// <summary>Moves the chosen team to the middle, hides everything else, and then calls onFinished.</summary>
    public void PlayJoinAnimation(Action onFinished)
    {
        _ = _prizeText.ShrinkAndHide();
        _ = _prize.ShrinkAndHide();
        foreach (var (team, (crew, button)) in _teams)
        {
            _ = button.ShrinkAndHide();
            if (team != TeamBattleController.Team)
            {
                _ = crew.ShrinkAndHide();
                continue;
            }
            crew.Cheer();
            crew.GlideTo(default, FlightSeconds);
            _sea.Flood(fromLeft: GetSide(team) < 0);
            _chosenLand.Show(Island.MakeArena(GetColour(team), GetColour(team)));
            _ = _chosenLand.FadeTo(1, FlightSeconds);
        }
        _title.Text = TeamNames.JoiningText;
        _ = _title.PopIn();
        DelayedCall.After(JoinSeconds, onFinished, TimeSource.Unscaled, owner: this);
    }

    protected override void OnResized()
    {
        if (_scene is null || Height == 0)
            return;
        var places = SplitView.FitsSideBySide(Width) ? Wide : Tall;
        _scene.SetSize(places.Size);
        _scene.Object.LocalScale = new(Math.Min(Width / places.Size.X, Height / places.Size.Y));
        _titleHolder.On(Middle, y: places.TitleY).Object.LocalScale = new(places.TitleScale);
        _arena.On(Middle, y: places.ArenaY).Object.LocalScale = new(places.ArenaScale);
        _prizeText.On(Middle, y: places.PrizeTextY);
        foreach (var (team, (_, button)) in _teams)
        {
            button.On(Middle, GetSide(team) * places.RedButton.X, places.RedButton.Y);
            button.SetSize(ButtonSize * places.ButtonScale);
        }
    }

    /// <summary>Returns the side of the island on which a team stands: -1 is the left, 1 the right.</summary>
    static int GetSide(int team) => team == TeamBattleController.Red ? 1 : -1;

    static Colour GetColour(int team) => TeamNames.GetTeamColor(team).GetColour();

    static Island MakeArena() =>
        Island.MakeArena(GetColour(TeamBattleController.Blue), GetColour(TeamBattleController.Red));

    static RaisedButton BuildButton(UiKit kit, int team, Action<int> onTeamChosen) =>
        kit.Button(
            TeamNames.GetNameTranslationKey(TeamNames.GetTeamColor(team)),
            GetColour(team),
            () => onTeamChosen(team),
            ButtonSize.X,
            ButtonSize.Y
        );

    /// <summary>Where everything is, measured from the middle. The blue team mirrors the red one.</summary>
    /// <param name="Size">Size of the whole scene, which is scaled to fit the window.</param>
    sealed record Places(
        Vector2 Size,
        float TitleY,
        float TitleScale,
        float ArenaY,
        float ArenaScale,
        float PrizeTextY,
        Vector2 RedButton,
        float ButtonScale
    );
}
