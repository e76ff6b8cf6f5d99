using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.Stage;

/// <summary>Chooses the next country on the world map by clicking it.</summary>
static class CountryChooser
{
    const float MaxWaitSeconds = 40;

    /// <summary>Countries that the player can choose now. Empty unless the map is open and accepts clicks.</summary>
    public static IReadOnlyList<WorldCountryView> ChoosableCountries =>
        ServiceController.TryGet<UIController>()
            is { CurrentScreen: WorldScreenView, CurrentPopup: null }
        && ServiceController.TryGet<WorldCameraController>() is { IsMobileTouchEnabled: true }
            ? ServiceController.Get<WorldMapView>().ChoosableCountries
            : [];

    /// <summary>Waits until the country can be chosen, and clicks it. Null stands for any country without an owner.</summary>
    public static async Task Choose(string? code)
    {
        var end = Clock.UnscaledTime + MaxWaitSeconds;
        while (Find(code) is null)
        {
            if (Clock.UnscaledTime > end)
                throw new StageException(
                    $"The country '{code ?? "without an owner"}' cannot be chosen. Available: {string.Join(", ", ChoosableCountries.Select(choice => choice.CountryModel.Code))}"
                );
            await Wait.NextFrame;
        }
        await PressCountry(Find(code)!);
    }

    /// <summary>Clicks the pin on the country, just above its tip. A click on the tip itself can miss the pin.</summary>
    public static Task PressCountry(WorldCountryView country) =>
        SimulatedPointer.PressAt(GetCanvasPosition(country) + Vector2.UnitY);

    /// <summary>Returns the position of the country's centre on the canvas.</summary>
    public static Vector2 GetCanvasPosition(WorldCountryView country) =>
        ServiceController
            .Get<WorldCameraController>()
            .Camera.WorldToCanvas(country.GetCenterPosition().WithZ(0));

    static WorldCountryView? Find(string? code) =>
        ChoosableCountries.FirstOrDefault(choice =>
            code is null ? choice.Owner is null : choice.CountryModel.Code == code
        );
}
