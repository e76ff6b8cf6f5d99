using Tolva2.Calendar;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Ladder;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Ladder;

/// <summary>Tests for the reward ladder, an event that runs on Sundays and sells rewards one after another.</summary>
public sealed class LadderTests : FullGameTest
{
    const int StepCount = 21;

    static readonly DateTime Sunday = new(2026, 5, 3, 12, 0, 0, DateTimeKind.Utc);

    public LadderTests()
    {
        AnalyticsHelper.SetGameCount(20);
        FinishMatchOn(Sunday);
        CurrenciesController.SetCurrency(Currency.SK, 100);
    }

    static EndlessRewardsController Steps => ServiceController.Get<EndlessRewardsController>();

    static SkinController Skins => ServiceController.Get<SkinController>();

    static EventButtonView LadderButton =>
        ServiceController.Get<EventButtonsGroupController>().GetEventButton(EventId.EndlessRewards);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_reward_ladder_gives_the_prizes_of_all_21_steps_and_then_disappears(
        bool hasNewLook
    )
    {
        FeatureManager.Configuration.EndlessRewardsReskin.Config.IsEnabled = hasNewLook;
        var promised = GetOfferedSkinIds();
        Assert.Equal(6, promised.Distinct().Count());
        Open();
        Assert.Equal(hasNewLook, Ui!.CurrentScreen is EndlessRewardsScreenViewV2);

        for (var step = 0; step < StepCount; step++)
        {
            Assert.Equal(step, Steps.LastRedeemedStep);
            var coins = CurrenciesController.GetCurrency(Currency.CO);
            Tap("TakeStep");
            Assert.True(CurrenciesController.GetCurrency(Currency.CO) + step % 3 > coins);
            RunFrames(4 * Second);
            ClosePopups(); // closes the popup for a new skin, which covers the next step
        }

        Assert.All(promised, skin => Assert.True(Skins.IsSkinUnlocked(skin)));
        Assert.IsType<HomeScreenView>(Ui.CurrentScreen);
        Assert.False(LadderButton.IsInitialized);
        Restart();
        Assert.False(LadderButton.IsInitialized);
    }

    [Fact]
    public void After_waiting_for_a_prize_of_the_reward_ladder_the_player_sees_their_balances()
    {
        CurrenciesController.SetCurrency(Currency.SK, 0);
        Open();
        Tap("TakeStep");
        RunFrames(4 * Second);

        Tap("TakeStep");
        RunUntil(() => Steps.LastRedeemedStep == 2);

        Assert.True(ServiceController.Get<HeaderView>().IsActive);
    }

    [Fact]
    public void The_reward_ladder_keeps_its_steps_after_a_restart_and_starts_over_a_week_later()
    {
        Open();
        Tap("TakeStep");
        RunFrames(3 * Second);

        Restart();
        Assert.Equal(1, Steps.LastRedeemedStep);
        Open();
        Assert.NotNull(UserInterface.Find("Step1"));
        Assert.Null(UserInterface.Find("Step0"));

        FinishMatchOn(Sunday.AddDays(7));

        Assert.Equal(0, Steps.LastRedeemedStep);
        Assert.NotNull(UserInterface.Find("Step0"));
        Tap("TakeStep");
        Assert.Equal(1, Steps.LastRedeemedStep);
    }

    [Fact]
    public void The_home_screen_has_no_button_for_a_reward_ladder_that_was_switched_off()
    {
        LadderButton.Disable();
        FeatureManager.Configuration.EndlessRewards.Config.IsEnabled = false;

        new EndlessRewardsController().OnServiceInitialize();

        Assert.False(LadderButton.IsInitialized);
    }

    [Fact]
    public void No_step_of_the_reward_ladder_offers_a_skin_that_the_player_already_owns()
    {
        Skins.UnlockSkinById(GetOfferedSkinIds()[2], "test", ignoreNotification: true);
        Assert.Equal(6, GetOfferedSkinIds().Distinct().Count(id => !Skins.IsSkinUnlocked(id)));

        foreach (var skin in Skins.GetShopSkinsByCategory(SkinShopCategories.Common).Skip(4))
            skin.SetLocked(false);

        Assert.Equal(GetOfferedSkinIds().Distinct(), GetOfferedSkinIds());
        Assert.All(GetOfferedSkinIds(), id => Assert.False(Skins.IsSkinUnlocked(id)));
        // If no skins are left, the step must offer coins instead.
        Assert.DoesNotContain(Steps.GetRemainingSteps().SelectMany(step => step.Prizes), prize =>
            prize.Skin is null && prize.Amount.IsSkin()
        );
    }

    [Fact]
    public void A_step_of_the_reward_ladder_is_not_taken_if_the_player_has_too_few_coins()
    {
        var economy = ServiceController.Get<EconomyController>();
        var (cost, gain) = (economy.GetSink("co_09").Quantity, economy.GetTap("co_03").Quantity);
        FeatureManager.Configuration.EndlessRewards.Config.Sinks[0] = "co_09";
        CurrenciesController.SetCurrency(Currency.CO, cost - 1);
        Open();

        Tap("TakeStep");
        Assert.Equal(0, Steps.LastRedeemedStep);
        Assert.Equal(
            "Not enough coins",
            UserInterface.Find("Toast")!.Object.GetInChildren<Label>()!.Text
        );
        CurrenciesController.SetCurrency(Currency.CO, cost + 1);
        Tap("TakeStep");

        Assert.Equal(1, Steps.LastRedeemedStep);
        Assert.Equal(1 + gain, CurrenciesController.GetCurrency(Currency.CO));
    }

    static List<string> GetOfferedSkinIds() =>
        [
            .. Steps
                .GetRemainingSteps()
                .SelectMany(step => step.Prizes)
                .Select(prize => prize.Skin?.Id)
                .OfType<string>(),
        ];

    void Restart()
    {
        RestartProgram();
        Clock.SetUtc(Sunday.AddHours(1));
        Start();
    }

    void FinishMatchOn(DateTime date)
    {
        Clock.SetUtc(date);
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        RunFrames(2 * Second);
    }

    void ClosePopups()
    {
        while (Ui!.CurrentPopup is { } popup)
        {
            popup.GoBack();
            RunFrames(Second);
        }
    }

    void Open()
    {
        ClosePopups(); // other popups may open on the home screen first
        Assert.True(LadderButton.IsInitialized);
        Tap("EndlessRewards");
        RunFrames(2 * Second);
    }
}
