namespace Tolva2.World;

/// <summary>Search for the countries that the player or an opponent can conquer next, nearest first.</summary>
public sealed class QueryCountriesModel
{
    const int TakeCount = 10;

    /// <summary>
    /// If the option FixChoosableCountriesOrder is on, this many neighbours are enough, and no countries farther away are
    /// offered.
    /// </summary>
    const int MinNeighboursForFixedOrder = 3;

    readonly HashSet<WorldV3CountryModel> _excluded;
    readonly WorldContinentController? _continents;

    public QueryCountriesModel(
        WorldV3PlayerModel player,
        bool excludePlayerCurrentFillingCountry,
        bool excludeLockedContinents
    )
    {
        _excluded = [.. player.Countries];
        if (
            excludePlayerCurrentFillingCountry
            && ServiceController.Get<WorldCountryController>().GetPlayerFillingCountry()
                is { } filling
        )
            _excluded.Add(filling);
        if (ServiceController.Get<WorldQuestController>().LatestQuest is { IsOver: false } quest)
            _excluded.Add(quest.Country);
        if (excludeLockedContinents)
            _continents = ServiceController.Get<WorldContinentController>();
    }

    public bool IsCountryPickable(WorldV3CountryModel country) =>
        !_excluded.Contains(country) && _continents?.IsCountryUnlocked(country) != false;

    /// <summary>
    /// Returns up to ten countries: neighbours of the given ones or, if these are too few, also countries behind them.
    /// </summary>
    public List<WorldV3CountryModel> FindPickableCountries(WorldV3CountryModel[] fromCountries)
    {
        var neighbours = FindPickableNeighbours(fromCountries);
        var enough = FeatureManager.Configuration.WorldV3.Config.FixChoosableCountriesOrder
            ? MinNeighboursForFixedOrder
            : TakeCount;
        return neighbours.Count >= enough ? neighbours : FindReachableCountries(fromCountries);
    }

    List<WorldV3CountryModel> FindPickableNeighbours(WorldV3CountryModel[] fromCountries) =>
        [
            .. fromCountries
                .SelectMany(country => country.NearestCountries)
                .Where(near => IsCountryPickable(near.CountryModel))
                .OrderBy(near => near.Distance)
                .Select(near => near.CountryModel)
                .Distinct()
                .Take(TakeCount),
        ];

    /// <summary>
    /// Searches from neighbour to neighbour. Always follows the shortest known distance between two neighbours, no matter how far
    /// they are from the start.
    /// </summary>
    List<WorldV3CountryModel> FindReachableCountries(WorldV3CountryModel[] fromCountries)
    {
        var found = new List<WorldV3CountryModel>();
        var visited = new HashSet<WorldV3CountryModel>();
        var open = new PriorityQueue<WorldV3CountryModel, (float Distance, int Order)>();
        var order = 0;
        foreach (var country in fromCountries)
            open.Enqueue(country, (0, order++));
        while (found.Count < TakeCount && open.TryDequeue(out var country, out _))
        {
            if (!visited.Add(country))
                continue;
            if (IsCountryPickable(country))
                found.Add(country);
            foreach (var near in country.NearestCountries)
                if (!visited.Contains(near.CountryModel))
                    open.Enqueue(near.CountryModel, (near.Distance, order++));
        }
        return found;
    }
}
