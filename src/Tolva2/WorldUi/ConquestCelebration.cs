using Tolva2.Screens;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Plays what the player sees after a conquest: the country fills with colour, and counts for the next continent, which may be
/// unlocked now.
/// </summary>
sealed class ConquestCelebration(WorldScreenView screen, Show show)
{
    /// <summary>How long the card stays with its new number, unless a check mark for a new continent follows.</summary>
    const float SecondsWithNewCount = 0.9f;

    readonly CachedService<WorldContinentController> _continents = new();
    readonly CachedService<WorldMapView> _map = new();
    readonly CachedService<WorldContinentMapView> _continentMap = new();
    readonly CachedService<WorldCameraController> _camera = new();

    public async Task Play(WorldV3CountryModel country, WorldOpenModel visit)
    {
        screen.ShowOnlyMap();
        ShowContinentProgress(visit);
        await show.WaitFor(_map.Get().PlayCountryUnlockAnimation(country));
        await show.WaitFor(
            screen.ContinentHudView.AnimateProgressTo(
                visit.UnlockContinent?.CurrentCount
                    ?? _continents.Get().GetNextContinentProgress().Count,
                country,
                _camera.Get().Camera.WorldToCanvas(country.Position.WithZ(0)),
                playShine: visit.UnlockContinent is not null
            )
        );
        if (visit.UnlockContinent is { } pending)
        {
            await show.Pause(0.3f);
            await ShowContinentUnlock(pending);
            visit.UnlockContinent = null;
        }
        else
            await show.Pause(SecondsWithNewCount);
        if (WorldController.IsInWorldCompletedMode)
            await show.WaitFor(
                PlayAnnouncement((announcer, onEnd) => announcer.ShowWorldCompleted(onEnd))
            );
        await show.Pause(0.3f);
    }

    /// <summary>Shows the progress towards the next continent. A new country is counted only after its celebration.</summary>
    public void ShowContinentProgress(WorldOpenModel visit)
    {
        var isCounted = visit.OpenType == WorldWorldOpenTypes.Default;
        var (continent, count, target) = visit.UnlockContinent is { } pending
            ? (pending.Continent, pending.TargetCount, pending.TargetCount)
            : _continents.Get().GetNextContinentProgress();
        ShowCard(continent, isCounted ? count : count - 1, target, isAnimated: false);
    }

    async Task ShowContinentUnlock(WorldV3PendingContinentUnlockModel pending)
    {
        var (continents, camera) = (_continentMap.Get(), _camera.Get());
        continents.StartUnlockAnimation(pending);
        await show.WaitFor(screen.ContinentHudView.PlayCompletedAnimation());
        await show.Pause(0.2f);
        continents.PlayFlashAnimation();
        screen
            .ContinentHudView.ToggleShow(false, isAnimated: true)
            .Forget("Hiding the card with the unlocked continent");
        await show.WaitFor(
            Task.WhenAll(
                camera.ZoomOutToOverview(),
                PlayAnnouncement(
                    (announcer, onEnd) => announcer.ShowContinentUnlocked(pending.Continent, onEnd)
                )
            )
        );
        await show.Pause(0.5f);
        await show.WaitFor(continents.PlayContinentUnlockAnimation(pending));
        ServiceController.Get<WorldEventBus>().FireContinentShown();
        continents.StopFlashAnimation().Forget("Fading the coasts of the unlocked continent");
        await show.Pause(0.1f);
        var (continent, count, target) = _continents.Get().GetNextContinentProgress();
        ShowCard(continent, count, target, isAnimated: true);
        await show.WaitFor(camera.ZoomBackIn());
    }

    void ShowCard(WorldV3ContinentModel? continent, int count, int target, bool isAnimated)
    {
        var card = screen.ContinentHudView;
        card.ResetCompletedState();
        card.Show(continent, count, target, isAnimated);
        card.ToggleShow(true, isAnimated).Forget("Showing the card with the next continent");
    }

    static Task PlayAnnouncement(Action<InstantWinController, Action> startAnnouncement)
    {
        var completion = new TaskCompletionSource();
        startAnnouncement(ServiceController.Get<InstantWinController>(), () =>
            completion.TrySetResult()
        );
        return completion.Task;
    }
}
