using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Debugging;

public sealed class SaveStateTests : GameTest
{
    readonly UnreliableDelegate _unreliableDelegate = new();

    static SaveStateController SaveStates => ServiceController.Get<SaveStateController>();

    public SaveStateTests() => StartSaveStateServices();

    [Fact]
    public void Testers_can_restore_their_own_progress_after_loading_sample_progress_and_a_restart()
    {
        SetMatchesAndCoins(matches: 5, coins: 1234);

        SaveStates.ApplySaveState(SaveStateIds.Onboarded);
        Assert.Equal((8, 2649, 39), Progress);
        SaveStates.ApplySaveState(SaveStateIds.AdvancedProgression);
        Assert.Equal((214, 16130, 93), Progress);
        RestartProgram();
        StartSaveStateServices();
        SaveStates.ApplySaveState(SaveStateIds.None);

        Assert.Equal((5, 1234, 0), Progress);
    }

    [Fact]
    public void Testers_cannot_load_sample_progress_if_their_own_progress_cannot_be_saved_first()
    {
        SetMatchesAndCoins(matches: 5, coins: 1234);
        _unreliableDelegate.FailsToBuild = true;

        Assert.False(SaveStates.ApplySaveState(SaveStateIds.FreshInstall));

        ExpectError("The player's own progress cannot be kept, so it stays");
        Assert.Equal((5, 1234, 0), Progress);
        Assert.Equal(SaveStateIds.None, SaveStateController.CurrentSaveState);
    }

    [Fact]
    public void Testers_can_restore_their_own_progress_even_after_a_first_attempt_has_failed()
    {
        SetMatchesAndCoins(matches: 5, coins: 1234);
        SaveStates.ApplySaveState(SaveStateIds.FreshInstall);
        _unreliableDelegate.FailsToReset = true;
        Assert.False(SaveStates.ApplySaveState(SaveStateIds.None));
        ExpectError("The own progress of Fickle cannot be brought back");

        _unreliableDelegate.FailsToReset = false;
        Assert.True(SaveStates.ApplySaveState(SaveStateIds.None));

        Assert.Equal((5, 1234, 0), Progress);
        Assert.Equal("mine", _unreliableDelegate.Value);
    }

    [Fact]
    public void Testers_who_loaded_sample_progress_can_keep_it_as_their_own_progress()
    {
        SetMatchesAndCoins(matches: 5, coins: 1234);
        SaveStates.ApplySaveState(SaveStateIds.Onboarded);
        CurrenciesController.SetCurrency(Currency.GE, 40);

        SaveStates.KeepCurrentProgress();

        Assert.Equal((8, 2649, 40), Progress);
        Assert.Equal(SaveStateIds.None, SaveStateController.CurrentSaveState);
    }

    static (int Matches, long Coins, long Gems) Progress =>
        (
            AnalyticsHelper.GetGameCount(),
            CurrenciesController.GetCurrency(Currency.CO),
            CurrenciesController.GetCurrency(Currency.GE)
        );

    static void SetMatchesAndCoins(int matches, long coins)
    {
        AnalyticsHelper.SetGameCount(matches);
        CurrenciesController.SetCurrency(Currency.CO, coins);
    }

    void StartSaveStateServices()
    {
        StartServices(
            Tolva2.Core.ServiceControllerIds.SceneJourney,
            new CurrencySaveStateController()
        );
        SaveStates.AddDelegate("Fickle", _unreliableDelegate);
    }

    sealed class UnreliableDelegate : ISaveStateDelegate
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
