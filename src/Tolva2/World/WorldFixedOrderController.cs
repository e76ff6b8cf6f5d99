using System.Diagnostics.CodeAnalysis;

namespace Tolva2.World;

/// <summary>
/// Leads the player from country to country in a given order. It applies only to players whose progress fits its beginning, and
/// until it is used up.
/// </summary>
public sealed class WorldFixedOrderController : IService
{
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldQuestController> _quests = new();

    WorldV3CountryModel[]? _order;

    public static WorldFixedOrderConfig Config => Feature.Config;

    public static bool IsEnabled => Feature.IsEnabled;

    public bool IsEnabledAndApplied => IsEnabled && DataModel.WasFixedOrderStarted;

    /// <summary>The order says which country and which continent comes next.</summary>
    public bool IsEnabledAndAppliedAndNotExhausted =>
        IsEnabledAndApplied && !DataModel.IsFixedOrderExhausted;

    static Feature<WorldFixedOrderConfig> Feature => FeatureManager.Configuration.WorldFixedOrder;

    static WorldDataModel DataModel => WorldDataModel.Instance;

    /// <summary>The place of the country that is being filled; -1 for one that is not in the order.</summary>
    int CurrentCountryIndex =>
        Array.IndexOf(GetAllCountries(), _countries.Get().GetPlayerFillingCountry());

    public void OnServiceInitialize()
    {
        DataModel.IsFixedOrderEnabled = Config.GetIsEnabledValue();
        DataModel.Save();
        ValidateCurrentState();
        if (IsEnabledAndApplied)
            ReplaceOutdatedQuest();
    }

    /// <summary>Decides once for each order whether it fits what the player has done so far.</summary>
    public void ValidateCurrentState()
    {
        if (!Config.GetIsEnabledValue())
            return;
        var hash = CountryOrder.GetHash(GetAllCountries());
        if (hash.Equals(DataModel.FixedOrderCountryHash, StringComparison.OrdinalIgnoreCase))
            return;
        var fits = OrderMatchesPlayerProgress();
        DataModel.FixedOrderCountryHash = hash;
        DataModel.IsFixedOrderExhausted = !fits;
        // Once begun it stays so: the continents were unlocked by it.
        DataModel.WasFixedOrderStarted |= fits;
        DataModel.Save();
        ReplaceOutdatedQuest();
    }

    /// <summary>Where a player goes from a country; from one that is not in the order, to its beginning.</summary>
    public bool TryGetNextCountryFor(
        WorldV3CountryModel? country,
        [NotNullWhen(true)] out WorldV3CountryModel? nextCountry
    )
    {
        nextCountry = GetAllCountries()
            .ElementAtOrDefault(Array.IndexOf(GetAllCountries(), country) + 1);
        return nextCountry is not null;
    }

    /// <summary>The next country as long as the order leads the player; at its end it is used up.</summary>
    public bool TryGetNextCountryOrExhaustOrder(
        WorldV3CountryModel? currentCountry,
        [NotNullWhen(true)] out WorldV3CountryModel? nextCountry
    )
    {
        nextCountry = null;
        if (!IsEnabledAndAppliedAndNotExhausted)
            return false;
        if (!TryGetNextCountryFor(currentCountry, out nextCountry))
            SetExhausted();
        return nextCountry is not null;
    }

    public bool TryGetNextContinent([NotNullWhen(true)] out WorldV3ContinentModel? continent)
    {
        continent = IsEnabledAndAppliedAndNotExhausted ? GetNextContinent([]).Continent : null;
        return continent is not null;
    }

    /// <summary>How many countries come before the next continent.</summary>
    public bool TryGetNextContinentTargetCountryCount(out int count)
    {
        count = IsEnabledAndAppliedAndNotExhausted ? GetNextContinent([]).Index : 0;
        return count > 0;
    }

    /// <summary>The next continent besides those that are open, and how many countries come before it.</summary>
    public (int Index, WorldV3ContinentModel? Continent) GetNextLockedContinent(
        IEnumerable<WorldV3ContinentModel> unlocked
    ) => IsEnabledAndAppliedAndNotExhausted ? GetNextContinent([.. unlocked]) : default;

    public void SetExhausted()
    {
        DataModel.IsFixedOrderExhausted = true;
        DataModel.Save();
    }

    /// <summary>Up to the one that is being filled.</summary>
    public WorldV3CountryModel[] GetPassedCountries()
    {
        if (_simulation.Get().LocalPlayer.Countries.Count == 0)
            return [];
        return CurrentCountryIndex < 0
            ? GetAllCountries()
            : GetAllCountries()[..(CurrentCountryIndex + 1)];
    }

    public WorldV3CountryModel[] GetAllCountries() =>
        _order ??= CountryOrder.ParseOrLoadDefault(
            Config.OrderJson,
            _countries.Get().GetCountryByCode
        );

    /// <summary>The first country on a continent that is neither known nor passed, after the one that is being filled.</summary>
    (int Index, WorldV3ContinentModel? Continent) GetNextContinent(
        HashSet<WorldV3ContinentModel?> known
    )
    {
        var (order, current) = (GetAllCountries(), CurrentCountryIndex);
        for (var i = 0; i < order.Length; i++)
            if (known.Add(order[i].Continent) && i > current)
                return (i, order[i].Continent);
        return default;
    }

    /// <summary>A quest from before may lead where the order does not.</summary>
    void ReplaceOutdatedQuest()
    {
        if (
            _quests.TryGet() is not { } quests
            || quests.LatestQuest is not { IsGeneratedWhileFixedOrderEnabled: false } old
        )
            return;
        old.ClearInterval();
        quests.TrySetQuestAvailable(force: false);
    }

    /// <summary>Whether the player has taken its first countries, in whatever order, and fills the next one.</summary>
    bool OrderMatchesPlayerProgress()
    {
        var path = _simulation.Get().LocalPlayer.Countries.ToList();
        if (
            _countries.Get().GetPlayerFillingCountry() is { } filling
            && path.LastOrDefault() != filling
        )
            path.Add(filling);
        var order = GetAllCountries();
        return path.Count > 0
            && path.Count < order.Length
            && path[^1] == order[path.Count - 1]
            && path.TrueForAll(order[..path.Count].Contains);
    }
}
