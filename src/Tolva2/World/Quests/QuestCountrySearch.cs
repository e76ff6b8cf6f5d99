namespace Tolva2.World;

/// <summary>One search for the country of a quest: near the player's own ones, but not next door.</summary>
/// <param name="isAllowed">Whether a quest may lead there; the search goes on only over such countries.</param>
sealed class QuestCountrySearch(Func<WorldV3CountryModel, bool> isAllowed)
{
    readonly PriorityQueue<Step, (float Distance, int Order)> _open = new();
    readonly HashSet<WorldV3CountryModel> _visited = [];

    /// <summary>Squared, from the nearest country of the player that led there.</summary>
    readonly Dictionary<WorldV3CountryModel, float> _squaredDistances = [];

    int _order;

    /// <summary>The nearest one that is far enough away, or simply the nearest.</summary>
    public WorldV3CountryModel? Find(
        IEnumerable<WorldV3CountryModel> owned,
        float minDistanceSquared
    )
    {
        foreach (var country in owned)
            Enqueue(new(country, country), 0);
        while (_open.TryDequeue(out var step, out _))
            if (step.IsStart)
                EnqueueNeighbours(step, 0);
            else if (isAllowed(step.Country))
                EnqueueNeighbours(step, RecordDistance(step));
        var nearest = _squaredDistances.OrderBy(found => found.Value).ToList();
        return nearest.Find(found => found.Value >= minDistanceSquared).Key
            ?? nearest.FirstOrDefault().Key;
    }

    float RecordDistance(Step step)
    {
        var distance = Vector2.DistanceSquared(step.Origin.Position, step.Country.Position);
        return _squaredDistances[step.Country] = Math.Min(
            distance,
            _squaredDistances.GetValueOrDefault(step.Country, distance)
        );
    }

    void EnqueueNeighbours(Step step, float distance)
    {
        if (!_visited.Add(step.Country))
            return;
        foreach (var near in step.Country.NearestCountries)
            Enqueue(new(step.Origin, near.CountryModel), distance + near.Distance);
    }

    void Enqueue(Step step, float distance) => _open.Enqueue(step, (distance, _order++));

    /// <param name="Origin">The country of the player from which the way leads here.</param>
    readonly record struct Step(WorldV3CountryModel Origin, WorldV3CountryModel Country)
    {
        public bool IsStart => Origin == Country;
    }
}
