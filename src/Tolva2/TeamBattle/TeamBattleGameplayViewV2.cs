namespace Tolva2.TeamBattle;

/// <summary>HUD of a team battle. At the end of the match, it shows the badge of the winners.</summary>
public sealed class TeamBattleGameplayViewV2()
    : TeamBattleGameplayView(new TeamBattleProgressViewV2(new()), new TeamBattleResultPanel(new()));
