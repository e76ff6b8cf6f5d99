using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Debugging;

public sealed class SaveStateTests : GameTest
{
    readonly Fickle _fickle = new();

    static SaveStateController States => ServiceController.Get<SaveStateController>();

    public SaveStateTests() => Begin();

    [Fact]
    public void Own_progress_comes_back_after_other_lives_and_a_new_start()
    {
        Earn(matches: 5, coins: 1234);

        States.ApplySaveState(SaveStateIds.Onboarded);
        Assert.Equal((8, 2649, 39), Progress);
        States.ApplySaveState(SaveStateIds.AdvancedProgression);
        Assert.Equal((214, 16130, 93), Progress);
        Relaunch();
        Begin();
        States.ApplySaveState(SaveStateIds.None);

        Assert.Equal((5, 1234, 0), Progress);
    }

    [Fact]
    public void Nothing_changes_before_own_progress_is_kept()
    {
        Earn(matches: 5, coins: 1234);
        _fickle.FailsToBuild = true;

        Assert.False(States.ApplySaveState(SaveStateIds.FreshInstall));

        ExpectError("The player's own progress cannot be kept, so it stays");
        Assert.Equal((5, 1234, 0), Progress);
        Assert.Equal(SaveStateIds.None, SaveStateController.CurrentSaveState);
    }

    [Fact]
    public void Own_progress_is_kept_until_all_of_it_is_back()
    {
        Earn(matches: 5, coins: 1234);
        States.ApplySaveState(SaveStateIds.FreshInstall);
        _fickle.FailsToReset = true;
        Assert.False(States.ApplySaveState(SaveStateIds.None));
        ExpectError("The own progress of Fickle cannot be brought back");

        _fickle.FailsToReset = false;
        Assert.True(States.ApplySaveState(SaveStateIds.None));

        Assert.Equal((5, 1234, 0), Progress);
        Assert.Equal("mine", _fickle.Value);
    }

    [Fact]
    public void What_was_reached_in_another_life_can_be_kept_instead()
    {
        Earn(matches: 5, coins: 1234);
        States.ApplySaveState(SaveStateIds.Onboarded);
        CurrenciesController.SetCurrency(Currency.GE, 40);

        States.KeepCurrentProgress();

        Assert.Equal((8, 2649, 40), Progress);
        Assert.Equal(SaveStateIds.None, SaveStateController.CurrentSaveState);
    }

    static (int Matches, long Coins, long Gems) Progress =>
        (
            AnalyticsHelper.GetGameCount(),
            CurrenciesController.GetCurrency(Currency.CO),
            CurrenciesController.GetCurrency(Currency.GE)
        );

    static void Earn(int matches, long coins)
    {
        AnalyticsHelper.SetGameCount(matches);
        CurrenciesController.SetCurrency(Currency.CO, coins);
    }

    void Begin()
    {
        Serve(
            Tolva2.Core.ServiceControllerIds.SceneJourney,
            new SceneObject("Debugger").Add(new TolvaDebugger()),
            new SaveStateController(),
            new CurrencySaveStateController()
        );
        States.AddDelegate("Fickle", _fickle);
    }

    sealed class Fickle : ISaveStateDelegate
    {
        public string Value { get; private set; } = "mine";

        public bool FailsToBuild { get; set; }

        public bool FailsToReset { get; set; }

        public void ApplySaveState(SaveStateIds id) => Value = $"{id}";

        public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState() =>
            FailsToBuild ? throw new InvalidOperationException() : [new("Fickle", Value)];

        public void ResetToValue(IReadOnlyDictionary<string, object> state) =>
            Value = FailsToReset ? throw new InvalidOperationException() : $"{state["Fickle"]}";
    }
}
