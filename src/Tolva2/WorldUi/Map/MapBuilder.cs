using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>What every map has: water, a camera and a hand over it, land, and the player's character.</summary>
sealed class MapBuilder
{
    /// <summary>Screens lie over the markers. A marker that has this order itself lies over all others.</summary>
    public const int OrderBelowScreens = -1;

    /// <summary>Only the camera of the map sees what lies here.</summary>
    const int Layer = 30;

    /// <summary>A match may still be there when the map opens.</summary>
    const int OrderOverMatches = 2;

    /// <summary>From where one country is seen, and from where the player looks around. A globe is to be seen as one.</summary>
    static readonly (float Close, float Mid) FlatHeights = (85, 340);
    static readonly (float Close, float Mid) GlobeHeights = (190, 470);

    /// <param name="globeRadius">With it the world is a ball without an edge; otherwise it lies flat.</param>
    public MapBuilder(string name, float globeRadius = 0)
    {
        RootObject = new(name);
        var canvas = UserInterface.AddCanvas("Markers", RootObject, OrderBelowScreens);
        MapInput = Element.New<WorldMapInputController>("Map", canvas.Object);
        if (globeRadius == 0)
            MapInput.PanLimits = CountryShape.World;
        Camera = AddCamera(globeRadius);
        new SceneObject("Sea", RootObject).Add(new WorldSeaView { Camera = Camera.Camera });
        Player = WorldPlayerSkinView.Make(RootObject, Camera.Camera);
        MapInput.PinFreeArea = () => Player.FaceBoundsOnMap;
        PlayerBubble = WorldPlayerBubbleIndicatorView.Make(MapInput, Player.Object);
        PlayerBubble.Click += () =>
            Camera.SetLookAt(Player.Position.XY(), WorldCameraZoomLevels.Mid, isAnimated: true);
        Confetti = ConquestConfetti.Make(RootObject);
    }

    public SceneObject RootObject { get; }

    public WorldMapInputController MapInput { get; }

    public WorldCameraController Camera { get; }

    public WorldPlayerSkinView Player { get; }

    /// <summary>Leads back to the character.</summary>
    public WorldPlayerBubbleIndicatorView PlayerBubble { get; }

    public ConquestConfetti Confetti { get; }

    /// <summary>All that can be owned. The hand hits these.</summary>
    public T[] AddCountries<T>(Func<WorldV3CountryModel, T> makeCountry)
        where T : MapCountry
    {
        T[] countries =
        [
            .. WorldAssets.Countries.Zip(CountryShape.All, (country, shape) =>
                MapCountry.AddToMap(makeCountry(country), shape, RootObject, MapInput)
            ),
        ];
        MapInput.Countries = countries;
        return countries;
    }

    /// <summary>Land that nobody can take belongs to a continent all the same, the nearest one.</summary>
    public IEnumerable<(WorldV3ContinentModel Continent, MapLandView Land)> AddUnplayableLand() =>
        WorldAssets
            .UnplayableLand.GroupBy(FindNearestContinent)
            .Select(lands => (lands.Key, MakeUnplayableLand($"{lands.Key}", lands)));

    MapLandView MakeUnplayableLand(string continentName, IEnumerable<Vector2[]> landOutlines)
    {
        var land = new MapLandView(
            new SceneObject($"Other land of {continentName}", RootObject),
            new([.. landOutlines], [])
        );
        land.Show(MapStyle.UnplayableLand);
        return land;
    }

    /// <summary>All is there; it stays out of sight until somebody opens it.</summary>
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
