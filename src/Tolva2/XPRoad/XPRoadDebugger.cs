using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.XPRoad;

/// <summary>Debug menu of the experience road, in which testers can change the player's progress.</summary>
public sealed class XPRoadDebugger : IService, IDebuggable, ISaveStateDelegate
{
    const string Page = "XP Road";
    const string BalanceKey = "XPBalance";

    readonly CachedService<XPRoadController> _road = new();

    public void OnServiceInitialize()
    {
        if (!FeatureManager.Configuration.XPRoad.Config.IsEnabled)
            return;
        ServiceController.Get<TolvaDebugger>().Add(this, Page);
        ServiceController.Get<SaveStateController>().AddDelegate(Page, this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        var road = _road.Get();
        group.LabelField("Current XP", () => $"{road.CurrentXpBalance}");
        group.LabelField("Current Rank", () => road.CurrentStep.Title);
        group.LabelField("Pending Completion", () => $"{road.CompletedSteps.Count}");
        group.ButtonField("Increment Rank", ReachNextStep);
        group.ButtonField("Complete All Pending", road.CompleteStepsWithoutReward);
        group.ButtonField("Reset", Reset);
    }

    public void ApplySaveState(SaveStateIds id) =>
        SetExperience(
            id switch
            {
                SaveStateIds.Onboarded => 1605,
                SaveStateIds.MediumProgression => 8095,
                SaveStateIds.AdvancedProgression => 67950,
                SaveStateIds.CompletedProgression => 112630,
                SaveStateIds.CompletedWithGoldenShield => 213970,
                _ => 0,
            }
        );

    public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState() =>
        [new(BalanceKey, _road.Get().CurrentXpBalance)];

    public void ResetToValue(IReadOnlyDictionary<string, object> state) =>
        SetExperience(Convert.ToInt32(state.GetValueOrDefault(BalanceKey, 0)));

    void ReachNextStep()
    {
        var road = _road.Get();
        if (road.CurrentStep != road.Model.LastStep)
            CurrenciesController.AddCurrency(
                Currency.XP,
                road.Model.GetStepEndXp(road.CurrentStep) - road.CurrentXpBalance,
                Placement.debug
            );
    }

    void Reset()
    {
        _road.Get().IsFTUEComplete = false;
        SetExperience(0);
    }

    void SetExperience(int xp)
    {
        CurrenciesController.SetCurrency(Currency.XP, xp);
        _road.Get().CompleteStepsWithoutReward();
        TolvaStorage.DeleteKey(XPRoadLeaderboardView.TopPlayersKey);
    }
}
