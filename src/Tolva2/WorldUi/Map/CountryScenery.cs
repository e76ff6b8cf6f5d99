using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Trees and houses on the player's part of a country, and its monument once the player owns all of it. After a conquest, they
/// grow one after another, starting near the flag.
/// </summary>
sealed class CountryScenery : CountryPlants
{
    const int MaxProps = 18;

    /// <summary>
    /// Average distance between the places that are tried for woods and villages, as a fraction of the country's diagonal.
    /// </summary>
    const float Spacing = 0.07f;

    /// <summary>Smallest and largest average distance between these places, in world units.</summary>
    const float MinSpacing = 4;
    const float MaxSpacing = 14;

    /// <summary>Smallest distance between two woods or villages, as a fraction of the country's diagonal.</summary>
    const float PropDistance = 0.1f;

    /// <summary>Limits of <see cref="PropDistance"/>, in world units. Large countries have empty land between the groups.</summary>
    static readonly (float Min, float Max) PropDistanceLimits = (18, 34);

    /// <summary>Distances that woods and villages keep from the border and from the flag, in world units.</summary>
    static readonly (float Edge, float Flag) Room = (4, 12);

    /// <summary>The same for those that are also visible from far away, where flags and trees look larger.</summary>
    static readonly (float Edge, float Flag) DistantRoom = (7, 16);

    /// <summary>The same for the only village of a country in which nothing else has room.</summary>
    static readonly (float Edge, float Flag) SmallRoom = (1.2f, 8);

    /// <summary>Half the width and height of the area around a flag that woods and villages do not cover, in world units.</summary>
    static readonly Vector2 FlagRoom = new(8, 9);

    /// <summary>The same for a monument, as a fraction of its size.</summary>
    const float MonumentRoom = 0.55f;

    /// <summary>How many times the width and height of such a country are divided to find the best place for its village.</summary>
    const int SmallCountryChecks = 14;

    /// <summary>How far a flag moves aside to make room for a monument, in world units.</summary>
    const float FlagShift = 8;

    /// <summary>
    /// How many woods and villages of a country are visible from <see cref="MapStyle.ReferenceCameraHeight"/> at most. Some countries
    /// have fewer.
    /// </summary>
    const int DistantCount = 6;
    const int MinDistantCount = 3;

    /// <summary>Size of a wood or village in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.</summary>
    const float PropSize = 21;

    /// <summary>Sizes of woods and villages as multiples of <see cref="PropSize"/>, in the order in which they are placed.</summary>
    static readonly float[] PropScales = [1.2f, 0.84f, 1];

    /// <summary>Size of a wood or village at the greatest height from which it is visible, in world units.</summary>
    const float MaxPropSize = 1.45f * PropSize;

    /// <summary>
    /// How small the first wood or village becomes to fit into a small country, as a fraction of its usual size. Smaller ones are hidden.
    /// </summary>
    const float MinFirstPropSize = 0.42f;

    /// <summary>Width below which there is no room for a wood or village, in world units.</summary>
    const float MinRoom = 8;

    /// <summary>Width from which a wood or village can be one of those that are visible from far away, in world units.</summary>
    const float MinDistantRoom = 14;

    /// <summary>The same as <see cref="MinFirstPropSize"/>, for all others.</summary>
    const float MinPropSize = 0.55f;

    /// <summary>Size of a single house or tree in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.</summary>
    const float DetailSize = 12.5f;

    /// <summary>Distance of single houses and trees from woods and villages, in world units.</summary>
    const float DetailDistance = 9;

    /// <summary>How many single houses and trees a country has at most if it has few woods and villages.</summary>
    const int MaxDetails = 15;

    /// <summary>How many single houses and trees other countries have at most for each wood and village.</summary>
    const int MaxDetailsPerProp = 2;

    /// <summary>How slowly single houses and trees shrink before the camera height that hides them, as a fraction of that height.</summary>
    const float DetailFade = 0.04f;

    /// <summary>Distances that single houses and trees keep from the border and from the flag, in world units.</summary>
    static readonly (float Edge, float Flag) DetailRoom = (2.2f, 6);

    /// <summary>Smallest space beside the flag or monument in which there are single houses and trees, in world units.</summary>
    const float MinDetailRoom = 7;

    /// <summary>
    /// Size of the only house of a small country in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.
    /// </summary>
    const float OnlyHouseSize = 17;

    /// <summary>How small this house becomes to fit into its country, as a fraction of its usual size. Smaller ones are hidden.</summary>
    const float MinOnlyHouseSize = 0.36f;

    /// <summary>Part of the house's picture that is not empty, as a fraction of its width.</summary>
    const float OnlyHouseWidth = 0.62f;

    /// <summary>Height of the house, as a multiple of its width.</summary>
    const float OnlyHouseHeight = 0.8f;

    /// <summary>Seconds in which the only house of a country makes room for a flag or a village, or comes back.</summary>
    const float OnlyHouseSeconds = 0.25f;

    /// <summary>How fast the growth of trees and houses spreads from the flag, in world units per second.</summary>
    const float WaveSpeed = 90;
    const float GrowthSeconds = 0.4f;

    /// <summary>How many woods and villages are visible from each camera height. Few are, so that distant land is calm.</summary>
    static readonly Curve VisibleCount = new(
        (110, MaxProps),
        (220, 9),
        (MapStyle.ReferenceCameraHeight, DistantCount),
        (700, 3)
    );

    /// <summary>How many times more of them are visible on raised land, such as the country that the player is conquering.</summary>
    const float RaisedFactor = 5;

    /// <summary>How fast a wood or village grows while the camera sinks and <see cref="VisibleCount"/> rises.</summary>
    const float GrowthPerCount = 5;

    /// <summary>
    /// How much a monument grows when the camera rises, to stay recognisable. At 0, its size is fixed. At 1, it always looks
    /// equally large.
    /// </summary>
    const float MonumentSizeExponent = 0.4f;

    /// <summary>How many times larger a monument becomes at most. Larger ones would touch the flag of their country.</summary>
    const float MaxMonumentGrowth = 1.4f;

    /// <summary>Camera height from which a monument is hidden, as a multiple of its size.</summary>
    const float MonumentEndPerSize = 48;

    /// <summary>Size from which a monument is visible from any height, so that a large empire looks rich from afar.</summary>
    const float LargeMonumentSize = 30;

    /// <summary>Camera height up to which even small monuments are visible.</summary>
    const float MinMonumentEnd = 850;

    /// <summary>How slowly a monument shrinks before the height that hides it, as a fraction of that height.</summary>
    const float MonumentFade = 0.07f;

    /// <summary>Seconds in which a monument disappears behind the name of the current country, or comes back.</summary>
    const float MonumentFadeSeconds = 0.25f;

    static readonly Curve Growth = new((0, 0), (0.6f, 1.25f), (1, 1));

    readonly Monument? _monument;

    /// <summary>Where the flag stands, relative to the country's centre.</summary>
    readonly Vector2 _flagOffset;
    float _monumentAlpha = 1;
    (Vector2 Place, int Rank, float MaxSize)[]? _props;

    /// <summary>Where single houses and trees stand up close, instead of the plants that grow there while the land is free.</summary>
    (MapLandmark Landmark, int Rank)[]? _details;

    /// <summary>Where a house has the most room in a country that is empty otherwise, and how large it can be there.</summary>
    (Vector2 Place, float MaxSize)? _onlyHouse;

    /// <summary>Size of that house, as a fraction of its full size. Null until the country is first drawn.</summary>
    float? _onlyHouseGrowth;

    /// <summary>Whether no wood, village, house or tree of the country is visible at the camera's height.</summary>
    bool _isEmpty;

    /// <summary>Pictures in the player's colour, or null if it can have changed since they were drawn.</summary>
    Picture[]? _pictures;
    Picture[]? _detailPictures;

    public CountryScenery(MapCountry country, Camera camera)
        : base(country, camera, MapRenderQueues.Scenery)
    {
        _monument = Monument.Find(country.CountryModel.Code);
        var pivot = WorldUpgradeIndicatorView.GetPivot(country.CountryModel);
        _flagOffset = new(FlagShift * MathF.Sign(0.5f - pivot.X), 0);
        Enabled = false;
    }

    /// <summary>Name of the country that the player is conquering, or null if the map does not show it.</summary>
    public CurrentCountryNameView? CurrentCountryName { get; init; }

    /// <summary>Returns whether the country's flag is visible. Small countries have no room for a house beside it.</summary>
    public Func<bool>? IsFlagVisible { get; init; }

    /// <summary>Returns the area of the map that the player's character covers, or null if there is none.</summary>
    public Func<Bounds?>? GetPlayerArea { get; init; }

    /// <summary>Width and height of a village or wood on the canvas, seen from the usual height.</summary>
    public static float UsualSizeOnCanvas =>
        PropSize * WorldCameraController.GetCanvasUnitsPerWorldUnit(MapStyle.ReferenceCameraHeight);

    /// <summary>Returns the pictures of villages, woods and the like in a country of the player.</summary>
    public static Picture[] GetPictures(WorldV3CountryModel country) =>
        LandPlacePictures.GetPlaces(
            LandStyle.Get(country.Code, country.Ground.Id),
            MapStyle.Own,
            country.Name.Sum(letter => letter)
        );

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (_pictures, _detailPictures, _onlyHouseGrowth) = (null, null, null);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_monument is null)
            return;
        var size = GetMonumentSize(_monument);
        var foot = Country.GetCenterPosition() + _monument.Foot;
        var area = Bounds.Around(foot + new Vector2(0, size / 2), size / 2);
        _monumentAlpha = _monumentAlpha.MoveTowards(
            CurrentCountryName?.Covers(area, CameraHeight) is true ? 0 : 1,
            Clock.UnscaledDelta / MonumentFadeSeconds
        );
    }

    protected override void Draw(DrawList list)
    {
        _isEmpty = true;
        if (CameraHeight < DetailEndHeight)
            DrawDetails(list);
        DrawWoodsAndVillages(list);
        if (_monument is null)
            DrawOnlyHouse(list);
        if (_monument is not null && Country.MapLand.IsOwn)
            DrawMonument(list, _monument);
    }

    void DrawWoodsAndVillages(DrawList list)
    {
        var height = CameraHeight;
        var visibleCount = GetVisibleCount();
        if (visibleCount == 0)
            return;
        var fullSize = PropSize * MathF.Sqrt(height / MapStyle.ReferenceCameraHeight);
        var pictures = _pictures ??= GetPictures(Country.CountryModel);
        foreach (var (place, rank, maxSize) in _props ??= GenerateScenery())
        {
            var usualSize = fullSize * PropScales[rank % PropScales.Length];
            var size = Math.Min(usualSize, maxSize);
            if (size < usualSize * (rank == 0 ? MinFirstPropSize : MinPropSize))
                continue;
            var growth = GetGrowthOfRank(rank, visibleCount);
            _isEmpty &= growth == 0;
            growth *= GetGrowthAfterConquest(place);
            if (growth > 0 && Country.MapLand.IsFilledAt(Country.CountryModel.Position + place))
                DrawAt(list, place, pictures[rank % pictures.Length], size * growth);
        }
    }

    /// <summary>Draws a single house, so that small countries of the player look inhabited too.</summary>
    void DrawOnlyHouse(DrawList list)
    {
        var targetGrowth = _isEmpty && IsFlagVisible?.Invoke() is not true ? 1f : 0f;
        var growth = _onlyHouseGrowth?.MoveTowards(
            targetGrowth,
            Clock.UnscaledDelta / OnlyHouseSeconds
        ) ?? targetGrowth;
        _onlyHouseGrowth = growth;
        if (growth == 0)
            return;
        var (place, maxSize) = _onlyHouse ??= FindPlaceOfOnlyHouse();
        var usualSize = OnlyHouseSize * MathF.Sqrt(CameraHeight / MapStyle.ReferenceCameraHeight);
        var size = Math.Min(usualSize, maxSize);
        if (
            size < usualSize * MinOnlyHouseSize
            || GetPlayerArea?.Invoke()?.Overlaps(GetArea()) is true
            || !Country.MapLand.IsFilledAt(Country.CountryModel.Position + place)
        )
            return;
        DrawAt(
            list,
            place,
            GetDetailPictures()[LandPlacePictures.HouseIndex],
            size * growth * GetGrowthAfterConquest(place)
        );

        Bounds GetArea() =>
            Bounds.Around(
                Position.XY() + Country.CountryModel.Position + place + new Vector2(0, size / 4),
                size / 4
            );
    }

    (Vector2, float) FindPlaceOfOnlyHouse()
    {
        var land = Country.Shape.MainlandBounds;
        var (best, bestRoom) = (Vector2.Zero, 0f);
        for (var x = 1; x < SmallCountryChecks; x++)
        for (var y = 1; y < SmallCountryChecks; y++)
        {
            var place = land.Min + land.Size * new Vector2(x, y) / SmallCountryChecks;
            var room = Country.Shape.GetRoomForPicture(place, MaxPropSize, OnlyHouseHeight);
            if (room > bestRoom)
                (best, bestRoom) = (place - Country.CountryModel.Position, room);
        }
        return (best, bestRoom / OnlyHouseWidth);
    }

    void DrawDetails(DrawList list)
    {
        var (height, view) = (CameraHeight, VisibleArea);
        var size = DetailSize * MathF.Sqrt(height / MapStyle.ReferenceCameraHeight);
        var pictures = GetDetailPictures();
        var details = _details ??= PickDetails();
        var visibleCount = GetVisibleCount();
        for (var i = 0; i < details.Length; i++)
        {
            var (detail, rank) = details[i];
            var place = detail.Position - Country.CountryModel.Position;
            var endHeight = Math.Min(detail.EndHeight, DetailEndHeight);
            if (height >= endHeight)
                continue;
            var growth =
                GetGrowthOfRank(rank, visibleCount)
                * Math.Clamp((1 - height / endHeight) / DetailFade, 0, 1);
            _isEmpty &= growth == 0;
            growth *= GetGrowthAfterConquest(place);
            if (
                growth > 0
                && view.Contains(Position.XY() + detail.Position)
                && Country.MapLand.IsFilledAt(detail.Position)
            )
                DrawAt(list, place, pictures[i % pictures.Length], size * growth);
        }
    }

    Picture[] GetDetailPictures() =>
        _detailPictures ??= LandPlacePictures.GetDetails(
            LandStyle.Get(Country.CountryModel.Code, Country.CountryModel.Ground.Id),
            MapStyle.Own
        );

    /// <summary>Returns how many woods and villages of the country are visible. The last one may still be growing.</summary>
    float GetVisibleCount() =>
        VisibleCount.Evaluate(CameraHeight) * (Country.MapLand.IsRaised ? RaisedFactor : 1);

    static float GetGrowthOfRank(int rank, float visibleCount) =>
        Math.Clamp((visibleCount - rank) * GrowthPerCount, 0, 1);

    void DrawMonument(DrawList list, Monument monument)
    {
        var endHeight =
            monument.Size >= LargeMonumentSize
                ? float.PositiveInfinity
                : Math.Max(MonumentEndPerSize * monument.Size, MinMonumentEnd);
        var growth =
            GetGrowthAfterConquest(monument.Foot)
            * Math.Clamp((1 - CameraHeight / endHeight) / MonumentFade, 0, 1);
        if (growth > 0 && _monumentAlpha > 0)
            DrawAt(
                list,
                monument.Foot,
                monument.Picture,
                GetMonumentSize(monument) * growth,
                _monumentAlpha
            );
    }

    float GetMonumentSize(Monument monument) =>
        monument.Size
        * Math.Min(
            MathF.Pow(CameraHeight / MapStyle.ReferenceCameraHeight, MonumentSizeExponent),
            MaxMonumentGrowth
        );

    /// <summary>Returns the size of something that grows after a conquest, as a fraction of its full size.</summary>
    float GetGrowthAfterConquest(Vector2 place) =>
        Growth.Evaluate(Math.Clamp((Age - place.Length() / WaveSpeed) / GrowthSeconds, 0, 1));

    /// <param name="place">Where the lower edge of the picture stands, relative to the country's centre.</param>
    void DrawAt(DrawList list, Vector2 place, Picture picture, float size, float alpha = 1) =>
        list.AddPicture(
            picture,
            new(size),
            Matrix4x4.CreateTranslation(
                Position
                    + (Country.CountryModel.Position + place + new Vector2(0, size / 2)).WithZ(0)
                    + Country.MapLand.GetTopOffset(Country.CountryModel.Position + place)
            ),
            Colour.White.WithAlpha(alpha)
        );

    /// <summary>
    /// Picks random places for woods and villages, but always the same ones for a country. Northern ones come first, so that
    /// the others cover them. Those of the lowest rank are visible from the greatest height.
    /// </summary>
    (Vector2, int, float)[] GenerateScenery()
    {
        var (dice, land) = (
            new Dice((ulong)Country.CountryModel.Name.Sum(letter => letter)),
            Bounds
        );
        var spacing = Math.Clamp(land.Size.Length() * Spacing, MinSpacing, MaxSpacing);
        var distance = Math.Clamp(
            land.Size.Length() * PropDistance,
            PropDistanceLimits.Min,
            PropDistanceLimits.Max
        );
        var places = new List<Vector2>();
        for (var x = land.Min.X; x < land.Max.X; x += spacing)
        for (var y = land.Min.Y; y < land.Max.Y; y += spacing)
        {
            var place = new Vector2(x, y) + dice.PickPointInUnitCircle() * spacing / 2;
            if (HasRoom(place, Room))
                places.Add(place);
        }
        dice.Shuffle(places);
        var props = new List<(Vector2 Place, int Rank, float MaxSize)>();
        var (distantRank, rank) = (0, DistantCount);
        var distantCount = dice.Next(MinDistantCount, DistantCount + 1);
        foreach (var place in places)
        {
            var offset = place - Country.GetCenterPosition();
            if (props.Exists(other => Vector2.Distance(other.Place, offset) < distance))
                continue;
            var room = GetRoom(place);
            if (room < MinRoom)
                continue;
            var isDistant =
                distantRank < distantCount && room >= MinDistantRoom && HasRoom(place, DistantRoom);
            if (!isDistant && rank == MaxProps)
                continue;
            var newRank = isDistant ? distantRank++ : rank++;
            props.Add((offset, newRank, room));
        }
        // Each country has at least one wood or village that is visible from as far away as those of large countries.
        if (distantRank == 0 && props.Count > 0)
        {
            var largest = props.MaxBy(static prop => prop.MaxSize);
            props[props.IndexOf(largest)] = largest with { Rank = 0 };
        }
        else if (props.Count == 0)
            props.Add(FindPlaceInSmallCountry());
        return [.. props.OrderByDescending(static prop => prop.Place.Y)];

        float GetRoom(Vector2 place) =>
            Math.Min(
                Country.Shape.GetRoomForPicture(place - Position.XY(), MaxPropSize),
                GetRoomBesideMarkers(place - Country.GetCenterPosition())
            );

        (Vector2, int, float) FindPlaceInSmallCountry()
        {
            var (best, bestRoom) = (Vector2.Zero, 0f);
            for (var x = 1; x < SmallCountryChecks; x++)
            for (var y = 1; y < SmallCountryChecks; y++)
            {
                var place = land.Min + land.Size * new Vector2(x, y) / SmallCountryChecks;
                if (!HasRoom(place, SmallRoom))
                    continue;
                var room = GetRoom(place);
                if (room > bestRoom)
                    (best, bestRoom) = (place - Country.GetCenterPosition(), room);
            }
            return (best, 0, bestRoom);
        }
    }

    /// <summary>
    /// Returns the places of wild plants that are near a wood or village, but not too close to it, the monument or the flag. Each
    /// has the rank of the nearest wood or village, with which it appears.
    /// </summary>
    (MapLandmark, int)[] PickDetails()
    {
        var props = _props ??= GenerateScenery();
        return
        [
            .. MapLandmarks
                .GetLandmarks(Country.Shape)
                .Where(detail =>
                    HasRoom(Position.XY() + detail.Position, DetailRoom)
                    && GetRoomBesideMarkers(detail.Position - Country.CountryModel.Position)
                        > MinDetailRoom
                    && FindNearestProp(detail).Distance >= DetailDistance
                )
                .OrderBy(detail => FindNearestProp(detail).Distance)
                .Take(Math.Max(MaxDetails, MaxDetailsPerProp * props.Length))
                .OrderByDescending(detail => detail.Position.Y)
                .Select(detail => (KeepOnLand(detail), FindNearestProp(detail).Rank)),
        ];

        (float Distance, int Rank) FindNearestProp(MapLandmark detail)
        {
            var nearest = (Distance: float.PositiveInfinity, Rank: 0);
            foreach (var (place, rank, _) in props)
            {
                var distance = Vector2.Distance(
                    Country.CountryModel.Position + place,
                    detail.Position
                );
                if (distance < nearest.Distance)
                    nearest = (distance, rank);
            }
            return nearest;
        }

        MapLandmark KeepOnLand(MapLandmark detail)
        {
            var room = Country.Shape.GetRoomForPicture(detail.Position, DetailSize);
            var endHeight = MapLandmarks.GetEndHeight(room, DetailSize);
            return detail with { EndHeight = Math.Min(detail.EndHeight, endHeight) };
        }
    }

    /// <summary>Returns how large something can be without covering the flag or the monument.</summary>
    /// <param name="place">Where its lower edge stands, relative to the country's centre.</param>
    float GetRoomBesideMarkers(Vector2 place)
    {
        var room = GetRoomBeside(_flagOffset, FlagRoom);
        return _monument is null
            ? room
            : Math.Min(
                room,
                GetRoomBeside(
                    _monument.Foot + new Vector2(0, _monument.Size / 2),
                    new(MonumentRoom * _monument.Size)
                )
            );

        // North of the marker, there is room for any size.
        float GetRoomBeside(Vector2 marker, Vector2 halfSize)
        {
            var offset = place - marker;
            return offset.Y > halfSize.Y
                ? float.PositiveInfinity
                : Math.Max(2 * (MathF.Abs(offset.X) - halfSize.X), -offset.Y - halfSize.Y);
        }
    }

    bool HasRoom(Vector2 position, (float Edge, float Flag) room) =>
        Vector2.Distance(position, Country.GetCenterPosition() + _flagOffset) > room.Flag
        && _monument?.WouldCover(position - Country.GetCenterPosition(), room.Edge) is not true
        && Country.Shape.HasRoom(position - Position.XY() + new Vector2(0, room.Edge), room.Edge);
}
