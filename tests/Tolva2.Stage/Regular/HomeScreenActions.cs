using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Journey;
using Tolva2.Ladder;
using Tolva2.Match;
using Tolva2.Outfits;
using Tolva2.SeasonPass;
using Tolva2.TeamBattle;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;
using Tolva2.World;
using Tolva2.WorldUi;
using Tolva2.XPRoad;
using static Tolva2.Stage.ScreenNavigator;

namespace Tolva2.Stage;

/// <summary>Everything that a regular player does between matches: claim rewards, buy things and visit screens.</summary>
static class HomeScreenActions
{
    /// <summary>How long the animation of a claimed reward takes.</summary>
    const float SecondsToClaim = 2.5f;

    /// <summary>How long to wait after taking a reward of the ladder. This includes the seconds that some rewards cost.</summary>
    const float SecondsToClimb = 9;

    /// <summary>How long a shop offer takes that costs a few seconds of waiting, including the animation of its reward.</summary>
    const float SecondsForBreak = 7;

    /// <summary>How long clouds cover the screen between the map and a match.</summary>
    const float SecondsOfClouds = 4;

    /// <summary>How long the map takes until it shows the log of attacks.</summary>
    const float SecondsToLog = 1.5f;

    /// <summary>
    /// What the player does on the home screen before each match, in this order. New features that sell or give something belong
    /// here, too.
    /// </summary>
    public static readonly Func<Task>[] All =
    [
        BuyPowerUpUpgrades,
        BuySkins,
        UpgradeCharacters,
        BuyOutfit,
        ClaimMissionRewards,
        ClaimSeasonRewards,
        ClaimRankRewards,
        ClaimLadderRewards,
        VisitShop,
        VisitMap,
        PlayTeamBattle,
    ];

    /// <summary>Shop offers that cost nothing.</summary>
    static readonly string[] FreeSlots = ["FreeCards", "FreeGems"];

    /// <summary>Shop offers for which the player waits a few seconds.</summary>
    static readonly string[] BreakSlots = ["FreeCoins", "FreeChest", "Gems", "Skipits"];

    /// <summary>Shop offers that cost gems, the most useful ones first.</summary>
    static readonly string[] GemSlots = ["Cards", "LegendaryChest", "EpicChest", "RareChest"];

    /// <summary>Number of steps in which the list of heroes is scrolled. Each hero is visible after one of them.</summary>
    const int ScrollSteps = 8;

    /// <summary>
    /// Whether to protect all countries by a golden shield. A player who has completed the world leaves it out, so that opponents
    /// attack.
    /// </summary>
    static bool ShouldBuyGoldenShield =>
        !WorldController.IsInWorldCompletedMode
        && GoldenShieldPrice is var price
        && CurrenciesController.GetCurrency(price.Currency) >= 2 * price.Quantity;

    static CurrencyAmount GoldenShieldPrice =>
        ServiceController
            .Get<EconomyController>()
            .GetSink(FeatureManager.Configuration.GoldenShield.Config.Sink);

    static GameplayController? Match => ServiceController.TryGet<GameplayController>();

    static UIController? Ui => ServiceController.TryGet<UIController>();

    /// <summary>Buys every upgrade that the player can afford.</summary>
    static async Task BuyPowerUpUpgrades()
    {
        await PressFirstClickableButton("PowerUps");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (SimulatedPointer.GetClickableButtons().Find(IsPowerUpUpgradeButton) is { } upgrade)
        {
            await SimulatedPointer.PressAt(upgrade.CanvasCentre);
            await ClosePopups();
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        }
        await PressFirstClickableButton("Home");
    }

    /// <summary>Claims the rewards of today's missions, and then the prize of the day.</summary>
    static async Task ClaimMissionRewards()
    {
        if (
            ServiceController.TryGet<WeeklyMissionsController>() is not { StateModel: { } week }
            || !week.GetCurrentDay().IsAnythingClaimable
        )
            return;
        await PressFirstClickableButton("WeeklyMissions", "Missions");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (SimulatedPointer.GetClickableButtons().Exists(button => button.Name == "Collect"))
        {
            await PressFirstClickableButton("Collect");
            await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
            await ClosePopups();
        }
        await ReturnToHomeScreen();
    }

    /// <summary>Claims the daily bonus, the rewards of the missions, and then the rewards on the season road.</summary>
    static async Task ClaimSeasonRewards()
    {
        if (
            ServiceController.TryGet<SeasonPassHomeController>()
            is not { IsAnythingClaimable: true }
        )
            return;
        await PressFirstClickableButton("SeasonPass");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await PressFirstClickableButton("Missions");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Find(button => button.Name is "Collect" or "CollectAll") is { } claim)
        {
            var twice = CanTakeRewardedBreak ? Find(button => button.Name == "Multiply") : null;
            await Take(twice ?? claim);
        }
        await PressFirstClickableButton("Rewards");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Find(button => button is RewardView { State: RewardState.Claimable }) is { } reward)
            await Take(reward);
        await TapButtonsUntil(() => IsOnHomeScreen);

        static Button? Find(Predicate<Button> wanted) =>
            SimulatedPointer.GetClickableButtons().Find(wanted);

        static async Task Take(Button button)
        {
            await SimulatedPointer.PressAt(button.CanvasCentre);
            await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
            await ClosePopups();
        }
    }

    /// <summary>Opens the screen with the road of ranks if the player has reached a new rank.</summary>
    static async Task ClaimRankRewards()
    {
        if (ServiceController.TryGet<XPRoadController>() is not { CompletedSteps.Count: > 0 })
            return;
        await PressFirstClickableButton("XPRoad");
        await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
        await ReturnToHomeScreen();
    }

    /// <summary>Upgrades every hero for whom the player can pay.</summary>
    static async Task UpgradeCharacters()
    {
        if (CharactersManager.SelectedHero is null)
            return;
        await PressFirstClickableButton("Heroes");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        var cards = Scenes.FindComponents<RecyclingList>().Find(list => list.IsActiveAndEnabled)!;
        for (var look = 0; look <= ScrollSteps; look++)
        {
            cards.NormalizedPosition = new(0, (float)look / ScrollSteps);
            await Wait.NextFrame;
            await UpgradeVisibleCharacters();
        }
        await PressFirstClickableButton("Home");
    }

    static async Task UpgradeVisibleCharacters()
    {
        while (SimulatedPointer.GetClickableButtons().Find(IsCharacterUpgradeButton) is { } upgrade)
        {
            await SimulatedPointer.PressAt(upgrade.CanvasCentre);
            await TapButtonsUntil(() =>
                Ui is { CurrentPopup: null, CurrentScreen: CharacterSelectionScreenView }
            );
        }
    }

    static bool IsCharacterUpgradeButton(Button button) =>
        button.Name == "Upgrade"
        && button.Object.GetInParents<CharacterSelectionCardView>()?.Character.CanUpgradeOrEvolve()
            is true;

    /// <summary>Takes free rewards from the ladder. If the player accepts waiting a few seconds, takes the others, too.</summary>
    static async Task ClaimLadderRewards()
    {
        var ladder = ServiceController.Get<EndlessRewardsController>();
        if (!EventsController.IsEventActive(EventId.EndlessRewards) || !CanClaimNextReward())
            return;
        await PressFirstClickableButton("EndlessRewards");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (CanClaimNextReward())
        {
            await PressFirstClickableButton("TakeStep");
            await Wait.Seconds(SecondsToClimb, TimeSource.Unscaled);
            await ClosePopups();
        }
        await ReturnToHomeScreen();

        bool CanClaimNextReward() =>
            ladder.GetRemainingSteps() is [var next, ..]
            && (next.Cost.Currency == Currency.FREE || CanTakeRewardedBreak);
    }

    /// <summary>Takes today's free offers, and buys what the player can afford with gems.</summary>
    static async Task VisitShop()
    {
        if (!FeatureManager.Configuration.IAPStore.IsEnabled)
            return;
        await PressFirstClickableButton("Shop");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        string[] wanted = [.. FreeSlots, .. TakesRewardedBreaks ? BreakSlots : [], .. GemSlots];
        foreach (var name in wanted)
        foreach (var slot in Scenes.FindComponents<ShopSlotView>())
            if (slot.IsActiveAndEnabled && slot.IsForSale && slot.Button.Name.StartsWith(name))
                await Take(slot, BreakSlots.Contains(name));
        await PressFirstClickableButton("Home");
        await TapButtonsUntil(() => IsOnHomeScreen);
    }

    static async Task Take(ShopSlotView slot, bool forBreak)
    {
        _ = ScrollView.FindContaining(slot)!.CentreOn(slot, 0);
        await SimulatedPointer.PressAt(slot.Button.CanvasCentre);
        await Wait.Seconds(forBreak ? SecondsForBreak : Pause, TimeSource.Unscaled);
        await ClosePopups();
    }

    /// <summary>
    /// Closes the log of attacks, may buy a golden shield, and claims the coins of the countries. Plays a quest, unless it asks
    /// for a whole country in one match.
    /// </summary>
    static async Task VisitMap()
    {
        if (ServiceController.TryGet<WorldJourneyAdapter>() is not { OwnedCountryCount: > 0 })
            return;
        await PressFirstClickableButton("World");
        if (JourneyController.IsEnabled)
        {
            await VisitLeague();
            return;
        }
        await Wait.Seconds(SecondsToLog, TimeSource.Unscaled);
        if (ShouldBuyGoldenShield)
        {
            // The log offers the shield only after it has shown all new attacks.
            await Wait.Until(() =>
                Ui?.CurrentPopup is not WorldActivityLogPopupView { IsShowingAttacks: true }
            );
            await Wait.Seconds(Pause, TimeSource.Unscaled);
            await PressFirstClickableButton("BuyGoldenShield");
        }
        await ClosePopups();
        await PressFirstClickableButton("Claim");
        while (
            ServiceController.Get<WorldQuestController>().LatestQuest
                is { IsOver: false, IsInstantWin: false }
            && Match is { IsInGame: false }
        )
        {
            await PressFirstClickableButton("Quest");
            await Wait.Seconds(Pause, TimeSource.Unscaled);
            await PressFirstClickableButton("Play", "PlayWithPowers");
            await Wait.Seconds(SecondsOfClouds, TimeSource.Unscaled);
        }
        if (Match is { IsInGame: false })
            await PressFirstClickableButton("Home");
    }

    /// <summary>Looks at the countries that opponents have taken in the league.</summary>
    static async Task VisitLeague()
    {
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await PressFirstClickableButton("Leaderboard");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await PressFirstClickableButton("NextCapture");
        await ClosePopups();
        await PressFirstClickableButton("Home");
    }

    /// <summary>Buys as many random skins as the player can afford.</summary>
    static async Task BuySkins()
    {
        await PressFirstClickableButton("Skins");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        foreach (var shelf in (string[])["Common", "Epic"])
        {
            await PressFirstClickableButton(shelf);
            await Wait.Seconds(Pause, TimeSource.Unscaled);
            while (SimulatedPointer.GetClickableButtons().Find(IsBuyableSkinButton) is { } offer)
            {
                await SimulatedPointer.PressAt(offer.CanvasCentre);
                await ClosePopups();
                await Wait.Seconds(Pause, TimeSource.Unscaled);
            }
        }
        await PressFirstClickableButton("Home");
    }

    /// <summary>Plays a match of the weekend event, until the player has won one. This brings the prize.</summary>
    static async Task PlayTeamBattle()
    {
        if (!TeamBattleController.IsBattleInProgress || TeamBattleController.LocalPlayerScore > 0)
            return;
        // Another popup may open just before the click, so this tries again.
        while (Ui is not { CurrentScreen: TeamBattleScreenViewV2 })
        {
            await ReturnToHomeScreen();
            await PressFirstClickableButton("TeamBattle");
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        }
        if (TeamBattleController.Team == 0)
            await SimulatedPointer.Tap("TeamRed");
        await SimulatedPointer.Tap("Play");
        Autopilot.SetEnabled(isOn: true);
        await Wait.Until(ServiceController.IsRegistered<TeamBattleGameplay>);
        await ReturnToHomeScreen();
        Autopilot.SetEnabled(isOn: false);
    }

    /// <summary>Buys the outfit that has a lower price this week, if the player can afford it.</summary>
    static async Task BuyOutfit()
    {
        if (
            ServiceController.TryGet<CharacterOutfitsController>()?.GetOutfitToOffer()
                is not { } offer
            || !CurrenciesController.CanSpendCurrency(offer.Price)
        )
            return;
        // The event buttons appear a moment after the home screen.
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await PressFirstClickableButton("CharacterOutfits");
        await Wait.Seconds(2 * Pause, TimeSource.Unscaled);
        await PressFirstClickableButton("BuyOutfit");
        await ReturnToHomeScreen();
    }

    static bool IsBuyableSkinButton(Button button) =>
        button is { Name: "BuySkin", IsLocked: false };

    static bool IsPowerUpUpgradeButton(Button button) =>
        (button.Name.StartsWith("Upgrade") && !button.IsLocked)
        || (button.Name == "Free" && CanTakeRewardedBreak);
}
