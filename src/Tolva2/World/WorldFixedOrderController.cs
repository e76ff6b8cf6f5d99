using System.Diagnostics.CodeAnalysis;

namespace Tolva2.World;

/// <summary>
/// Lets the player conquer the countries in a fixed order. The order is used only if it fits the countries that the player has
/// conquered before, and only until its end.
/// </summary>
public sealed class WorldFixedOrderController : IService
{
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldQuestController> _quests = new();

    WorldV3CountryModel[]? _order;

    public static WorldFixedOrderConfig Config => Feature.Config;

    public static bool IsEnabled => Feature.IsEnabled;

    /// <summary>Whether fixed orders are enabled and the player has followed one, even if it is over.</summary>
    public bool IsEnabledAndApplied => IsEnabled && DataModel.WasFixedOrderStarted;

    /// <summary>Whether the order currently decides which country and which continent come next.</summary>
    public bool IsEnabledAndAppliedAndNotExhausted =>
        IsEnabledAndApplied && !DataModel.IsFixedOrderExhausted;

    static Feature<WorldFixedOrderConfig> Feature => FeatureManager.Configuration.WorldFixedOrder;

    static WorldDataModel DataModel => WorldDataModel.Instance;

    /// <summary>Index of the current country in the order, or -1 if the order does not contain it.</summary>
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

    /// <summary>Checks once for each new order whether it fits the countries that the player has conquered.</summary>
    public void ValidateCurrentState()
    {
        if (!Config.GetIsEnabledValue())
            return;
        var hash = CountryOrderParser.GetHash(GetAllCountries());
        if (hash.Equals(DataModel.FixedOrderCountryHash, StringComparison.OrdinalIgnoreCase))
            return;
        var fits = OrderMatchesPlayerProgress();
        DataModel.FixedOrderCountryHash = hash;
        DataModel.IsFixedOrderExhausted = !fits;
        // This stays true even if a later order does not fit, because an earlier one has unlocked the continents.
        DataModel.WasFixedOrderStarted |= fits;
        DataModel.Save();
        ReplaceOutdatedQuest();
    }

    /// <summary>Finds the country after the given one in the order, or the first if the order does not contain it.</summary>
    public bool TryGetNextCountryFor(
        WorldV3CountryModel? country,
        [NotNullWhen(true)] out WorldV3CountryModel? nextCountry
    )
    {
        nextCountry = GetAllCountries()
            .ElementAtOrDefault(Array.IndexOf(GetAllCountries(), country) + 1);
        return nextCountry is not null;
    }

    /// <summary>Finds the next country while the order is in use. At the end of the order, marks it as finished.</summary>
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

    /// <summary>Finds how many countries the player must conquer before the order reaches another continent.</summary>
    public bool TryGetNextContinentTargetCountryCount(out int count)
    {
        count = IsEnabledAndAppliedAndNotExhausted ? GetNextContinent([]).Index : 0;
        return count > 0;
    }

    /// <summary>Finds the next continent in the order that is not unlocked, and how many countries come before it.</summary>
    public (int Index, WorldV3ContinentModel? Continent) GetNextLockedContinent(
        IEnumerable<WorldV3ContinentModel> unlocked
    ) => IsEnabledAndAppliedAndNotExhausted ? GetNextContinent([.. unlocked]) : default;

    public void SetExhausted()
    {
        DataModel.IsFixedOrderExhausted = true;
        DataModel.Save();
    }

    /// <summary>
    /// Returns the countries of the order up to and including the current one. Returns all if the current one is not in the
    /// order, and none if the player owns no country.
    /// </summary>
    public WorldV3CountryModel[] GetPassedCountries()
    {
        if (_simulation.Get().LocalPlayer.Countries.Count == 0)
            return [];
        return CurrentCountryIndex < 0
            ? GetAllCountries()
            : GetAllCountries()[..(CurrentCountryIndex + 1)];
    }

    public WorldV3CountryModel[] GetAllCountries() =>
        _order ??= CountryOrderParser.ParseOrLoadDefault(
            Config.OrderJson,
            _countries.Get().GetCountryByCode
        );

    /// <summary>
    /// Finds the first continent that the order reaches after the current country, except known ones and those that came earlier
    /// in the order. Returns it with the index of its first country, or (0, null) if there is none.
    /// </summary>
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

    /// <summary>Replaces a quest that was created before the order was used, because its country may not fit the order.</summary>
    void ReplaceOutdatedQuest()
    {
        var quests = _quests.Get();
        if (quests.LatestQuest is not { IsGeneratedWhileFixedOrderEnabled: false } old)
            return;
        old.ClearInterval();
        quests.TrySetQuestAvailable(force: false);
    }

    /// <summary>
    /// Whether the player's countries are the first ones of the order, in any sequence, and the current country is the next one.
    /// </summary>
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
