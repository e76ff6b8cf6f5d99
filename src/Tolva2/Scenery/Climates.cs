using static Tolva2.Scenery.GroundColours;
using static Tolva2.Scenery.PlantGroups;
using static Tolva2.Scenery.WildPlacePictures;
using static Tolva2.Scenery.WildPlantPictures;

namespace Tolva2.Scenery;

/// <summary>
/// The grounds of all countries. A country always has the same one, which fits its climate. The colours are lighter than any land,
/// so that the land and trail of every skin stand out.
/// </summary>
public static class Climates
{
    public static readonly GroundColours PalmCoast = new(
        "Palm coast",
        "#FFEFC4",
        "#DDF5BC",
        "#C9A468",
        "#9AD48C",
        GroundMark.Flower,
        Sand
    )
    {
        Landscape = new("#86D39A", [Palms, Palms, Trees], [Lake, Boulders], Forests),
    };

    public static readonly GroundColours LakeLand = new(
        "Lake land",
        "#DAF8C0",
        "#C1F3A0",
        "#BC9C64",
        "#92CB73",
        GroundMark.Grass,
        Sand
    )
    {
        Landscape = new("#82C97A", [Trees, Trees, Firs], [Lake, Boulders], Forests),
    };

    static readonly GroundColours GreatPlains = new(
        "Great plains",
        "#E6F5B0",
        "#D3EF98",
        "#BC9C64",
        "#A6CE68",
        GroundMark.Grass,
        Sand
    )
    {
        Landscape = new(
            "#7DC26C",
            [Trees, Trees, Firs],
            [Fields, Mountains],
            Forests,
            HasRivers: true
        ),
    };

    static readonly GroundColours[] Tropics =
    [
        new("Rice hills", "#E3F9B6", "#CDF093", "#BF9F62", "#A9D268", GroundMark.Grass, Sand)
        {
            Landscape = new("#95CF6A", [Palms, Bushes], [RicePaddies], Valleys, HasHighHills: true),
        },
        new("Jungle", "#CBF3D3", "#AFE9BD", "#B98F5C", "#6FC592", GroundMark.Grass, "#FBEBC0")
        {
            Landscape = new("#62C08A", [Trees, Trees, Palms], [Ruins], Forests, HasRivers: true),
        },
        new("Lilac trees", "#E2F7D6", "#D0F0C4", "#C58F74", "#A3D09A", GroundMark.Flower, "#FFE9DC")
        {
            Landscape = new(
                "#95D08E",
                [BloomingTrees, Trees, Heather],
                [Boulders],
                Forests,
                "#D2B8EE",
                HasRivers: true
            ),
        },
        PalmCoast,
        new("Savanna", "#FFF4BE", "#EEF6B8", "#CF9A58", "#EACB66", GroundMark.Grass, "#FFE3B4")
        {
            Landscape = new("#B4CF62", [Acacias, Acacias, Bushes], [Lake, Boulders], Scattered),
        },
    ];

    static readonly GroundColours[] Deserts =
    [
        new("Red rocks", "#FFF3D2", "#FFEAD8", "#D07A50", "#F2AE80", GroundMark.Ripple, "#FFF5DC")
        {
            Landscape = new(
                "#A8CB84",
                [Agaves, Agaves, Stones],
                [Tables],
                Scattered,
                HasHighHills: true
            ),
        },
        new("Cactus land", "#FFF3BC", "#FFFAE0", "#C98F55", "#E5B56E", GroundMark.Ripple, "#F8DDA0")
        {
            Landscape = new("#A6CC78", [Cacti, Cacti, Stones], [Tables, Boulders], Forests),
        },
        new("Dunes", "#FFEFC2", "#FFFAE4", "#D29A50", "#EFC877", GroundMark.Ripple, "#FFF9E2")
        {
            Landscape = new("#8CCB84", [Palms, Dunes, Dunes], [Lake], Scattered),
        },
        new("Salt lakes", "#FFF0BD", "#FFECCC", "#C08450", "#E0A55C", GroundMark.Ripple, "#FFD9A6")
        {
            Landscape = new("#BFCF7C", [Agaves, Bushes], [SaltLake], Scattered, HasHighHills: true),
        },
    ];

    static readonly GroundColours[] Prairies =
    [
        new("Wheat land", "#FCF9CE", "#F4F3B2", "#BF9F62", "#D6D060", GroundMark.Grass, "#FFF0C4")
        {
            Landscape = new("#9CCB62", [Orchard], [Fields], Orchards),
        },
        new(
            "Cypress hills",
            "#E8F4C4",
            "#DEEEB3",
            "#C79B6B",
            "#AFCB7A",
            GroundMark.Flower,
            "#FFF1D6"
        )
        {
            Landscape = new(
                "#86BD74",
                [Cypresses, Cypresses, Bushes],
                [Ruins, Fields],
                Forests,
                HasHighHills: true
            ),
        },
        new(
            "Blossom land",
            "#DDF7C9",
            "#CBF0B4",
            "#BF9F62",
            "#9FD08A",
            GroundMark.Flower,
            "#FFEFE4"
        )
        {
            Landscape = new(
                "#8FCD84",
                [BloomingOrchard, BloomingOrchard, Trees],
                [Lake],
                Forests,
                "#FBC6D8",
                HasRivers: true
            ),
        },
        new("Steppe", "#D8F5AC", "#C1F092", "#BF9F62", "#B3CF5A", GroundMark.Grass, Sand)
        {
            Landscape = new("#8FC95F", [Trees, Bushes, Stones], [Boulders, Lake], Scattered),
        },
    ];

    static readonly GroundColours[] Meadows =
    [
        LakeLand,
        new("Highlands", "#D0F2DA", "#B9E8C8", "#B8966C", "#84C8A2", GroundMark.Grass, "#F8F1D0")
        {
            Landscape = new(
                "#76C096",
                [Heather, Heather, Firs],
                [StoneCircle, Mountains],
                Forests,
                "#CFB6EA",
                HasHighHills: true
            ),
        },
        new("Flower land", "#E6FAC6", "#D5F4A8", "#BC9C64", "#A8D478", GroundMark.Flower, "#FFF6DA")
        {
            Landscape = new("#93D07A", [Orchard], [Tulips], Orchards, HasRivers: true),
        },
        new(
            "Autumn forests",
            "#EAF8BC",
            "#DAF19E",
            "#BE8F5C",
            "#B5D66C",
            GroundMark.Grass,
            "#FFEDC8"
        )
        {
            Landscape = new(
                "#B4CF6C",
                [BloomingTrees, Trees],
                [Lake, Boulders],
                Forests,
                "#FFCE90"
            ),
        },
    ];

    static readonly GroundColours[] Snows =
    [
        new(
            "Snow forests",
            "#E2EFFF",
            "#C6E0FA",
            "#86ABD8",
            "#8DB6E6",
            GroundMark.Snowflake,
            "#FFFFFF"
        )
        {
            Landscape = new("#84C4BE", [SnowyFirs, SnowyFirs, Firs], [FrozenLake], Forests),
        },
        new("Ice", "#DDF8FB", "#C0EEF6", "#7FB9D2", "#86CBDF", GroundMark.Snowflake, "#FFFFFF")
        {
            Landscape = new(
                "#8CCFCB",
                [SnowyFirs],
                [FrozenLake, Mountains],
                Scattered,
                HasHighHills: true
            ),
        },
        new("Thaw", "#D9F7DD", "#FFFFFF", "#93B0C4", "#A3CFC0", GroundMark.Grass, "#FFF7E4")
        {
            Landscape = new(
                "#8CCB96",
                [Firs, Firs, Bushes],
                [Mountains, Lake],
                Valleys,
                HasRivers: true
            ),
        },
    ];

    /// <summary>
    /// The grounds of each climate, and the distance from the equator at which the climate begins, measured on the world map.
    /// </summary>
    static readonly (float FromDistance, GroundColours[] Grounds)[] All =
    [
        (0, Tropics),
        (90, Deserts),
        (150, Prairies),
        (200, Meadows),
        (270, Snows),
    ];

    /// <summary>Countries that look different from others at the same distance from the equator.</summary>
    static readonly (string GroundId, string Countries)[] Exceptions =
    [
        (GreatPlains.Id, "us"),
        ("Rice hills", "bd cn"),
        ("Jungle", "mm vn"),
        ("Savanna", "bf er py sd sn"),
        ("Red rocks", "ye"),
        ("Dunes", "ml tn"),
        ("Steppe", "sy"),
        ("Autumn forests", "kr"),
        ("Thaw", "bt np"),
    ];

    static readonly Dictionary<string, GroundColours> GroundsOfExceptions = (
        from exception in Exceptions
        from country in exception.Countries.Split(' ')
        select (country, AllGrounds.First(ground => ground.Id == exception.GroundId))
    ).ToDictionary();

    public static IEnumerable<GroundColours> AllGrounds =>
        All.SelectMany(climate => climate.Grounds).Append(GreatPlains);

    /// <summary>Returns the light ground of a country.</summary>
    /// <param name="latitude">The country's distance from the equator on the world map. Negative in the south.</param>
    public static GroundColours GetGround(string countryCode, float latitude)
    {
        if (GroundsOfExceptions.TryGetValue(countryCode, out var ground))
            return ground;
        var grounds = Array
            .FindLast(All, climate => climate.FromDistance <= MathF.Abs(latitude))
            .Grounds;
        // With these factors, few neighbours have the same ground, and there are tulips in the Netherlands.
        return grounds[(countryCode[0] * 13 + countryCode[1] * 3) % grounds.Length];
    }
}
