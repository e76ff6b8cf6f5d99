using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>Debug menu of the journey. Also adds the state of the journey to crash reports.</summary>
public sealed class JourneyDebugController : IService, IDebuggable, IDisposable
{
    const int NearlyFull = 99;
    const int ListLength = 5;
    const int DaysPerWeek = 7;

    readonly CachedService<JourneyController> _journey = new();

    float _countriesPerDay = 2;

    /// <summary>Fraction of a country that is left over from the last simulated day, and counts for the next one.</summary>
    float _partialConquest;

    JourneyDataModel Data => _journey.Get().DataModel;

    /// <summary>The debug menu never conquers the last country: only the end of a match starts the world league.</summary>
    bool HasAtMostOneCountryToConquer =>
        Data.PlayerCountries.Count >= _journey.Get().CountryCount - 1;

    public void OnServiceInitialize()
    {
        _journey.Get().Order.CapturesChanged += UpdateCrashReportingKeys;
        UpdateCrashReportingKeys("");
        ServiceController.Get<TolvaDebugger>().Add(this, "Tolva Journey");
    }

    public void Dispose()
    {
        _journey.TryGet()?.Order.CapturesChanged -= UpdateCrashReportingKeys;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Set progress to 99%", () => Data.CurrentCountryProgress = NearlyFull);
        group.ButtonField(
            "Next Country",
            () => ConquerCountries(1),
            () => !HasAtMostOneCountryToConquer
        );
        group.NumberField("Jump countries", 2, ConquerCountries);
        group.ButtonField("Own all countries", () => ConquerCountries(_journey.Get().CountryCount));
        group.FloatField("Countries/day", _countriesPerDay, count => _countriesPerDay = count);
        group.ButtonField("Simulate +1 day", () => SimulateDays(1));
        group.ButtonField("Simulate +1 week", () => SimulateDays(DaysPerWeek));
        ListFieldItem[] items =
        [
            .. _journey
                .Get()
                .Order.Countries.Union(_journey.Get().CountriesModel.AllCountries)
                .Select(country => new ListFieldItem(
                    country.LocalizedName,
                    Image: () => country.Flag ?? Icons.Globe,
                    Id: country.Code
                )),
        ];
        group.ListField("Select country", () => items, ListLength, Select);
        group.ToggleField("Enable logs", Data.EnableLogs, SetLogsEnabled, () => Data.EnableLogs);
    }

    void ConquerCountries(int countryCount)
    {
        for (var i = 0; i < countryCount && !HasAtMostOneCountryToConquer; i++)
            ConquerNextCountry();
        _journey.Get().Enemies.TryAttack();
        Show();
    }

    void ConquerNextCountry()
    {
        _journey.Get().Order.AddCurrentCountryToOwnedCountries();
        _journey.Get().Order.SetCurrentCountryToNext();
    }

    /// <summary>Moves the clock forward day by day. Each day, the player conquers countries and opponents attack.</summary>
    void SimulateDays(int dayCount)
    {
        for (var day = 0; day < dayCount; day++)
        {
            for (_partialConquest += _countriesPerDay; _partialConquest >= 1; _partialConquest--)
                ConquerNextCountry();
            DebugTimeController.AdvanceDays(days: 1);
            _journey.Get().Enemies.TryAttack();
        }
        Show();
    }

    /// <summary>Makes a country the current one. Conquers countries in their order until the player owns it.</summary>
    void Select(string code)
    {
        while (!Data.PlayerCountries.Contains(code) && !HasAtMostOneCountryToConquer)
            ConquerNextCountry();
        if (Data.PlayerCountries.Contains(code))
            Data.CurrentCountryCode = code;
        Show();
    }

    void SetLogsEnabled(bool isEnabled)
    {
        Data.EnableLogs = isEnabled;
        Data.Save();
    }

    /// <summary>Saves the journey, and refreshes the home screen or the map if one of them is open.</summary>
    void Show()
    {
        Data.Save();
        switch (ServiceController.Get<UIController>().CurrentScreen)
        {
            case HomeScreenView home:
                ServiceController.Get<HomeController>().Open();
                ServiceController.Get<JourneyFlowController>().ShowCountryOnHomeScreen(home);
                break;
            case JourneyScreenView:
                ServiceController.Get<JourneyUiController>().OpenMap();
                break;
        }
    }

    void UpdateCrashReportingKeys(string newCountry)
    {
        ZandorHalvex.SetCrashReportingCustomData("CurrentCountryCode", Data.CurrentCountryCode);
        ZandorHalvex.SetCrashReportingCustomData("IsInWorldCompletionMode", "N/A");
        ZandorHalvex.SetCrashReportingCustomData(
            "TotalCountriesOwned",
            $"{Data.PlayerCountries.Count}"
        );
    }
}
