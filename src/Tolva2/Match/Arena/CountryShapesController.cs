using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Match;

/// <summary>Rebuilds the arena whenever the player plays for another country.</summary>
public sealed class CountryShapesController : Component, IService
{
    const string RoundArena = "FTUE";

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();
    readonly CachedService<UIController> _ui = new();

    string? _current;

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
            RebuildCountryShape(force: false);
    }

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
    }

    public void OnStartGame()
    {
        RebuildCountryShape(force: _playground.Get().Points.Length == 0);
        ServiceController.Get<MinimapCameraController>().AdjustCameraToLevel(padding: 0);
    }
}
