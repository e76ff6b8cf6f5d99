using Tolva2.Scenery;
using Tolva2.World;

namespace Tolva2.Presentation;

/// <summary>How buildings, trees and fields on the player's land look. It depends on the country.</summary>
/// <param name="Trees">The most common trees.</param>
/// <param name="OtherTrees">Trees that grow between them.</param>
/// <param name="Fields">The most common fields.</param>
/// <param name="OtherFields">Fields that lie beside them.</param>
/// <param name="Grounds">Ids of grounds in <see cref="Climates"/> whose countries have this style.</param>
/// <param name="Countries">Codes of countries that have this style on any ground, with spaces between them.</param>
sealed record LandStyle(
    BuildingStyle Buildings,
    PlantPicture Trees,
    PlantPicture OtherTrees,
    PlantPicture Fields,
    PlantPicture OtherFields,
    string[] Grounds,
    string Countries = ""
)
{
    static readonly LandStyle Central = new(
        CentralBuildings.All,
        LandTrees.Leafy,
        LandTrees.Fir,
        LandAreas.FourFields,
        LandAreas.BroadFields,
        [
            "Wheat land",
            "Steppe",
            "Lake land",
            "Highlands",
            "Flower land",
            "Autumn forests",
            "Great plains",
        ],
        "au nz ge am"
    );

    /// <summary>Also the style of most arenas that are no country, because their ground is covered by snow.</summary>
    static readonly LandStyle Northern = new(
        NorthernBuildings.All,
        LandTrees.SnowyFir,
        LandTrees.Fir,
        LandAreas.LongFields,
        LandAreas.BroadFields,
        ["Snow forests", "Ice", "Thaw"]
    );

    /// <summary>Also the style of land between fields of lava.</summary>
    static readonly LandStyle Mediterranean = new(
        MediterraneanBuildings.All,
        LandTrees.Leafy,
        LandTrees.Cypress,
        LandAreas.LongFields,
        LandAreas.TerracedFields,
        ["Cypress hills", "Blossom land"],
        "it pt hr ar cl uy py za"
    );

    public static readonly LandStyle[] All =
    [
        Central,
        Northern,
        Mediterranean,
        new(
            MediterraneanBuildings.All with
            {
                Castle = TropicalBuildings.SteppedTemple,
            },
            LandTrees.Palm,
            LandTrees.Cactus,
            LandAreas.FourFields,
            LandAreas.RoundFields,
            [],
            "mx gt hn ni sv bz"
        ),
        new(
            MediterraneanBuildings.All,
            LandTrees.Palm,
            LandTrees.Leafy,
            LandAreas.BroadFields,
            LandAreas.TerracedFields,
            [],
            "br co cu do ec pa pe ve bo"
        ),
        new(
            DesertBuildings.All,
            LandTrees.Palm,
            LandTrees.Cypress,
            LandAreas.RoundFields,
            LandAreas.RoundFields,
            ["Red rocks", "Cactus land", "Dunes", "Oases"],
            "tr sy tn az uz tm tj ye sd er dj so et ml ne td mr bf sn ng"
        ),
        new(
            EastAsianBuildings.All,
            LandTrees.Cherry,
            LandTrees.Fir,
            LandAreas.TerracedFields,
            LandAreas.FourFields,
            [],
            "jp kr kp cn mn bt np"
        ),
        new(
            EastAsianBuildings.All with
            {
                House = TropicalBuildings.All.House,
                Mill = TropicalBuildings.All.Mill,
            },
            LandTrees.Palm,
            LandTrees.Leafy,
            LandAreas.TerracedFields,
            LandAreas.TerracedFields,
            [],
            "th vn mm la kh"
        ),
        new(
            TropicalBuildings.All,
            LandTrees.Palm,
            LandTrees.Leafy,
            LandAreas.TerracedFields,
            LandAreas.RoundFields,
            ["Rice hills", "Jungle", "Temple forest", "Lilac trees", "Palm coast", "Savanna"],
            "bd"
        ),
    ];

    /// <param name="country">The country, or null in an arena that is no country.</param>
    /// <param name="ground">Ground of the arena, which decides if there is no country.</param>
    public static LandStyle GetFor(WorldV3CountryModel? country, GroundColours ground) =>
        country is not null ? Get(country.Code, country.Ground.Id)
        : ground == Climates.LavaFields ? Mediterranean
        : Northern;

    /// <param name="countryCode">Code of two lower-case letters.</param>
    public static LandStyle Get(string countryCode, string groundId) =>
        Array.Find(All, style => style.Countries.Split(' ').Contains(countryCode))
        ?? Array.Find(All, style => style.Grounds.Contains(groundId))
        ?? Central;
}
