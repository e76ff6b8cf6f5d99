using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>Steers a bot in a team battle. Only bots of the other team hunt, and only the local player.</summary>
public sealed class TeamBattleAI(PlayerBase player) : AIController(player)
{
    protected override bool ShouldHunt(PlayerBase trailOwner) =>
        trailOwner.IsLocalPlayer
        && Player is TeamBattlePlayer { Team: Team.Enemy }
        && base.ShouldHunt(trailOwner);
}
