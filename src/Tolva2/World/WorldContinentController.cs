using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>Opens one continent after the other, as the player conquers the countries of those that are open.</summary>
public sealed class WorldContinentController : IService
{
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldQuestController> _quests = new();

    /// <summary>The player has won the way to another one.</summary>
    public event Action? ContinentUnlock;

    public IReadOnlyList<WorldV3ContinentModel> Continents { get; init; } = WorldAssets.Continents;

    static WorldV3ContinentSegmentationConfig Config =>
        FeatureManager.Configuration.ContinentSegmentation.Config;

    /// <summary>In the order in which they were unlocked.</summary>
    List<WorldV3ContinentModel> Unlocked => _simulation.Get().StateModel.UnlockedContinents;

    /// <summary>The order of countries that was set from outside, while it holds.</summary>
    WorldFixedOrderController? ActiveFixedOrder =>
        _fixedOrder.TryGet() is { IsEnabledAndApplied: true } order ? order : null;

    public void OnServiceInitialize()
    {
        foreach (var continent in Continents)
            continent.AssignToCountries();
        foreach (var country in GetOwnedAndCurrentCountries())
            if (country.Continent is { } continent && !Unlocked.Contains(continent))
                Unlock(continent);
        if (!HasConquestToShow)
            TryUnlockContinentAndSave(ShouldUnlockNextContinent(out _, out _));
        _simulation.Get().Save();
    }

    /// <summary>The game was closed before the map showed what was won. A continent that came with it waits for that.</summary>
    bool HasConquestToShow =>
        WorldController.MustChooseNextCountry
        || _quests.TryGet() is { IsNewestCountryFromQuest: true };

    public List<WorldV3ContinentModel> GetUnlockedContinents() => [.. Unlocked];

    public bool IsAllContinentsUnlocked() => Unlocked.Count >= Continents.Count;

    public bool IsCountryUnlocked(WorldV3CountryModel country) =>
        country.Continent is { } continent && Unlocked.Contains(continent);

    public List<WorldV3CountryModel> GetAllLockedCountries() =>
        [.. Continents.Except(Unlocked).SelectMany(continent => continent.Countries)];

    public List<WorldV3CountryModel> GetAllUnlockedCountries() =>
        [.. Unlocked.SelectMany(continent => continent.Countries)];

    /// <summary>How far the player is on the way to the next continent.</summary>
    public int GetCurrentCountryCount() =>
        _fixedOrder.TryGet() is { IsEnabledAndAppliedAndNotExhausted: true } order
            ? order.GetPassedCountries().Length
            : _simulation.Get().LocalPlayer.Countries.Count;

    /// <summary>How many countries the next continent takes.</summary>
    public int GetTargetCountryCount()
    {
        if (ActiveFixedOrder?.TryGetNextContinentTargetCountryCount(out var target) == true)
            return target;
        return IsAllContinentsUnlocked()
            ? _countries.Get().AllActiveCountries.Count
            : Maths.Round(
                Config.CountriesToOwnRequirementPercentage
                    * Unlocked.Sum(continent => continent.Countries.Count)
            );
    }

    /// <summary>What the map tells of the way on: the next locked continent, and how many countries of those it takes are won.</summary>
    public (WorldV3ContinentModel? Continent, int Count, int Target) GetNextContinentProgress()
    {
        var owned = _simulation.Get().LocalPlayer.Countries;
        if (ActiveFixedOrder?.GetNextLockedContinent(Unlocked) is (var target, { } next))
        {
            var filling = _countries.Get().GetPlayerFillingCountry();
            var passed = ActiveFixedOrder.GetPassedCountries();
            return (next, passed.Count(c => c != filling || owned.Contains(c)), target);
        }
        return IsAllContinentsUnlocked()
            ? (null, owned.Count, _countries.Get().AllActiveCountries.Count)
            : (GetNextUnlockableContinent(), owned.Count, GetTargetCountryCount());
    }

    /// <summary>The locked continent next to the one that was unlocked last.</summary>
    public WorldV3ContinentModel? GetNextUnlockableContinent()
    {
        if (ActiveFixedOrder?.TryGetNextContinent(out var next) == true)
            return next;
        if (Unlocked.Count == 0)
            return null;
        var last = Unlocked[^1].Bounds;
        return Continents
            .Except(Unlocked)
            .MinBy(continent => DistanceSquared(last, continent.Bounds));
    }

    /// <summary>The next continent when the player owns enough countries for it.</summary>
    public WorldV3ContinentModel? ShouldUnlockNextContinent(
        out int countryCount,
        out int countryUnlockRequirement
    )
    {
        (countryCount, countryUnlockRequirement) = (0, 0);
        if (IsAllContinentsUnlocked())
            return null;
        countryCount = GetCurrentCountryCount();
        countryUnlockRequirement = GetTargetCountryCount();
        return countryCount >= countryUnlockRequirement ? GetNextUnlockableContinent() : null;
    }

    /// <summary>After a match that completed a country: unlocks the next continent when it is due.</summary>
    public WorldV3PendingContinentUnlockModel? TryUnlockNextContinent(bool isCountryCompleted)
    {
        if (!isCountryCompleted)
            return null;
        if (ShouldUnlockNextContinent(out var count, out var target) is not { } continent)
            return null;
        TryUnlockContinentAndSave(continent);
        Safely.Raise(ContinentUnlock);
        return new(continent, count, target);
    }

    public void TryUnlockContinentAndSave(WorldV3ContinentModel? continent)
    {
        if (continent is null || Unlocked.Contains(continent))
            return;
        Unlock(continent);
        _simulation.Get().Save();
        ZandorHalvex.LogCrashReportingMessage($"Continent unlocked: {continent.Title}");
    }

    public void UnlockAllContinents()
    {
        foreach (var continent in Continents)
            TryUnlockContinentAndSave(continent);
    }

    /// <summary>For testers: gives the player countries until the next continent is due, or all but one of them.</summary>
    public void DebugOwnAllCountriesUntilUnlockRequirementMet(bool minusOne)
    {
        if (IsAllContinentsUnlocked())
            return;
        var target = GetTargetCountryCount() - (minusOne ? 1 : 0);
        var simulation = _simulation.Get();
        var filling = _countries.Get().GetPlayerFillingCountry();
        foreach (var country in GetAllUnlockedCountries())
        {
            if (simulation.LocalPlayer.Countries.Count >= target)
                return;
            if (country != filling)
                simulation.SetCountryOwner(country, simulation.LocalPlayer);
        }
    }

    IEnumerable<WorldV3CountryModel> GetOwnedAndCurrentCountries()
    {
        List<WorldV3CountryModel> countries = [.. _simulation.Get().LocalPlayer.Countries];
        if (_countries.Get().GetPlayerFillingCountry() is { } filling)
            countries.Add(filling);
        return countries;
    }

    void Unlock(WorldV3ContinentModel continent)
    {
        TrackingHelper.TrackNewItem(continent.Id, "continent", "progression");
        Unlocked.Add(continent);
    }

    /// <summary>Between the points of both that lie nearest to the middle of the other.</summary>
    static float DistanceSquared(Bounds one, Bounds other) =>
        Vector2.DistanceSquared(
            Vector2.Clamp(other.Centre, one.Min, one.Max),
            Vector2.Clamp(one.Centre, other.Min, other.Max)
        );
}
