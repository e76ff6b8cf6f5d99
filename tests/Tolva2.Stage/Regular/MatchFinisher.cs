using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.TeamBattle;

namespace Tolva2.Stage;

/// <summary>Ends each match a second after its start, with a typical amount of land, kills and pickups.</summary>
sealed class MatchFinisher(bool takesRewardedBreaks) : Component
{
    const float MatchSeconds = 1;
    const int KillsPerMatch = 3;
    const float TeamVictoryChance = 0.3f;

    /// <summary>Number of pickups that the player collects before the match ends, one in each frame.</summary>
    const int PickupsPerMatch = 6;

    readonly RandomRange _percent = takesRewardedBreaks ? (10, 50) : (3, 25);
    int _pickupsCollected;

    protected override void OnUpdate()
    {
        if (
            ServiceController.TryGet<TeamBattleGameplay>() is
            { IsEnded: false, MatchDurationInSeconds: > MatchSeconds } battle
        )
            EndTeamBattle(battle);
        else
            EndMatch();
    }

    static void EndTeamBattle(TeamBattleGameplay battle)
    {
        if (Dice.Effects.Chance(TeamVictoryChance))
            battle.OnWin("Brief");
        else
            battle.OnLoose("Brief", showResult: true);
    }

    void EndMatch()
    {
        if (
            ServiceController.TryGet<GameplayController>()
                is not {
                    IsInGame: true,
                    IsPaused: false,
                    MainPlayer: { IsDead: false } player
                } match
            || player.PlayerZone is null
            || match.MatchDurationInSeconds < MatchSeconds
            || TryCollectPickup(player)
        )
            return;
        var percent = _percent.Pick(Dice.Effects);
        Steps.Own(percent / 100);
        for (var i = 0; i < KillsPerMatch; i++)
            Steps.KillNearestBot();
        match.FinishGame(percent, win: false, player);
    }

    /// <summary>
    /// Moves a pickup to the player, who collects it. Returns false if there are none or the player has enough.
    /// </summary>
    bool TryCollectPickup(Player player)
    {
        var things = ServiceController
            .Get<SpawnManager>()
            .SpawnedObjects.OfType<LocalPlayerOnlyPickup>();
        if (_pickupsCollected == PickupsPerMatch || things.FirstOrDefault() is not { } thing)
        {
            _pickupsCollected = 0;
            return false;
        }
        thing.Position = player.Position;
        _pickupsCollected++;
        return true;
    }
}
