using Tolva2.Characters;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>Tells of what the local player does in a classic match and what may earn a skin.</summary>
public sealed class AchievementRecords : Component, IService
{
    const int HundredthsOfPercent = 100;

    readonly CachedService<AchievementManager> _achievements = new();

    /// <summary>When the player left the own land; nothing while he is at home.</summary>
    float? _leftAt;

    public void OnServiceInitialize()
    {
        EventBus.PlayerSpawned += Follow;
        EventBus.OpponentKilled += NoteKing;
    }

    protected override void OnDestroyed()
    {
        EventBus.PlayerSpawned -= Follow;
        EventBus.OpponentKilled -= NoteKing;
    }

    void Follow(PlayerBase player)
    {
        if (!player.IsLocalPlayer)
            return;
        _leftAt = null;
        player.PercentUpdated += (_, _, _, isFirst) => NoteLand(player, isFirst);
        player.KilledOtherPlayer += NoteKill;
        player.ExitedZone += OnExitedZone;
        player.EnteredZone += OnEnteredZone;
        player.Dying += (_, _) => _leftAt = null;
    }

    void NoteLand(PlayerBase player, bool isFirst)
    {
        if (isFirst)
            return;
        var score = Math.Max(1, (int)player.ZonePercent) * HundredthsOfPercent;
        Note(AchievementKeys.GameScore, score);
        if (player.KillCount == 0)
            Note(AchievementKeys.PacificScore, score);
    }

    void NoteKill(PlayerBase player)
    {
        Note(AchievementKeys.Kill, player.KillCount);
        Note(AchievementKeys.Multikill, player.SerialKillCount);
    }

    void NoteKing(CharacterModel? character, bool wasKing)
    {
        if (wasKing)
            _achievements.TryGet()?.SetTemporaryData(AchievementKeys.Kingslayer, 1);
    }

    void OnExitedZone(IPlayer player, bool isOwn)
    {
        if (isOwn)
            _leftAt = Clock.Time;
    }

    void OnEnteredZone(IPlayer player, bool isOwn)
    {
        if (!isOwn || _leftAt is not { } leftAt)
            return;
        _leftAt = null;
        Note(AchievementKeys.SecondsOutsideZone, (int)MathF.Round(Clock.Time - leftAt));
    }

    void Note(AchievementKeys key, int count) =>
        _achievements.TryGet()?.SetPersistentData(key, count, best: true);
}
