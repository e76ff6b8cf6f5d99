using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>What every map has: water, a camera and a hand over it, land, and the player's character.</summary>
sealed class MapGround
{
    /// <summary>Screens lie over the markers. A marker that has this order itself lies over all others.</summary>
    public const int BelowScreens = -1;

    /// <summary>Only the camera of the map sees what lies here.</summary>
    const int Layer = 30;

    /// <summary>A match may still be there when the map opens.</summary>
    const int OverMatches = 2;

    /// <summary>From where one country is seen, and from where the player looks around. A globe is to be seen as one.</summary>
    static readonly (float Close, float Mid) FlatHeights = (85, 340);
    static readonly (float Close, float Mid) GlobeHeights = (190, 470);

    /// <param name="globeRadius">With it the world is a ball without an edge; otherwise it lies flat.</param>
    public MapGround(string name, float globeRadius = 0)
    {
        Map = new(name);
        var canvas = UserInterface.AddCanvas("Markers", Map, BelowScreens);
        Hand = Element.New<WorldMapInputController>("Map", canvas.Object);
        if (globeRadius == 0)
            Hand.PanLimits = CountryShape.World;
        Camera = AddCamera(globeRadius);
        new SceneObject("Sea", Map).Add(new WorldSeaView { Camera = Camera.Camera });
        Player = WorldPlayerSkinView.Make(Map, Camera.Camera);
        Hand.PinFreeArea = () => Player.Face;
        Bubble = WorldPlayerBubbleIndicatorView.Make(Hand, Player.Object);
        Bubble.Click += () =>
            Camera.SetLookAt(Player.Position.XY(), WorldCameraZoomLevels.Mid, isAnimated: true);
        Confetti = ConquestConfetti.Make(Map);
    }

    public SceneObject Map { get; }

    public WorldMapInputController Hand { get; }

    public WorldCameraController Camera { get; }

    public WorldPlayerSkinView Player { get; }

    /// <summary>Leads back to the character.</summary>
    public WorldPlayerBubbleIndicatorView Bubble { get; }

    public ConquestConfetti Confetti { get; }

    /// <summary>All that can be owned. The hand hits these.</summary>
    public T[] AddCountries<T>(Func<WorldV3CountryModel, T> make)
        where T : MapCountry
    {
        T[] countries =
        [
            .. WorldAssets.Countries.Zip(CountryShape.All, (country, shape) =>
                MapCountry.Put(make(country), shape, Map, Hand)
            ),
        ];
        Hand.Countries = countries;
        return countries;
    }

    /// <summary>Land that nobody can take belongs to a continent all the same, the nearest one.</summary>
    public IEnumerable<(WorldV3ContinentModel Continent, MapLand Land)> AddOtherLand() =>
        WorldAssets
            .UnplayableLand.GroupBy(NearestContinent)
            .Select(lands => (lands.Key, MakeOtherLand($"{lands.Key}", lands)));

    MapLand MakeOtherLand(string continent, IEnumerable<Vector2[]> lands)
    {
        var land = new MapLand(
            new SceneObject($"Other land of {continent}", Map),
            new([.. lands], [])
        );
        land.Show(MapLook.Wild);
        return land;
    }

    /// <summary>All is there; it stays out of sight until somebody opens it.</summary>
    public void Finish()
    {
        Map.SetLayerRecursively(Layer);
        Map.IsActive = false;
    }

    WorldCameraController AddCamera(float globeRadius)
    {
        var eye = new SceneObject("Camera", Map)
        {
            LocalRotation = Maths.EulerRotation(-WorldCameraController.Tilt, 0, 0),
        };
        Hand.Camera = eye.Add(
            new Camera
            {
                FieldOfView = WorldCameraController.FieldOfView,
                GlobeRadius = globeRadius,
                VisibleLayers = 1u << Layer,
                Order = OverMatches,
            }
        );
        var heights = globeRadius > 0 ? GlobeHeights : FlatHeights;
        var controller = new WorldCameraController
        {
            Camera = Hand.Camera,
            Hand = Hand,
            CloseHeight = heights.Close,
            MidHeight = heights.Mid,
        };
        return eye.Add(controller);
    }

    static WorldV3ContinentModel NearestContinent(Vector2[] land)
    {
        var centre = Bounds.Of(land).Centre;
        return WorldAssets.Continents.MinBy(continent =>
            continent.Countries.Min(country => country.Bounds.DistanceSquaredTo(centre))
        )!;
    }
}
