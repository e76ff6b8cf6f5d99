using Tolva2.Geometry;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>
/// Plans what can stand on land: towns and castles far from each other, woods and fields between them, and single trees and meadows in
/// the gaps. An arena always gets the same plan.
/// </summary>
/// <param name="isForRivals">
/// Whether the plan is for land of rivals, which has only fields, meadows and small groups of trees and houses.
/// </param>
sealed class LandPlan(LandStyle style, bool isForRivals = false)
{
    // Each picture has only one scale, because it takes room on the atlas for each scale.
    public const float HouseScale = 1.2f;
    const float LandmarkScale = 2.5f;
    const float CastleScale = 2.9f;
    const float TreeScale = 1.5f;
    const float FieldsScale = 4.6f;
    const float MeadowScale = 2.6f;

    const float SecondCoverColourShare = 0.25f;

    /// <summary>How far things can be from their places in a group, in world units.</summary>
    const float MaxOffset = 0.15f;

    /// <summary>Places of the houses around a church or castle, from back to front, relative to the middle of the town.</summary>
    static readonly Vector2[] TownHouses =
    [
        .. MakeRow(1.4f, -3.3f, 3.3f),
        .. MakeRow(0.2f, -4.2f, -2.6f, 2.6f, 4.2f),
        .. MakeRow(-0.9f, -4.7f, -3.1f, -1.6f, 0, 1.6f, 3.1f, 4.7f),
        .. MakeRow(-2.1f, -2.4f, -0.8f, 0.8f, 2.4f),
    ];

    /// <summary>Places of the houses in a small village.</summary>
    static readonly Vector2[] VillageHouses =
    [
        .. MakeRow(1.2f, -0.8f, 0.8f),
        .. MakeRow(0, -1.6f, 0, 1.6f),
    ];

    /// <summary>Places of the trees in a wood.</summary>
    static readonly Vector2[] Wood =
    [
        new(-0.9f, 3.1f),
        new(1.6f, 2.7f),
        new(-2.7f, 1.6f),
        new(-0.2f, 1.3f),
        new(2.8f, 0.8f),
        new(-1.6f, -0.3f),
        new(0.9f, -0.5f),
        new(-3.2f, -1.1f),
        new(2.5f, -1.4f),
        new(-0.6f, -2.2f),
        new(1.2f, -2.9f),
    ];

    /// <summary>Places of the trees or houses in a group on land of rivals.</summary>
    static readonly Vector2[] RivalGroup =
    [
        new(-0.9f, 1.1f),
        new(1.1f, 0.9f),
        new(-1.9f, -0.4f),
        new(0.3f, -0.7f),
    ];

    readonly Layer[] _layers = isForRivals ? MakeRivalLayers(style) : MakeLayers(style);

    /// <summary>Returns everything that can stand in an area. What is farther down comes last, because it covers the rest.</summary>
    /// <param name="rivers">Rivers that must stay free, or null.</param>
    public List<LandPlanItem> Make(Bounds area, RiverCourses? rivers = null)
    {
        var dice = new Dice(4);
        var places = new FreePlaces(area, dice);
        var items = new List<LandPlanItem>();
        foreach (var (radius, spacing, groups) in _layers)
        {
            var middles = groups.ToDictionary(group => group, _ => new List<Vector2>());
            foreach (var middle in places.Find(spacing: 1.25f * radius, radius, HasRoom))
            {
                // The group whose nearest copy is farthest away, so that neighbours differ.
                var group = groups.MaxBy(group => GetDistance(middles[group], middle))!;
                middles[group].Add(middle);
                items.AddRange(group.Select(thing => MakeItem(thing, middle, dice)));
            }

            bool HasRoom(Vector2 middle) =>
                (rivers is null || rivers.GetDistance(middle) > Rivers.HalfWidth + radius)
                && middles.Values.All(others => GetDistance(others, middle) > spacing);
        }
        items.Sort((first, second) => second.Place.Y.CompareTo(first.Place.Y));
        return items;
    }

    static float GetDistance(List<Vector2> places, Vector2 place)
    {
        var nearest = float.PositiveInfinity;
        foreach (var other in places)
            nearest = Math.Min(nearest, Vector2.Distance(other, place));
        return nearest;
    }

    static Layer[] MakeLayers(LandStyle style)
    {
        var (trees, buildings) = (style.Trees, style.Buildings);
        var wood = MakeGroup(trees, Wood, TreeScale);
        for (var i = 1; i < wood.Length; i += 3)
            wood[i] = wood[i] with { Picture = style.OtherTrees };
        return
        [
            new(
                6,
                Spacing: 26,
                [
                    [
                        new(buildings.Church, 0, 0.5f, LandmarkScale),
                        .. MakeHouses(buildings, TownHouses),
                    ],
                    [new(buildings.Castle, 0, -1, CastleScale)],
                    [
                        new(buildings.Tower, 0, 0.5f, LandmarkScale),
                        .. MakeHouses(buildings, TownHouses),
                    ],
                ]
            ),
            new(
                4.2f,
                Spacing: 0,
                [
                    wood,
                    [new(style.Fields, 0, 0, FieldsScale)],
                    MakeHouses(buildings, VillageHouses),
                    [new(style.OtherFields, 0, 0, FieldsScale)],
                    [new(buildings.Mill, 0, -1, LandmarkScale)],
                ]
            ),
            new(
                2,
                Spacing: 0,
                [
                    [new(LandAreas.FlowerMeadow, 0, 0, MeadowScale)],
                    [new(trees, 0, 0, TreeScale)],
                    [new(LandAreas.GrassMeadow, 0, 0, MeadowScale)],
                ]
            ),
        ];
    }

    static Layer[] MakeRivalLayers(LandStyle style) =>
        [
            new(
                3.7f,
                Spacing: 0,
                [
                    MakeGroup(style.Trees, RivalGroup, TreeScale),
                    [new(style.Fields, 0, 0, FieldsScale)],
                    MakeGroup(style.OtherTrees, RivalGroup, TreeScale),
                    MakeGroup(style.Buildings.House, RivalGroup, HouseScale),
                    [new(LandAreas.GrassMeadow, 0, 0, MeadowScale)],
                    [new(style.OtherFields, 0, 0, FieldsScale)],
                    [new(LandAreas.FlowerMeadow, 0, 0, MeadowScale)],
                ]
            ),
        ];

    static IEnumerable<Vector2> MakeRow(float y, params float[] columns) =>
        columns.Select(x => new Vector2(x, y));

    static Thing[] MakeGroup(PlantPicture picture, Vector2[] places, float scale) =>
        Array.ConvertAll(places, place => new Thing(picture, place.X, place.Y, scale));

    static Thing[] MakeHouses(BuildingStyle buildings, Vector2[] places) =>
        [
            .. places.Select(
                (place, i) =>
                    new Thing(
                        i % 3 == 1 ? buildings.Cottage : buildings.House,
                        place.X,
                        place.Y,
                        HouseScale
                    )
            ),
        ];

    static LandPlanItem MakeItem(Thing thing, Vector2 middle, Dice dice)
    {
        var (picture, x, y, scale) = thing;
        return new(
            picture,
            middle + new Vector2(x, y) + dice.PickPointInUnitCircle() * MaxOffset,
            scale,
            middle,
            HasSecondCoverColour: scale == HouseScale && dice.Chance(SecondCoverColourShare),
            IsMirrored: picture.IsFlat && dice.Chance(0.5f)
        );
    }

    /// <summary>Groups of things that are placed one after another.</summary>
    /// <param name="Radius">Radius of the free land that each group needs, in world units.</param>
    /// <param name="Spacing">Smallest distance between the middles of two groups in this layer, in world units.</param>
    sealed record Layer(float Radius, float Spacing, Thing[][] Groups);

    /// <summary>A plant, building or field, and where it stands, relative to the middle of its group.</summary>
    readonly record struct Thing(PlantPicture Picture, float X, float Y, float Scale);
}
