using Tolva2.Debugging;

namespace Tolva2.World;

/// <summary>Plays a world until its player has come so far, with opponents who had their turns.</summary>
public sealed class WorldSaveStateController : ISaveStateDelegate
{
    const string SimulationKey = "WorldSimulationState";
    const string DataKey = "WorldDataState";

    /// <summary>A country that belongs to somebody may be held against the player.</summary>
    const float DefeatChance = 0.1f;

    /// <summary>Where the opponents are too strong, the world stays as far as it came.</summary>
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

    /// <summary>The player wins the country that he fills, and goes on to another.</summary>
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
