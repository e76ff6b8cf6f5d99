using Clipper2Lib;
using Newtonsoft.Json.Linq;
using Tolva2.Atlas;

const string packages = "tools/Atlas/node_modules";

// Between these the level size of a match is chosen.
const double smallestSize = 1.76;
const double largestSize = 32.75;
const double smallestScale = 0.25;
const double largestScale = 1.25;

var world = Topology.Read($"{packages}/world-atlas/countries-50m.json");
var names = Regions.ReadNames(packages, "en");
var codes = JArray
    .Parse(File.ReadAllText("data/continents.json"))
    .SelectMany(continent => continent["countries"]!.Values<string>())
    .OfType<string>()
    .Order(StringComparer.Ordinal)
    .ToList();
var coasts = Owners.Assign(world, Regions.ReadNumbers(packages, codes));

var lands = codes.ToDictionary(
    code => code,
    code => Globe.Flatten([.. coasts[code].Select(coast => Topology.Join(coast, world.Lines))])
);
var bySize = codes.OrderBy(code => lands[code].Sum(land => Math.Abs(Clipper.Area(land)))).ToList();

var lines = world.Lines.Select(WorldMap.Draw).ToList();
var islands = IslandsWithin(lines);
var map = codes.ToDictionary(
    code => code,
    code =>
        (
            Centre: WorldMap.Centre(islands[code][0]),
            Islands: WorldMap.WithoutOverseas(islands[code])
        )
);
var neighbours = new Neighbours(map);

var smoothIslands = IslandsWithin([.. lines.Select(LineRounder.Round)]);
var smoothMap = codes.ToDictionary(
    code => code,
    code => WorldMap.WithoutOverseas(smoothIslands[code])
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
            neighbours.Of(code),
            ArenaShaper.Shape(lands[code], Math.Sqrt(scale)),
            smoothMap[code]
        );
    })
    .ToList();
var otherLand = smoothIslands[Owners.Nobody]
    .Concat(codes.SelectMany(code => smoothIslands[code].Except(smoothMap[code])));

CountryFile.Write("data/countries.json", countries, otherLand);
CountryNames.Write("data/texts/countries.json", packages, codes);

ContactSheet.DrawAll(countries);

Dictionary<string, List<PathD>> IslandsWithin(IReadOnlyList<PathD> lines) =>
    coasts.ToDictionary(
        owner => owner.Key,
        owner => WorldMap.Islands(owner.Select(coast => Topology.Join(coast, lines)))
    );
