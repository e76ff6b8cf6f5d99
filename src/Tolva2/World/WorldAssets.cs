using Tolva2.Presentation;

namespace Tolva2.World;

/// <summary>The map as it lies in the tables: countries, continents and the land that nobody can take.</summary>
public static class WorldAssets
{
    static readonly Lazy<Map> Loaded = new(Load);

    public static IReadOnlyList<WorldV3CountryModel> Countries => Loaded.Value.Countries;

    public static IReadOnlyList<WorldV3ContinentModel> Continents => Loaded.Value.Continents;

    /// <summary>Land that is drawn on the map and belongs to no country of the game.</summary>
    public static IReadOnlyList<Vector2[]> OtherLand =>
        field ??= [.. Loaded.Value.OtherLand.Select(land => land.Points)];

    static Map Load()
    {
        var table = DataFiles.Read<CountryTable>("countries.json");
        var countries = table.Countries.ToDictionary(row => row.Code, ToCountry);
        foreach (var row in table.Countries)
            countries[row.Code].NearestCountries =
            [
                .. row.NearestCountries.Select(near => new WorldNearestCountryModel(
                    countries[near.Key],
                    near.Value
                )),
            ];
        var continents = DataFiles
            .Read<ContinentRow[]>("continents.json")
            .Select(row => new WorldV3ContinentModel
            {
                Id = row.Id,
                TitleTerm = row.Title,
                DecorationsVariant = row.DecorationVariant,
                Countries = [.. row.Countries.Select(code => countries[code])],
            });
        return new(
            [.. countries.Values],
            [.. continents],
            [.. table.OtherLand.Select(land => new Outline(land))]
        );
    }

    static WorldV3CountryModel ToCountry(CountryRow row) =>
        new()
        {
            Code = row.Code,
            Name = row.Name,
            Position = Outline.ReadPoint(row.Position),
            BoundsSizeMagnitude = row.BoundsSizeMagnitude,
            Corners = new(row.Corners),
            Islands = [.. row.OutlineIslands.Select(island => new Outline(island))],
        };

    sealed record Map(
        WorldV3CountryModel[] Countries,
        WorldV3ContinentModel[] Continents,
        Outline[] OtherLand
    );

    sealed record CountryTable(CountryRow[] Countries, string[] OtherLand);

    sealed record CountryRow(
        string Code,
        string Name,
        string Position,
        float BoundsSizeMagnitude,
        Dictionary<string, float> NearestCountries,
        string Corners,
        string[] OutlineIslands
    );

    sealed record ContinentRow(
        string Id,
        string Title,
        GameplayDecorationsVariantId DecorationVariant,
        string[] Countries
    );
}
