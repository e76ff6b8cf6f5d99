using Clipper2Lib;
using Newtonsoft.Json.Linq;
using Tolva2.Atlas;

const string packages = "tools/Atlas/node_modules";

// Sizes of the smallest and the largest country in the data file, from which the game derives the size of the arena.
const double smallestSize = 1.76;
const double largestSize = 32.75;

// Factors by which the game multiplies the area of the smallest and the largest country's arena.
const double smallestScale = 0.25;
const double largestScale = 1.25;

var world = TopoJsonMap.Read($"{packages}/world-atlas/countries-50m.json");
var names = WorldRegions.ReadRegionNames(packages, "en");
var codes = JArray
    .Parse(File.ReadAllText("data/continents.json"))
    .SelectMany(continent => continent["countries"]!.Values<string>())
    .OfType<string>()
    .Order(StringComparer.Ordinal)
    .ToList();
var coasts = Owners.AssignCoasts(world, WorldRegions.ReadCodesByIsoNumber(packages, codes));

var lands = codes.ToDictionary(
    code => code,
    code =>
        GlobeProjection.ProjectToPlane([
            .. coasts[code].Select(coast => TopoJsonMap.JoinLines(coast, world.BorderLines)),
        ])
);
var bySize = codes.OrderBy(code => lands[code].Sum(land => Math.Abs(Clipper.Area(land)))).ToList();

var lines = world.BorderLines.Select(WorldMap.ProjectLine).ToList();
var islands = FindIslandsPerCountry(lines);
var map = codes.ToDictionary(
    code => code,
    code =>
        (
            Centre: WorldMap.GetLabelPosition(islands[code][0]),
            Islands: WorldMap.ExcludeOverseasIslands(islands[code])
        )
);
var neighbours = new CountryNeighbours(map);

var smoothIslands = FindIslandsPerCountry([.. lines.Select(LineSmoother.Round)]);
var smoothMap = codes.ToDictionary(
    code => code,
    code => WorldMap.ExcludeOverseasIslands(smoothIslands[code])
);

var countries = codes
    .AsParallel()
    .AsOrdered()
    .Select(code =>
    {
        var rank = bySize.IndexOf(code) / (codes.Count - 1d);
        var scale = smallestScale + rank * (largestScale - smallestScale);
        return new Country(
            code,
            names[code.ToUpperInvariant()],
            map[code].Centre,
            smallestSize + rank * (largestSize - smallestSize),
            neighbours.GetNeighbours(code),
            ArenaShaper.MakeArenaCorners(lands[code], Math.Sqrt(scale)),
            smoothMap[code]
        );
    })
    .ToList();
var otherLand = smoothIslands[Owners.NoOwner]
    .Concat(codes.SelectMany(code => smoothIslands[code].Except(smoothMap[code])));

CountryFile.Write("data/countries.json", countries, otherLand);
CountryNames.AddMissingNames("data/texts/countries.json", packages, codes);

ContactSheet.SaveSheets(countries);

Dictionary<string, List<PathD>> FindIslandsPerCountry(IReadOnlyList<PathD> lines) =>
    coasts.ToDictionary(
        owner => owner.Key,
        owner =>
            WorldMap.FindVisibleIslands(owner.Select(coast => TopoJsonMap.JoinLines(coast, lines)))
    );
