using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>
/// Plans what can stand on land. Each region has one or two large things that players recognise at once, such as a town around its
/// church, a castle, a wood or a lake. Meadows lie between them. An arena always gets the same plan.
/// </summary>
/// <param name="isForRivals">
/// Whether the plan is for land of rivals, which has only fields, meadows and small groups of trees and houses.
/// </param>
sealed class LandPlan(LandStyle style, bool isForRivals = false)
{
    /// <summary>Width and height of a region, in world units.</summary>
    static readonly Vector2 RegionSize = new(24, 19);

    /// <summary>How far regions are moved out of their rows and columns at most, in world units.</summary>
    const float RegionDisorder = 2.8f;

    /// <summary>The same for buildings and trees.</summary>
    const float MaxOffset = 0.1f;

    /// <summary>Distances from the edge of the land, in world units. Only large land has churches, windmills and castles.</summary>
    public const float HouseEdgeDistance = 1.8f;
    const float LandmarkEdgeDistance = 6;

    const float SecondCoverColourShare = 0.25f;

    // Distances from the middle of a region or town, in world units. Each picture has only one size, because it takes room on the
    // atlas for each size.

    /// <summary>Rows of a town's houses. Its church or tower stands in the gaps of the upper rows.</summary>
    static readonly (float Y, float[] Columns)[] TownRows =
    [
        (1.4f, [-3.3f, 3.3f]),
        (0.2f, [-4.2f, -2.6f, 2.6f, 4.2f]),
        (-0.9f, [-4.7f, -3.1f, -1.6f, 0, 1.6f, 3.1f, 4.7f]),
        (-2.1f, [-2.4f, -0.8f, 0.8f, 2.4f]),
    ];

    /// <summary>Rows of the houses around a market place. Its tower stands in the gap of the upper rows.</summary>
    static readonly (float Y, float[] Columns)[] MarketRows =
    [
        (2.3f, [-4.1f, -2.5f, 2.5f, 4.1f]),
        (1, [-4.8f, -3.2f, 3.2f, 4.8f]),
        (-0.4f, [-4.8f, 4.8f]),
        (-1.6f, [-4.2f, 4.2f]),
    ];

    /// <summary>Rows of the few houses beside a mill or lake.</summary>
    static readonly (float Y, float[] Columns)[] HamletRows =
    [
        (1.2f, [-0.8f, 0.8f]),
        (0, [-1.6f, 0, 1.6f]),
    ];

    public const float HouseScale = 1.2f;
    const float LandmarkScale = 2.5f;
    const float CastleScale = 2.9f;
    const float FlagScale = 1.3f;

    /// <summary>Scale of lakes, and of the grounds on which towns and castles stand.</summary>
    const float GroundScale = 8;

    /// <summary>Distances between the trees of a wood: in a row, and between rows.</summary>
    static readonly Vector2 TreeSpacing = new(2.2f, 1.7f);

    /// <summary>How far trees can be from their places in the rows of a wood, in world units.</summary>
    const float WoodDisorder = 0.3f;
    const float TreeScale = 1.5f;

    /// <summary>Scale of trees and houses on land of rivals. They are smaller than characters.</summary>
    const float RivalScale = 1.5f;

    /// <summary>Places of the trees or houses in a group on land of rivals, seen from its middle.</summary>
    static readonly Vector2[] RivalGroup =
    [
        new(-0.9f, 1.1f),
        new(1.1f, 0.9f),
        new(-1.9f, -0.4f),
        new(0.3f, -0.7f),
    ];

    const float FieldsScale = 4.6f;

    /// <summary>How far fields are turned at most, in radians.</summary>
    const float MaxFieldAngle = 0.35f;

    /// <summary>Distances between meadows: in a row, and between rows.</summary>
    static readonly Vector2 MeadowSpacing = new(6, 4.8f);

    /// <summary>How far meadows can be from their places in these rows, in world units.</summary>
    const float MeadowDisorder = 0.9f;
    public const float MeadowScale = 2.6f;

    /// <summary>How many single trees stand in the place of meadows, as a fraction.</summary>
    const float TreeShare = 0.2f;

    /// <summary>Distance between the gardens in a row, and between rows, in world units.</summary>
    const float GardenSpacing = 22;

    /// <summary>Places that are tried for a garden until one has room, seen from its place in the row.</summary>
    static readonly Vector2[] GardenOffsets =
    [
        .. from x in Enumerable.Range(-2, 5)
        from y in Enumerable.Range(-2, 5)
        orderby x * x + y * y
        select 2 * new Vector2(x, y),
    ];

    const float GardenScale = 5;

    /// <summary>What each region has, from left to right.</summary>
    readonly Region[] _regions = isForRivals ? MakeRivalRegions(style) : MakeRegions(style);

    static Region[] MakeRivalRegions(LandStyle style) =>
        [
            new(
                [
                    .. MakeRivalGroup(style.Trees.Single, -10, 7),
                    .. MakeRivalGroup(style.Buildings.House, 2, 8),
                    .. MakeRivalGroup(style.OtherTrees.Single, 11, 2),
                    .. MakeRivalGroup(style.Trees.Single, 0, -3),
                    .. MakeRivalGroup(style.Trees.Single, -11, -7),
                    MakeFields(style.Fields, 7.5f, -5.5f),
                    MakeFields(style.OtherFields, -6, 1.5f),
                    new(LandAreas.GrassMeadow, -4, 6.8f, MeadowScale),
                    new(LandAreas.FlowerMeadow, 5, 2.4f, MeadowScale),
                    new(LandAreas.GrassMeadow, -5, -6.5f, MeadowScale),
                ],
                []
            ),
            new(
                [
                    .. MakeRivalGroup(style.OtherTrees.Single, -8, 3),
                    .. MakeRivalGroup(style.Trees.Single, 6, 7),
                    .. MakeRivalGroup(style.Buildings.Cottage, 10, -5),
                    .. MakeRivalGroup(style.Trees.Single, -2, -8),
                    MakeFields(style.Fields, 1.5f, 0),
                    MakeFields(style.OtherFields, -9, -5),
                    new(LandAreas.FlowerMeadow, -1.5f, 6, MeadowScale),
                    new(LandAreas.GrassMeadow, 8.5f, 1, MeadowScale),
                    new(LandAreas.GrassMeadow, 4, -6.5f, MeadowScale),
                ],
                []
            ),
        ];

    static Region[] MakeRegions(LandStyle style) =>
        [
            new(
                [
                    .. MakeTown(style.Buildings, style.Buildings.Church, -2.6f, 0),
                    MakeFields(style.Fields, 6.9f, -4),
                ],
                [new(6.6f, 4.3f, 2.6f, 2)]
            ),
            new([MakeFields(style.Fields, 5.5f, -6.4f)], [new(0, 0, 5.9f, 3.6f)]),
            new(
                [
                    new(style.Buildings.Mill, 0, 2, LandmarkScale),
                    MakeFields(style.Fields, -4, -3.3f),
                    MakeFields(style.OtherFields, 3.6f, -3.6f),
                    .. MakeHouses(HamletRows, style.Buildings, 4.3f, 2),
                ],
                []
            ),
            new(
                [
                    new(TownGrounds.Moat, 0, 0, GroundScale, TownMiddle: Vector2.Zero),
                    new(style.Buildings.Castle, 0, -1, CastleScale, TownMiddle: Vector2.Zero),
                    new(LandPlants.Flag, -3.2f, -0.7f, FlagScale, TownMiddle: Vector2.Zero),
                    new(LandPlants.Flag, 3.6f, -0.7f, FlagScale, TownMiddle: Vector2.Zero),
                ],
                [new(-7.9f, -5.3f, 2.2f, 1.8f)]
            ),
            new(
                [
                    new(style.Lake, -2, 0, GroundScale),
                    .. MakeHouses(HamletRows, style.Buildings, 7.1f, 1.3f),
                ],
                [new(-5.9f, -5.3f, 3.3f, 1.7f)]
            ),
            new(
                [
                    MakeFields(style.OtherFields, -2, 0),
                    .. MakeHouses(HamletRows, style.Buildings, 4.5f, -0.7f),
                ],
                [new(4.6f, 4.5f, 2.6f, 2.1f)]
            ),
            new([.. MakeMarketTown(style.Buildings, 2, 0.7f)], [new(-6.9f, -2.6f, 2.4f, 2)]),
            new(
                [MakeFields(style.Fields, -4, 0), MakeFields(style.OtherFields, 4, 0.7f)],
                [new(0, -5.9f, 4, 1.7f)]
            ),
        ];

    /// <summary>Returns everything that can stand in an area. What is farther down comes last, because it covers the rest.</summary>
    /// <param name="rivers">Rivers that must stay free, or null.</param>
    public List<LandPlanItem> Make(Bounds area, RiverCourses? rivers = null)
    {
        var dice = new Dice(4);
        var items = new List<LandPlanItem>();
        var (from, to) = (area.Min / RegionSize, area.Max / RegionSize);
        for (var y = (int)from.Y - 2; y <= to.Y + 1; y++)
        for (var x = (int)from.X - 2; x <= to.X + 1; x++)
        {
            // An odd step upwards, so that no town has another town beside or above it.
            var number = (x + 3 * y) % _regions.Length;
            var region = _regions[(number + _regions.Length) % _regions.Length];
            var mirror = new Vector2(dice.Chance(0.5f) ? 1 : -1, 1);
            var middle = new Vector2(x + 0.5f, y + 0.5f) * RegionSize;
            middle += RegionDisorder * SurfaceTones.GetBend(middle);
            foreach (var spot in MakeSpots(region, dice))
                items.Add(MakeItem(spot, middle, mirror, dice));
        }
        if (!isForRivals)
            items.AddRange([.. MakeGardens(area), .. MakeMeadows(area)]);
        return
        [
            .. LandRoom
                .Arrange(items.Where(item => rivers is null || item.IsBeside(rivers)))
                .Where(item => area.Contains(item.Place))
                .OrderByDescending(item => item.Place.Y),
        ];
    }

    static IEnumerable<Spot> MakeRivalGroup(PlantPicture picture, float x, float y) =>
        RivalGroup.Select(place => new Spot(
            picture,
            x + place.X,
            y + place.Y,
            RivalScale,
            TownMiddle: new(x, y)
        ));

    static Spot MakeFields(PlantPicture picture, float x, float y) =>
        new(picture, x, y, FieldsScale, IsField: true);

    /// <summary>Makes a town: houses that stand close together around a landmark.</summary>
    static IEnumerable<Spot> MakeTown(
        BuildingStyle buildings,
        PlantPicture landmark,
        float x,
        float y
    ) =>
        [
            new(TownGrounds.Hill, x, y + 0.4f, GroundScale, TownMiddle: new(x, y)),
            new(landmark, x, y + 0.5f, LandmarkScale, TownMiddle: new(x, y)),
            .. MakeHouses(TownRows, buildings, x, y),
        ];

    /// <summary>Makes a town whose houses stand around a market place.</summary>
    static IEnumerable<Spot> MakeMarketTown(BuildingStyle buildings, float x, float y) =>
        [
            new(TownGrounds.Market, x, y, GroundScale, TownMiddle: new(x, y)),
            new(buildings.Tower, x, y + 1, LandmarkScale, TownMiddle: new(x, y)),
            .. MakeHouses(MarketRows, buildings, x, y),
        ];

    static IEnumerable<Spot> MakeHouses(
        (float Y, float[] Columns)[] rows,
        BuildingStyle buildings,
        float x,
        float y
    )
    {
        foreach (var (row, (rowY, columns)) in rows.Index())
        foreach (var (column, columnX) in columns.Index())
            yield return new(
                (column + row) % 3 == 1 ? buildings.Cottage : buildings.House,
                x + columnX,
                y + rowY,
                HouseScale,
                TownMiddle: new(x, y)
            );
    }

    IEnumerable<Spot> MakeSpots(Region region, Dice dice) =>
        [.. region.Spots, .. region.Woods.SelectMany(wood => MakeWood(wood, dice))];

    IEnumerable<Spot> MakeWood(Wood wood, Dice dice)
    {
        var rows = (int)(wood.RadiusY / TreeSpacing.Y);
        var columns = (int)(wood.RadiusX / TreeSpacing.X) + 1;
        for (var row = -rows; row <= rows; row++)
        for (var column = -columns; column <= columns; column++)
        {
            // Every second row is moved aside, so that no tree stands right behind another one.
            var place = new Vector2(column + (row & 1) * 0.5f, row) * TreeSpacing;
            if ((place / new Vector2(wood.RadiusX, wood.RadiusY)).Length() > 1)
                continue;
            place += dice.PickPointInUnitCircle() * WoodDisorder;
            var trees = dice.Chance(0.7f) ? style.Trees : style.OtherTrees;
            yield return new(trees.Single, wood.X + place.X, wood.Y + place.Y, TreeScale);
        }
    }

    /// <summary>Makes meadows and single trees, which fill the gaps between the larger things.</summary>
    IEnumerable<LandPlanItem> MakeMeadows(Bounds area)
    {
        var dice = new Dice(7);
        var (from, to) = (area.Min / MeadowSpacing, area.Max / MeadowSpacing);
        for (var y = (int)from.Y - 1; y <= to.Y + 1; y++)
        for (var x = (int)from.X - 1; x <= to.X + 1; x++)
        {
            var place = new Vector2(x + (y & 1) * 0.5f, y) * MeadowSpacing;
            place += dice.PickPointInUnitCircle() * MeadowDisorder;
            var spot =
                dice.Chance(TreeShare) ? new Spot(style.Trees.Single, 0, 0, TreeScale)
                : dice.Chance(0.5f) ? new Spot(LandAreas.FlowerMeadow, 0, 0, MeadowScale)
                : new Spot(LandAreas.GrassMeadow, 0, 0, MeadowScale);
            yield return MakeItem(spot, place, Vector2.One, dice);
        }
    }

    /// <summary>Makes several places for each garden, of which only the first one with room is used.</summary>
    static IEnumerable<LandPlanItem> MakeGardens(Bounds area)
    {
        var (from, to) = (area.Min / GardenSpacing, area.Max / GardenSpacing);
        var count = LandGardens.All.Length;
        for (var y = (int)from.Y - 1; y <= to.Y + 1; y++)
        for (var x = (int)from.X - 1; x <= to.X + 1; x++)
            foreach (var offset in GardenOffsets)
                yield return new(
                    // With this step upwards, equal gardens are so far apart that players do not see both at once.
                    LandGardens.All[((x + 3 * y) % count + count) % count],
                    new Vector2(x, y) * GardenSpacing + offset,
                    GardenScale,
                    Angle: 0,
                    EdgeDistance: GardenScale,
                    HasSecondCoverColour: false,
                    IsMirrored: (y & 1) == 0
                );
    }

    static LandPlanItem MakeItem(Spot spot, Vector2 regionMiddle, Vector2 mirror, Dice dice)
    {
        var (picture, scale) = (spot.Picture, spot.Scale);
        var place = regionMiddle + new Vector2(spot.X, spot.Y) * mirror;
        var townMiddle = regionMiddle + spot.TownMiddle * mirror;
        if (picture.IsFlat)
        {
            var angle = spot.IsField ? dice.Between(-MaxFieldAngle, MaxFieldAngle) : 0;
            // Upside down, the same fields look like others.
            if (spot.IsField && dice.Chance(0.5f))
                angle += MathF.PI;
            var edgeDistance = picture.CarriesBuildings ? LandmarkEdgeDistance : scale;
            var isMirrored = !picture.CarriesBuildings && dice.Chance(0.5f);
            return new(picture, place, scale, angle, edgeDistance, false, townMiddle, isMirrored);
        }
        return new(
            picture,
            place + dice.PickPointInUnitCircle() * MaxOffset,
            scale,
            Angle: 0,
            picture.IsPlant ? scale
                : scale > HouseScale ? LandmarkEdgeDistance
                : HouseEdgeDistance,
            !picture.IsPlant && scale <= HouseScale && dice.Chance(SecondCoverColourShare),
            townMiddle
        );
    }

    /// <summary>What stands in a region of the land.</summary>
    sealed record Region(Spot[] Spots, Wood[] Woods);

    readonly record struct Spot(
        PlantPicture Picture,
        float X,
        float Y,
        float Scale,
        bool IsField = false,
        Vector2? TownMiddle = null
    );

    readonly record struct Wood(float X, float Y, float RadiusX, float RadiusY);
}
