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
using static Tolva2.Stage.Answers;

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
        BuyPowerUps,
        BuySkins,
        RaiseCharacters,
        BuyOutfit,
        ClaimMissions,
        ClaimSeason,
        ClaimRanks,
        ClimbLadder,
        VisitShop,
        VisitMap,
        FightForTeam,
    ];

    /// <summary>What costs nothing in the shop, what costs a break, and what is worth gems: cards, then chests.</summary>
    static readonly string[] Gifts = ["FreeCards", "FreeGems"];
    static readonly string[] Packs = ["FreeCoins", "FreeChest", "Gems", "Skipits"];
    static readonly string[] Goods = ["Cards", "LegendaryChest", "EpicChest", "RareChest"];

    /// <summary>So many pictures of the collection hold every character.</summary>
    const int LooksThroughCards = 8;

    /// <summary>Whoever has all countries would rather see somebody come.</summary>
    static bool CanSpareGoldenShield =>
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
    static async Task BuyPowerUps()
    {
        await Press("PowerUps");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Pointer.Reachable().Find(IsUpgrade) is { } upgrade)
        {
            await Pointer.Press(upgrade.CanvasCentre);
            await AnswerPopups();
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        }
        await Press("Home");
    }

    /// <summary>Takes what the missions of the day brought, and then the prize of the day.</summary>
    static async Task ClaimMissions()
    {
        if (
            ServiceController.TryGet<WeeklyMissionsController>() is not { StateModel: { } week }
            || !week.GetCurrentDay().IsAnythingClaimable
        )
            return;
        await Press("WeeklyMissions", "Missions");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Pointer.Reachable().Exists(button => button.Name == "Collect"))
        {
            await Press("Collect");
            await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
            await AnswerPopups();
        }
        await ComeHome();
    }

    /// <summary>Takes the present of the day, what missions brought, and everything that this led to.</summary>
    static async Task ClaimSeason()
    {
        if (
            ServiceController.TryGet<SeasonPassHomeController>()
            is not { IsAnythingClaimable: true }
        )
            return;
        await Press("SeasonPass");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await Press("Missions");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Find(button => button.Name is "Collect" or "CollectAll") is { } claim)
        {
            var twice = MayTakeBreak ? Find(button => button.Name == "Multiply") : null;
            await Take(twice ?? claim);
        }
        await Press("Rewards");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (Find(button => button is RewardView { State: RewardState.Claimable }) is { } reward)
            await Take(reward);
        await AnswerUntil(() => IsAtHome);

        static Button? Find(Predicate<Button> wanted) => Pointer.Reachable().Find(wanted);

        static async Task Take(Button button)
        {
            await Pointer.Press(button.CanvasCentre);
            await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
            await AnswerPopups();
        }
    }

    /// <summary>Looks at the road when a step was reached.</summary>
    static async Task ClaimRanks()
    {
        if (ServiceController.TryGet<XPRoadController>() is not { CompletedSteps.Count: > 0 })
            return;
        await Press("XPRoad");
        await Wait.Seconds(SecondsToClaim, TimeSource.Unscaled);
        await ComeHome();
    }

    /// <summary>Raises every character whose next level can be paid.</summary>
    static async Task RaiseCharacters()
    {
        if (CharactersManager.SelectedHero is null)
            return;
        await Press("Heroes");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        var cards = Scenes.FindComponents<RecyclingList>().Find(list => list.IsActiveAndEnabled)!;
        for (var look = 0; look <= LooksThroughCards; look++)
        {
            cards.NormalizedPosition = new(0, (float)look / LooksThroughCards);
            await Wait.NextFrame;
            await RaiseWhoIsSeen();
        }
        await Press("Home");
    }

    static async Task RaiseWhoIsSeen()
    {
        while (Pointer.Reachable().Find(RaisesSomebody) is { } upgrade)
        {
            await Pointer.Press(upgrade.CanvasCentre);
            await AnswerUntil(() =>
                Ui is { CurrentPopup: null, CurrentScreen: CharacterSelectionScreenView }
            );
        }
    }

    static bool RaisesSomebody(Button button) =>
        button.Name == "Upgrade"
        && button.Object.GetInParents<CharacterSelectionCardView>()?.Character.CanUpgradeOrEvolve()
            is true;

    /// <summary>Takes what is free, and all the rest for breaks.</summary>
    static async Task ClimbLadder()
    {
        var ladder = ServiceController.Get<EndlessRewardsController>();
        if (!EventsController.IsEventActive(EventId.EndlessRewards) || !CanClimb())
            return;
        await Press("EndlessRewards");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        while (CanClimb())
        {
            await Press("TakeStep");
            await Wait.Seconds(SecondsToClimb, TimeSource.Unscaled);
            await AnswerPopups();
        }
        await ComeHome();

        bool CanClimb() =>
            ladder.GetRemainingSteps() is [var next, ..]
            && (next.Cost.Currency == Currency.FREE || MayTakeBreak);
    }

    /// <summary>Takes everything that is there today, and buys what the gems are enough for.</summary>
    static async Task VisitShop()
    {
        if (!FeatureManager.Configuration.IAPStore.IsEnabled)
            return;
        await Press("Shop");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        string[] wanted = [.. Gifts, .. TakesBreaks ? Packs : [], .. Goods];
        foreach (var name in wanted)
        foreach (var slot in Scenes.FindComponents<ShopSlotView>())
            if (slot.IsActiveAndEnabled && slot.IsForSale && slot.Button.Name.StartsWith(name))
                await Take(slot, Packs.Contains(name));
        await Press("Home");
        await AnswerUntil(() => IsAtHome);
    }

    static async Task Take(ShopSlotView slot, bool forBreak)
    {
        _ = ScrollView.FindContaining(slot)!.CentreOn(slot, 0);
        await Pointer.Press(slot.Button.CanvasCentre);
        await Wait.Seconds(forBreak ? SecondsForBreak : Pause, TimeSource.Unscaled);
        await AnswerPopups();
    }

    /// <summary>
    /// Reads what became of the countries, with a golden shield where there is enough for two, and takes what they earned. A quest is
    /// played, but not one that asks for a whole country.
    /// </summary>
    static async Task VisitMap()
    {
        if (ServiceController.TryGet<WorldJourneyAdapter>() is not { OwnedCountryCount: > 0 })
            return;
        await Press("World");
        if (JourneyController.IsEnabled)
        {
            await LookAtLeague();
            return;
        }
        await Wait.Seconds(SecondsToLog, TimeSource.Unscaled);
        if (CanSpareGoldenShield)
            await Press("BuyGoldenShield");
        await AnswerPopups();
        await Press("Claim");
        while (
            ServiceController.Get<WorldQuestController>().LatestQuest
                is { IsOver: false, IsInstantWin: false }
            && Match is { IsInGame: false }
        )
        {
            await Press("Quest");
            await Wait.Seconds(Pause, TimeSource.Unscaled);
            await Press("Play", "PlayWithPowers");
            await Wait.Seconds(SecondsOfClouds, TimeSource.Unscaled);
        }
        if (Match is { IsInGame: false })
            await Press("Home");
    }

    /// <summary>Reads what the enemies took.</summary>
    static async Task LookAtLeague()
    {
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await Press("Leaderboard");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        await Press("NextCapture");
        await AnswerPopups();
        await Press("Home");
    }

    /// <summary>Buys each surprise that can be paid.</summary>
    static async Task BuySkins()
    {
        await Press("Skins");
        await Wait.Seconds(Pause, TimeSource.Unscaled);
        foreach (var shelf in (string[])["Common", "Epic"])
        {
            await Press(shelf);
            await Wait.Seconds(Pause, TimeSource.Unscaled);
            while (Pointer.Reachable().Find(IsSkinForSale) is { } offer)
            {
                await Pointer.Press(offer.CanvasCentre);
                await AnswerPopups();
                await Wait.Seconds(Pause, TimeSource.Unscaled);
            }
        }
        await Press("Home");
    }

    /// <summary>At weekends, one match after the other until one is won: that brings the prize.</summary>
    static async Task FightForTeam()
    {
        if (!TeamBattleController.IsBattleInProgress || TeamBattleController.LocalPlayerScore > 0)
            return;
        // Others may greet just then.
        while (Ui is not { CurrentScreen: TeamBattleScreenViewV2 })
        {
            await ComeHome();
            await Press("TeamBattle");
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        }
        if (TeamBattleController.Team == 0)
            await Pointer.Tap("TeamRed");
        await Pointer.Tap("Play");
        Autopilot.Set(isOn: true);
        await Wait.Until(ServiceController.IsRegistered<TeamBattleGameplay>);
        await ComeHome();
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
        await Press("CharacterOutfits");
        await Wait.Seconds(2 * Pause, TimeSource.Unscaled);
        await Press("BuyOutfit");
        await ComeHome();
    }

    static bool IsSkinForSale(Button button) => button is { Name: "BuySkin", IsLocked: false };

    static bool IsUpgrade(Button button) =>
        (button.Name.StartsWith("Upgrade") && !button.IsLocked)
        || (button.Name == "Free" && MayTakeBreak);
}
