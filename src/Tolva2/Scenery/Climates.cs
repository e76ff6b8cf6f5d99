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
        "#FAD895",
        "#C3E392",
        "#C9A468",
        "#7CBA6D",
        GroundMark.Flower,
        Sand
    )
    {
        Landscape = new("#67B77D", [Palms, Palms, Trees], [Lake, Boulders], Forests),
    };

    public static readonly GroundColours LakeLand = new(
        "Lake land",
        "#C6EB9C",
        "#B1E18B",
        "#BC9C64",
        "#75B152",
        GroundMark.Grass,
        Sand
    )
    {
        Landscape = new("#64AE5C", [Trees, Trees, Firs], [Lake, Boulders], Forests),
    };

    /// <summary>Dark ground for the arena that is surrounded by lava. No country has it.</summary>
    public static readonly GroundColours LavaFields = new(
        "Lava fields",
        "#66465C",
        "#553850",
        "#3B2036",
        "#85607A",
        GroundMark.Ripple
    )
    {
        Landscape = new(
            "#78A085",
            [Agaves, Stones],
            [Volcanoes, Boulders],
            Forests,
            HasHighHills: true
        ),
    };

    static readonly GroundColours GreatPlains = new(
        "Great plains",
        "#CDE886",
        "#BADF7C",
        "#BC9C64",
        "#8AB442",
        GroundMark.Grass,
        Sand
    )
    {
        Landscape = new(
            "#5FA74D",
            [Trees, Trees, Firs],
            [Fields, Mountains],
            Forests,
            HasRivers: true
        ),
    };

    static readonly GroundColours TempleForest = new(
        "Temple forest",
        "#B4E4A9",
        "#93DA90",
        "#B98F5C",
        "#58AB62",
        GroundMark.Grass,
        "#FBEBC0"
    )
    {
        Landscape = new("#46A55F", [Trees, Palms], [RuinPictures.Towers], Forests, HasRivers: true),
    };

    static readonly GroundColours[] Tropics =
    [
        new("Rice hills", "#CAE787", "#B8DB7D", "#BF9F62", "#8DB741", GroundMark.Grass, Sand)
        {
            Landscape = new("#78B348", [Palms, Bushes], [RicePaddies], Valleys, HasHighHills: true),
        },
        new("Jungle", "#A9E2B6", "#85DA9D", "#B98F5C", "#4CAB76", GroundMark.Grass, "#FBEBC0")
        {
            Landscape = new(
                "#3EA56E",
                [Trees, Trees, Palms],
                [LilyPond, Boulders],
                Forests,
                HasRivers: true
            ),
        },
        new("Lilac trees", "#C8E5B6", "#B2DFA1", "#C58F74", "#86B67D", GroundMark.Flower, "#FFE9DC")
        {
            Landscape = new(
                "#77B471",
                [BloomingTrees, Trees, Heather],
                [Boulders],
                Forests,
                "#D2B8EE",
                HasRivers: true
            ),
        },
        PalmCoast,
        new("Savanna", "#FADE86", "#D9E389", "#CF9A58", "#D0AF3B", GroundMark.Grass, "#FFE3B4")
        {
            Landscape = new("#98B33D", [Acacias, Acacias, Bushes], [Lake, Boulders], Scattered),
        },
    ];

    static readonly GroundColours[] Deserts =
    [
        new("Red rocks", "#F6DDAA", "#F7D3B9", "#D07A50", "#D99260", GroundMark.Ripple, "#FFF5DC")
        {
            Landscape = new(
                "#8CAF66",
                [Agaves, Agaves, Stones],
                [Tables],
                Scattered,
                HasHighHills: true
            ),
        },
        new("Cactus land", "#FADD83", "#FFE9AE", "#C98F55", "#CC994B", GroundMark.Ripple, "#F8DDA0")
        {
            Landscape = new("#8AB058", [Cacti, Cacti, Stones], [Tables, Boulders], Forests),
        },
        new("Dunes", "#FAD891", "#FFE7B2", "#D29A50", "#D5AC52", GroundMark.Ripple, "#FFF9E2")
        {
            Landscape = new("#6EB066", [Palms, Dunes, Dunes], [Lake], Scattered),
        },
        new("Oases", "#FBD987", "#F9D5A4", "#C08450", "#C78936", GroundMark.Ripple, "#FFD9A6")
        {
            Landscape = new("#A3B35C", [Agaves, Bushes], [Oasis], Scattered, HasHighHills: true),
        },
    ];

    static readonly GroundColours[] Prairies =
    [
        new("Wheat land", "#F0E69A", "#E6E083", "#BF9F62", "#BCB532", GroundMark.Grass, "#FFF0C4")
        {
            Landscape = new("#80AF3F", [Orchard], [Fields], Orchards),
        },
        new(
            "Cypress hills",
            "#D1E19D",
            "#C7DC87",
            "#C79B6B",
            "#94B159",
            GroundMark.Flower,
            "#FFF1D6"
        )
        {
            Landscape = new(
                "#69A256",
                [Cypresses, Cypresses, Bushes],
                [RuinPictures.Columns, Fields],
                Forests,
                HasHighHills: true
            ),
        },
        new(
            "Blossom land",
            "#C1E6A4",
            "#ACE08A",
            "#BF9F62",
            "#82B66B",
            GroundMark.Flower,
            "#FFEFE4"
        )
        {
            Landscape = new(
                "#71B166",
                [BloomingOrchard, BloomingOrchard, Trees],
                [Lake],
                Forests,
                "#FBC6D8",
                HasRivers: true
            ),
        },
        new("Steppe", "#BFE385", "#ADDB7E", "#BF9F62", "#98B42C", GroundMark.Grass, Sand)
        {
            Landscape = new("#72AD3B", [Trees, Bushes, Stones], [Boulders, Lake], Scattered),
        },
    ];

    static readonly GroundColours[] Meadows =
    [
        LakeLand,
        new("Highlands", "#B0E1BF", "#94D8AC", "#B8966C", "#64AE86", GroundMark.Grass, "#F8F1D0")
        {
            Landscape = new(
                "#57A57A",
                [Heather, Heather, Firs],
                [StoneCircle, Mountains],
                Forests,
                "#CFB6EA",
                HasHighHills: true
            ),
        },
        new("Flower land", "#CDE89E", "#BDE184", "#BC9C64", "#8CBA55", GroundMark.Flower, "#FFF6DA")
        {
            Landscape = new("#76B45B", [Orchard], [Tulips], Orchards, HasRivers: true),
        },
        new(
            "Autumn forests",
            "#D3E68F",
            "#C4DD7C",
            "#BE8F5C",
            "#99BB45",
            GroundMark.Grass,
            "#FFEDC8"
        )
        {
            Landscape = new(
                "#98B34A",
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
            "#C9E0F6",
            "#A8CCF1",
            "#86ABD8",
            "#709BCE",
            GroundMark.Snowflake,
            "#FFFFFF"
        )
        {
            Landscape = new("#66A9A3", [SnowyFirs, SnowyFirs, Firs], [FrozenLake], Forests),
        },
        new("Ice", "#BFE5E9", "#9ADDE8", "#7FB9D2", "#65B1C6", GroundMark.Snowflake, "#FFFFFF")
        {
            Landscape = new(
                "#6DB3B0",
                [SnowyFirs],
                [FrozenLake, Mountains],
                Scattered,
                HasHighHills: true
            ),
        },
        new("Thaw", "#BBE5C1", "#EAF7F2", "#93B0C4", "#86B5A5", GroundMark.Grass, "#FFF7E4")
        {
            Landscape = new(
                "#6EB079",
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
        (TempleForest.Id, "kh mm vn"),
        ("Savanna", "bf er py sd sn"),
        ("Red rocks", "ye"),
        ("Dunes", "ml tn"),
        ("Cypress hills", "it"),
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
        All.SelectMany(climate => climate.Grounds).Append(GreatPlains).Append(TempleForest);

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
