using Tolva2.Boot;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Stage;

/// <summary>Scenes that show only the globe of the journey, on which several players own countries.</summary>
static class GlobeGallery
{
    const string PlayerCountryCodes = "fr es de ch be it at pl us ca mx";
    static readonly string[] OpponentCountryCodes =
    [
        "no se dk fi",
        "br ar",
        "dz ma ly eg",
        "ru cn",
        "tr gr bg",
    ];

    static JourneyMapView Map => ServiceController.Get<JourneyMapView>();
    static WorldCameraController Camera => ServiceController.Get<WorldCameraController>();

    public static void Register()
    {
        Scenes.Register("Globe", () => OpenGlobe(_ => { }));
        Scenes.Register("GlobeFar", () => OpenGlobe(CentreAndZoomOut));
        Scenes.Register("GlobeOnHomeScreen", () => OpenGlobe(ShowHomeScreenBackground));
    }

    internal static void OpenZoomedOut() => OpenGlobe(CentreAndZoomOut);

    static void CentreAndZoomOut(WorldV3CountryModel country) =>
        Camera.SetLookAt(country.Position, WorldCameraZoomLevels.Far);

    static void ShowHomeScreenBackground(WorldV3CountryModel country)
    {
        Map.SetEnabled(false);
        var slab = ServiceController.Get<JourneyBackgroundView>();
        slab.SetCountry(country);
        slab.SetProgress(0.4f);
        slab.SetEnabled(true);
    }

    static void OpenGlobe(Action<WorldV3CountryModel> onOpened)
    {
        StartupPreloader.StartPreloading().Wait();
        new SceneObject("Services").Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneJourney,
                AutoInitialize = true,
                SceneServices =
                [
                    new WorldAssetReferenceController(),
                    new ProfileController(),
                    new SkinController(),
                    .. JourneyMapScene.BuildMapAndGetServices(),
                    JourneyBackgroundView.AddToScene(),
                ],
            }
        );
        DelayedCall.After(0.2f, () =>
        {
            var gb = WorldAssets.Countries.First(country => country.Code == "gb");
            Map.SetEnabled(true);
            Map.ShowCountries(
                new()
                {
                    CurrentCountry = gb,
                    CurrentProgress = 0.4f,
                    CountryOwners = MakeCountryOwners(),
                    IsWorldLeague = true,
                }
            );
            onOpened(gb);
        });
    }

    static Dictionary<string, JourneyOwnerModel> MakeCountryOwners()
    {
        var owners = PlayerCountryCodes
            .Split(' ')
            .ToDictionary(code => code, _ => new JourneyOwnerModel(JourneyOwnerTypes.Player));
        for (var i = 0; i < OpponentCountryCodes.Length; i++)
        {
            var enemy = new JourneyProfileModel($"Enemy{i}", i);
            foreach (var code in OpponentCountryCodes[i].Split(' '))
                owners[code] = new(JourneyOwnerTypes.Opponent, enemy);
        }
        return owners;
    }
}
