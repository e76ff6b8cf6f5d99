using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>Chooses the next country that the player conquers, and records conquests.</summary>
public sealed class JourneyCountryOrderController(JourneyController journey)
{
    /// <summary>Raised with the code of a country when the player has conquered it.</summary>
    public event Action<string>? CapturesChanged;

    /// <summary>The countries in the configured order, in which the player conquers them. Never empty.</summary>
    public IReadOnlyList<WorldV3CountryModel> Countries => field ??= ReadCountryOrder();

    JourneyDataModel Data => journey.DataModel;

    IReadOnlyList<WorldV3CountryModel> AllCountries => journey.CountriesModel.AllCountries;

    /// <summary>If the configured order is new, checks whether the player has conquered countries in that order so far.</summary>
    public void TryValidateOrder()
    {
        var hash = CountryOrderParser.GetHash(Countries);
        if (hash == Data.LastOrderHash)
            return;
        Data.LastOrderHash = hash;
        var countryCodes = GetOwnedAndCurrentCountryCodes();
        Data.IsFollowingOrder = MatchesStartOfOrder(countryCodes);
        Data.CurrentCountryOrderIndex = countryCodes.Count - 1;
        Data.LogIfEnabled($"A new order of countries; following it: {Data.IsFollowingOrder}");
        Data.Save();
    }

    public void SetCurrentCountryToFirst() =>
        (Data.CurrentCountryOrderIndex, Data.CurrentCountryCode) = (0, Countries[0].Code);

    /// <summary>
    /// Moves on to the next country in the order. If the order has ended or the player has not followed it, chooses a country
    /// that an opponent owns, or else the nearest one that the player does not own.
    /// </summary>
    public void SetCurrentCountryToNext()
    {
        if (Data.IsFollowingOrder && ++Data.CurrentCountryOrderIndex < Countries.Count)
        {
            Data.CurrentCountryCode = Countries[Data.CurrentCountryOrderIndex].Code;
            return;
        }
        Data.IsFollowingOrder = false;
        Data.CurrentCountryCode = Data is { IsInWorldLeague: true, EnemyCountries: [var first, ..] }
            ? first
            : GetNearestCountryToCurrent();
    }

    public void AddCurrentCountryToOwnedCountries() =>
        AddCountryToOwnedCountries(Data.CurrentCountryCode!);

    /// <summary>Gives the player a country, even if an opponent owns it. Does nothing if the player already owns it.</summary>
    public void AddCountryToOwnedCountries(string code)
    {
        if (Data.PlayerCountries.Contains(code))
            return;
        Data.PlayerCountries.Add(code);
        Data.TotalCountriesConqueredCount++;
        Data.EnemyCountries.Remove(code);
        foreach (var enemy in Data.EnemyProfiles)
            enemy.Countries.Remove(code);
        Data.EnemyProfiles.RemoveAll(enemy => enemy.Countries.Count == 0);

        Safely.Raise(CapturesChanged, code);
        ServiceController
            .Get<MissionProgressController>()
            .RegisterProgress(MissionMetrics.CountryCompletes, 1);
        EventBus.FireCountryComplete(CharactersManager.SelectedHero);
        TrackingHelper.TrackJourneyCountryCompleted(code);
        ZandorHalvex.LogCrashReportingMessage(
            $"Country conquered: \"{code}\"; # of countries owned: {Data.PlayerCountries.Count}"
        );
    }

    /// <summary>Returns the nearest country that the player does not own, or the current one if they own all.</summary>
    public string GetNearestCountryToCurrent()
    {
        var from = journey.GetCurrentCountry().Position;
        return AllCountries
            .ExceptBy(Data.PlayerCountries, country => country.Code)
            .MinBy(country => Vector2.DistanceSquared(country.Position, from))
            ?.Code
            ?? Data.CurrentCountryCode!;
    }

    /// <summary>Returns the codes of the player's countries, and of the current one if the player does not own it yet.</summary>
    List<string> GetOwnedAndCurrentCountryCodes() =>
        string.IsNullOrEmpty(Data.CurrentCountryCode)
        || Data.PlayerCountries.Contains(Data.CurrentCountryCode)
            ? Data.PlayerCountries
            : [.. Data.PlayerCountries, Data.CurrentCountryCode];

    bool MatchesStartOfOrder(List<string> countryCodes) =>
        Data.PlayerCountries.Count < Countries.Count
        && countryCodes
            .Select(code => code.ToLowerInvariant())
            .SequenceEqual(Countries.Take(countryCodes.Count).Select(country => country.Code));

    IReadOnlyList<WorldV3CountryModel> ReadCountryOrder()
    {
        var json = FeatureManager.Configuration.Journey.Config.CountryOrderJson;
        if (ParseCountryOrder(json) is [_, ..] order)
            return order;
        return json != "" && ParseCountryOrder("") is [_, ..] usual ? usual : AllCountries;
    }

    WorldV3CountryModel[] ParseCountryOrder(string json) =>
        CountryOrderParser.ParseOrLoadDefault(json, journey.CountriesModel.FindCountry);
}
