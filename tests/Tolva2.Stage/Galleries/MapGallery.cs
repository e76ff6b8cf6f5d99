using Tolva2.Boot;
using Tolva2.Debugging;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Stage;

/// <summary>Scenes that show only the world map, on which several players own countries.</summary>
static class MapGallery
{
    const string PlayerCountryCodes = "fr es de ch be";
    static readonly string[] OpponentCountryCodes =
    [
        "it at",
        "no se dk",
        "pl cz sk",
        "dz ma",
        "tr gr bg",
    ];

    static WorldMapView Map => ServiceController.Get<WorldMapView>();
    static WorldCameraController Camera => ServiceController.Get<WorldCameraController>();

    public static void Register()
    {
        foreach (var level in Enum.GetValues<WorldCameraZoomLevels>())
            Scenes.Register($"Map{level}", () =>
                OpenMap(() => Camera.SetLookAt(GetCountryPosition("fr"), level))
            );
        Scenes.Register("MapWorld", OpenZoomedOut);
        Scenes.Register("MapChoice", () => OpenMap(ShowCountryChoice, WorldWorldOpenTypes.Choose));
        Scenes.Register("MapConquest", () =>
            OpenMap(
                () => AnimateCountryConquest().Forget("The conquest"),
                WorldWorldOpenTypes.Choose
            )
        );
        Scenes.Register("MapContinent", () =>
            OpenMap(() => ShowContinentUnlock().Forget("The unlocking"))
        );
    }

    internal static void OpenZoomedOut() =>
        OpenMap(() =>
        {
            Camera.SetIncreasedCameraMaxZoom();
            Camera.FocusCameraOnPoints(Map.AllCountries);
        });

    static void OpenMap(Action onOpened, WorldWorldOpenTypes openType = WorldWorldOpenTypes.Default)
    {
        StartupPreloader.StartPreloading().Wait();
        new SceneObject("Services").Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneWorld,
                AutoInitialize = true,
                SceneServices =
                [
                    new SceneObject("Debugger").Add<TolvaDebugger>(),
                    new LanguageManager(),
                    new WorldAssetReferenceController(),
                    new ProfileController(),
                    new WorldQuestController(),
                    new WorldFixedOrderController(),
                    new WorldCountryController(),
                    new WorldSimulationController(),
                    new SkinController(),
                    new WorldContinentController(),
                    .. WorldMapScene.BuildMapAndGetServices(),
                ],
            }
        );
        DelayedCall.After(0.2f, () =>
        {
            AssignCountryOwners();
            Map.WorldOpenModel = new()
            {
                OpenType = openType,
                CurrentFillingCountry = FindCountry("fr"),
                ChoosableCountries = [FindCountry("gb"), FindCountry("nl"), FindCountry("it")],
            };
            Map.SetEnabled(true);
            Map.Clear();
            Map.UpdateView();
            onOpened();
        });
    }

    static void AssignCountryOwners()
    {
        var simulation = ServiceController.Get<WorldSimulationController>();
        simulation.LocalPlayer.IsInLead = true;
        GiveCountries(PlayerCountryCodes, simulation.LocalPlayer);
        foreach (
            var (countries, owner) in OpponentCountryCodes.Zip(simulation.AllOpponents.ToArray())
        )
            GiveCountries(countries, owner);

        void GiveCountries(string countryCodes, WorldV3PlayerModel owner)
        {
            foreach (var code in countryCodes.Split(' '))
                simulation.SetCountryOwner(FindCountry(code), owner);
        }
    }

    static void ShowCountryChoice()
    {
        Map.SetChoosableCountriesAndFocusCamera();
        Map.ShowChoosableCountriesPickIndicators();
    }

    static async Task AnimateCountryConquest()
    {
        ShowCountryChoice();
        await Map.PlayCountryUnlockAnimation(FindCountry("fr"));
        await Wait.Seconds(0.5f);
        Map.HidePickIndicatorsExceptFor(FindCountry("gb"));
        await Map.AnimateHopSkinTo(Map.GetCountryView(FindCountry("gb"))!);
    }

    static async Task ShowContinentUnlock()
    {
        var europe = WorldAssets.Continents.First(continent => continent.Id == "europe");
        ServiceController.Get<WorldContinentController>().TryUnlockContinentAndSave(europe);
        var africa = WorldAssets.Continents.First(continent => continent.Id == "africa");
        Map.WorldOpenModel.UnlockContinent = new(africa, 26, 26);
        Map.Clear();
        Map.UpdateView();
        var continents = ServiceController.Get<WorldContinentMapView>();
        continents.UpdateView();
        Camera.SetLookAt(GetCountryPosition("fr"), WorldCameraZoomLevels.Mid);
        await Wait.Seconds(1);
        continents.StartUnlockAnimation(Map.WorldOpenModel.UnlockContinent);
        continents.PlayFlashAnimation();
        await Camera.ZoomOutToOverview();
        await continents.PlayContinentUnlockAnimation(Map.WorldOpenModel.UnlockContinent);
        await continents.StopFlashAnimation();
        await Camera.ZoomBackIn();
    }

    static Vector2 GetCountryPosition(string countryCode) => FindCountry(countryCode).Position;

    static WorldV3CountryModel FindCountry(string code) =>
        WorldAssets.Countries.First(country => country.Code == code);
}
