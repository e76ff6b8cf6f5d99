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
using Tolva2.XPRoad;
using static Tolva2.Stage.ScreenNavigator;

namespace Tolva2.Stage;

/// <summary>All that pays, sells or can be claimed beside the matches.</summary>
static class Errands
{
    /// <summary>Until a mission has flown to the prize of its day.</summary>
    const float SecondsToClaim = 2.5f;

    /// <summary>Until the next step of the ladder is open, also after a break.</summary>
    const float SecondsToClimb = 9;

    /// <summary>A short break, and what it brings.</summary>
    const float SecondsForBreak = 7;
    const float SecondsOfClouds = 4;

    /// <summary>Until the log of attacks lies over the map.</summary>
    const float SecondsToLog = 1.5f;

    /// <summary>Done at home before each match, in this order. Whatever else pays, sells or can be claimed gets a line.</summary>
    public static readonly Func<Task>[] All =
    [
        BuyPowerUpUpgrades,
        BuySkins,
        UpgradeCharacters,
        BuyOutfit,
        ClaimMissions,
        ClaimSeasonRewards,
        ClaimRanks,
        ClimbLadder,
        VisitShop,
        VisitMap,
        PlayTeamBattle,
    ];

    /// <summary>What costs nothing in the shop, what costs a break, and what is worth gems: cards, then chests.</summary>
    static readonly string[] FreeSlots = ["FreeCards", "FreeGems"];
    static readonly string[] BreakSlots = ["FreeCoins", "FreeChest", "Gems", "Skipits"];
    static readonly string[] GemSlots = ["Cards", "LegendaryChest", "EpicChest", "RareChest"];

    /// <summary>So many pictures of the collection hold every character.</summary>
    const int ScrollSteps = 8;

    /// <summary>Whoever has all countries would rather see somebody come.</summary>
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

    /// <summary>Buys each upgrade that can be paid.</summary>
    static async Task BuyPowerUpUpgrades()
    {
        await PressFirstReachable("PowerUps");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Pointer.GetReachableButtons().Find(IsPowerUpUpgrade) is { } upgrade)
        {
            await Pointer.Press(upgrade.CanvasCentre);
            await ClosePopups();
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        }
        await PressFirstReachable("Home");
    }

    /// <summary>Takes what the missions of the day brought, and then the prize of the day.</summary>
    static async Task ClaimMissions()
    {
        if (
            ServiceController.TryGet<WeeklyMissionsController>() is not { StateModel: { } week }
            || !week.GetCurrentDay().IsAnythingClaimable
        )
            return;
        await PressFirstReachable("WeeklyMissions", "Missions");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Pointer.GetReachableButtons().Exists(button => button.Name == "Collect"))
        {
            await PressFirstReachable("Collect");
            await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
            await ClosePopups();
        }
        await ReturnToHomeScreen();
    }

    /// <summary>Takes the present of the day, what missions brought, and everything that this led to.</summary>
    static async Task ClaimSeasonRewards()
    {
        if (
            ServiceController.TryGet<SeasonPassHomeController>()
            is not { IsAnythingClaimable: true }
        )
            return;
        await PressFirstReachable("SeasonPass");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await PressFirstReachable("Missions");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Find(button => button.Name is "Collect" or "CollectAll") is { } claim)
        {
            var twice = MayTakeBreak ? Find(button => button.Name == "Multiply") : null;
            await Take(twice ?? claim);
        }
        await PressFirstReachable("Rewards");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Find(button => button is RewardView { State: RewardState.Claimable }) is { } reward)
            await Take(reward);
        await TapButtonsUntil(() => IsAtHome);

        static Button? Find(Predicate<Button> wanted) => Pointer.GetReachableButtons().Find(wanted);

        static async Task Take(Button button)
        {
            await Pointer.Press(button.CanvasCentre);
            await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
            await ClosePopups();
        }
    }

    /// <summary>Looks at the road when a step was reached.</summary>
    static async Task ClaimRanks()
    {
        if (ServiceController.TryGet<XPRoadController>() is not { CompletedSteps.Count: > 0 })
            return;
        await PressFirstReachable("XPRoad");
        await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
        await ReturnToHomeScreen();
    }

    /// <summary>Raises every character whose next level can be paid.</summary>
    static async Task UpgradeCharacters()
    {
        if (CharactersManager.SelectedHero is null)
            return;
        await PressFirstReachable("Heroes");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        var cards = Scenes.FindComponents<RecyclingList>().Find(list => list.IsActiveAndEnabled)!;
        for (var look = 0; look <= ScrollSteps; look++)
        {
            cards.NormalizedPosition = new(0, (float)look / ScrollSteps);
            await Wait.NextFrame;
            await UpgradeVisibleCharacters();
        }
        await PressFirstReachable("Home");
    }

    static async Task UpgradeVisibleCharacters()
    {
        while (Pointer.GetReachableButtons().Find(IsCharacterUpgrade) is { } upgrade)
        {
            await Pointer.Press(upgrade.CanvasCentre);
            await TapButtonsUntil(() =>
                Ui is { CurrentPopup: null, CurrentScreen: CharacterSelectionScreenView }
            );
        }
    }

    static bool IsCharacterUpgrade(Button button) =>
        button.Name == "Upgrade"
        && button.Object.GetInParents<CharacterSelectionCardView>()?.Character.CanUpgradeOrEvolve()
            is true;

    /// <summary>Takes what is free, and all the rest for breaks.</summary>
    static async Task ClimbLadder()
    {
        var ladder = ServiceController.Get<EndlessRewardsController>();
        if (!EventsController.IsEventActive(EventId.EndlessRewards) || !CanClimb())
            return;
        await PressFirstReachable("EndlessRewards");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (CanClimb())
        {
            await PressFirstReachable("TakeStep");
            await Wait.Seconds(SecondsToClimb, TimeSource.Unscaled);
            await ClosePopups();
        }
        await ReturnToHomeScreen();

        bool CanClimb() =>
            ladder.GetRemainingSteps() is [var next, ..]
            && (next.Cost.Currency == Currency.FREE || MayTakeBreak);
    }

    /// <summary>Takes everything that is there today, and buys what the gems are enough for.</summary>
    static async Task VisitShop()
    {
        if (!FeatureManager.Configuration.IAPStore.IsEnabled)
            return;
        await PressFirstReachable("Shop");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        string[] wanted = [.. FreeSlots, .. TakesBreaks ? BreakSlots : [], .. GemSlots];
        foreach (var name in wanted)
        foreach (var slot in Scenes.FindComponents<ShopSlotView>())
            if (slot.IsActiveAndEnabled && slot.IsForSale && slot.Button.Name.StartsWith(name))
                await Take(slot, BreakSlots.Contains(name));
        await PressFirstReachable("Home");
        await TapButtonsUntil(() => IsAtHome);
    }

    static async Task Take(ShopSlotView slot, bool forBreak)
    {
        _ = ScrollView.FindContaining(slot)!.CentreOn(slot, 0);
        await Pointer.Press(slot.Button.CanvasCentre);
        await Wait.Seconds(forBreak ? SecondsForBreak : Pause, TimeSource.Unscaled);
        await ClosePopups();
    }

    /// <summary>
    /// Reads what became of the countries, with a golden shield where there is enough for two, and takes what they earned. A quest is
    /// played, but not one that asks for a whole country.
    /// </summary>
    static async Task VisitMap()
    {
        if (ServiceController.TryGet<WorldJourneyAdapter>() is not { OwnedCountryCount: > 0 })
            return;
        await PressFirstReachable("World");
        if (JourneyController.IsEnabled)
        {
            await VisitLeague();
            return;
        }
        await Wait.Seconds(SecondsToLog, TimeSource.Unscaled);
        if (ShouldBuyGoldenShield)
            await PressFirstReachable("BuyGoldenShield");
        await ClosePopups();
        await PressFirstReachable("Claim");
        while (
            ServiceController.Get<WorldQuestController>().LatestQuest
                is { IsOver: false, IsInstantWin: false }
            && Match is { IsInGame: false }
        )
        {
            await PressFirstReachable("Quest");
            await Wait.Seconds(Pause, TimeSource.Unscaled);
            await PressFirstReachable("Play", "PlayWithPowers");
            await Wait.Seconds(SecondsOfClouds, TimeSource.Unscaled);
        }
        if (Match is { IsInGame: false })
            await PressFirstReachable("Home");
    }

    /// <summary>Reads what the enemies took.</summary>
    static async Task VisitLeague()
    {
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await PressFirstReachable("Leaderboard");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await PressFirstReachable("NextCapture");
        await ClosePopups();
        await PressFirstReachable("Home");
    }

    /// <summary>Buys each surprise that can be paid.</summary>
    static async Task BuySkins()
    {
        await PressFirstReachable("Skins");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        foreach (var shelf in (string[])["Common", "Epic"])
        {
            await PressFirstReachable(shelf);
            await Wait.Seconds(Pause, TimeSource.Unscaled);
            while (Pointer.GetReachableButtons().Find(IsSkinForSale) is { } offer)
            {
                await Pointer.Press(offer.CanvasCentre);
                await ClosePopups();
                await Wait.Seconds(Pause, TimeSource.Unscaled);
            }
        }
        await PressFirstReachable("Home");
    }

    /// <summary>At weekends, one match after the other until one is won: that brings the prize.</summary>
    static async Task PlayTeamBattle()
    {
        if (!TeamBattleController.IsBattleInProgress || TeamBattleController.LocalPlayerScore > 0)
            return;
        // Others may greet just then.
        while (Ui is not { CurrentScreen: TeamBattleScreenViewV2 })
        {
            await ReturnToHomeScreen();
            await PressFirstReachable("TeamBattle");
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        }
        if (TeamBattleController.Team == 0)
            await Pointer.Tap("TeamRed");
        await Pointer.Tap("Play");
        Autopilot.Set(isOn: true);
        await Wait.Until(ServiceController.IsRegistered<TeamBattleGameplay>);
        await ReturnToHomeScreen();
        Autopilot.Set(isOn: false);
    }

    /// <summary>Buys the one that is cheaper this week.</summary>
    static async Task BuyOutfit()
    {
        if (
            ServiceController.TryGet<CharacterOutfitsController>()?.GetOutfitToOffer()
                is not { } offer
            || !CurrenciesController.CanSpendCurrency(offer.Price)
        )
            return;
        // The buttons of events come to the home screen after it.
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await PressFirstReachable("CharacterOutfits");
        await Wait.Seconds(2 * Pause, TimeSource.Unscaled);
        await PressFirstReachable("BuyOutfit");
        await ReturnToHomeScreen();
    }

    static bool IsSkinForSale(Button button) => button is { Name: "BuySkin", IsLocked: false };

    static bool IsPowerUpUpgrade(Button button) =>
        (button.Name.StartsWith("Upgrade") && !button.IsLocked)
        || (button.Name == "Free" && MayTakeBreak);
}
