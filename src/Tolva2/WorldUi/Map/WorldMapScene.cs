using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Puts the map together. It stays out of sight until somebody opens it.</summary>
public static class WorldMapScene
{
    /// <summary>Only the camera of the map sees what lies here.</summary>
    const int Layer = 30;

    /// <summary>Screens lie over the markers.</summary>
    const int BelowScreens = -1;

    /// <summary>A match may still be there when the map opens.</summary>
    const int OverMatches = 1;

    /// <summary>The services of the map, each with its place in the scene.</summary>
    public static object[] Build()
    {
        var map = new SceneObject("World Map");
        var hand = AddHand(map);
        var camera = AddCamera(map, hand);
        new SceneObject("Sea", map).Add(new WorldSeaView { Camera = camera.Camera });
        var player = WorldPlayerSkinView.Make(map, camera.Camera);
        var bubble = WorldPlayerBubbleIndicatorView.Make(hand, player.Object);
        bubble.Click += () =>
            camera.SetLookAt(player.Position.XY(), WorldCameraZoomLevels.Mid, isAnimated: true);
        WorldCountryView[] countries =
        [
            .. WorldAssets.Countries.Zip(CountryShape.All, (country, shape) =>
                MapCountry.Put(
                    new WorldCountryView { CountryModel = country },
                    shape,
                    map,
                    hand
                )
            ),
        ];
        hand.Countries = countries;
        var view = map.Add(
            new WorldMapView
            {
                AllCountries = countries,
                Confetti = ConquestConfetti.Make(map),
                PlayerSkinView = player,
                PlayerBubbleIndicatorView = bubble,
                QuestIndicatorView = WorldQuestIndicatorView.Make(hand),
            }
        );
        var continents = new SceneObject("Continents", map).Add(
            new WorldContinentMapView([.. AddOtherLand(map)])
        );
        map.SetLayerOfTree(Layer);
        map.IsActive = false;
        return [camera, hand, view, continents];
    }

    static WorldMapInputController AddHand(SceneObject map)
    {
        var canvas = Interface.AddCanvas("Markers", map, BelowScreens);
        var hand = Element.New<WorldMapInputController>("Map", canvas.Object);
        hand.Limits = CountryShape.World;
        return hand;
    }

    static WorldCameraController AddCamera(SceneObject map, WorldMapInputController hand)
    {
        var eye = new SceneObject("Camera", map)
        {
            LocalRotation = Maths.Turn(-WorldCameraController.Tilt, 0, 0),
        };
        hand.Camera = eye.Add(
            new Camera
            {
                FieldOfView = WorldCameraController.FieldOfView,
                Layers = 1u << Layer,
                Order = OverMatches,
            }
        );
        return eye.Add(new WorldCameraController { Camera = hand.Camera, Hand = hand });
    }

    /// <summary>Land that nobody can take belongs to a continent all the same, the nearest one.</summary>
    static IEnumerable<(WorldV3ContinentModel, MapLand)> AddOtherLand(SceneObject map) =>
        WorldAssets
            .OtherLand.GroupBy(NearestContinent)
            .Select(lands =>
                (
                    lands.Key,
                    new MapLand(
                        new SceneObject($"Other land of {lands.Key}", map),
                        new([.. lands], [])
                    )
                )
            );

    static WorldV3ContinentModel NearestContinent(Vector2[] land)
    {
        var centre = Bounds.Of(land).Centre;
        return WorldAssets.Continents.MinBy(continent =>
            continent.Countries.Min(country => country.Bounds.DistanceSquaredTo(centre))
        )!;
    }
}
