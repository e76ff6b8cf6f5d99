using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>A plant, building or field that can stand on land.</summary>
/// <param name="Place">Where its foot is, in the world.</param>
/// <param name="Angle">How far a field is turned, so that it lies along the road. In radians.</param>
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
/// Plans what can stand on land: towns, hamlets and avenues at crossroads; castles, lakes, fields and forests between the
/// roads. An arena always gets the same plan.
/// </summary>
sealed class LandPlan(LandStyle style)
{
    const float MaxOffset = 0.15f;

    /// <summary>Distances from the edge of the land, in world units. Only large land has towns and castles.</summary>
    const float PlantEdgeDistance = 1;
    const float BuildingEdgeDistance = 2.5f;

    /// <summary>Largest scale of ordinary houses. Churches, windmills and castles are larger, and need more land around them.</summary>
    const float MaxHouseScale = 1.5f;
    const float EdgeDistancePerScale = 3;

    /// <summary>As much as a castle needs, so that no square is empty.</summary>
    const float SquareEdgeDistance = 6;

    const float SecondCoverColourShare = 0.25f;

    // Distances from the crossroads, or from the middle between four of them, in world units. Each picture comes in one or two
    // sizes, because it takes room on the atlas for each of them.

    /// <summary>Columns and rows of a town's houses, measured along the two roads through its square.</summary>
    static readonly float[] TownColumns = [-7.9f, -5.9f, -3.9f, -1.9f, 1.9f, 3.9f, 5.9f, 7.9f];
    static readonly float[] TownRows = [-7.4f, -5.9f, -4.4f, -2.9f, 0.9f, 2.4f, 3.9f, 5.4f];
    const float TownSquareRadius = 3.7f;
    const float TownRadius = 8.8f;

    /// <summary>Many roofs close together, around a square with a large church.</summary>
    readonly Spot[] _town =
    [
        new(LandAreas.Square, 0, 0, 3.3f),
        new(LandPlants.Flag, 0.1f, -0.3f, 1.25f),
        new(style.Buildings.Church, -4.4f, 1.3f, 2.6f),
        .. MakeTownHouses(style.Buildings),
        new(style.Trees.Single, 9.8f, 1.4f, 1.4f),
        new(style.Trees.Single, 8.6f, 4.4f, 1.4f),
        new(style.Trees.Single, -9.9f, 3, 1.4f),
        new(style.Trees.Single, -9.8f, -4.2f, 1.4f),
        new(style.Trees.Single, 9.2f, -5.4f, 1.4f),
    ];

    readonly Spot[] _hamlet =
    [
        new(style.Buildings.House, 2, 0.9f, 1.45f),
        new(style.Buildings.Cottage, 4.2f, 1.2f, 1.3f),
        new(style.Trees.Single, 3.1f, 3, 1.4f),
        new(style.Trees.Single, 1.4f, 3.4f, 1.15f),
        new(style.Buildings.Cottage, -2.2f, -2.6f, 1.3f),
        new(LandPlants.Bush, -3.9f, -2.3f, 1.05f),
        new(style.Trees.Single, -1.7f, -4.4f, 1.15f),
        new(LandAreas.Field, 4.6f, -3, 3.4f),
        new(LandAreas.Orchard, -4.6f, 3, 3.4f),
    ];

    /// <summary>Trees in rows along both roads.</summary>
    readonly Spot[] _avenue =
    [
        .. from distance in (float[])[-8.4f, -6.6f, -4.8f, -3, 3, 4.8f, 6.6f, 8.4f]
        from side in (float[])[0.7f, -2.4f]
        select new Spot(style.Trees.Single, distance, side, 1.1f),
        new(style.Buildings.Tower, 1.7f, 3, 1.4f),
        new(LandPlants.Flag, -1.6f, 3, 1.25f),
        new(LandPlants.Flag, -1.6f, -4, 1.25f),
        new(LandPlants.Flag, 1.7f, -4, 1.25f),
    ];

    readonly Spot[] _forest =
    [
        new(style.OtherTrees.Single, -3.6f, 4.2f, 1.5f),
        new(style.OtherTrees.Grove, -1.5f, 3.7f, 1.9f),
        new(style.Trees.Grove, 1.2f, 3.9f, 2.3f),
        new(style.OtherTrees.Single, 3.6f, 3.7f, 1.5f),
        new(style.OtherTrees.Grove, -3.4f, 2.1f, 1.9f),
        new(style.Trees.Grove, -0.6f, 2, 2.3f),
        new(style.Trees.Grove, 2.5f, 1.9f, 2.3f),
        new(style.OtherTrees.Single, 5, 1.3f, 1.5f),
        new(style.OtherTrees.Single, -5.9f, 1.3f, 1.5f),
        new(style.Trees.Grove, -2.2f, 0.2f, 2.3f),
        new(style.OtherTrees.Grove, 0.8f, 0, 1.9f),
        new(style.OtherTrees.Single, 3.2f, -0.6f, 1.5f),
        new(style.OtherTrees.Single, -4.3f, -0.8f, 1.5f),
        new(style.Trees.Single, -0.4f, -1.9f, 1.4f),
        new(LandPlants.Bush, 1.8f, -2.3f, 1.05f),
        new(LandPlants.Bush, -2.5f, -2.4f, 1.05f),
    ];

    /// <summary>Two small woods with a cottage between them.</summary>
    readonly Spot[] _clearing =
    [
        new(style.Trees.Grove, -4.6f, 3.2f, 2.3f),
        new(style.OtherTrees.Grove, -6.4f, 1.8f, 1.9f),
        new(style.Trees.Grove, -3.9f, 1.4f, 2.3f),
        new(style.OtherTrees.Single, -1.9f, 1.9f, 1.5f),
        new(style.OtherTrees.Single, -5.6f, -0.3f, 1.5f),
        new(style.Buildings.Cottage, 0.4f, 0, 1.3f),
        new(style.Trees.Single, 2.3f, 0.6f, 1.4f),
        new(style.OtherTrees.Grove, 4.6f, -0.6f, 1.9f),
        new(style.OtherTrees.Grove, 6.3f, -1.5f, 1.9f),
        new(style.OtherTrees.Grove, 3.7f, -2.3f, 1.9f),
        new(style.OtherTrees.Single, 6, 0.9f, 1.5f),
        new(LandPlants.Bush, 1.5f, -2.2f, 1.05f),
        new(LandPlants.Bush, -2.6f, -1.2f, 1.05f),
    ];

    readonly Spot[] _farm =
    [
        new(LandAreas.Field, -6.3f, 2.3f, 3.4f),
        new(LandAreas.Orchard, 0, 2.3f, 3.4f),
        new(LandAreas.Field, 0, -2.2f, 3.4f),
        new(LandAreas.Orchard, -6.3f, -2.2f, 3.4f),
        new(LandAreas.Field, 6.3f, -2.2f, 3.4f),
        new(style.Buildings.Mill, 6, 0.8f, 2.3f),
        new(LandPlants.Bush, 4.1f, 1, 1.05f),
        new(style.Buildings.Cottage, 8.5f, 1.4f, 1.3f),
        new(style.Trees.Single, 8.3f, 3.7f, 1.15f),
    ];

    readonly Spot[] _meadow =
    [
        new(style.Trees.Single, 1.6f, 2.2f, 1.4f),
        new(style.Buildings.Church, 0, 0.6f, 1.65f),
        new(style.Trees.Single, -2.3f, 1.4f, 1.4f),
        new(style.Trees.Single, 2.7f, 0.8f, 1.4f),
        new(LandPlants.Bush, -3.9f, 0.6f, 1.05f),
        new(LandPlants.Grass, 5, 2.4f, 0.9f),
        new(LandPlants.Grass, 6.2f, 1.6f, 0.9f),
        new(LandPlants.Bush, 1.6f, -1.4f, 1.05f),
        new(LandPlants.Grass, -5.6f, -1.6f, 0.9f),
        new(LandPlants.Grass, -4.3f, -2.4f, 0.9f),
    ];

    readonly Spot[] _castleHill =
    [
        new(LandAreas.Hill, 0, 0, 9),
        new(style.Buildings.Castle, 0, 0.7f, 3.8f),
        new(LandPlants.Flag, -3.4f, 0.6f, 1.25f),
        new(LandPlants.Flag, 3.6f, 0.6f, 1.25f),
        new(style.OtherTrees.Grove, -5.4f, -1.4f, 1.9f),
        new(style.Trees.Single, -3.6f, -2.5f, 1.4f),
        new(style.Trees.Single, 5.5f, -0.9f, 1.4f),
        new(LandPlants.Bush, 3.6f, -2.5f, 1.05f),
    ];

    readonly Spot[] _goldenField =
    [
        new(LandAreas.Wheat, -0.8f, 0, 7.5f),
        new(style.Buildings.Mill, 7, -0.5f, 3.2f),
        new(style.Buildings.Cottage, 7.6f, -3.2f, 1.3f),
        new(LandPlants.Bush, 5.9f, -3.6f, 1.05f),
    ];

    readonly Spot[] _park =
    [
        new(LandAreas.Lake, 0, 0, 8),
        new(style.Trees.Grove, -6.3f, 2.2f, 2.3f),
        new(style.OtherTrees.Grove, -4.4f, 3.6f, 1.9f),
        new(style.Trees.Single, 5.9f, 2.8f, 1.4f),
        new(style.Trees.Single, 7.2f, 1.2f, 1.4f),
        new(style.Buildings.Cottage, 6.6f, -2.8f, 1.3f),
        new(LandPlants.Bush, -6, -3, 1.05f),
        new(LandPlants.Bush, -4.6f, -3.9f, 1.05f),
    ];

    readonly Spot[] _pasture =
    [
        new(LandAreas.Field, -4.6f, 1.6f, 3.4f),
        new(style.Trees.Single, -1.4f, 2.8f, 1.4f),
        new(style.Trees.Single, 0.2f, 1.7f, 1.15f),
        new(style.Buildings.House, 3, 1.2f, 1.45f),
        new(style.OtherTrees.Single, 5, 1.9f, 1.5f),
        new(LandPlants.Grass, 1.4f, -1, 0.9f),
        new(LandPlants.Bush, -2, -1.8f, 1.05f),
    ];

    readonly Spot[] _roadsideHouses =
    [
        new(style.Buildings.House, 2.3f, 1, 1.45f),
        new(style.Buildings.Cottage, 4.5f, 1.4f, 1.3f),
        new(style.Trees.Single, 3.4f, 3.3f, 1.4f),
        new(LandPlants.Bush, 6, 1, 1.05f),
        new(style.OtherTrees.Single, -2.4f, -4.2f, 1.5f),
        new(LandPlants.Bush, -4, -3.4f, 1.05f),
    ];

    readonly Spot[] _roadsideFields =
    [
        new(LandAreas.Orchard, 4.4f, -2.9f, 3.4f),
        new(style.Buildings.Cottage, -2.5f, -3, 1.3f),
        new(style.Trees.Single, -4.2f, -3.8f, 1.15f),
        new(style.Trees.Single, 2.2f, 1.2f, 1.15f),
        new(LandPlants.Grass, -2.8f, 1.4f, 0.9f),
    ];

    readonly Spot[] _roadsideTrees =
    [
        new(style.OtherTrees.Grove, -3.6f, 1.3f, 1.9f),
        new(style.Trees.Single, -2.1f, 0.9f, 1.4f),
        new(style.OtherTrees.Single, -5.4f, 0.9f, 1.5f),
        new(style.Trees.Single, 2.3f, -4, 1.4f),
        new(LandPlants.Bush, 3.9f, -3.6f, 1.05f),
        new(LandPlants.Grass, 2.6f, 1.3f, 0.9f),
    ];

    /// <summary>What stands beside the roads, halfway between two crossroads.</summary>
    Spot[][] Roadsides => field ??= [_roadsideTrees, _roadsideHouses, _roadsideFields];

    /// <summary>
    /// What stands at a crossroads, and to its upper right between the roads. Every other pair has one large sight and is quiet
    /// around it, so that a screen shows about one of them.
    /// </summary>
    (Spot[] AtCrossroads, Spot[] BetweenRoads)[] Sights =>
        field ??= [
            (_town, _pasture),
            (_hamlet, _clearing),
            ([], _castleHill),
            (_avenue, _meadow),
            ([], _goldenField),
            ([], _forest),
            ([], _park),
            (_hamlet, _farm),
        ];

    /// <summary>Returns everything that can stand in an area. What is farther down comes last, because it covers the rest.</summary>
    public List<LandPlanItem> Make(Bounds area)
    {
        var dice = new Dice(4);
        var items = new List<LandPlanItem>();
        var (from, to) = (Roads.GetCrossroads(area.Min), Roads.GetCrossroads(area.Max));
        for (var y = from.Y - 1; y <= to.Y + 1; y++)
        for (var x = from.X - 1; x <= to.X + 1; x++)
        {
            // Different steps in both directions, so that most neighbours differ.
            var (atCrossroads, betweenRoads) = Pick(Sights, x + 3 * y);
            AddAlongRoads((x, y), Vector2.Zero, atCrossroads);
            AddAlongRoads((x, y), Roads.Spacing / 2 * Vector2.UnitX, Pick(Roadsides, x + y));
            AddAlongRoads((x, y), Roads.Spacing / 2 * Vector2.UnitY, Pick(Roadsides, x + y + 1));
            AddAround(Roads.GetPlace((x, y), Roads.Spacing / 2), betweenRoads);
        }
        items.RemoveAll(item => !area.Contains(item.Place));
        items.Sort(static (one, other) => other.Place.Y.CompareTo(one.Place.Y));
        return items;

        void AddAlongRoads((int X, int Y) crossroads, Vector2 middle, Spot[] spots)
        {
            var mirror = PickMirror(dice);
            foreach (var spot in spots)
            {
                var offset = middle + spot.Offset * mirror;
                var place = Roads.GetPlace(crossroads, offset);
                var next = Roads.GetPlace(crossroads, offset + Vector2.UnitX);
                var angle = MathF.Atan2(next.Y - place.Y, next.X - place.X);
                items.Add(MakeItem(spot, place, angle, dice));
            }
        }

        void AddAround(Vector2 middle, Spot[] spots)
        {
            var mirror = PickMirror(dice);
            foreach (var spot in spots)
                items.Add(MakeItem(spot, middle + spot.Offset * mirror, 0, dice));
        }
    }

    /// <summary>Returns the entry with this number, which may be negative. After the last one, the first one follows.</summary>
    static T Pick<T>(T[] entries, int number) =>
        entries[(number % entries.Length + entries.Length) % entries.Length];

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

    static Vector2 PickMirror(Dice dice) => new(dice.Chance(0.5f) ? 1 : -1, 1);

    static LandPlanItem MakeItem(Spot spot, Vector2 place, float angle, Dice dice)
    {
        var (picture, scale) = (spot.Picture, spot.Scale);
        if (picture.IsFlat)
        {
            var distance = picture == LandAreas.Square ? SquareEdgeDistance : scale;
            return new(picture, place, scale, angle, distance, HasSecondCoverColour: false);
        }
        return new(
            picture,
            place + dice.PickPointInUnitCircle() * MaxOffset,
            scale,
            Angle: 0,
            picture.IsPlant
                ? PlantEdgeDistance
                : BuildingEdgeDistance + EdgeDistancePerScale * Math.Max(0, scale - MaxHouseScale),
            scale < MaxHouseScale && dice.Chance(SecondCoverColourShare)
        );
    }

    readonly record struct Spot(PlantPicture Picture, float X, float Y, float Scale)
    {
        public Vector2 Offset => new(X, Y);
    }
}
