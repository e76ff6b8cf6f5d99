using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>
/// Panel on which the player chooses a team for the whole event. The player's picture is between both teams, and moves to the
/// chosen one.
/// </summary>
public class TeamBattleChooseTeamPanel : Element
{
    const float BadgeSize = 330;
    const float PictureSize = 130;
    const float ButtonWidth = 400;
    const float MoveSeconds = 0.5f;
    const float JoinSeconds = 2.2f;

    /// <summary>Size of the content before it is scaled to fit the window.</summary>
    static readonly Vector2 ContentSize = new(1060, 1150);

    readonly CachedService<TeamBattleController> _battle = new();
    readonly Dictionary<int, StackPanel> _teams = [];
    readonly Dictionary<int, Label> _players = [];
    readonly Label _title;
    readonly Image _picture;
    readonly TeamPrizesView _prizes;

    public TeamBattleChooseTeamPanel(UiKit kit, bool hasBadges = false)
        : base("Choice")
    {
        FillParent();
        var teams = kit.Row(
            MakeTeam(kit, TeamBattleController.Blue, hasBadges),
            _picture = kit.Icon(ProfilePictures.Placeholder, PictureSize),
            MakeTeam(kit, TeamBattleController.Red, hasBadges)
        );
        teams.LayoutAnimationSeconds = MoveSeconds;
        var column = kit.Column(
            _title = kit.Text("", TextStyles.EventTitle, ContentSize.X),
            teams,
            _prizes = new TeamPrizesView(kit)
        );
        column.Spacing = 70;
        var content = kit.Layers(column.On(ElementLayout.Middle));
        content.SetSize(ContentSize);
        var enlarged = new ScaleToFitElement(content);
        Add(kit.FullWidthLayers(enlarged));
        enlarged.FillParent();
    }

    /// <summary>Raised a moment after the player has chosen a team.</summary>
    public event Action? TeamJoined;

    public void Show()
    {
        Object.IsActive = IsInteractive = true;
        _title.TranslationKey = "ChooseYourTeam";
        _picture.Picture = ServiceController.Get<SkinController>().PlayerProfilePicture;
        _prizes.Show();
        var data = _battle.Get().GenerateTeamBattleData();
        ShowPlayerCount(TeamBattleController.Red, data.RedLivePlayers);
        ShowPlayerCount(TeamBattleController.Blue, data.BlueLivePlayers);
        foreach (var team in _teams.Values)
            _ = team.PopIn();
    }

    void ShowPlayerCount(int team, int count) =>
        _players[team].Text =
            $"{TextFormatHelper.FormatNumberToK(count)} {Localization.Get("Players")}";

    StackPanel MakeTeam(UiKit kit, int team, bool hasBadge)
    {
        var colour = TeamNames.GetTeamColor(team);
        var column = _teams[team] = kit.Column();
        if (hasBadge)
            column.Add(new TeamBadgeView(kit, BadgeSize)).Initialize(colour);
        column.Add(
            kit.Button(
                TeamNames.GetNameTranslationKey(colour),
                colour.GetColour(),
                () => JoinTeam(team),
                ButtonWidth,
                150
            )
        );
        column.Add(_players[team] = kit.PlainText("", TextStyles.OnPicture(44), ButtonWidth));
        return column;
    }

    void JoinTeam(int chosenTeam)
    {
        IsInteractive = false;
        TeamBattleController.JoinTeam(chosenTeam);
        _title.Text = TeamNames.JoiningText;
        _ = _title.PopIn();
        foreach (var (team, column) in _teams)
            if (team != chosenTeam)
                _ = column.ShrinkAndHide();
            else
                column.Object.GetInChildren<TeamBadgeView>()?.Spin(turns: 10, seconds: 1);
        DelayedCall.After(
            JoinSeconds,
            () => TeamJoined?.Invoke(),
            TimeSource.Unscaled,
            owner: this
        );
    }
}
