using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Another country, and how far its border is from the centre of the first.</summary>
sealed record Neighbour(string Code, double Distance);

/// <summary>Finds out which countries can be taken from which.</summary>
sealed class CountryNeighbours
{
    const int MinNeighbours = 12;

    readonly Dictionary<string, List<Neighbour>> _othersByDistance;
    readonly HashSet<(string From, string To)> _links = [];

    /// <summary>
    /// Links every country with the nearest others in both directions, and the groups that are then still apart by the
    /// shortest way over the sea.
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
            Link(code, other.Code);
        while (FindCountriesReachableFromFirst() is var group && group.Count < map.Count)
        {
            var (from, to) = group
                .SelectMany(code =>
                    _othersByDistance[code].Select(other => (From: code, To: other))
                )
                .Where(way => !group.Contains(way.To.Code))
                .MinBy(way => way.To.Distance);
            Link(from, to.Code);
        }
    }

    /// <summary>The neighbours of a country, nearest first.</summary>
    public IReadOnlyList<Neighbour> GetNeighbours(string countryCode) =>
        [
            .. _othersByDistance[countryCode]
                .Where(other => _links.Contains((countryCode, other.Code))),
        ];

    void Link(string one, string other)
    {
        _links.Add((one, other));
        _links.Add((other, one));
    }

    /// <summary>All that can be reached from the first country.</summary>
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
