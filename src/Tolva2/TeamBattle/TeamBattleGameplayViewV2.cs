using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>HUD of a team battle. At the end of the match, it shows the badge of the winners.</summary>
public sealed class TeamBattleGameplayViewV2 : TeamBattleGameplayView
{
    TeamBattleResultPanel _result = null!;

    protected override TeamBattleProgressView BuildProgressView(UiKit kit) =>
        new TeamBattleProgressViewV2(kit);

    protected override Element BuildResultView(UiKit kit) =>
        _result = new TeamBattleResultPanel(kit);

    protected override void HideResult() => _result.Object.IsActive = false;

    protected override void ShowWinner(TeamColor team, bool isOurs) => _result.Show(team, isOurs);
}
