using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.Stage;

/// <summary>Chooses the next country on the map, by a press on its land.</summary>
static class CountryChooser
{
    const float MaxWaitSeconds = 40;

    /// <summary>What the player may press now.</summary>
    public static IReadOnlyList<WorldCountryView> ChoosableCountries =>
        ServiceController.TryGet<UIController>()
            is { CurrentScreen: WorldScreenView, CurrentPopup: null }
        && ServiceController.TryGet<WorldCameraController>() is { IsMobileTouchEnabled: true }
            ? ServiceController.Get<WorldMapView>().ChoosableCountries
            : [];

    /// <summary>Presses the country of a code, or the first that belongs to nobody.</summary>
    public static async Task Choose(string? code)
    {
        var end = Clock.UnscaledTime + MaxWaitSeconds;
        while (Find(code) is null)
        {
            if (Clock.UnscaledTime > end)
                throw new StageException(
                    $"There is no country to choose but {string.Join(", ", ChoosableCountries.Select(choice => choice.CountryModel.Code))}"
                );
            await Wait.NextFrame;
        }
        await PressCountry(Find(code)!);
    }

    /// <summary>The very tip of its pin is now on it, now beside it.</summary>
    public static Task PressCountry(WorldCountryView country) =>
        SimulatedPointer.PressAt(GetCanvasPosition(country) + Vector2.UnitY);

    /// <summary>Where the canvas shows its middle.</summary>
    public static Vector2 GetCanvasPosition(WorldCountryView country) =>
        ServiceController
            .Get<WorldCameraController>()
            .Camera.WorldToCanvas(country.GetCenterPosition().WithZ(0));

    static WorldCountryView? Find(string? code) =>
        ChoosableCountries.FirstOrDefault(choice =>
            code is null ? choice.Owner is null : choice.CountryModel.Code == code
        );
}
