using Tolva2.Characters;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>Tells of what the local player does in a classic match and what may earn a skin.</summary>
public sealed class AchievementRecorder : Component, IService
{
    const int ScorePerPercent = 100;

    readonly CachedService<AchievementManager> _achievements = new();

    /// <summary>When the player left the own land; nothing while he is at home.</summary>
    float? _leftOwnLandTime;

    public void OnServiceInitialize()
    {
        EventBus.PlayerSpawned += Follow;
        EventBus.OpponentKilled += RecordKingKill;
    }

    protected override void OnDestroyed()
    {
        EventBus.PlayerSpawned -= Follow;
        EventBus.OpponentKilled -= RecordKingKill;
    }

    void Follow(PlayerBase player)
    {
        if (!player.IsLocalPlayer)
            return;
        _leftOwnLandTime = null;
        player.PercentUpdated += (_, _, _, isFirst) => RecordLandScore(player, isFirst);
        player.KilledOtherPlayer += RecordKillCounts;
        player.ExitedZone += OnExitedZone;
        player.EnteredZone += OnEnteredZone;
        player.Dying += (_, _) => _leftOwnLandTime = null;
    }

    void RecordLandScore(PlayerBase player, bool isFirstUpdate)
    {
        if (isFirstUpdate)
            return;
        var score = Math.Max(1, (int)player.ZonePercent) * ScorePerPercent;
        RecordBestCount(AchievementKeys.GameScore, score);
        if (player.KillCount == 0)
            RecordBestCount(AchievementKeys.PacificScore, score);
    }

    void RecordKillCounts(PlayerBase player)
    {
        RecordBestCount(AchievementKeys.Kill, player.KillCount);
        RecordBestCount(AchievementKeys.Multikill, player.SerialKillCount);
    }

    void RecordKingKill(CharacterModel? playerCharacter, bool opponentWasKing)
    {
        if (opponentWasKing)
            _achievements.TryGet()?.SetTemporaryData(AchievementKeys.Kingslayer, 1);
    }

    void OnExitedZone(IPlayer player, bool isOwn)
    {
        if (isOwn)
            _leftOwnLandTime = Clock.Time;
    }

    void OnEnteredZone(IPlayer player, bool isOwn)
    {
        if (!isOwn || _leftOwnLandTime is not { } leftAt)
            return;
        _leftOwnLandTime = null;
        RecordBestCount(AchievementKeys.SecondsOutsideZone, (int)MathF.Round(Clock.Time - leftAt));
    }

    void RecordBestCount(AchievementKeys key, int count) =>
        _achievements.TryGet()?.SetPersistentData(key, count, best: true);
}
