using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>Screen of the team battle event, on which both teams have badges.</summary>
public sealed class TeamBattleScreenViewV2()
    : TeamBattleScreenView(
        new TeamBattleChooseTeamPanelV2(new()),
        new TeamBattleMainPanelV2(new())
    );

sealed class TeamBattleChooseTeamPanelV2(UiKit kit)
    : TeamBattleChooseTeamPanel(kit, hasBadges: true);

sealed class TeamBattleMainPanelV2(UiKit kit) : TeamBattleMainPanel(kit, hasBadges: true);
