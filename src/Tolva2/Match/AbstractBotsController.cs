using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Sdk;

namespace Tolva2.Match;

/// <summary>Decides how many bots the arena holds, and asks for one more when there is room.</summary>
public abstract class AbstractBotsController : IService, IDisposable
{
    bool _wasArenaFull;

    /// <summary>The most bots that lived at once since the last reset.</summary>
    public int PeakConcurrentBots { get; private set; }

    public int MaxBotsCount => GetMaxBotCount();

    protected CachedService<ZoneManager> ZoneManager { get; } = new();

    /// <summary>The player takes one of the places.</summary>
    protected virtual bool BotLimitIncludesPlayer => true;

    int LivingBotCount =>
        ZoneManager.TryGet()?.Players.Count(player => player is { IsAI: true, IsDead: false }) ?? 0;

    public abstract int GetMaxBotCount();

    /// <summary>A match is about to start.</summary>
    public virtual void UpdateValues() { }

    public void Activate()
    {
        if (ZoneManager.TryGet() is { } zones)
            zones.PlayerSpawn += OnPlayerSpawned;
    }

    public void Dispose()
    {
        if (ZoneManager.TryGet() is { } zones)
            zones.PlayerSpawn -= OnPlayerSpawned;
        GC.SuppressFinalize(this);
    }

    /// <summary>Asks for at most one bot. Once the arena was full, each new one keeps the dead waiting a little.</summary>
    public virtual void TrySpawnBot()
    {
        if (ZoneManager.TryGet() is not { } zones)
            return;
        if (GetMaxBotCount() > zones.GetNbPlayers(!BotLimitIncludesPlayer, excludePending: false))
            zones.SpawnPlayer(new() { IsBot = true, UseSpawnDelay = _wasArenaFull });
        else
            _wasArenaFull = true;
    }

    /// <summary>What testers want to know of it.</summary>
    public virtual void DrawDebuggerMenu(FieldGroup group) { }

    /// <summary>The next bots come without delay, until the arena is full again.</summary>
    public void ResetSpawnedAllBots() => _wasArenaFull = false;

    public void ResetTrackMaxConcurrentBots() => PeakConcurrentBots = LivingBotCount;

    void OnPlayerSpawned(Player player) =>
        PeakConcurrentBots = Math.Max(PeakConcurrentBots, LivingBotCount);
}

/// <summary>More bots with every few matches, as the configuration says.</summary>
public sealed class DefaultBotsController : AbstractBotsController
{
    readonly CachedService<WorldJourneyAdapter> _world = new();

    static LimitBotsConfig Config => FeatureManager.Configuration.LimitBots.Config;

    public override int GetMaxBotCount()
    {
        var ownsNothing = _world.TryGet() is not { OwnedCountryCount: > 0 };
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
        var share = ZoneManager.TryGet()?.MainPlayer?.ZonePercent ?? 0;
        var progress = _world.Get().ProgressInt + Maths.Round(share);
        var step = Array.FindLastIndex(Config.PercentageSteps, from => from <= progress);
        return Config.Opponents[Math.Clamp(step, 0, Config.Opponents.Length - 1)];
    }
}

/// <summary>As many bots as a tester asks for.</summary>
public sealed class DebugBotsController : AbstractBotsController
{
    public int MaxBotCount { get; set; }

    public override int GetMaxBotCount() => MaxBotCount;
}

/// <summary>Chooses who counts the bots.</summary>
public sealed class BotsProvider : AbstractServiceProvider, IDebuggable, IDisposable
{
    readonly CachedService<DynamicDifficultyController> _difficulty = new();

    AbstractBotsController? _instance;

    public bool IsDebugLimitEnabled { get; set; }

    public override Type BindingType => typeof(AbstractBotsController);

    public override bool IsLazy => false;

    public override void OnServiceInitialize() =>
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Bots");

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
        if (_difficulty.TryGet() is { IsDynamicBotsEnabled: true })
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

    /// <summary>Whoever kept the one who counted so far asks again.</summary>
    void SetDebugLimitEnabled(bool isEnabled)
    {
        IsDebugLimitEnabled = isEnabled;
        ServiceController.InvalidateCachedServices();
        Get();
    }
}

/// <summary>When bots come and when they stand still; plain defaults until the player has come far enough.</summary>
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
            1 => ServiceController.TryGet<WorldJourneyAdapter>()?.TotalCountriesConqueredCount ?? 0,
            2 => AnalyticsHelper.GetSessionCount(),
            _ => AnalyticsHelper.GetGameCount(),
        };
}
