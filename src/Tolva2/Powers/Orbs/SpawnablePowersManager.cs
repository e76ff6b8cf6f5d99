using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.Powers;

/// <summary>Spawns orbs in the arena during a match, if the player's powers are charged with orbs.</summary>
public sealed class SpawnablePowersManager : Component, IService
{
    const float SpawnCheckSeconds = 0.5f;

    readonly CachedService<PowerOwnersRegistry> _powers = new();
    readonly List<PowerOrbSpawnable> _orbs = [];

    UniformSpawnablePlacementHandler? _search;
    float _nextCheck;
    bool _isFirstFill;
    bool _isEnabled;

    public IReadOnlyList<PowerOrbSpawnable> Orbs => _orbs;

    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    public void OnServiceInitialize()
    {
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
        EventBus.PlaygroundRegenerated += Clear;
        EventBus.BonusGameplayStartEnd += OnBonusGameStartedOrEnded;
    }

    protected override void OnDestroyed()
    {
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
        EventBus.PlaygroundRegenerated -= Clear;
        EventBus.BonusGameplayStartEnd -= OnBonusGameStartedOrEnded;
    }

    protected override void OnUpdate()
    {
        if (!_isEnabled || _powers.Get().LocalPlayerCharacter is not { } character)
            return;
        if (_search is null)
            StartOrbPlacementSearch(character.Player);
        else if (!_search.ContinueSearch())
            SpawnOrbs(_search);
        var powers = character.PowerController;
        foreach (var orb in _orbs)
            orb.IsVisible = powers is { IsCharged: false, IsActive: false };
    }

    void OnGameStarted(GameMode mode) =>
        (_isEnabled, _isFirstFill) = (
            mode == GameMode.Default
                && Config.IsEnabled
                && Config.PowersChargerType == (int)PowersChargerType.Orbs
                && AnalyticsHelper.GetGameCount() >= Config.FirstTimeAppearance,
            true
        );

    void OnGameFinished(GameMode mode)
    {
        _isEnabled = false;
        Clear();
    }

    void OnBonusGameStartedOrEnded(bool isStarting) => OnGameFinished(GameMode.Default);

    void Clear()
    {
        _search = null;
        foreach (var orb in _orbs)
            if (orb.IsAlive())
                orb.OnDespawn();
        _orbs.Clear();
    }

    void StartOrbPlacementSearch(PlayerBase player)
    {
        if (_orbs.Count >= Config.MaxPowerOrbs || Clock.Time < _nextCheck)
            return;
        _search = new(player, _orbs, Config.MaxPowerOrbs - _orbs.Count, _isFirstFill);
    }

    void SpawnOrbs(UniformSpawnablePlacementHandler search)
    {
        _search = null;
        _isFirstFill = false;
        _nextCheck = Clock.Time + SpawnCheckSeconds;
        foreach (var place in search.FoundPositions)
        {
            var orb = PowerOrbSpawnable.Template.Instantiate<PowerOrbSpawnable>();
            orb.OnSpawn(place);
            orb.Collected += taken => _orbs.Remove((PowerOrbSpawnable)taken);
            _orbs.Add(orb);
        }
    }
}
