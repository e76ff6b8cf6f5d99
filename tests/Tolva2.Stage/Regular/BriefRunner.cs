using Tolva2.Match;

namespace Tolva2.Stage;

/// <summary>Ends each match as soon as it has begun, with as much land and as many kills as are usual.</summary>
sealed class BriefRunner(bool takesBreaks) : Component
{
    const float Seconds = 1;
    const int Kills = 3;

    readonly Spread _percent = takesBreaks ? (10, 50) : (3, 25);

    protected override void OnUpdate()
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
        )
            return;
        var percent = _percent.Pick(Dice.Effects);
        Steps.Own(percent / 100);
        for (var i = 0; i < Kills; i++)
            Steps.KillNextBot();
        match.FinishGame(percent, win: false, player);
    }
}
