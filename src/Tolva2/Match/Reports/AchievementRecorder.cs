using Tolva2.Characters;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>Reports what the player does in a match of the normal mode to the achievements, which unlock skins.</summary>
public sealed class AchievementRecorder : Component, IService
{
    const int ScorePerPercent = 100;

    readonly CachedService<AchievementManager> _achievements = new();

    /// <summary>Game time at which the player left their land, or null while they are on it.</summary>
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
            _achievements.Get().SetTemporaryData(AchievementKeys.Kingslayer, 1);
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
        _achievements.Get().SetPersistentData(key, count, best: true);
}
