using Tolva2.Cloud;

namespace Tolva2.SeasonPass;

/// <summary>
/// Notices when a new day begins while the game is running. During a match or a pause, it waits until that is over.
/// </summary>
public sealed class SeasonDayMonitor : Component, IService
{
    readonly CachedService<ITimeController> _time = new();
    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();

    DateTime _lastDay;

    /// <summary>Raised on a new day, when there can be new missions and a new present, or the season may have ended.</summary>
    public event Action? DayBegan;

    public void OnServiceInitialize()
    {
        _lastDay = _time.Get().LocalNow.Date;
        Object.IsActive = FeatureManager.Configuration.SeasonPass.Config.IsEnabled;
    }

    protected override void OnUpdate()
    {
        var today = _time.Get().LocalNow.Date;
        if (
            _lastDay == default
            || today == _lastDay
            // The player may be waiting for a higher reward of a mission that the new day would replace.
            || Clock.IsPaused
            || IGameModeController.Current is { IsInGame: true }
        )
            return;
        _lastDay = today;
        if (_pass.Get().FtueValidated)
            _pass.Get().StartSessionUnlessSeasonEnded();
        _missions.Get().Refresh();
        Safely.Raise(DayBegan);
    }
}
