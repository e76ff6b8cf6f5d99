using Tolva2.Debugging;

namespace Tolva2.World;

/// <summary>Creates worlds with a certain progress for testers, by simulating matches and the turns of the opponents.</summary>
public sealed class WorldSaveStateController : ISaveStateDelegate
{
    const string SimulationKey = "WorldSimulationState";
    const string DataKey = "WorldDataState";

    /// <summary>Chance that the player loses a simulated match for a country that an opponent owns.</summary>
    const float DefeatChance = 0.1f;

    /// <summary>The simulation ends after this many matches, even if opponents were too strong for the wanted progress.</summary>
    const int MaxSimulatedMatches = 2000;

    readonly CachedService<WorldController> _world = new();
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldQuestController> _quests = new();

    static WorldDataModel DataModel => WorldDataModel.Instance;

    public void ApplySaveState(SaveStateIds id)
    {
        ResetWorld();
        if (id == SaveStateIds.CompletedWithGoldenShield)
            ServiceController
                .Get<WorldGoldenShieldController>()
                .SetActivated(isActivated: true, silently: false);
        for (var i = 0; i < MaxSimulatedMatches && !HasPlayerReached(id); i++)
            SimulateMatch();
        DataModel.Save();
        _quests.Get().TrySetQuestAvailable(force: true);
    }

    public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState()
    {
        _simulation.Get().Save();
        return
        [
            new(SimulationKey, TolvaStorage.GetString(WorldV3StateModel.Key)),
            new(DataKey, Json.Serialize(DataModel.GetWorldState())),
        ];
    }

    public void ResetToValue(IReadOnlyDictionary<string, object> state)
    {
        ResetWorld();
        if (state.TryGetValue(SimulationKey, out var simulation))
        {
            TolvaStorage.SetString(WorldV3StateModel.Key, $"{simulation}");
            _simulation.Get().Reload();
        }
        if (state.TryGetValue(DataKey, out var data))
            DataModel.ApplyWorldState($"{data}");
        DataModel.Save();
        _quests.Get().TrySetQuestAvailable(force: true);
    }

    void ResetWorld()
    {
        DataModel.ClearPersistence();
        _quests.Get().DiscardQuest();
        var start = _countries.Get().GetPlayerStartCountry();
        _simulation.Get().ResetToCountry(start);
        DataModel.CurrentCountryCode = start.Code;
        _fixedOrder.Get().ValidateCurrentState();
    }

    bool HasPlayerReached(SaveStateIds targetState)
    {
        var owned = _simulation.Get().LocalPlayer.Countries.Count;
        return targetState switch
        {
            SaveStateIds.Onboarded => owned > 1,
            SaveStateIds.MediumProgression => owned > 7,
            SaveStateIds.AdvancedProgression => owned > 78,
            SaveStateIds.CompletedProgression => owned > 135,
            SaveStateIds.CompletedWithGoldenShield => DataModel.IsInWorldCompletedMode,
            _ => true,
        };
    }

    /// <summary>
    /// Simulates a match. If no opponent defends the current country, the player conquers it and goes on to another.
    /// </summary>
    void SimulateMatch()
    {
        var simulation = _simulation.Get();
        _world.Get().TrySimulateWorldStep();
        var country = _countries.Get().GetPlayerFillingCountry()!;
        if (simulation.GetCountryOwner(country) is not null && Dice.Game.Chance(DefeatChance))
            return;
        _countries.Get().TryConquerCountry(country, byQuest: false);
        if (!_fixedOrder.Get().TryGetNextCountryOrExhaustOrder(country, out var next))
        {
            _countries.Get().TryGetPickableCountriesForLocalPlayer(country, out var pickable);
            pickable.Remove(country);
            if (pickable.Count == 0)
                return;
            next = Dice.Game.Pick(pickable);
        }
        DataModel.CurrentCountryCode = next.Code;
        simulation.SetCountryOwner(next, null);
    }
}
