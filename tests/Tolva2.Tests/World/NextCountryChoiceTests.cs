using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Tests.Screens;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.World;

/// <summary>Tests in the full game for the way from a conquered country to the first match in the next one.</summary>
[Trait(Program.Length, Program.Long)]
public sealed class NextCountryChoiceTests : FullGameTest
{
    /// <summary>Moments between two countries at which a test closes the game.</summary>
    public enum Step
    {
        Won,
        CelebrationStarted,
        ChoosingCountry,
        CountryChosen,
        CoveredByClouds,
    }

    static WorldDataModel Data => WorldDataModel.Instance;

    static WorldMapView Map => ServiceController.Get<WorldMapView>();

    static WorldCameraController Camera => ServiceController.Get<WorldCameraController>();

    static bool IsCountryChoiceOpen =>
        Ui?.CurrentScreen is WorldScreenView
        && Camera.IsMobileTouchEnabled
        && Map.ChoosableCountries.Count > 0;

    [Fact]
    public void The_country_chosen_after_a_conquest_becomes_the_arena_of_the_next_match()
    {
        PlayUntil(Step.ChoosingCountry);
        Assert.Equal(["ca", "mx", "cu"], Map.ChoosableCountries.Select(c => c.CountryModel.Code));
        Type(Key.Escape);
        RunFrames(Second);
        Assert.IsType<SettingsPopupViewV2>(Ui!.CurrentPopup);
        Type(Key.Escape);
        RunFrames(Second);

        Choose("mx");
        RunUntil(() => Ui!.CurrentScreen is GameScreenView);
        RunFrames(2 * Second);

        Assert.Equal(("mx", 0), (Data.CurrentCountryCode, Data.CurrentCountryProgressInt));
        Assert.True(Match.IsInGame && !Clock.IsPaused && !Map.IsEnabled);
    }

    [Fact]
    public void A_country_defended_by_two_shields_is_chosen_with_the_third_click()
    {
        PlayUntil(Step.ChoosingCountry);
        var simulation = ServiceController.Get<WorldSimulationController>();
        var owner = simulation.AllOpponents.First();
        owner.Shields = 2;
        simulation.SetCountryOwner(Map.ChoosableCountries[0].CountryModel, owner);
        var code = Map.ChoosableCountries[0].CountryModel.Code;

        foreach (var shields in (int[])[1, 0])
        {
            Choose(code);
            RunFrames(Second);
            Assert.Equal((shields, "us"), (owner.Shields, Data.CurrentCountryCode));
        }
        Choose(code);
        RunUntil(() => Match.IsInGame);

        Assert.Equal(code, Data.CurrentCountryCode);
    }

    [Theory]
    [InlineData(Step.Won, true)]
    [InlineData(Step.CelebrationStarted, true)]
    [InlineData(Step.ChoosingCountry, true)]
    [InlineData(Step.CountryChosen, false)]
    [InlineData(Step.CoveredByClouds, false)]
    public void After_a_restart_the_player_is_asked_again_for_the_next_country_unless_one_was_chosen(
        Step lastStep,
        bool isAskedAgain
    )
    {
        PlayUntil(lastStep);
        var coins = CurrenciesController.GetCurrency(Currency.CO);

        EventBus.ResetAllEvents();
        RestartProgram();
        Start();
        RunFrames(2 * Second);

        Assert.Equal(isAskedAgain, IsCountryChoiceOpen);
        Assert.Equal(isAskedAgain ? "us" : "ca", Data.CurrentCountryCode);
        Assert.Equal(isAskedAgain ? 100 : 0, Data.CurrentCountryProgressInt);
        Assert.Equal(1, Data.TotalCountriesConqueredCount);
        Assert.Equal(coins, CurrenciesController.GetCurrency(Currency.CO));
    }

    [Fact]
    public void A_new_continent_is_celebrated_at_the_next_start_if_the_game_closed_before_that()
    {
        ServiceController
            .Get<WorldContinentController>()
            .DebugOwnAllCountriesUntilUnlockRequirementMet(minusOne: true);
        PlayUntil(Step.Won);
        var experience = CurrenciesController.GetCurrency(Currency.XP);

        EventBus.ResetAllEvents();
        RestartProgram();
        Start();
        RunUntil(() => Ui!.CurrentPopup is ContinentUnlockedView);
        var shownSum = 0f;
        ServiceController.Get<FlyingTextController>().FlyingTextTriggered += text =>
            shownSum += text.Value;
        RunUntil(() => IsCountryChoiceOpen);

        Assert.Equal(50, shownSum);
        Assert.Equal(experience + 50, CurrenciesController.GetCurrency(Currency.XP));
    }

    [Fact]
    public void The_player_can_choose_a_country_after_skipping_a_conquest_before_the_land_fills()
    {
        PlayUntil(Step.CelebrationStarted);
        RunFrames(Second / 5);

        Tap("Anywhere");
        RunFrames(3 * Second);

        Assert.True(IsCountryChoiceOpen);
    }

    public static readonly TheoryData<string, Action> MissingCelebrationData = new()
    {
        { "the card", () => Screen.ContinentHudView = null! },
        { "the continent", () => Map.WorldOpenModel.UnlockContinent = new(null!, 1, 1) },
    };

    static WorldScreenView Screen => Ui!.GetScreenSync<WorldScreenView>()!;

    [Theory, MemberData(nameof(MissingCelebrationData))]
    public void Missing_data_in_the_celebration_of_a_continent_does_not_block_the_choice_of_a_country(
        string missingData,
        Action removeData
    )
    {
        ServiceController
            .Get<WorldContinentController>()
            .DebugOwnAllCountriesUntilUnlockRequirementMet(minusOne: true);
        PlayUntil(Step.CelebrationStarted);
        removeData();

        RunUntil(() => IsCountryChoiceOpen);
        RunFrames(5);
        Choose(Map.ChoosableCountries[0].CountryModel.Code);
        RunUntil(() => Match.IsInGame);
        RunFrames(2 * Second);

        Assert.False(Clock.IsPaused, missingData);
        Assert.NotEmpty(TakeLoggedErrors());
    }

    /// <summary>Number of scenes in the celebration of a country that also unlocks a continent.</summary>
    const int CelebrationSceneCount = 14;

    [Theory, MemberData(nameof(SceneIndices))]
    public void An_exception_in_the_celebration_of_a_country_does_not_block_the_choice_of_the_next_one(
        int scene
    )
    {
        ServiceController
            .Get<WorldContinentController>()
            .DebugOwnAllCountriesUntilUnlockRequirementMet(minusOne: true);
        PlayUntil(Step.CelebrationStarted);

        RunUntil(() => IsCountryChoiceOpen, failingSceneIndex: scene);

        Assert.NotEmpty(TakeLoggedErrors());
        // Waits until the camera stands still and no headline is shown.
        RunFrames(6 * Second);
        Choose(Map.ChoosableCountries[0].CountryModel.Code);
        RunUntil(() => Match.IsInGame);
        RunFrames(2 * Second);
        Assert.False(Clock.IsPaused);
    }

    public static TheoryData<int> SceneIndices => [.. Enumerable.Range(0, CelebrationSceneCount)];

    void PlayUntil(Step step)
    {
        Data.CurrentCountryProgressInt = 99;
        EventBus.FireCoreMatchFinished(20);
        if (step == Step.Won)
            return;
        RunFrames(8 * Second);
        Tap("Collect");
        RunUntil(() => Ui!.CurrentScreen is WorldScreenView);
        if (step == Step.CelebrationStarted)
            return;
        RunUntil(() => IsCountryChoiceOpen);
        RunFrames(5);
        if (step == Step.ChoosingCountry)
            return;
        Choose("ca");
        if (step == Step.CoveredByClouds)
            RunFrames(3 * Second);
    }

    void Choose(string code)
    {
        var country = Map.ChoosableCountries.First(view => view.CountryModel.Code == code);
        TapAt(Camera.Camera.WorldToCanvas(country.GetCenterPosition().WithZ(0)));
    }
}
