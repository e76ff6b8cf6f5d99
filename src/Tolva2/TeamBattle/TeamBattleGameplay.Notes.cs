using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.TeamBattle;

/// <summary>Analytics events of a team battle. Each contains the state of the match at that time.</summary>
public sealed partial class TeamBattleGameplay
{
    int RvReviveCount => _reviveCosts.Count(cost => cost.Currency != Currency.GE);

    public void TrackEnemyKilled(TeamBattlePlayer killer, DeathReason reason) =>
        TrackMatchEvent(
            "enemy_killed",
            killer,
            _characters.Get().Players.Count,
            new() { ["reason"] = $"{reason}", ["counted_for_break_time"] = false }
        );

    void TrackPlayerKilled(TeamBattlePlayer player) =>
        TrackMatchEvent(
            "player_killed",
            player,
            _characters.Get().Enemies.Count,
            new()
            {
                ["reason"] = $"{player.DeathReason}",
                ["revive_count"] = RvReviveCount,
                ["revive_offered"] = true,
            }
        );

    void TrackLandPercentReached(float percent) =>
        TrackMatchEvent(
            "completion_reached",
            _characters.Get().Player,
            _characters.Get().Enemies.Count,
            new() { ["revive_count"] = RvReviveCount, ["score"] = percent }
        );

    void TrackMatchEvent(
        string eventName,
        TeamBattlePlayer? player,
        int botCount,
        Dictionary<string, object> facts
    )
    {
        facts["game_mode"] = MatchType;
        facts["time_since_game_start"] = (int)MatchDurationInSeconds;
        facts.TryAdd("score", _characters.Get().PlayerArea * 100);
        facts["kills"] = player?.KillCount ?? 0;
        facts["colorpumps_used"] = player?.PumpUsed ?? 0;
        facts["nb_of_bots"] = botCount;
        TrackingHelper.TrackCustom(eventName, facts);
    }
}
