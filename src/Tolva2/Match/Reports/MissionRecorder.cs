using Tolva2.Missions;

namespace Tolva2.Match;

/// <summary>Reports what the player does in a match to the missions. Used in all game modes.</summary>
public sealed class MissionRecorder : Component, IService
{
    /// <summary>
    /// Number of frames outside enemy land after which a visit there is over. Stepping from the land of one enemy to that of
    /// another continues the visit.
    /// </summary>
    const int FramesToEndVisit = 2;

    /// <summary>Share that counts as the whole arena, because the last bits of land are hard to see.</summary>
    const int WholeArenaPercent = 99;

    static readonly float[] Milestones = [2, 5, 10, 25, 50, 75];

    // Number of Milestones that were reported to analytics. Static, so that each is reported only once until the game is closed.
    static int _milestonesReached;

    readonly CachedService<MissionProgressController> _missions = new();

    int _framesSinceVisit;

    public void OnServiceInitialize()
    {
        EventBus.PlayerSpawned += Follow;
        EventBus.PaintStolen += CountStolenPaint;
        EventBus.OpponentKilled += CountKingKill;
        EventBus.PowersActivated += CountPowerActivation;
        EventBus.GameEnded += CountIfWholeArenaPainted;
    }

    protected override void OnUpdate()
    {
        var match = IGameModeController.Current;
        if (match is not { IsInGame: true, IsPaused: false, MainPlayer: { } player })
            return;
        UpdateEnemyZoneVisit(player);
        if (player is { IsStarted: false } or { IsDead: true } or { IsPlayerInZone: true })
            return;
        Count(MissionMetrics.OutsidePlayerZone, Clock.Delta);
        if (player.IsInEnemyZone)
            Count(MissionMetrics.InsideOpponentZone, Clock.Delta);
    }

    void UpdateEnemyZoneVisit(PlayerBase player)
    {
        _framesSinceVisit = player.IsInEnemyZone ? 0 : _framesSinceVisit + 1;
        if (_framesSinceVisit == FramesToEndVisit)
            _missions.Get().ClearScope(MissionScopes.OpponentZone);
    }

    protected override void OnDestroyed()
    {
        EventBus.PaintStolen -= CountStolenPaint;
        EventBus.OpponentKilled -= CountKingKill;
        EventBus.PowersActivated -= CountPowerActivation;
        EventBus.GameEnded -= CountIfWholeArenaPainted;
        EventBus.PlayerSpawned -= Follow;
    }

    void Follow(PlayerBase player)
    {
        if (!player.IsLocalPlayer)
            return;
        player.PercentUpdated += (_, _, gain, isFirst) => CountPaintedLand(player, gain, isFirst);
        player.LoopClosed += _ => CountClosedLoop();
        player.KilledOtherPlayer += CountKill;
        player.Dying += (_, _) => ClearMissionScopesOnDeath();
    }

    /// <summary>
    /// Counts the land that the player has won. The land at the start, for which <paramref name="isFirstUpdate"/> is true, counts
    /// as at least one percent.
    /// </summary>
    void CountPaintedLand(PlayerBase player, float landPercentGain, bool isFirstUpdate)
    {
        if (isFirstUpdate)
            _missions.Get().RegisterPaintWithoutLoop(Math.Max(player.ZonePercent, 1));
        else if (landPercentGain > 0)
            Count(MissionMetrics.PaintCollect, landPercentGain);
        while (
            _milestonesReached < Milestones.Length
            && player.ZonePercent >= Milestones[_milestonesReached]
        )
            GameplayTrackingHelper.TrackCompletionReached(
                player.PumpUsed,
                Milestones[_milestonesReached++]
            );
    }

    void CountClosedLoop()
    {
        Count(MissionMetrics.Loops, 1);
        _missions.Get().ClearScope(MissionScopes.Loop);
    }

    /// <summary>
    /// Some missions must be completed in one loop or in one visit to enemy land. They start over when the player dies.
    /// </summary>
    void ClearMissionScopesOnDeath()
    {
        _missions.Get().ClearScope(MissionScopes.Loop);
        _missions.Get().ClearScope(MissionScopes.OpponentZone);
    }

    void CountKill(PlayerBase player) => Count(MissionMetrics.Kills, 1);

    void CountKingKill(Characters.CharacterModel? playerCharacter, bool opponentWasKing)
    {
        if (opponentWasKing)
            Count(MissionMetrics.KillKing, 1);
    }

    void CountPowerActivation(Characters.CharacterModel? playerCharacter, int count) =>
        Count(MissionMetrics.Powers, 1);

    void CountIfWholeArenaPainted(Characters.CharacterModel? playerCharacter, int landPercent)
    {
        if (landPercent >= WholeArenaPercent)
            Count(MissionMetrics.WholeArenas, 1);
    }

    void CountStolenPaint(Characters.CharacterModel? playerCharacter, float percent) =>
        Count(MissionMetrics.PaintSteal, percent);

    void Count(MissionMetrics metric, int progress) =>
        _missions.Get().RegisterProgress(metric, progress);

    void Count(MissionMetrics metric, float progress) =>
        _missions.Get().RegisterProgress(metric, progress);
}
