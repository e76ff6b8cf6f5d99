using Newtonsoft.Json.Linq;

namespace Tolva2.World;

/// <summary>The countries and continents of the world map, read from countries.json and continents.json.</summary>
public static class WorldAssets
{
    static readonly Lazy<MapData> LazyMapData = new(Load);

    public static IReadOnlyList<WorldV3CountryModel> Countries => LazyMapData.Value.Countries;

    public static IReadOnlyList<WorldV3ContinentModel> Continents => LazyMapData.Value.Continents;

    /// <summary>Outlines of land that is visible on the map but belongs to no country of the game.</summary>
    public static IReadOnlyList<Vector2[]> UnplayableLand =>
        field ??= [.. LazyMapData.Value.UnplayableLand.Select(land => land.Points)];

    /// <summary>Reads the JSON files token by token. This is several times faster than deserializing them into types.</summary>
    internal static MapData Load()
    {
        var table = DataFiles.Load<JObject>("countries.json");
        var countries = new Dictionary<string, WorldV3CountryModel>();
        foreach (var row in table["countries"]!)
            countries.Add((string)row["code"]!, ToCountry(row));
        foreach (var row in table["countries"]!)
            countries[(string)row["code"]!].NearestCountries =
            [
                .. ((JObject)row["nearestCountries"]!)
                    .Properties()
                    .Select(near => new WorldNearestCountryModel(
                        countries[near.Name],
                        (float)near.Value
                    )),
            ];
        return new(
            [.. countries.Values],
            [
                .. DataFiles
                    .Load<JArray>("continents.json")
                    .Select(row => ToContinent(row, countries)),
            ],
            ToOutlines(table["otherLand"]!)
        );
    }

    static WorldV3CountryModel ToCountry(JToken row) =>
        new()
        {
            Code = (string)row["code"]!,
            Name = (string)row["name"]!,
            Position = SerializedOutline.ParsePoint((string)row["position"]!),
            BoundsSizeMagnitude = (float)row["boundsSizeMagnitude"]!,
            SerializedArenaOutline = new((string)row["corners"]!),
            SerializedIslandOutlines = ToOutlines(row["outlineIslands"]!),
        };

    static WorldV3ContinentModel ToContinent(
        JToken row,
        IReadOnlyDictionary<string, WorldV3CountryModel> countries
    ) =>
        new()
        {
            Id = (string)row["id"]!,
            TitleTranslationKey = (string)row["title"]!,
            DecorationsVariant = Enum.Parse<GameplayDecorationsVariantId>(
                (string)row["decorationVariant"]!
            ),
            Countries = [.. row["countries"]!.Select(code => countries[(string)code!])],
        };

    static SerializedOutline[] ToOutlines(JToken outlines) =>
        [.. outlines.Select(land => new SerializedOutline((string)land!))];

    internal sealed record MapData(
        WorldV3CountryModel[] Countries,
        WorldV3ContinentModel[] Continents,
        SerializedOutline[] UnplayableLand
    );
}
