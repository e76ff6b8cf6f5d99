using Tolva2.Scenery;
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

    /// <summary>Y position north of which land that nobody can own is covered with ice, in world units.</summary>
    const float IceLatitude = 330;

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
        new SceneObject("Sea", RootObject).Add(new WorldSeaView { Camera = Camera.Camera });
        if (globeRadius == 0)
            new SceneObject("Sea life", RootObject).Add(new MapSeaLife(Camera.Camera));
        Player = WorldPlayerSkinView.AddToMap(RootObject, Camera.Camera);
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
        foreach (var country in countries.Where(SmallLand.IsSmall))
            country.Object.Add(new SmallLand(country.MapLand, FindNearLands(country)));
        return countries;

        T AddCountry(WorldV3CountryModel country, CountryShape shape)
        {
            var countryObject = new SceneObject(country.Name, RootObject);
            return countryObject.Add(makeCountry(new(country, shape, countryObject, MapInput)));
        }
    }

    /// <summary>
    /// Adds land that nobody can own, grouped by the nearest continent. Call this after <see cref="AddCountries"/>. The land is
    /// added while the caller enumerates the result, so enumerate it only once.
    /// </summary>
    public IEnumerable<(WorldV3ContinentModel Continent, MapLandView Land)> AddUnplayableLand()
    {
        var lands = WorldAssets.UnplayableLand.ToLookup(land =>
            TinyLand.IsTiny(OutlineRounding.Round(land))
        );
        foreach (
            var group in lands[false]
                .GroupBy(land => (Continent: FindNearestContinent(land), Ground: GetGround(land)))
        )
            yield return (
                group.Key.Continent,
                MakeUnplayableLand("Other land", [.. group], group.Key.Ground)
            );
        foreach (var outline in lands[true])
        {
            var land = MakeUnplayableLand("Tiny land", [outline], GetGround(outline));
            land.Object.Add(new TinyLand(land, FindNeighbours(outline)));
            yield return (FindNearestContinent(outline), land);
        }
    }

    MapLandView MakeUnplayableLand(string name, Vector2[][] outlines, GroundColours ground) =>
        new(
            new SceneObject(name, RootObject),
            new([.. outlines.Select(OutlineRounding.Round)], []),
            ground
        );

    static GroundColours GetGround(Vector2[] unplayableLand) =>
        Bounds.Of(unplayableLand).Centre.Y > IceLatitude ? MapStyle.Ice : MapStyle.UnplayableLand;

    /// <summary>Returns all countries that can hide parts of a country while they are raised.</summary>
    MapLandView[] FindNearLands(MapCountry country) =>
        [
            .. MapInput
                .Countries.Where(other =>
                    other != country
                    && other
                        .Shape.Bounds.Grown(MapStyle.MaxThickness)
                        .Overlaps(country.Shape.Bounds)
                )
                .Select(other => other.MapLand),
        ];

    /// <summary>Returns the countries that share a border with the land.</summary>
    MapLandView[] FindNeighbours(Vector2[] outline) =>
        [
            .. MapInput
                .Countries.Where(country =>
                    country.CountryModel.IslandOutlines.Any(island =>
                        island.Intersect(outline).Any()
                    )
                )
                .Select(country => country.MapLand),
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
