using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Counts what the player does in a match as progress of the active quest.</summary>
public sealed class QuestProgressRecorder : Component, IService
{
    readonly CachedService<WorldMapQuestTaskManager> _tasks = new();
    readonly CachedService<GameplayController> _match = new();

    long _coins;
    float _secondsOutside;
    bool _wasKing;

    public void OnServiceInitialize()
    {
        EventBus.PlayerSpawned += Follow;
        EventBus.TowerUsed += CountTowerUse;
        EventBus.OpponentKilled += CountIfKingKilled;
        _match.Get().OnGameplayCurrencyChanged += CountCoins;
    }

    protected override void OnDestroyed()
    {
        EventBus.PlayerSpawned -= Follow;
        EventBus.TowerUsed -= CountTowerUse;
        EventBus.OpponentKilled -= CountIfKingKilled;
        _match.TryGet()?.OnGameplayCurrencyChanged -= CountCoins;
    }

    protected override void OnUpdate()
    {
        if (
            _tasks.Get().ActiveTask is null
            || _match.Get() is not { IsInGame: true, IsPaused: false, MainPlayer: { } player }
            || player.IsDead
        )
            return;
        // Checks the crown, because all characters share the lead at the start of a match.
        var isKing = player.Get<CrownController>() is { IsCrowned: true };
        if (isKing && !_wasKing)
            _tasks.Get().TryIncrementTaskProgress(WorldMapQuestTasks.BecomeTheKing, 1);
        _wasKing = isKing;
        CountTimeOutsideLand(player);
    }

    void Follow(PlayerBase player)
    {
        if (!player.IsLocalPlayer)
            return;
        (_secondsOutside, _wasKing) = (0, false);
        player.KilledOtherPlayer += CountKill;
        player.PercentUpdated += (_, _, _, _) => SetLandProgress(player.ZonePercent);
    }

    void CountKill(PlayerBase killer)
    {
        var tasks = _tasks.Get();
        tasks.TrySetTaskProgress(WorldMapQuestTasks.KillNumberOfEnemies, killer.KillCount);
        if (killer.SerialKillCount == 2)
            tasks.TryIncrementTaskProgress(WorldMapQuestTasks.DoubleKill, 1);
        if (killer.SerialKillCount == 3)
            tasks.TryIncrementTaskProgress(WorldMapQuestTasks.TripleKill, 1);
    }

    void SetLandProgress(float landPercent)
    {
        _tasks.Get().TrySetTaskProgress(WorldMapQuestTasks.CaptureTerritory, landPercent);
        _tasks.Get().TrySetTaskProgress(WorldMapQuestTasks.InstantWinQuest, landPercent);
    }

    void CountTowerUse(CharacterModel? playerCharacter) =>
        _tasks.Get().TryIncrementTaskProgress(WorldMapQuestTasks.UseXTimesColorPump, 1);

    void CountIfKingKilled(CharacterModel? playerCharacter, bool opponentWasKing)
    {
        if (opponentWasKing)
            _tasks.Get().TryIncrementTaskProgress(WorldMapQuestTasks.KillTheKing, 1);
    }

    void CountCoins(long matchCoins, long totalCoins)
    {
        if (matchCoins > _coins)
            _tasks
                .Get()
                .TryIncrementTaskProgress(WorldMapQuestTasks.GetXCoins, matchCoins - _coins);
        _coins = matchCoins;
    }

    void CountTimeOutsideLand(Player player)
    {
        const WorldMapQuestTasks task = WorldMapQuestTasks.StayOutsideOfTheTerritory;
        if (!player.IsPlayerInZone)
            _tasks.Get().TrySetTaskProgress(task, _secondsOutside += Clock.Delta);
        else if (_secondsOutside > 0)
        {
            _tasks.Get().TrySetTaskProgressOrResetIfNotMet(task, _secondsOutside);
            _secondsOutside = 0;
        }
    }
}
