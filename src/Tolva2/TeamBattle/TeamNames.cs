namespace Tolva2.TeamBattle;

/// <summary>Translated names of the teams, and texts that contain them.</summary>
static class TeamNames
{
    public static string JoiningText =>
        Localization
            .Get("JoiningTeam")
            .Replace("{[Team_param]}", GetTeamName(GetTeamColor(TeamBattleController.Team)));

    public static TeamColor GetTeamColor(int teamId) =>
        teamId == TeamBattleController.Red ? TeamColor.Red : TeamColor.Blue;

    public static string GetNameTranslationKey(TeamColor team) =>
        team == TeamColor.Red ? "TeamRed" : "TeamBlue";

    public static string GetTeamName(TeamColor team) =>
        Localization.Get(GetNameTranslationKey(team));

    public static string GetWinnerText(TeamColor team) =>
        Localization.Get($"{GetNameTranslationKey(team)}Wins");
}
