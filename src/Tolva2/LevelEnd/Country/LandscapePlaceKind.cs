using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>
/// A town, wood or other place on the painted land of a country in menus, or a mountain, lake or group of plants on land without
/// paint.
/// </summary>
/// <param name="Size">Width and height, if the country is as large as <see cref="CountryLandscape.CountrySize"/>.</param>
/// <param name="Things">Buildings, plants and fields, from the back to the front.</param>
/// <param name="Monument">Monument behind all things, or null if there is none.</param>
/// <param name="Landmark">The only thing in a place on land without paint. Null on painted land.</param>
sealed record LandscapePlaceKind(
    Vector2 Size,
    LandscapeThing[] Things,
    Monument? Monument = null,
    LandmarkPicture? Landmark = null
)
{
    /// <summary>How wide a landmark is for each world unit of its largest width in matches.</summary>
    const float LandmarkScale = 17;
    const float MinLandmarkWidth = 175;
    const float MaxLandmarkWidth = 280;

    const float MonumentHeightAboveCoast = 60;
    const float FieldHeightAboveCoast = 20;
    const float HouseScale = 1.4f;
    const float SmallHouseScale = 1.15f;
    const float TreeScale = 1.45f;

    /// <summary>Scale of trees that stand together. They are smaller, so that land is visible between them.</summary>
    const float WoodTreeScale = 1.05f;
    const float BushScale = 1.1f;

    /// <summary>How far roofs and treetops may rise above the coast behind them. Everything else stands on land.</summary>
    public float HeightAboveCoast { get; private init; } = 30;

    public static LandscapePlaceKind MakeMonumentPlace(Monument monument) =>
        new(
            new(175, 175),
            [new(LandPlants.Bush, -62, 2, BushScale), new(LandPlants.Bush, 66, 6, BushScale)],
            monument
        )
        {
            HeightAboveCoast = MonumentHeightAboveCoast,
        };

    /// <summary>Returns mountains, lakes and plants for land without paint, the most important ones first.</summary>
    public static IEnumerable<LandscapePlaceKind> GetLandmarks(Landscape landscape)
    {
        if (landscape.Plants is not { Length: > 0 } plants)
            yield break;
        foreach (var i in Enumerable.Range(0, 6))
        {
            yield return MakeLandmark(landscape.Places[i % landscape.Places.Length]);
            yield return MakeLandmark(plants[i % plants.Length]);
        }
    }

    static LandscapePlaceKind MakeLandmark(LandmarkPicture picture)
    {
        var width = Math.Clamp(
            picture.Widths.To * LandmarkScale,
            MinLandmarkWidth,
            MaxLandmarkWidth
        );
        return new(LandmarkPicture.Size * (width / LandmarkPicture.Size.X), [], Landmark: picture)
        {
            HeightAboveCoast = 0,
        };
    }

    /// <summary>Returns groups of houses, from a large town to a cottage for the narrowest land. Each country has one of them.</summary>
    public static IEnumerable<LandscapePlaceKind> GetTowns(LandStyle style)
    {
        var (house, cottage, tower, church, _, _) = style.Buildings;
        // A town around its church.
        yield return new(
            new(300, 250),
            [
                new(house, -95, 92, HouseScale),
                new(cottage, 92, 92, HouseScale),
                new(church, 0, 94, 2),
                new(style.Trees.Single, -88, 8, TreeScale),
                new(house, -5, 0, HouseScale, IsNew: true),
                new(tower, 84, 4, HouseScale),
            ]
        );
        yield return MakeVillage(style);
        yield return MakeHousesWithTree(style);
        // Houses one behind the other.
        yield return new(
            new(100, 175),
            [new(house, -10, 80, HouseScale), new(cottage, 12, 0, HouseScale)]
        );
        yield return new(
            new(125, 100),
            [new(house, -32, 14, SmallHouseScale), new(cottage, 32, 0, SmallHouseScale)]
        );
        yield return new(new(75, 75), [new(house, 0, 0, SmallHouseScale)]);
        yield return new(new(25, 25), [new(cottage, 0, 0, SmallHouseScale)]);
    }

    /// <summary>
    /// Returns what a country can have besides its town. The most important places come first, small ones for narrow land last.
    /// </summary>
    public static IEnumerable<LandscapePlaceKind> GetOthers(LandStyle style)
    {
        var (trees, otherTrees) = (style.Trees, style.OtherTrees);
        // A wood.
        yield return new(
            new(250, 200),
            [
                new(trees.Single, -44, 112, WoodTreeScale),
                new(trees.Single, 50, 106, WoodTreeScale),
                new(trees.Single, -92, 56, WoodTreeScale),
                new(otherTrees.Single, 2, 54, WoodTreeScale),
                new(trees.Single, 94, 50, WoodTreeScale),
                new(otherTrees.Single, -46, 2, WoodTreeScale),
                new(trees.Single, 48, 0, WoodTreeScale),
            ]
        );
        // Fields with a mill.
        yield return new(
            new(275, 200),
            [
                new(LandAreas.FourFields, -45, 96, 2.5f),
                new(style.Buildings.Mill, 78, 54, 1.9f),
                new(style.Buildings.Cottage, 60, 0, HouseScale, IsNew: true),
            ]
        )
        {
            HeightAboveCoast = FieldHeightAboveCoast,
        };
        yield return MakeVillage(style);
        for (var i = 0; i < 3; i++)
        {
            yield return MakeHousesWithTree(style);
            yield return new(
                new(150, 150),
                [
                    new(otherTrees.Single, 6, 66, WoodTreeScale),
                    new(trees.Single, -44, 20, WoodTreeScale),
                    new(trees.Single, 46, 0, WoodTreeScale),
                ]
            );
        }
        for (var i = 0; i < 3; i++)
            yield return new(new(100, 125), [new(trees.Single, 0, 0, TreeScale)]);
    }

    /// <summary>Returns a village, which needs less width than a town.</summary>
    static LandscapePlaceKind MakeVillage(LandStyle style) =>
        new(
            new(200, 225),
            [
                new(style.Buildings.House, -42, 104, HouseScale),
                new(style.Buildings.Cottage, 46, 98, HouseScale),
                new(style.OtherTrees.Single, 44, 8, TreeScale),
                new(style.Buildings.House, -38, 0, HouseScale),
            ]
        );

    static LandscapePlaceKind MakeHousesWithTree(LandStyle style) =>
        new(
            new(175, 150),
            [
                new(style.OtherTrees.Single, 0, 44, TreeScale),
                new(style.Buildings.House, -38, 10, HouseScale),
                new(style.Buildings.Cottage, 42, 0, HouseScale),
            ]
        );
}

/// <summary>A building, plant or field, and its place relative to the middle of the lower edge of a town or wood.</summary>
/// <param name="IsNew">Whether it appears only when the country is conquered.</param>
readonly record struct LandscapeThing(
    PlantPicture Picture,
    float X,
    float Y,
    float Scale,
    bool IsNew = false
);
