using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.TeamBattle;

namespace Tolva2.Stage;

/// <summary>Ends each match as soon as it has begun, with as much land, as many kills and as many things found as are usual.</summary>
sealed class MatchFinisher(bool takesRewardedBreaks) : Component
{
    const float Seconds = 1;
    const int Kills = 3;
    const float TeamVictoryChance = 0.3f;

    /// <summary>Frames, in each of which the player comes across something that lies in the arena.</summary>
    const int PickupsPerMatch = 6;

    readonly RandomRange _percent = takesRewardedBreaks ? (10, 50) : (3, 25);
    int _pickupsCollected;

    protected override void OnUpdate()
    {
        if (
            ServiceController.TryGet<TeamBattleGameplay>() is
            { IsEnded: false, MatchDurationInSeconds: > Seconds } battle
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
            || match.MatchDurationInSeconds < Seconds
            || TryCollectPickup(player)
        )
            return;
        var percent = _percent.Pick(Dice.Effects);
        Steps.Own(percent / 100);
        for (var i = 0; i < Kills; i++)
            Steps.KillNearestBot();
        match.FinishGame(percent, win: false, player);
    }

    /// <summary>They come to the player, one after the other. False when there are enough.</summary>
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
