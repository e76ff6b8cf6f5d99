using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Finds places for woods, villages, single houses and trees on a country of the player. They leave the flag and the monument visible.
/// The result is random, but always the same for a country.
/// </summary>
sealed class CountrySceneryPlan
{
    /// <summary>How many woods and villages a country has at most.</summary>
    public const int MaxProps = 18;

    /// <summary>
    /// Average distance between the places that are tried for woods and villages, as a fraction of the country's diagonal.
    /// </summary>
    const float Spacing = 0.07f;

    /// <summary>Smallest and largest average distance between these places, in world units.</summary>
    const float MinSpacing = 4;
    const float MaxSpacing = 14;

    /// <summary>Smallest distance between two woods or villages, as a fraction of the country's diagonal.</summary>
    const float PropDistance = 0.1f;

    /// <summary>Limits of that distance, in world units. Large countries have empty land between woods and villages.</summary>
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

    /// <summary>How many times the width and height of a small country are divided to find the best place for its village.</summary>
    const int SmallCountryChecks = 14;

    /// <summary>How far a flag moves aside to make room for a monument, in world units.</summary>
    const float FlagShift = 8;

    /// <summary>
    /// How many woods and villages of a country are visible from <see cref="MapStyle.ReferenceCameraHeight"/> at most. Some countries
    /// have fewer.
    /// </summary>
    public const int DistantCount = 6;
    const int MinDistantCount = 3;

    /// <summary>Size of a wood or village in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.</summary>
    public const float PropSize = 21;

    /// <summary>Size of a wood or village at the greatest height from which it is visible, in world units.</summary>
    const float MaxPropSize = 1.45f * PropSize;

    /// <summary>Width below which there is no room for a wood or village, in world units.</summary>
    const float MinRoom = 8;

    /// <summary>Width from which a wood or village can be one of those that are visible from far away, in world units.</summary>
    const float MinDistantRoom = 14;

    /// <summary>Size of a single house or tree in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.</summary>
    public const float DetailSize = 12.5f;

    /// <summary>Distance of single houses and trees from woods and villages, in world units.</summary>
    const float DetailDistance = 9;

    /// <summary>How many single houses and trees a country has at most if it has few woods and villages.</summary>
    const int MaxDetails = 15;

    /// <summary>How many single houses and trees other countries have at most for each wood and village.</summary>
    const int MaxDetailsPerProp = 2;

    /// <summary>Distances that single houses and trees keep from the border and from the flag, in world units.</summary>
    static readonly (float Edge, float Flag) DetailRoom = (2.2f, 6);

    /// <summary>Smallest space beside the flag or monument in which there are single houses and trees, in world units.</summary>
    const float MinDetailRoom = 7;

    readonly MapCountry _country;
    readonly Monument? _monument;

    /// <summary>Where the flag stands, relative to the country's centre.</summary>
    readonly Vector2 _flagOffset;

    /// <param name="monument">The country's monument, or null if it has none.</param>
    public CountrySceneryPlan(MapCountry country, Monument? monument)
    {
        (_country, _monument) = (country, monument);
        var pivot = WorldUpgradeIndicatorView.GetPivot(country.CountryModel);
        _flagOffset = new(FlagShift * MathF.Sign(0.5f - pivot.X), 0);
    }

    /// <summary>
    /// Places of woods and villages relative to the country's centre, and how large they can be there. Northern ones come first, so
    /// that the others cover them. Those of the lowest rank are visible from the greatest height.
    /// </summary>
    public (Vector2 Place, int Rank, float MaxSize)[] Props => field ??= PickProps();

    /// <summary>
    /// Wild plants that single houses and trees replace. They are near a wood or village, but not too close to it, the monument or the
    /// flag. Each has the rank of the nearest wood or village, with which it appears.
    /// </summary>
    public (MapLandmark Landmark, int Rank)[] Details => field ??= PickDetails();

    (Vector2, int, float)[] PickProps()
    {
        var (dice, land) = (
            new Dice((ulong)_country.CountryModel.Name.Sum(letter => letter)),
            _country.Shape.Bounds.Moved(_country.Position.XY())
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
            var offset = place - _country.GetCenterPosition();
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
                _country.Shape.GetRoomForPicture(place - _country.Position.XY(), MaxPropSize),
                GetRoomBesideMarkers(place - _country.GetCenterPosition())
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
                    (best, bestRoom) = (place - _country.GetCenterPosition(), room);
            }
            return (best, 0, bestRoom);
        }
    }

    (MapLandmark, int)[] PickDetails()
    {
        var props = Props;
        return
        [
            .. MapLandmarks
                .GetLandmarks(_country.Shape)
                .Where(detail =>
                    HasRoom(_country.Position.XY() + detail.Position, DetailRoom)
                    && GetRoomBesideMarkers(detail.Position - _country.CountryModel.Position)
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
                    _country.CountryModel.Position + place,
                    detail.Position
                );
                if (distance < nearest.Distance)
                    nearest = (distance, rank);
            }
            return nearest;
        }

        MapLandmark KeepOnLand(MapLandmark detail)
        {
            var room = _country.Shape.GetRoomForPicture(detail.Position, DetailSize);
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
        Vector2.Distance(position, _country.GetCenterPosition() + _flagOffset) > room.Flag
        && _monument?.WouldCover(position - _country.GetCenterPosition(), room.Edge) is not true
        && _country.Shape.HasRoom(
            position - _country.Position.XY() + new Vector2(0, room.Edge),
            room.Edge
        );
}
