using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Finds out which countries can be taken from which.</summary>
static class Neighbours
{
    const int Fewest = 12;

    /// <summary>
    /// For each country the others next to it, nearest first, by the way from its centre to their border. Who is a
    /// neighbour has one, and every country can be reached from every other.
    /// </summary>
    public static Dictionary<string, List<(string Code, double Distance)>> Find(
        IReadOnlyDictionary<string, (PointD Centre, List<PathD> Islands)> map
    )
    {
        var distances = map.Keys.ToDictionary(
            code => code,
            code =>
                map.Keys.Where(other => other != code)
                    .Select(other =>
                        (
                            Code: other,
                            Distance: Math.Round(
                                map[other].Islands.Min(land => land.DistanceTo(map[code].Centre)),
                                1
                            )
                        )
                    )
                    .OrderBy(other => other.Distance)
                    .ThenBy(other => other.Code, StringComparer.Ordinal)
                    .ToList()
        );
        var links = distances
            .SelectMany(country =>
                country.Value.Take(Fewest).Select(other => (country.Key, other.Code))
            )
            .ToHashSet();
        while (FindGap(map.Keys, links) is { } reached)
            links.Add(
                reached
                    .SelectMany(code => distances[code].Select(other => (From: code, To: other)))
                    .Where(way => !reached.Contains(way.To.Code))
                    .OrderBy(way => way.To.Distance)
                    .Select(way => (way.From, way.To.Code))
                    .First()
            );
        return distances.ToDictionary(
            country => country.Key,
            country =>
                country
                    .Value.Where(other =>
                        links.Contains((country.Key, other.Code))
                        || links.Contains((other.Code, country.Key))
                    )
                    .ToList()
        );
    }

    /// <summary>Those who can be reached from the first country, unless these are all.</summary>
    static HashSet<string>? FindGap(
        IEnumerable<string> countries,
        IReadOnlySet<(string From, string To)> links
    )
    {
        var reached = new HashSet<string> { countries.First() };
        while (
            links.Where(link => reached.Contains(link.From) != reached.Contains(link.To)).ToList()
                is { Count: > 0 } next
        )
            foreach (var (from, to) in next)
            {
                reached.Add(from);
                reached.Add(to);
            }
        return reached.Count == countries.Count() ? null : reached;
    }
}
