using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Sdk;

namespace Tolva2.Match;

/// <summary>Base class for services that limit the number of bots in the arena, and spawn missing ones.</summary>
public abstract class AbstractBotsController : IService, IDisposable
{
    bool _wasArenaFull;

    /// <summary>Largest number of bots that were alive at the same time in this match.</summary>
    public int PeakConcurrentBots { get; private set; }

    public int MaxBotsCount => GetMaxBotCount();

    protected CachedService<ZoneManager> ZoneManager { get; } = new();

    /// <summary>Whether the player counts towards <see cref="MaxBotsCount"/>.</summary>
    protected virtual bool BotLimitIncludesPlayer => true;

    int LivingBotCount =>
        ZoneManager.Get().Players.Count(player => player is { IsAI: true, IsDead: false });

    public abstract int GetMaxBotCount();

    public void Activate() => ZoneManager.Get().PlayerSpawn += OnPlayerSpawned;

    public void Dispose()
    {
        if (ZoneManager.TryGet() is { } zones)
            zones.PlayerSpawn -= OnPlayerSpawned;
        GC.SuppressFinalize(this);
    }

    /// <summary>Spawns one bot if there is room. Once the arena has been full, new bots come with a delay.</summary>
    public virtual void TrySpawnBot()
    {
        var zones = ZoneManager.Get();
        if (GetMaxBotCount() > zones.GetNbPlayers(!BotLimitIncludesPlayer, excludePending: false))
            zones.SpawnPlayer(new() { IsBot = true, UseSpawnDelay = _wasArenaFull });
        else
            _wasArenaFull = true;
    }

    public virtual void DrawDebuggerMenu(FieldGroup group) { }

    /// <summary>Lets new bots come without delay until the arena is full again.</summary>
    public void ResetSpawnedAllBots() => _wasArenaFull = false;

    public void ResetTrackMaxConcurrentBots() => PeakConcurrentBots = LivingBotCount;

    void OnPlayerSpawned(Player player) =>
        PeakConcurrentBots = Math.Max(PeakConcurrentBots, LivingBotCount);
}

/// <summary>Allows more bots the more matches the player has played.</summary>
public sealed class DefaultBotsController : AbstractBotsController
{
    readonly CachedService<WorldJourneyAdapter> _world = new();

    static LimitBotsConfig Config => FeatureManager.Configuration.LimitBots.Config;

    public override int GetMaxBotCount()
    {
        var ownsNothing = _world.Get().OwnedCountryCount == 0;
        return Config.OpponentIntroduction && ownsNothing
            ? GetMaxBotsByCountryProgress()
            : GetMaxBotsByGamesPlayed();
    }

    static int GetMaxBotsByGamesPlayed()
    {
        var every = Config.LimitBots_LevelsPerAddedBot;
        var added = every == 0 ? 0 : AnalyticsHelper.GetGameCount() / every;
        return Math.Min(Config.LimitBots_Min + added, Config.LimitBots_Max);
    }

    int GetMaxBotsByCountryProgress()
    {
        var share = ZoneManager.Get().MainPlayer?.ZonePercent ?? 0;
        var progress = _world.Get().ProgressInt + Maths.Round(share);
        var step = Array.FindLastIndex(Config.PercentageSteps, from => from <= progress);
        return Config.Opponents[Math.Clamp(step, 0, Config.Opponents.Length - 1)];
    }
}

/// <summary>Allows as many bots as a tester has set.</summary>
public sealed class DebugBotsController : AbstractBotsController
{
    public int MaxBotCount { get; set; }

    public override int GetMaxBotCount() => MaxBotCount;
}

/// <summary>Chooses the service that limits the number of bots, depending on the configuration.</summary>
public sealed class BotsProvider : AbstractServiceProvider, IDebuggable, IDisposable
{
    readonly CachedService<DynamicDifficultyController> _difficulty = new();

    AbstractBotsController? _instance;

    public bool IsDebugLimitEnabled { get; set; }

    public override Type BindingType => typeof(AbstractBotsController);

    public override bool IsLazy => false;

    public override void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Bots");

    public void DrawDebuggerMenu(FieldGroup group)
    {
        var debug = ServiceController.Get<DebugBotsController>();
        group.ToggleField("Enable Debug", IsDebugLimitEnabled, SetDebugLimitEnabled);
        group.SpinnerField("Set max bots", debug.MaxBotCount, count => debug.MaxBotCount = count);
        group.LabelField("Max Bot Count", () => $"{_instance?.GetMaxBotCount()}");
        group.LabelField("Peak Concurrent Bots", () => $"{_instance?.PeakConcurrentBots}");
        _instance?.DrawDebuggerMenu(group);
    }

    public override IService Get()
    {
        var wanted = Choose();
        if (wanted == _instance)
            return wanted;
        _instance?.Dispose();
        _instance = wanted;
        wanted.Activate();
        return wanted;
    }

    AbstractBotsController Choose()
    {
        if (IsDebugLimitEnabled)
            return ServiceController.Get<DebugBotsController>();
        if (_difficulty.Get().IsDynamicBotsEnabled)
            return ServiceController.Get<DynamicBotsController>();
        return BotSpawnPerProgressController.IsEnabled
            ? ServiceController.Get<BotSpawnPerProgressController>()
            : ServiceController.Get<DefaultBotsController>();
    }

    public void Dispose()
    {
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
        _instance?.Dispose();
        _instance = null;
    }

    /// <summary>
    /// Called when testers start or stop limiting the number of bots themselves. A different
    /// <see cref="AbstractBotsController"/> then applies, so all cached services are cleared.
    /// </summary>
    void SetDebugLimitEnabled(bool isEnabled)
    {
        IsDebugLimitEnabled = isEnabled;
        ServiceController.InvalidateCachedServices();
        Get();
    }
}

/// <summary>
/// Settings for when bots spawn and when they pause. Until the player has played enough, fixed defaults replace the
/// configuration.
/// </summary>
public static class BotSpawnHelper
{
    static GameplayConfig Config => FeatureManager.Configuration.Gameplay.Config;

    public static bool SpawnBotsFirstLaunch => !IsConfigInEffect || Config.SpawnBotsFirstLaunch;
    public static bool SpawnBotsPostFirstLaunch =>
        !IsConfigInEffect || Config.SpawnBotsPostFirstLaunch;
    public static bool PauseBotsDuringRevive => IsConfigInEffect && Config.PauseBotsDuringRevive;
    public static bool PauseBotsDuringBreaktime =>
        !IsConfigInEffect || Config.PauseBotsDuringBreaktime;
    public static bool PauseBotsAfterGame => IsConfigInEffect && Config.PauseBotsAfterGame;

    static bool IsConfigInEffect => Counter >= Config.DisabledBotsFTA;

    static int Counter =>
        Config.DisabledBotsFTAType switch
        {
            1 => ServiceController.Get<WorldJourneyAdapter>().TotalCountriesConqueredCount,
            2 => AnalyticsHelper.GetSessionCount(),
            _ => AnalyticsHelper.GetGameCount(),
        };
}
