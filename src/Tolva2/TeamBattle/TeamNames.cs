namespace Tolva2.TeamBattle;

/// <summary>What the teams are called, in the language of the player.</summary>
static class TeamNames
{
    public static string Joining =>
        Localization
            .Get("JoiningTeam")
            .Replace("{[Team_param]}", Of(ColourOf(TeamBattleController.Team)));

    public static TeamColor ColourOf(int team) =>
        team == TeamBattleController.Red ? TeamColor.Red : TeamColor.Blue;

    public static string TermOf(TeamColor team) => team == TeamColor.Red ? "TeamRed" : "TeamBlue";

    public static string Of(TeamColor team) => Localization.Get(TermOf(team));

    public static string WinnerOf(TeamColor team) => Localization.Get($"{TermOf(team)}Wins");
}
