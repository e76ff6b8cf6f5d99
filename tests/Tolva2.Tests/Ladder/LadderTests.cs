using Tolva2.Calendar;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Ladder;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Ladder;

/// <summary>Somebody who has played a while comes on a Sunday.</summary>
public sealed class LadderTests : MenuTest
{
    const int StepCount = 21;

    static readonly DateTime Sunday = new(2026, 5, 3, 12, 0, 0, DateTimeKind.Utc);

    public LadderTests()
    {
        AnalyticsHelper.SetGameCount(20);
        Begin(Sunday);
        CurrenciesController.SetCurrency(Currency.SK, 100);
    }

    static EndlessRewardsController Steps => ServiceController.Get<EndlessRewardsController>();

    static SkinController Skins => ServiceController.Get<SkinController>();

    static EventButtonView Way =>
        ServiceController.Get<EventButtonsGroupController>().GetEventButton(EventId.EndlessRewards);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Each_step_is_paid_with_its_tap_and_after_the_last_one_the_ladder_is_gone(bool isNew)
    {
        FeatureManager.Configuration.EndlessRewardsReskin.Config.IsEnabled = isNew;
        var promised = PromisedSkins();
        Assert.Equal(6, promised.Distinct().Count());
        Open();
        Assert.Equal(isNew, Ui!.CurrentScreen is EndlessRewardsScreenViewV2);

        for (var step = 0; step < StepCount; step++)
        {
            Assert.Equal(step, Steps.LastRedeemedStep);
            var coins = CurrenciesController.GetCurrency(Currency.CO);
            Tap("TakeStep");
            Assert.True(CurrenciesController.GetCurrency(Currency.CO) + step % 3 > coins);
            RunFrames(4 * Second);
            ClosePopups(); // new skins are shown before the next step
        }

        Assert.All(promised, skin => Assert.True(Skins.IsSkinUnlocked(skin)));
        Assert.IsType<HomeScreenView>(Ui.CurrentScreen);
        Assert.False(Way.IsInitialized);
        Restart();
        Assert.False(Way.IsInitialized);
    }

    [Fact]
    public void After_a_break_one_sees_the_prizes_come_into_the_wallet()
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
    public void A_ladder_that_begins_anew_is_seen_at_once_and_a_restart_changes_nothing()
    {
        Open();
        Tap("TakeStep");
        RunFrames(3 * Second);

        Restart();
        Assert.Equal(1, Steps.LastRedeemedStep);
        Open();
        Assert.NotNull(UserInterface.Find("Step1"));
        Assert.Null(UserInterface.Find("Step0"));

        Begin(Sunday.AddDays(7));

        Assert.Equal(0, Steps.LastRedeemedStep);
        Assert.NotNull(UserInterface.Find("Step0"));
        Tap("TakeStep");
        Assert.Equal(1, Steps.LastRedeemedStep);
    }

    [Fact]
    public void Nothing_leads_to_a_ladder_that_was_switched_off_while_it_stood()
    {
        Way.Disable();
        FeatureManager.Configuration.EndlessRewards.Config.IsEnabled = false;

        new EndlessRewardsController().OnServiceInitialize();

        Assert.False(Way.IsInitialized);
    }

    [Fact]
    public void No_step_promises_a_skin_that_the_player_has()
    {
        Skins.UnlockSkinById(PromisedSkins()[2], "test", ignoreNotification: true);
        Assert.Equal(6, PromisedSkins().Distinct().Count(id => !Skins.IsSkinUnlocked(id)));

        foreach (var skin in Skins.GetShopSkinsByCategory(SkinShopCategories.Common).Skip(4))
            skin.SetLocked(false);

        Assert.Equal(PromisedSkins().Distinct(), PromisedSkins());
        Assert.All(PromisedSkins(), id => Assert.False(Skins.IsSkinUnlocked(id)));
        // Coins stand in for those that nobody can win any more
        Assert.DoesNotContain(Steps.GetRemainingSteps().SelectMany(step => step.Prizes), prize =>
            prize.Skin is null && prize.Amount.IsSkin()
        );
    }

    [Fact]
    public void Who_cannot_pay_keeps_everything()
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

    static List<string> PromisedSkins() =>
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

    void Begin(DateTime day)
    {
        Clock.SetUtc(day);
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
        ClosePopups(); // others may greet the player first
        Assert.True(Way.IsInitialized);
        Tap("EndlessRewards");
        RunFrames(2 * Second);
    }
}
