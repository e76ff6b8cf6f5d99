using Tolva2.Screens;
using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Loads all countries into video memory while the home screen is open, so that the map opens without a delay.</summary>
sealed class GlobeWarmUp : Component
{
    protected override void OnStart() => StartRoutine(WarmUpMap());

    IEnumerator<Wait> WarmUpMap()
    {
        yield return Wait.Until(() =>
            ServiceController.TryGet<UIController>() is { CurrentScreen: HomeScreenView }
        );
        yield return Wait.NextFrame;
        Task.Run(MapPlaces.FindAll).Forget("Finding places for woods and villages on the globe");
        yield return Wait.For(MapWarmUp.Play());
        Object.Destroy();
    }
}
