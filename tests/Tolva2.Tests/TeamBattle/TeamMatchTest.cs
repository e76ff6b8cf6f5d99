using Tolva2.Boot;
using Tolva2.TeamBattle;
using Tolva2.Tests.Events;

namespace Tolva2.Tests.TeamBattle;

/// <summary>
/// Base class for tests of team battles. The characters stand still until the test moves them, and there are no colour pumps.
/// </summary>
public abstract class TeamMatchTest : EventTest
{
    protected static readonly DateTime Saturday = Monday.AddDays(5);

    protected static TeamBattleZoneManager Characters =>
        ServiceController.Get<TeamBattleZoneManager>();

    protected static TeamBattleGameplay TeamMatch => ServiceController.Get<TeamBattleGameplay>();

    protected static TeamBattlePlayer Local => Characters.Player!;

    protected static TeamBattlePlayer Teammate => Characters.Players.First(player => player.IsAI);

    protected static TeamBattlePlayer Enemy => Characters.Enemies[0];

    protected void JoinTeamAndStartMatch()
    {
        SetDateAndUpdateEvents(Saturday);
        TeamBattleController.JoinTeam(TeamBattleController.Red);
        StartMatch();
    }

    protected void StartMatch()
    {
        ServiceController.Get<GameManager>().SetGameModeWithTransition(GameMode.TeamBattle);
        RunUntil(() => ServiceController.TryGet<TeamBattleZoneManager>()?.Player is not null);
        foreach (var player in Characters.LivingCharacters)
            player.SetMovementEnabled(false, "test");
        RunFrames(2 * Second);
        foreach (var tower in Scenes.FindComponents<TeamBattleColorPumpItem>())
            tower.Object.Destroy();
    }

    protected void WalkTo(TeamBattlePlayer player, Vector2 target)
    {
        const float step = 0.25f;
        for (var place = player.Position.XY(); place != target && !player.IsDead; )
        {
            place = place.MoveTowards(target, step);
            player.Position = place.WithZ(0);
            RunFrames();
        }
        RunFrames(2);
    }
}
