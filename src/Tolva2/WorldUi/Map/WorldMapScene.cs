using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Puts the map together. It stays out of sight until somebody opens it.</summary>
public static class WorldMapScene
{
    /// <summary>Only the camera of the map sees what lies here.</summary>
    const int Layer = 30;

    /// <summary>Screens lie over the markers.</summary>
    const int BelowScreens = -1;

    /// <summary>The services of the map, each with its place in the scene.</summary>
    public static object[] Build()
    {
        var map = new SceneObject("World Map");
        var hand = Element.New<WorldMapInputController>(
            "Map",
            Interface.AddCanvas("Markers", map, BelowScreens).Object
        );
        var eye = new SceneObject("Camera", map)
        {
            LocalRotation = Maths.Turn(-WorldCameraController.Tilt, 0, 0),
        };
        hand.Camera = eye.Add(
            new Camera { FieldOfView = WorldCameraController.FieldOfView, Layers = 1u << Layer }
        );
        var camera = eye.Add(new WorldCameraController { Camera = hand.Camera, Hand = hand });
        var countries = WorldAssets.Countries.Select(country =>
            new SceneObject(country.Name, map).Add(new WorldCountryView { CountryModel = country })
        );
        var view = map.Add(
            new WorldMapView
            {
                AllCountries = [.. countries],
                PlayerSkinView = new SceneObject("Player", map).Add<WorldPlayerSkinView>(),
            }
        );
        var continents = new SceneObject("Continents", map).Add<WorldContinentMapView>();
        map.SetLayerOfTree(Layer);
        map.IsActive = false;
        return [camera, hand, view, continents];
    }
}
