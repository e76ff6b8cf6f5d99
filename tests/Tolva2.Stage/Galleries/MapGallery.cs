using System.Diagnostics;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Stage;

/// <summary>The map of the world with a few owners, without a game around it.</summary>
static class MapGallery
{
    static readonly string[] Owned =
    [
        "fr es de ch be",
        "it at",
        "no se dk",
        "pl cz sk",
        "dz ma",
        "tr gr bg",
    ];

    public static void Register()
    {
        Scenes.Register("Map", () => Open(WorldCameraZoomLevels.Mid));
        Scenes.Register("MapClose", () => Open(WorldCameraZoomLevels.Close));
        Scenes.Register("MapFar", () => Open(WorldCameraZoomLevels.Far));
        Scenes.Register("MapWorld", () => _ = Open(WorldCameraZoomLevels.Far).ZoomOutToOverview());
    }

    internal static WorldCameraController Open(WorldCameraZoomLevels level)
    {
        var start = Stopwatch.GetTimestamp();
        var services = WorldMapScene.Build();
        Log.Info($"The map was built in {Stopwatch.GetElapsedTime(start).TotalMilliseconds} ms");
        var map = services.OfType<WorldMapView>().First();
        var camera = services.OfType<WorldCameraController>().First();
        map.SetEnabled(true);
        for (var i = 0; i < Owned.Length; i++)
        {
            var owner = new WorldV3PlayerModel
            {
                Id = i,
                IsLocalPlayer = i == 0,
                ProfilePicture = i == 0 ? null : ProfilePictures.All[i],
            };
            foreach (var code in Owned[i].Split(' '))
                owner.Countries.Add(WorldAssets.Countries.First(country => country.Code == code));
            foreach (var country in owner.Countries)
                map.GetCountryView(country)!.SetOwner(owner);
        }
        camera.SetLookAt(
            WorldAssets.Countries.First(country => country.Code == "fr").Position,
            level
        );
        Call.After(0.2f, map.ShowChoosableCountriesPickIndicators);
        return camera;
    }

    static WorldV3CountryModel Country(string code) => WorldAssets.Countries.First(country => country.Code == code);
}
