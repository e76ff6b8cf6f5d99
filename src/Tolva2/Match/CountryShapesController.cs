using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Match;

/// <summary>Rebuilds the arena whenever the player plays for another country, and after each of their first matches.</summary>
public sealed class CountryShapesController : Component, IService
{
    const string RoundArena = "FTUE";

    /// <summary>
    /// After each of a player's first matches, new bots replace the old ones, so that nobody begins the next match with more land
    /// than the player.
    /// </summary>
    const int MatchesWithNewBots = 10;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();
    readonly CachedService<UIController> _ui = new();

    string? _current;

    /// <summary>How many matches the player had started when the arena was built.</summary>
    int _matchCountAtRebuild;

    public void OnServiceInitialize()
    {
        RebuildCountryShape(force: false);
        _ui.Get().ScreenOpened += OnScreenOpened;
    }

    protected override void OnDestroyed()
    {
        if (_ui.TryGet() is { } ui)
            ui.ScreenOpened -= OnScreenOpened;
    }

    void OnScreenOpened(UIScreenView screen)
    {
        if (screen.IsHomeScreen)
            RebuildCountryShape(force: HasBeginnerPlayedInArena());
    }

    bool HasBeginnerPlayedInArena() =>
        AnalyticsHelper.GetGameCount() is <= MatchesWithNewBots and var matchCount
        && matchCount > _matchCountAtRebuild;

    public void RebuildCountryShape(bool force)
    {
        var wanted = _world.Get().IsRoundArena
            ? RoundArena
            : _world.Get().CurrentPlayerPlayingCountry?.Code ?? RoundArena;
        if (wanted == _current && !force)
            return;
        _playground.Get().GenerateNewLevel();
        ZandorHalvex.LogCrashReportingMessage(
            $"Country shape generated: \"{wanted}\" (previously: \"{_current}\")"
        );
        _current = wanted;
        _matchCountAtRebuild = AnalyticsHelper.GetGameCount();
    }

    public void OnStartGame()
    {
        RebuildCountryShape(force: _playground.Get().Points.Length == 0);
        ServiceController.Get<MinimapCameraController>().AdjustCameraToLevel(padding: 0);
    }
}
