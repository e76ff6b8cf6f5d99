using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>
/// Transfers the player's countries between the world map and the journey. Each of the two has its own saved state. If a transfer
/// fails, both stay unchanged, and the next start of the game tries again.
/// </summary>
public sealed class JourneyDataConversionController(JourneyController journey)
{
    /// <summary>Storage key for a backup of the world map, made before countries are transferred to it.</summary>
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
            Log.Error(
                "The player's countries could not be transferred from the world map to the journey",
                e
            );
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
            Log.Error(
                "The player's countries could not be transferred from the journey to the world map",
                e
            );
            TolvaStorage.SetString(WorldV3StateModel.Key, backup);
            _simulation.Get().Reload();
            World.ApplyWorldState(values);
            World.Save();
            TrackingHelper.TrackJourneyExited(success: false);
        }
    }

    /// <summary>Gives the player their countries of the world map, except those that opponents own in the world league.</summary>
    void ImportCountriesFromMap()
    {
        string[] owned =
        [
            .. _simulation.Get().LocalPlayer.Countries.Select(country => country.Code),
        ];
        // If the last transfer to the map failed, the journey has countries that the map lacks. The player keeps them.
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
        // If the player closed the game before choosing the next country on the map, they already own this one.
        if (!owned.Contains(Data.CurrentCountryCode))
            journey.Order.AddCurrentCountryToOwnedCountries();
        journey.Order.SetCurrentCountryToNext();
    }

    /// <summary>
    /// Continues the world league, without attacks for the time that the player spent on the world map. If the player owns all
    /// countries, starts the league.
    /// </summary>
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

    /// <summary>Gives the player the journey's countries on the world map. They keep all countries that they own there.</summary>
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
