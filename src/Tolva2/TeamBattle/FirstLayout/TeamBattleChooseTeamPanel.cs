using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Panel on which the player chooses a team. It shows how many players of each team are online.</summary>
public sealed class TeamBattleChooseTeamPanel : Element
{
    const float TeamOffsetY = 330;
    const float PictureSize = 200;
    const float FlightSeconds = 0.5f;
    const float JoinSeconds = 1.2f;

    readonly CachedService<TeamBattleController> _battle = new();
    readonly CachedService<ProfileController> _profiles = new();
    readonly Dictionary<int, RaisedButton> _teams = [];
    readonly Dictionary<int, Label> _players = [];

    readonly Action _onJoined;
    readonly Image _picture;

    public TeamBattleChooseTeamPanel(UiKit kit, Action onJoined)
        : base("Choice")
    {
        _onJoined = onJoined;
        FillParent();
        _picture = kit.Icon(Icons.Cube(Palette.PlayerBlue), PictureSize);
        var picture = new ScaleToFitElement(_picture);
        Add(
            kit.SplitView(
                picture,
                pictureY: 0,
                BuildTeam(kit, TeamBattleController.Red).On(Middle, y: TeamOffsetY),
                BuildTeam(kit, TeamBattleController.Blue).On(Middle, y: -TeamOffsetY)
            )
        );
        // The picture flies onto the button of the chosen team, so it must be drawn over the buttons.
        picture.ParentElement!.Object.SiblingIndex = int.MaxValue;
    }

    public void Show()
    {
        Object.IsActive = true;
        _picture.Picture = _profiles.Get().GetUserProfilePicture();
        _picture.On(Middle);
        var data = _battle.Get().GenerateTeamBattleData();
        ShowPlayerCount(TeamBattleController.Red, data.RedLivePlayers);
        ShowPlayerCount(TeamBattleController.Blue, data.BlueLivePlayers);
    }

    void ShowPlayerCount(int team, int count) =>
        _players[team].Text =
            $"{TextFormatHelper.FormatNumberToK(count)} {Localization.Get("Players")}";

    Element BuildTeam(UiKit kit, int team)
    {
        var colour = TeamNames.GetTeamColor(team);
        return kit.Layers(
            _teams[team] = kit.Button(
                TeamNames.GetNameTranslationKey(colour),
                colour.GetColour(),
                () => JoinTeam(team),
                700,
                220
            ),
            _players[team] = kit.PlainText("", TextStyles.Numbers with { InCapitals = true }, 700)
                .On(Middle, y: -160)
        );
    }

    void JoinTeam(int team)
    {
        TeamBattleController.JoinTeam(team);
        _picture.GlideTo(
            _picture.ParentElement!.CanvasToLocal(_teams[team].CanvasCentre),
            FlightSeconds
        );
        DelayedCall.After(JoinSeconds, _onJoined, TimeSource.Unscaled, owner: this);
    }
}
