namespace Tolva2.World;

/// <summary>Search for the country of a new quest: near the player's countries, but not right beside them.</summary>
/// <param name="isAllowed">
/// Returns whether a quest may take place in a country. The search does not continue behind countries where it may not.
/// </param>
sealed class QuestCountrySearch(Func<WorldV3CountryModel, bool> isAllowed)
{
    readonly PriorityQueue<Step, (float Distance, int Order)> _open = new();
    readonly HashSet<WorldV3CountryModel> _visited = [];

    /// <summary>The countries found so far, with the square of their distance from the player's countries.</summary>
    readonly Dictionary<WorldV3CountryModel, float> _squaredDistances = [];

    int _order;

    /// <summary>
    /// Returns the nearest country that has the minimum distance from the owned ones. If all are nearer, returns the nearest one.
    /// Null if the search has found none.
    /// </summary>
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

    /// <summary>A country that the search has reached but not examined yet.</summary>
    /// <param name="Origin">The player's country from which the search has reached this one.</param>
    readonly record struct Step(WorldV3CountryModel Origin, WorldV3CountryModel Country)
    {
        public bool IsStart => Origin == Country;
    }
}
