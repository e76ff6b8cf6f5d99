using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>A plant, building or field that can stand on land.</summary>
/// <param name="Place">Where its foot is, in the world.</param>
/// <param name="Angle">How far a field is turned, so that it lies along the rows of houses. In radians.</param>
/// <param name="EdgeDistance">How much land it needs around its place, in world units.</param>
readonly record struct LandPlanItem(
    PlantPicture Picture,
    Vector2 Place,
    float Scale,
    float Angle,
    float EdgeDistance,
    bool HasSecondCoverColour
);

/// <summary>
/// Plans what can stand on land. Every second region has a village with its fields and woods. The regions between them have a forest
/// or a castle, or are nearly empty. An arena always gets the same plan.
/// </summary>
sealed class LandPlan(LandStyle style)
{
    /// <summary>Width and height of a region, in world units. They follow the rivers and paths of the ground.</summary>
    static readonly Vector2 RegionSize = new(Rivers.Spacing / 2, Rivers.BridgeSpacing);

    const float MaxOffset = 0.15f;

    /// <summary>Distances from the edge of the land, in world units. Only large land has towns and castles.</summary>
    const float PlantEdgeDistance = 1;
    const float BuildingEdgeDistance = 2.5f;

    /// <summary>Largest scale of ordinary houses. Churches, windmills and castles are larger, and need more land around them.</summary>
    public const float MaxHouseScale = 1.5f;
    const float EdgeDistancePerScale = 3;

    const float SecondCoverColourShare = 0.25f;

    // Distances from the middle of a region, in world units. Each picture comes in one or two sizes, because it takes room on the
    // atlas for each of them.

    static readonly float[] TownColumns = [-7.9f, -5.9f, -3.9f, -1.9f, 1.9f, 3.9f, 5.9f, 7.9f];

    /// <summary>Rows of a town's houses. A street runs between the fourth row and the fifth.</summary>
    static readonly float[] TownRows = [-7.9f, -6.4f, -4.9f, -3.4f, 1.4f, 2.9f, 4.4f, 5.9f];
    const float TownSquareRadius = 3.7f;
    const float TownRadius = 8.4f;

    /// <summary>Rows of houses along the street of a village, and the share of places in each row that have a house.</summary>
    static readonly (float Y, float Share)[] VillageRows =
    [
        (3.2f, 0.3f),
        (1.4f, 0.9f),
        (-3.6f, 0.9f),
        (-5.4f, 0.3f),
    ];
    const float VillageReach = 8.5f;
    const float HouseSpacing = 2.5f;
    const float HouseDisorder = 0.4f;

    /// <summary>Distances between the trees of a wood: in a row, and between rows. The land shows between the trees.</summary>
    static readonly Vector2 TreeSpacing = new(3.6f, 2.7f);

    /// <summary>How far trees can be from their places in the rows of a wood, in world units.</summary>
    const float WoodDisorder = 0.4f;
    const float LargeTreeScale = 2;

    const float FieldsScale = 6.8f;

    /// <summary>What each region has, from left to right. The first, third and so on are villages.</summary>
    readonly Region[] _regions =
    [
        new(
            [
                new(LandPlants.Flag, 0.1f, -0.3f, 1.25f),
                new(style.Buildings.Church, -4.4f, 1.8f, 2.6f),
                .. MakeTownHouses(style.Buildings),
                MakeFields(LandAreas.TerracedFields, 12.5f, -7),
            ],
            [new(-11.5f, 5.5f, 3.6f, 3), new(10, 7, 2.6f, 2)]
        ),
        new(
            [
                new(style.Buildings.Cottage, 5.2f, -5.4f, 1.3f),
                new(LandPlants.Bush, 7, -5.8f, 1.05f),
            ],
            [new(0, 1, 8.5f, 5), new(9.5f, -4.5f, 2.6f, 1.8f)]
        ),
        new(
            [
                new(style.Buildings.Mill, 2.4f, 6, 3.2f),
                MakeFields(LandAreas.FourFields, -6, 9),
                MakeFields(LandAreas.LongFields, 5.5f, -9.8f),
            ],
            [new(10, 6.5f, 4, 2.6f)],
            HasHouses: true
        ),
        new(
            [
                new(LandAreas.Hill, 0, 1, 9),
                new(style.Buildings.Castle, 0, 0.7f, 3.8f),
                new(LandPlants.Flag, -3.4f, 0.6f, 1.25f),
                new(LandPlants.Flag, 3.6f, 0.6f, 1.25f),
            ],
            [new(-9, -3, 3.4f, 2.8f), new(8.5f, -4.5f, 2.6f, 1.6f)]
        ),
        new(
            [
                new(LandAreas.Lake, -4, 8.6f, 8),
                new(style.Buildings.Tower, 4.6f, 5.2f, 1.4f),
                MakeFields(LandAreas.BroadFields, 3, -9.8f),
            ],
            [new(9.5f, 7, 3.6f, 3), new(-9, -7, 3, 1.8f)],
            HasHouses: true
        ),
        new(
            [
                new(LandAreas.Hill, 0, 1, 9),
                new(style.Buildings.Tower, 0, 1, 2.2f),
                new(LandPlants.Flag, -1.9f, 0.4f, 1.25f),
                new(style.Trees.Single, 2.3f, 0.6f, 1.4f),
                new(style.Trees.Single, 4, 0, 1.4f),
                new(LandPlants.Grass, 6, 3.4f, 0.9f),
                new(LandPlants.Grass, 7.1f, 2.8f, 0.9f),
            ],
            []
        ),
        new(
            [
                new(style.Buildings.Church, 0, 5.4f, 2.6f),
                MakeFields(LandAreas.RoundFields, 7, 9),
                MakeFields(LandAreas.BroadFields, -4, -9.8f),
            ],
            [new(-8.5f, 6.4f, 4.6f, 2.8f), new(9.5f, -7.5f, 3.4f, 2.4f)],
            HasHouses: true
        ),
        new(
            [
                new(style.Buildings.Church, 0, 0, 1.65f),
                .. MakeOrchard(style.Trees.Single, 4.4f, -2.2f),
                new(LandPlants.Bush, 1.9f, -0.4f, 1.05f),
                new(LandPlants.Grass, -5, -4, 0.9f),
            ],
            [new(-4.4f, 1.6f, 2.8f, 1.8f)]
        ),
    ];

    /// <summary>Returns everything that can stand in an area. What is farther down comes last, because it covers the rest.</summary>
    public List<LandPlanItem> Make(Bounds area)
    {
        var dice = new Dice(4);
        var items = new List<LandPlanItem>();
        var (from, to) = (area.Min / RegionSize, area.Max / RegionSize);
        for (var y = (int)from.Y - 2; y <= to.Y + 1; y++)
        for (var x = (int)from.X - 2; x <= to.X + 1; x++)
        {
            // An odd step upwards, so that no village has another village beside or above it.
            var number = (x + 3 * y) % _regions.Length;
            var region = _regions[(number + _regions.Length) % _regions.Length];
            var mirror = new Vector2(dice.Chance(0.5f) ? 1 : -1, 1);
            var middle = new Vector2(x + 0.5f, y + 0.5f) * RegionSize;
            foreach (var spot in MakeSpots(region, dice))
                items.Add(MakeItem(spot, middle, mirror, dice));
        }
        return
        [
            .. LandRoom
                .Arrange(items)
                .Where(item => area.Contains(item.Place))
                .OrderByDescending(item => item.Place.Y),
        ];
    }

    static Spot MakeFields(PlantPicture picture, float x, float y) =>
        new(picture, x, y, FieldsScale, IsField: true);

    static IEnumerable<Spot> MakeTownHouses(BuildingStyle buildings)
    {
        foreach (var (row, y) in TownRows.Index())
        foreach (var (column, x) in TownColumns.Index())
        {
            // Houses stand on their lower edge, so the middle of the town is a little lower than the square.
            var distance = new Vector2(x, 1.15f * (y + 1)).Length();
            var isChurch = x is < 0 and > -7 && y is > 0 and < 2;
            if (distance is < TownSquareRadius or > TownRadius || isChurch)
                continue;
            yield return ((column + 3 * row) % 5) switch
            {
                0 or 3 => new(buildings.Cottage, x, y, 1.3f),
                1 when row % 3 == 0 => new(buildings.Tower, x, y, 1.4f),
                _ => new(buildings.House, x, y, 1.45f),
            };
        }
    }

    IEnumerable<Spot> MakeSpots(Region region, Dice dice) =>
        [
            .. region.Spots,
            .. region.Woods.SelectMany(wood => MakeWood(wood, dice)),
            .. region.HasHouses ? MakeVillageHouses(dice) : [],
        ];

    /// <summary>Plants fruit trees in straight rows.</summary>
    static IEnumerable<Spot> MakeOrchard(PlantPicture tree, float left, float bottom)
    {
        for (var row = 0; row < 2; row++)
        for (var column = 0; column < 3; column++)
            yield return new(
                tree,
                left + column * TreeSpacing.X,
                bottom + row * TreeSpacing.X,
                LargeTreeScale
            );
    }

    IEnumerable<Spot> MakeVillageHouses(Dice dice)
    {
        foreach (var (y, share) in VillageRows)
            for (var x = -VillageReach; x <= VillageReach; x += HouseSpacing)
            {
                if (!dice.Chance(share))
                    continue;
                var (picture, scale) = dice.Next() switch
                {
                    < 0.5f => (style.Buildings.House, 1.45f),
                    < 0.8f => (style.Buildings.Cottage, 1.3f),
                    _ => (style.Trees.Single, 1.4f),
                };
                var offset = dice.PickPointInUnitCircle() * HouseDisorder;
                yield return new(picture, x + offset.X, y + offset.Y, scale);
            }
    }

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
            yield return new(trees.Single, wood.X + place.X, wood.Y + place.Y, LargeTreeScale);
        }
    }

    static LandPlanItem MakeItem(Spot spot, Vector2 regionMiddle, Vector2 mirror, Dice dice)
    {
        var (picture, scale) = (spot.Picture, spot.Scale);
        var straightPlace = regionMiddle + new Vector2(spot.X, spot.Y) * mirror;
        var place = Bend(straightPlace);
        if (picture.IsFlat)
        {
            var next = Bend(straightPlace + Vector2.UnitX);
            // The dark side of a hill must stay below it.
            var angle = picture.HasDarkSides ? 0 : MathF.Atan2(next.Y - place.Y, next.X - place.X);
            // Upside down, the same fields look like others.
            if (spot.IsField && dice.Chance(0.5f))
                angle += MathF.PI;
            return new(picture, place, scale, angle, scale, HasSecondCoverColour: false);
        }
        return new(
            picture,
            place + dice.PickPointInUnitCircle() * MaxOffset,
            scale,
            Angle: 0,
            picture.IsPlant
                ? Math.Max(PlantEdgeDistance, scale)
                : BuildingEdgeDistance + EdgeDistancePerScale * Math.Max(0, scale - MaxHouseScale),
            scale < MaxHouseScale && dice.Chance(SecondCoverColourShare)
        );
    }

    /// <summary>Bends straight rows into winding ones, which wind like the rivers and paths of the ground.</summary>
    static Vector2 Bend(Vector2 straightPlace)
    {
        var place = straightPlace;
        // The place appears on both sides of the formula. Each step brings it nearer.
        for (var i = 0; i < 8; i++)
            place = straightPlace - Rivers.BendDistance * SurfaceTones.GetBend(place);
        return place;
    }

    /// <summary>What stands in a region of the land.</summary>
    /// <param name="HasHouses">Whether ordinary houses stand along a street.</param>
    sealed record Region(Spot[] Spots, Wood[] Woods, bool HasHouses = false);

    readonly record struct Spot(
        PlantPicture Picture,
        float X,
        float Y,
        float Scale,
        bool IsField = false
    );

    readonly record struct Wood(float X, float Y, float RadiusX, float RadiusY);
}
