using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>A neighbour of a country. The distance is that from the country's centre to the neighbour's border.</summary>
sealed record Neighbour(string Code, double Distance);

/// <summary>Finds the neighbours of each country. In the game, the player conquers new countries from their neighbours.</summary>
sealed class CountryNeighbours
{
    const int MinNeighbours = 12;

    readonly Dictionary<string, List<Neighbour>> _othersByDistance;
    readonly HashSet<(string From, string To)> _links = [];

    /// <summary>
    /// Makes the nearest countries neighbours of each other. If some can still not be reached from all others, connects them
    /// across the shortest distance.
    /// </summary>
    public CountryNeighbours(IReadOnlyDictionary<string, (PointD Centre, List<PathD> Islands)> map)
    {
        _othersByDistance = map.ToDictionary(
            country => country.Key,
            country =>
                map.Where(other => other.Key != country.Key)
                    .Select(other => new Neighbour(
                        other.Key,
                        other.Value.Islands.Min(land => land.DistanceTo(country.Value.Centre))
                    ))
                    .OrderBy(other => other.Distance)
                    .ToList()
        );
        foreach (var (code, others) in _othersByDistance)
        foreach (var other in others.Take(MinNeighbours))
            AddNeighbours(code, other.Code);
        while (FindCountriesReachableFromFirst() is var group && group.Count < map.Count)
        {
            var (from, to) = group
                .SelectMany(code =>
                    _othersByDistance[code].Select(other => (From: code, To: other))
                )
                .Where(way => !group.Contains(way.To.Code))
                .MinBy(way => way.To.Distance);
            AddNeighbours(from, to.Code);
        }
    }

    /// <summary>Returns the neighbours of a country, the nearest first.</summary>
    public IReadOnlyList<Neighbour> GetNeighbours(string countryCode) =>
        [
            .. _othersByDistance[countryCode]
                .Where(other => _links.Contains((countryCode, other.Code))),
        ];

    void AddNeighbours(string one, string other)
    {
        _links.Add((one, other));
        _links.Add((other, one));
    }

    /// <summary>Returns all countries that can be reached from the first one by going from neighbour to neighbour.</summary>
    HashSet<string> FindCountriesReachableFromFirst()
    {
        var group = new HashSet<string>();
        var next = new Queue<string>([_othersByDistance.Keys.First()]);
        while (next.TryDequeue(out var code))
            if (group.Add(code))
                foreach (var other in GetNeighbours(code))
                    next.Enqueue(other.Code);
        return group;
    }
}
