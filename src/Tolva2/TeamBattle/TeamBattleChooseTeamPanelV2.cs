using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Panel on which the player chooses a team for the whole event.</summary>
public sealed class TeamBattleChooseTeamPanelV2 : Element
{
    const float BadgeSize = 400;
    const float TeamOffsetX = 250;
    const float TitleY = 590;
    const float PrizeY = 390;
    const float PrizeWidth = 960;
    const float PrizeSize = 230;
    const float BadgeY = -125;
    const float ButtonY = -525;
    const float IslandY = -195;
    const float IslandScale = 1.5f;
    const float JoinSeconds = 2.2f;
    const float FlightSeconds = 0.8f;

    /// <summary>Size of the content before it is scaled up to fit a wide window.</summary>
    static readonly Vector2 ContentSize = new(1080, 1320);

    static readonly TextStyle JoiningStyle = TextStyles.Headline with { Size = 84 };
    static readonly TextStyle PrizeStyle = TextStyles.BodyText with { Size = 42 };

    readonly Dictionary<int, (TeamBadgeView Badge, RaisedButton Button)> _teams = [];
    readonly Label _title;
    readonly Element _prizeCard;
    readonly RewardView[] _prizes;

    public TeamBattleChooseTeamPanelV2(UiKit kit, Action<int> onTeamChosen)
        : base("Choice")
    {
        FillParent();
        var island = new IslandView(MakeArena()).On(Middle, y: IslandY);
        island.Object.LocalScale = new(IslandScale);
        _prizes = [.. TeamBattlePrizes.Get().Select(_ => new RewardView(kit, PrizeSize))];
        var content = kit.Layers(
            island,
            _title = kit.Text("", JoiningStyle, 980).On(Middle, y: TitleY),
            _prizeCard = kit.HorizontalPanel(
                    PrizeWidth,
                    [kit.Text("PrizeOfTheWinners", PrizeStyle, 640, 120), .. _prizes]
                )
                .On(Middle, y: PrizeY)
        );
        content.SetSize(ContentSize);
        AddTeam(content, kit, TeamBattleController.Blue, -TeamOffsetX, onTeamChosen);
        AddTeam(content, kit, TeamBattleController.Red, TeamOffsetX, onTeamChosen);
        var frame = new FullWidthElement("Frame");
        var enlarged = new ScaleToFitElement(content);
        frame.Add(enlarged);
        enlarged.FillParent();
        Add(frame);
    }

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
            badge.GlideTo(new(0, BadgeY), FlightSeconds);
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

    void AddTeam(Element content, UiKit kit, int team, float x, Action<int> onTeamChosen)
    {
        var look = TeamNames.GetTeamColor(team);
        var badge = new TeamBadgeView(kit, BadgeSize).On(Middle, x, BadgeY);
        badge.Initialize(look);
        var button = kit.Button(
                TeamNames.GetNameTranslationKey(look),
                look.GetColour(),
                () => onTeamChosen(team),
                430,
                150
            )
            .On(Middle, x, ButtonY);
        content.Add(badge);
        content.Add(button);
        _teams[team] = (badge, button);
    }
}
