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
    readonly Dictionary<int, Label> _players = [];

    readonly Action _onJoined;
    readonly Image _picture;

    public TeamBattleChooseTeamPanel(UiKit kit, Action onJoined)
        : base("Choice")
    {
        _onJoined = onJoined;
        FillParent();
        AddTeam(kit, TeamBattleController.Red, TeamOffsetY);
        AddTeam(kit, TeamBattleController.Blue, -TeamOffsetY);
        Add(_picture = kit.Icon(Icons.Cube(Palette.PlayerBlue), PictureSize));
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

    void AddTeam(UiKit kit, int team, float y)
    {
        var colour = TeamNames.GetTeamColor(team);
        Add(
            kit.Button(
                    TeamNames.GetNameTranslationKey(colour),
                    colour.GetColour(),
                    () => JoinTeam(team, y),
                    700,
                    220
                )
                .On(Middle, y: y)
        );
        Add(
            _players[team] = kit.PlainText("", TextStyles.Numbers with { InCapitals = true }, 700)
                .On(Middle, y: y - 160)
        );
    }

    void JoinTeam(int team, float pictureY)
    {
        TeamBattleController.JoinTeam(team);
        _picture.GlideTo(new(0, pictureY), FlightSeconds);
        DelayedCall.After(JoinSeconds, _onJoined, TimeSource.Unscaled, owner: this);
    }
}
