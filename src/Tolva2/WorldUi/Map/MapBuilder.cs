using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Builds what the flat map and the globe have in common: sea, camera, input, land and the player's character.</summary>
sealed class MapBuilder
{
    /// <summary>
    /// Drawing order of the map's markers, so that all screens cover them. Important markers set this order themselves, which
    /// puts them in front of the others.
    /// </summary>
    public const int OrderBelowScreens = -1;

    /// <summary>Layer of everything on the map, so that only the map's camera shows it.</summary>
    const int Layer = 30;

    /// <summary>Drawing order of the map's camera. The map covers the last match, which may still be loaded.</summary>
    const int OrderOverMatches = 2;

    /// <summary>Camera heights above the flat map, for a close look at one country and for looking around.</summary>
    static readonly (float Close, float Mid) FlatHeights = (85, 340);

    /// <summary>Camera heights above the globe. They are larger, so that the player sees that it is round.</summary>
    static readonly (float Close, float Mid) GlobeHeights = (190, 470);

    /// <summary>Creates everything on the map except for its land.</summary>
    /// <param name="globeRadius">Radius of the globe, or 0 for a flat map.</param>
    public MapBuilder(string name, float globeRadius = 0)
    {
        RootObject = new(name);
        var canvas = UserInterface.AddCanvas("Markers", RootObject, OrderBelowScreens);
        MapInput = canvas.Add(new WorldMapInputController());
        if (globeRadius == 0)
            MapInput.PanLimits = CountryShape.World;
        Camera = AddCamera(globeRadius);
        Player = new SceneObject("Player", RootObject).Add(
            new WorldPlayerSkinView { Camera = Camera.Camera }
        );
        MapInput.PinFreeArea = () => Player.FaceBoundsOnMap;
        PlayerBubble = MapInput.Add(new WorldPlayerBubbleIndicatorView(Player.Object));
        PlayerBubble.Click += () =>
            Camera.SetLookAt(Player.Position.XY(), WorldCameraZoomLevels.Mid, isAnimated: true);
        Confetti = new(RootObject);
    }

    public SceneObject RootObject { get; }

    public WorldMapInputController MapInput { get; }

    public WorldCameraController Camera { get; }

    public WorldPlayerSkinView Player { get; }

    /// <summary>Button at the edge of the screen that moves the camera back to the player's character.</summary>
    public WorldPlayerBubbleIndicatorView PlayerBubble { get; }

    public ConquestConfetti Confetti { get; }

    /// <summary>Adds all countries that can be conquered, and lets the player click them.</summary>
    public T[] AddCountries<T>(Func<MapCountryPlace, T> makeCountry)
        where T : MapCountry
    {
        T[] countries = [.. WorldAssets.Countries.Zip(CountryShape.All, AddCountry)];
        MapInput.Countries = countries;
        return countries;

        T AddCountry(WorldV3CountryModel country, CountryShape shape)
        {
            var countryObject = new SceneObject(country.Name, RootObject);
            return countryObject.Add(makeCountry(new(country, shape, countryObject, MapInput)));
        }
    }

    /// <summary>Adds land that nobody can own, grouped by the nearest continent.</summary>
    public IReadOnlyList<(WorldV3ContinentModel Continent, MapLandView Land)> AddUnplayableLand() =>
        [
            .. WorldAssets
                .UnplayableLand.GroupBy(FindNearestContinent)
                .Select(lands =>
                    (
                        lands.Key,
                        new MapLandView(
                            new SceneObject("Other land", RootObject),
                            new([.. lands], [])
                        )
                    )
                ),
        ];

    /// <summary>Hides the map until the player opens it. Call this last.</summary>
    public void Finish()
    {
        RootObject.SetLayerRecursively(Layer);
        RootObject.IsActive = false;
    }

    WorldCameraController AddCamera(float globeRadius)
    {
        var eye = new SceneObject("Camera", RootObject)
        {
            LocalRotation = Maths.EulerRotation(-WorldCameraController.Tilt, 0, 0),
        };
        MapInput.Camera = eye.Add(
            new Camera
            {
                FieldOfViewDegrees = WorldCameraController.FieldOfView,
                GlobeRadius = globeRadius,
                VisibleLayerMask = 1u << Layer,
                Order = OrderOverMatches,
            }
        );
        var heights = globeRadius > 0 ? GlobeHeights : FlatHeights;
        var controller = new WorldCameraController
        {
            Camera = MapInput.Camera,
            MapInput = MapInput,
            CloseZoomHeight = heights.Close,
            MidZoomHeight = heights.Mid,
        };
        return eye.Add(controller);
    }

    static WorldV3ContinentModel FindNearestContinent(Vector2[] landOutline)
    {
        var centre = Bounds.Of(landOutline).Centre;
        return WorldAssets.Continents.MinBy(continent =>
            continent.Countries.Min(country => country.Bounds.DistanceSquaredTo(centre))
        )!;
    }
}
