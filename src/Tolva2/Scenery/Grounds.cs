namespace Tolva2.Scenery;

/// <summary>The grounds of all countries, read from grounds.json.</summary>
public static class Grounds
{
    public static readonly GroundColours[] All = DataFiles.Load<GroundColours[]>("grounds.json");

    /// <summary>Ground of most countries in temperate climates. Islands in menus have it too.</summary>
    public static readonly GroundColours Meadow = All[0];

    /// <summary>Dark ground for the arena that is surrounded by lava. No country has it.</summary>
    public static readonly GroundColours Lava = new("Lava fields", "#66465C", "#3B2036");

    static readonly Dictionary<string, GroundColours> ByCountry = (
        from ground in All
        from country in ground.Countries.Split(' ')
        select (country, ground)
    ).ToDictionary();

    public static GroundColours Get(string countryCode) => ByCountry[countryCode];
}
