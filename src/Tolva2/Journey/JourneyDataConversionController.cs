using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>
/// Carries what the player owns from the map to the journey and back. Each keeps its own state, so nothing is lost by going to and
/// fro; where it fails, both stay as they were, and the next start tries again.
/// </summary>
public sealed class JourneyDataConversionController(JourneyController journey)
{
    /// <summary>The map as it was before the journey changed it the last time.</summary>
    public const string WorldBackupKey = WorldV3StateModel.Key + "_backup";

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldContinentController> _continents = new();

    JourneyDataModel Data => journey.DataModel;

    static WorldDataModel World => WorldDataModel.Instance;

    public void ConvertToJourney()
    {
        var before = Json.Serialize(Data);
        try
        {
            ImportCountriesFromMap();
            ResumeOrStartLeague();
            Data.IsInJourney = true;
            Data.Save();
            TrackingHelper.TrackJourneyEntered(Data.IsFollowingOrder);
        }
        catch (Exception e)
        {
            Log.Error("The countries of the map cannot be taken into the journey", e);
            journey.Reset(JourneyDataModel.Parse(before));
        }
    }

    public void ConvertToWorld()
    {
        _simulation.Get().Save();
        var backup = TolvaStorage.GetString(WorldV3StateModel.Key);
        TolvaStorage.SetString(WorldBackupKey, backup);
        var values = Json.Serialize(World.GetWorldState());
        try
        {
            ExportCountriesToMap();
            ExportOrderStateToMap();
            _simulation.Get().Save();
            World.Save();
            Data.IsInJourney = false;
            Data.Save();
            TrackingHelper.TrackJourneyExited(success: true);
        }
        catch (Exception e)
        {
            Log.Error("The countries of the journey cannot be taken to the map", e);
            TolvaStorage.SetString(WorldV3StateModel.Key, backup);
            _simulation.Get().Reload();
            World.ApplyWorldState(values);
            World.Save();
            TrackingHelper.TrackJourneyExited(success: false);
        }
    }

    /// <summary>What enemies of an earlier league hold stays theirs.</summary>
    void ImportCountriesFromMap()
    {
        string[] owned =
        [
            .. _simulation.Get().LocalPlayer.Countries.Select(country => country.Code),
        ];
        // What the map could not take over comes on top of that.
        IEnumerable<string> kept = Data.IsInJourney ? Data.PlayerCountries : [];
        Data.PlayerCountries = [.. kept.Union(owned).Except(Data.EnemyCountries)];
        Data.CurrentCountryCode = World.CurrentCountryCode;
        Data.CurrentCountryProgress = World.CurrentCountryProgressInt;
        Data.TotalCountriesConqueredCount = Math.Max(
            World.TotalCountriesConqueredCount,
            Data.PlayerCountries.Count
        );
        Data.LastOrderHash = "";
        journey.Order.TryValidateOrder();
        if (Data.CurrentCountryProgress < JourneyDataModel.FullProgress)
            return;
        Data.CurrentCountryProgress = 0;
        // Whoever left before choosing the next country has conquered this one already.
        if (!owned.Contains(Data.CurrentCountryCode))
            journey.Order.AddCurrentCountryToOwnedCountries();
        journey.Order.SetCurrentCountryToNext();
    }

    /// <summary>The enemies did nothing while the player was elsewhere. Whoever has the whole world meets them now.</summary>
    void ResumeOrStartLeague()
    {
        if (Data.IsInWorldLeague)
        {
            Data.LastEnemyAction = WorldClock.UtcNow;
            return;
        }
        if (!journey.PlayerOwnsAllCountries)
            return;
        journey.League.StartWorldLeague();
        journey.Order.SetCurrentCountryToNext();
    }

    /// <summary>What the player has lost in the journey, but owned on the map, is still his there.</summary>
    void ExportCountriesToMap()
    {
        var next = Data.HasNoCurrentCountry ? null : journey.GetCurrentCountry();
        var won = Data.PlayerCountries.ConvertAll(GetCountry);
        _simulation.Get().GiveCountriesToPlayer(won, next);
        foreach (var country in won)
            _continents.Get().TryUnlockContinentAndSave(country.Continent);
        if (next is null)
            return;
        _continents.Get().TryUnlockContinentAndSave(next.Continent);
        World.CurrentCountryCode = next.Code;
        World.CurrentCountryProgressInt = Data.CurrentCountryProgress;
    }

    void ExportOrderStateToMap()
    {
        World.TotalCountriesConqueredCount = Math.Max(
            World.TotalCountriesConqueredCount,
            Data.TotalCountriesConqueredCount
        );
        World.WasFixedOrderStarted = true;
        World.FixedOrderCountryHash = "";
        ServiceController.Get<WorldFixedOrderController>().ValidateCurrentState();
    }

    WorldV3CountryModel GetCountry(string code) =>
        _countries.Get().GetCountryByCode(code)
        ?? throw new InvalidDataException($"The map has no country '{code}'");
}
