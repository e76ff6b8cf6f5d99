using Tolva2.Match;

namespace Tolva2.Stage;

/// <summary>Adds the current match to the <see cref="GameStateReport"/>: who plays, where, and with how much land.</summary>
static class MatchStateReport
{
    public static void Register() => GameStateReport.Add("match", GetMatchState);

    static object? GetMatchState() =>
        ServiceController.TryGet<GameplayController>() is { } match
            ? new
            {
                running = match.IsInGame,
                percent = match.MainPlayer?.ZonePercent ?? match.LastCompletedPercent,
                players = ServiceController
                    .Get<ZoneManager>()
                    .Players.Select(player => new
                    {
                        id = player.OwnerID,
                        name = player.PlayerName,
                        percent = player.ZonePercent,
                        x = player.Position.X,
                        y = player.Position.Y,
                        alive = !player.IsDead,
                        kills = player.KillCount,
                    }),
            }
            : null;
}
