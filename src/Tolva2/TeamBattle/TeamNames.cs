namespace Tolva2.TeamBattle;

/// <summary>What the teams are called, in the language of the player.</summary>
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
