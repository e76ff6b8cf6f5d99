using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>Unlocks the continents one by one, as the player conquers countries.</summary>
public sealed class WorldContinentController : IService
{
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldQuestController> _quests = new();

    /// <summary>Raised when the player has unlocked another continent by conquering enough countries.</summary>
    public event Action? ContinentUnlock;

    public IReadOnlyList<WorldV3ContinentModel> Continents { get; init; } = WorldAssets.Continents;

    static WorldV3ContinentSegmentationConfig Config =>
        FeatureManager.Configuration.ContinentSegmentation.Config;

    /// <summary>The unlocked continents, in the order in which they were unlocked.</summary>
    List<WorldV3ContinentModel> Unlocked => _simulation.Get().StateModel.UnlockedContinents;

    /// <summary>The fixed order in which the player conquers countries, or null if there is none.</summary>
    WorldFixedOrderController? ActiveFixedOrder =>
        _fixedOrder.Get() is { IsEnabledAndApplied: true } order ? order : null;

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

    /// <summary>
    /// Whether the game was closed before the map could show the last conquest. The next continent is then not unlocked at the
    /// start of the game, but together with that conquest on the map.
    /// </summary>
    bool HasConquestToShow =>
        WorldController.MustChooseNextCountry || _quests.Get().IsNewestCountryFromQuest;

    public List<WorldV3ContinentModel> GetUnlockedContinents() => [.. Unlocked];

    public bool IsAllContinentsUnlocked() => Unlocked.Count >= Continents.Count;

    public bool IsCountryUnlocked(WorldV3CountryModel country) =>
        country.Continent is { } continent && Unlocked.Contains(continent);

    public List<WorldV3CountryModel> GetAllLockedCountries() =>
        [.. Continents.Except(Unlocked).SelectMany(continent => continent.Countries)];

    public List<WorldV3CountryModel> GetAllUnlockedCountries() =>
        [.. Unlocked.SelectMany(continent => continent.Countries)];

    /// <summary>Returns how many of the player's countries count for unlocking the next continent.</summary>
    public int GetCurrentCountryCount() =>
        _fixedOrder.Get() is { IsEnabledAndAppliedAndNotExhausted: true } order
            ? order.GetPassedCountries().Length
            : _simulation.Get().LocalPlayer.Countries.Count;

    /// <summary>
    /// Returns how many countries the player needs to unlock the next continent. If all continents are unlocked, returns the
    /// number of all countries.
    /// </summary>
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

    /// <summary>
    /// Returns the progress that the map shows: the next continent to unlock (null if there is none), how many countries count
    /// for it already, and how many are needed.
    /// </summary>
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

    /// <summary>
    /// Returns the continent that is unlocked next: the one in the fixed order of countries, if there is such an order, or else
    /// the locked one nearest to the last unlocked one.
    /// </summary>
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

    /// <summary>Returns the next continent if the player has enough countries to unlock it, or else null.</summary>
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

    /// <summary>
    /// Unlocks the next continent if the player has enough countries. Does nothing unless isCountryCompleted says that they have
    /// just conquered one. Returns what the map needs to celebrate the continent, or null if none was unlocked.
    /// </summary>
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

    /// <summary>For testers: gives the player enough countries to unlock the next continent, or one fewer.</summary>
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

    /// <summary>
    /// Returns the squared distance between two areas. It is measured between the point of each area that is nearest to the
    /// centre of the other one.
    /// </summary>
    static float DistanceSquared(Bounds one, Bounds other) =>
        Vector2.DistanceSquared(
            Vector2.Clamp(other.Centre, one.Min, one.Max),
            Vector2.Clamp(one.Centre, other.Min, other.Max)
        );
}
