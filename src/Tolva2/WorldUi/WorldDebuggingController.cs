using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Lets testers change the world in the debug menu.</summary>
public sealed class WorldDebuggingController : IService, IDebuggable, IDisposable
{
    const int NearlyFull = 99;
    const int ListLength = 6;

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldContinentController> _continents = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();

    static WorldDataModel DataModel => WorldDataModel.Instance;

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "World", order: -98);

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Instant Win", WinMatch, () => FindPlayer() is not null);
        group.ButtonField("Set Current Country Progress to 99%", SetCountryProgressTo99Percent);
        group.ButtonField(
            "Own All Countries (except opponent's)",
            () => OwnAllCountries(false),
            CanChangeWorld
        );
        group.ButtonField(
            "Own All Countries (including opponent's)",
            () => OwnAllCountries(true),
            CanChangeWorld
        );
        group.ButtonField("Buy Golden Shield", BuyGoldenShield, CanChangeWorld);
        group.ButtonField(
            "Step Opponents",
            _simulation.Get().StepAndFireChangeEvent,
            CanChangeWorld
        );
        group.ButtonField("Conquer next fixed order country", ConquerNextCountryInFixedOrder, () =>
            CanChangeWorld() && _fixedOrder.Get().IsEnabledAndApplied
        );
        group.ButtonField("Finish Claim Interval", FinishClaimInterval);
        group.ButtonField("Unlock Next Continent", PrepareNextContinentUnlock);
        group.ButtonField("Reset with USA as current country", RestartGameInUnitedStates);
        group.ToggleField(
            "Use override filling country",
            DataModel.IsOverrideFillingCountryActive,
            isOn => SetCurrentCountryOverride(DataModel.OverrideFillingCountryTarget, isOn),
            () => DataModel.IsOverrideFillingCountryActive
        );
        group.LabelField("Selected Country", () => SelectedCountry?.Name ?? "None");
        ListFieldItem[] items =
        [
            .. _countries
                .Get()
                .AllActiveCountries.OrderBy(country => country.Name)
                .Select(country => new ListFieldItem(
                    country.Name,
                    country.Code,
                    () => country.Flag ?? Icons.Globe,
                    country.Code
                )),
        ];
        group.ListField(
            "Select Country to play",
            () => items,
            ListLength,
            code => SetCurrentCountryOverride(code, DataModel.IsOverrideFillingCountryActive)
        );
    }

    WorldV3CountryModel? SelectedCountry =>
        _countries.Get().GetCountryByCode(DataModel.OverrideFillingCountryTarget);

    /// <summary>
    /// Whether testers can change the world now. Not while the player chooses a country on the map: the countries to choose from
    /// might no longer be valid.
    /// </summary>
    static bool CanChangeWorld() =>
        !ServiceController.Get<WorldController>().IsMapOpenForChoiceOrReward;

    static Player? FindPlayer() =>
        ServiceController.TryGet<GameplayController>() is { IsInGame: true, MainPlayer: { } player }
            ? player
            : null;

    static void WinMatch() => FindPlayer()?.TakeWholeArena();

    static void SetCountryProgressTo99Percent()
    {
        DataModel.CurrentCountryProgressInt = NearlyFull;
        DataModel.Save();
    }

    /// <summary>
    /// Gives the player all countries. While a fixed order of countries is in use, only gives them the countries of that order,
    /// and none that an opponent owns.
    /// </summary>
    void OwnAllCountries(bool takeFromOpponents)
    {
        if (_fixedOrder.Get() is { IsEnabledAndAppliedAndNotExhausted: true } order)
        {
            GiveCountriesToPlayer(order.GetAllCountries(), takeFromOpponents: false);
            DataModel.CurrentCountryCode = order.GetAllCountries()[^1].Code;
            DataModel.Save();
        }
        else
            GiveCountriesToPlayer(_countries.Get().AllActiveCountries, takeFromOpponents);
        var filling = _countries.Get().GetPlayerFillingCountry();
        if (!_countries.Get().TryGetPickableCountriesForLocalPlayer(filling, out _))
            ServiceController.Get<WorldController>().SetInWorldCompletionMode();
        _simulation.Get().FireWorldChangeEvent();
    }

    void GiveCountriesToPlayer(IEnumerable<WorldV3CountryModel> countries, bool takeFromOpponents)
    {
        var simulation = _simulation.Get();
        foreach (var country in countries)
        {
            if (
                !takeFromOpponents
                && simulation.GetCountryOwner(country) is { IsLocalPlayer: false }
            )
                continue;
            simulation.SetCountryOwner(country, simulation.LocalPlayer);
            _continents.Get().TryUnlockContinentAndSave(country.Continent);
        }
        simulation.Save();
    }

    static void BuyGoldenShield() =>
        ServiceController
            .Get<WorldGoldenShieldController>()
            .SetActivated(isActivated: true, silently: false);

    void ConquerNextCountryInFixedOrder()
    {
        if (_countries.Get().GetPlayerFillingCountry() is not { } country)
            return;
        _countries.Get().TryConquerCountry(country, byQuest: false);
        _continents.Get().TryUnlockContinentAndSave(country.Continent);
        if (!_fixedOrder.Get().TryGetNextCountryFor(country, out var next))
            return;
        DataModel.CurrentCountryCode = next.Code;
        DataModel.Save();
    }

    static void FinishClaimInterval()
    {
        DataModel.LastClaimDate = DateTimeOffset.UnixEpoch;
        DataModel.Save();
    }

    /// <summary>Gives the player so many countries that the next conquest unlocks a continent.</summary>
    void PrepareNextContinentUnlock()
    {
        _continents.Get().DebugOwnAllCountriesUntilUnlockRequirementMet(minusOne: true);
        _simulation.Get().Save();
    }

    /// <summary>Deletes all saved data of the game, and creates a new world.</summary>
    void RestartGameInUnitedStates()
    {
        var country = _countries.Get().GetCountryByCode(WorldCountryController.UnitedStates)!;
        TolvaStorage.DeleteStorage();
        DataModel.CurrentCountryCode = country.Code;
        DataModel.Save();
        _simulation.Get().ResetToCountry(country);
        _continents.Get().TryUnlockContinentAndSave(country.Continent);
    }

    static void SetCurrentCountryOverride(string countryCode, bool isOverrideActive)
    {
        DataModel.OverrideFillingCountryTarget = countryCode;
        DataModel.IsOverrideFillingCountryActive = isOverrideActive;
        DataModel.Save();
    }
}
