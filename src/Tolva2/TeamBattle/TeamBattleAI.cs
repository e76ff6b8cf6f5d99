using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>Steers a bot of a team: opponents hunt the trail of the local player, mates only win land.</summary>
public sealed class TeamBattleAI : AIController
{
    protected override bool ShouldHunt(PlayerBase trailOwner) =>
        trailOwner.IsLocalPlayer
        && Player is TeamBattlePlayer { Team: Team.Enemy }
        && base.ShouldHunt(trailOwner);
}
