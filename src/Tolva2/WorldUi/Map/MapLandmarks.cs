using Tolva2.Scenery;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>A group of plants, or a large thing such as a lake, on a country of the map that the player does not own.</summary>
/// <param name="PictureIndex">Index in <see cref="MapLandmarks.GetPictures"/>.</param>
/// <param name="Width">Width in world units if the camera is at its usual height.</param>
/// <param name="EndHeight">Camera height from which the landmark is hidden.</param>
/// <param name="IsLarge">Whether it is a large thing, not one of the plants.</param>
readonly record struct MapLandmark(
    Vector2 Position,
    int PictureIndex,
    float Width,
    float EndHeight,
    bool IsLarge
)
{
    /// <summary>Whether it belongs to a group on wild land. The land between these groups is empty.</summary>
    public bool IsInGroup { get; init; }

    /// <summary>Width that it does not exceed when the camera rises, in world units.</summary>
    public float MaxWidth { get; init; } = float.PositiveInfinity;
}

/// <summary>
/// Picks what stands on a country before the player owns it: the plants and large things that a match in the country shows. The result
/// is random, but always the same for a country.
/// </summary>
sealed class MapLandmarks
{
    /// <summary>Average distance between two groups of plants, in world units.</summary>
    const float PlantSpacing = 10;

    /// <summary>Distance of plants from the border, in world units.</summary>
    const float PlantEdgeDistance = 5.5f;

    /// <summary>
    /// Distance from the border of plants that are visible from above <see cref="BorderPlantEndHeight"/>, where they look larger.
    /// </summary>
    const float DistantPlantEdgeDistance = 8;
    const float BorderPlantEndHeight = 200;

    /// <summary>Distance from the edge of a landmark to the place where the country's markers stand, in world units.</summary>
    const float MarkerDistance = 8;

    /// <summary>Distance of plants from a large thing, as a multiple of its width.</summary>
    const float DistanceFromLarge = 0.7f;

    /// <summary>Widths of plants in world units. They are few, because pictures are drawn anew for each width.</summary>
    static readonly float[] PlantWidths = [13, 17];

    /// <summary>
    /// Width of small plants in world units, and their distances from the border, the country's markers and large things. They fill small
    /// countries, and the gaps in large ones, when the camera is close.
    /// </summary>
    const float SmallPlantWidth = 7;
    const float SmallPlantEdgeDistance = 2;
    const float SmallPlantMarkerDistance = 3.2f;
    const float SmallPlantLargeDistance = 10;

    /// <summary>Distance of small plants from all other plants, as a fraction of the country's diagonal.</summary>
    const float SmallPlantDistance = 0.15f;

    /// <summary>Smallest and largest distance of small plants from all other plants, in world units.</summary>
    static readonly (float Min, float Max) SmallPlantDistances = (4.2f, 7);

    /// <summary>Average distance between the places that are tried for small plants, as a fraction of their distance.</summary>
    const float SmallPlantSpacing = 0.5f;

    /// <summary>Camera heights from which small plants are hidden.</summary>
    static readonly RandomRange SmallPlantEndHeights = new(130, 300);

    /// <summary>Width of large things in world units.</summary>
    const float LargeWidth = 26;

    /// <summary>Camera height from which a group of plants is hidden, for a random number from 0 to 1.</summary>
    static readonly Curve PlantEndHeights = new(
        (0, 800),
        (0.08f, 600),
        (0.35f, 360),
        (0.6f, 230),
        (1, 130)
    );

    /// <summary>
    /// Distances of large things from each other and from the border, in world units, and the camera height from which they are
    /// hidden. Those that are visible from far away look larger there, so they need more space.
    /// </summary>
    static readonly (float Spacing, float EdgeDistance, float EndHeight)[] LargeThings =
    [
        (70, 14, 1100),
        (44, 10, 520),
    ];

    /// <summary>How many large things a large country has at least that are visible from any height.</summary>
    const int MinDistantThings = 4;

    /// <summary>
    /// Largest widths of these things, and distances between them, in world units. Those after the first are used only if a country has
    /// too few things otherwise.
    /// </summary>
    static readonly (float Width, float Spacing)[] DistantThings =
    [
        (37, 130),
        (37, 75),
        (30, 60),
        (24, 46),
        (18, 34),
        (14, 26),
        (12, 21),
    ];

    /// <summary>Large things that are visible up to this camera height have a group of plants beside them.</summary>
    const float MinEndHeightOfGroup = 1000;

    /// <summary>Distance from a large thing to the middle of the plants beside it, in world units.</summary>
    const float GroupDistance = 15;

    /// <summary>Radius of the area in which these plants stand, in world units.</summary>
    const float GroupRadius = 17;

    /// <summary>Landmarks that would be hidden from a lower camera height are left out.</summary>
    const float MinEndHeight = 90;

    static readonly Lazy<Dictionary<CountryShape, MapLandmark[]>> All = new(() =>
        WorldAssets
            .Countries.Zip(CountryShape.All)
            .ToDictionary(
                pair => pair.Second,
                pair => new MapLandmarks(pair.First, pair.Second).Pick()
            )
    );

    readonly WorldV3CountryModel _country;
    readonly CountryShape _shape;
    readonly Dice _dice;
    readonly List<MapLandmark> _landmarks = [];

    MapLandmarks(WorldV3CountryModel country, CountryShape shape)
    {
        (_country, _shape) = (country, shape);
        _dice = new((ulong)country.Name.Sum(letter => letter));
    }

    /// <summary>
    /// Picks the landmarks of all countries. This takes longer than a frame, so call it on a background thread before the map
    /// opens.
    /// </summary>
    public static void PickAll() => _ = All.Value;

    public static MapLandmark[] GetLandmarks(CountryShape shape) => All.Value[shape];

    /// <summary>Returns the pictures of all plants in a landscape, then those of its large things.</summary>
    public static Picture[] GetPictures(GroundColours ground) =>
        [.. GetLandmarkPictures(ground.Landscape).Select(picture => picture.GetOn(ground))];

    static LandmarkPicture[] GetLandmarkPictures(Landscape landscape) =>
        [.. landscape.Plants, .. landscape.Places];

    /// <summary>Returns all landmarks of the country. Those in the south come last, so that they cover the others.</summary>
    MapLandmark[] Pick()
    {
        Vector2[] spots =
        [
            .. GetSpots(PlantSpacing).Where(spot => _shape.HasRoom(spot, PlantEdgeDistance)),
        ];
        Vector2[] shuffledSpots = [.. spots];
        _dice.Shuffle(shuffledSpots);
        AddLargeThings(shuffledSpots);
        AddPlants(spots);
        AddSmallPlants();
        var groups = FindGroups();
        return
        [
            .. _landmarks
                .Select(landmark =>
                    KeepOnLand(landmark) with
                    {
                        IsInGroup =
                            landmark.IsLarge
                            || Array.Exists(groups, middle =>
                                Vector2.Distance(middle, landmark.Position) < GroupRadius
                            ),
                    }
                )
                .Where(landmark => landmark.EndHeight > MinEndHeight)
                .OrderByDescending(landmark => landmark.Position.Y),
        ];
    }

    /// <summary>
    /// Returns the middle of each group of plants. Countries without large things have one group, at the plant that is visible from
    /// the greatest height.
    /// </summary>
    Vector2[] FindGroups()
    {
        Vector2[] groups =
        [
            .. _landmarks
                .Where(landmark => landmark.IsLarge && landmark.EndHeight >= MinEndHeightOfGroup)
                .Select(landmark =>
                    landmark.Position + GroupDistance * Maths.Direction(_dice.Next(360))
                ),
        ];
        return groups.Length > 0 || _landmarks.Count == 0
            ? groups
            : [_landmarks.MaxBy(landmark => landmark.EndHeight).Position];
    }

    /// <summary>Hides a landmark from the camera height at which it is so large that it reaches beyond the land.</summary>
    MapLandmark KeepOnLand(MapLandmark landmark)
    {
        if (float.IsFinite(landmark.MaxWidth))
            return landmark;
        var size = LandmarkPicture.Size * (landmark.Width / LandmarkPicture.Size.X);
        var foot = landmark.Position - new Vector2(0, size.Y / 2);
        var maxGrowth = MathF.Sqrt(landmark.EndHeight / MapStyle.ReferenceCameraHeight);
        var room = _shape.GetRoomForPicture(foot, size.X * maxGrowth, size.Y / size.X);
        return landmark with { EndHeight = GetEndHeight(room, landmark.Width) };
    }

    /// <summary>Returns the camera height at which something on the map has grown to a width.</summary>
    /// <param name="usualWidth">Its width if the camera is at its usual height.</param>
    public static float GetEndHeight(float width, float usualWidth) =>
        MapStyle.ReferenceCameraHeight * MathF.Pow(width / usualWidth, 2);

    IEnumerable<Vector2> GetSpots(float spacing)
    {
        var land = _shape.Bounds;
        for (var y = land.Max.Y; y > land.Min.Y; y -= spacing)
        for (var x = land.Min.X; x < land.Max.X; x += spacing)
            yield return new Vector2(x, y) + _dice.PickPointInUnitCircle() * spacing / 2;
    }

    void AddLargeThings(Vector2[] spots)
    {
        // Forests are among them, or else countries with only one kind of place would look monotonous.
        var pictures = GetLandmarkPictures(_country.Ground.Landscape);
        LandmarkPicture[] kinds = [.. pictures.Distinct()];
        var next = _dice.Next(kinds.Length);
        foreach (var (width, spacing) in DistantThings)
        foreach (var spot in spots)
        {
            if (spacing < DistantThings[0].Spacing && _landmarks.Count >= MinDistantThings)
                break;
            if (HasRoomForDistantThing(spot, width, spacing))
                Add(spot, float.PositiveInfinity, width);
        }
        foreach (var (spacing, edgeDistance, endHeight) in LargeThings)
        foreach (var spot in spots)
        {
            if (
                Vector2.Distance(spot, _country.Position) < edgeDistance + MarkerDistance
                || _landmarks.Exists(other => Vector2.Distance(other.Position, spot) < spacing)
                || !_shape.HasRoom(spot, edgeDistance)
            )
                continue;
            Add(spot, endHeight, float.PositiveInfinity);
        }

        void Add(Vector2 spot, float endHeight, float maxWidth)
        {
            var picture = Array.IndexOf(pictures, kinds[next++ % kinds.Length]);
            _landmarks.Add(new(spot, picture, LargeWidth, endHeight, true) { MaxWidth = maxWidth });
        }
    }

    bool HasRoomForDistantThing(Vector2 spot, float width, float spacing)
    {
        var size = LandmarkPicture.Size * (width / LandmarkPicture.Size.X);
        return Vector2.Distance(spot, _country.Position) > width / 2 + MarkerDistance
            && !_landmarks.Exists(other => Vector2.Distance(other.Position, spot) < spacing)
            && _shape.HasRoomForPicture(spot - new Vector2(0, size.Y / 2), size);
    }

    void AddPlants(Vector2[] spots)
    {
        var largeThings = _landmarks.ToArray();
        foreach (var spot in spots)
        {
            if (
                Vector2.Distance(spot, _country.Position) < MarkerDistance
                || Array.Exists(largeThings, other =>
                    Vector2.Distance(other.Position, spot) < DistanceFromLarge * other.Width
                )
            )
                continue;
            var picture = _dice.Next(_country.Ground.Landscape.Plants.Length);
            var endHeight = PlantEndHeights.Evaluate(_dice.Next());
            if (endHeight > BorderPlantEndHeight && !_shape.HasRoom(spot, DistantPlantEdgeDistance))
                endHeight = BorderPlantEndHeight;
            _landmarks.Add(new(spot, picture, _dice.Pick(PlantWidths), endHeight, false));
        }
    }

    void AddSmallPlants()
    {
        var distance = Math.Clamp(
            _shape.Bounds.Size.Length() * SmallPlantDistance,
            SmallPlantDistances.Min,
            SmallPlantDistances.Max
        );
        foreach (var spot in GetSpots(distance * SmallPlantSpacing))
        {
            if (
                !_shape.HasRoom(spot, SmallPlantEdgeDistance)
                || Vector2.Distance(spot, _country.Position) < SmallPlantMarkerDistance
                || _landmarks.Exists(other =>
                    Vector2.Distance(other.Position, spot)
                    < (other.IsLarge ? SmallPlantLargeDistance : distance)
                )
            )
                continue;
            var picture = _dice.Next(_country.Ground.Landscape.Plants.Length);
            var endHeight = SmallPlantEndHeights.Pick(_dice);
            if (
                endHeight > BorderPlantEndHeight
                && !_shape.HasRoom(spot, 2 * SmallPlantEdgeDistance)
            )
                endHeight = BorderPlantEndHeight;
            _landmarks.Add(new(spot, picture, SmallPlantWidth, endHeight, false));
        }
    }
}
