using System.Reflection;
using Tolva2.ArenaItems;
using Tolva2.BattleRoyale;
using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.Events;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.LevelEnd;
using Tolva2.Outfits;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Shop;
using Tolva2.Skins;
using Tolva2.TeamBattle;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;
using Tolva2.XPRoad;

namespace Tolva2.Stage;

/// <summary>Opens any view of the game from the home screen. Views that need some preparation are in a table.</summary>
static class ViewOpener
{
    const string StepsToMatch = "start-match; wait 3; own 30; wait 1";
    const string StepsToBattleRoyale =
        "debug BattleRoyaleEvent Open; wait 1; tap Play; until BattleRoyaleScreenView; wait 6";

    static readonly Dictionary<Type, Func<Task>> OpenersByView = new()
    {
        [typeof(HomeScreenView)] = OpenByScript("wait 0"),
        [typeof(XPRoadScreenView)] = OpenByScript(
            "debug XPRoad CompleteAllPending; tap XPRoad; wait 2"
        ),
        [typeof(XPRoadRankUpPopupView)] = OpenByScript(
            "debug XPRoad IncrementRank; tap XPRoad; until XPRoadRankUpPopupView"
        ),
        [typeof(ShopScreenView)] = OpenByScript("tap Shop; until ShopScreenView 3"),
        [typeof(WorldScreenView)] = OpenByScript("tap World; until WorldScreenView 5; wait 2"),
        [typeof(JourneyScreenView)] = OpenByScript(
            "debug TolvaJourney JumpCountries 12; tap World; until JourneyScreenView 5; wait 2"
        ),
        [typeof(WorldLeagueLeaderboardPopupView)] = OpenAndRunSteps(
            () => StartLeagueAndGetOpponents(),
            "tap World; until JourneyScreenView 5; wait 2; tap Leaderboard"
        ),
        [typeof(WorldLeagueIntroScreenView)] = OpenAndRunSteps(() =>
            Show<WorldLeagueIntroScreenView>().Play(StartLeagueAndGetOpponents())
        ),
        [typeof(CollectToWinScreenView)] = OpenAndRunSteps(() =>
            Get<CollectToWinController>().Open()
        ),
        [typeof(KillToWinScreenView)] = OpenAndRunSteps(() => Get<KillToWinController>().Open()),
        [typeof(CharacterInfosScreenView)] = OpenAndRunSteps(() =>
            Get<CharacterUiController>().OpenSelectedCharacterScreen()
        ),
        [typeof(BattleRoyaleMainScreenView)] = OpenByScript("debug BattleRoyaleEvent Open"),
        [typeof(BattleRoyaleScreenView)] = OpenByScript(StepsToBattleRoyale),
        [typeof(BattleRoyaleResultScreenView)] = OpenByScript(
            $"{StepsToBattleRoyale}; debug BattleRoyale Win; until BattleRoyaleResultScreenView; wait 2"
        ),
        [typeof(BattleRoyaleWinPopupView)] = OpenAndRunSteps(() =>
            Show<BattleRoyaleWinPopupView>().Show(Localization.Get("BRVictory"), () => { })
        ),
        [typeof(TeamBattleScreenViewV2)] = OpenAndRunSteps(() =>
            Get<TeamBattleController>().Open()
        ),
        [typeof(TeamBattleScreenView)] = OpenByScript("debug TeamBattleEvent FirstLayout"),
        [typeof(TeamBattleGameplayViewV2)] = OpenAndRunSteps(
            StartTeamBattle,
            "until TeamBattleGameplayViewV2; wait 4"
        ),
        [typeof(TeamBattleGameplayView)] = OpenAndRunSteps(
            StartTeamBattle,
            "until TeamBattleGameplayViewV2; wait 4; debug TeamBattle FirstLayout"
        ),
        [typeof(LevelEndScreenView)] = OpenByScript(
            "start-match; wait 2; finish 20; until LevelEndScreenView; wait 8"
        ),
        [typeof(JourneyLevelEndScreenView)] = OpenByScript(
            "start-match; wait 2; finish 20; until JourneyLevelEndScreenView 10; wait 8"
        ),
        [typeof(ChestsPopupView)] = OpenByScript(
            "open-chest Epic; until ChestsPopupView 3; wait 3"
        ),
        [typeof(PowersChestPopupView)] = OpenByScript(
            "open-chest Epic; until PowersChestPopupView 3; wait 3"
        ),
        [typeof(CharacterDiscoveryScreenView)] = OpenAndRunSteps(() =>
            Show<CharacterDiscoveryScreenView>()
                .StartReveal(Get<CharactersManager>().GetAllCharacters()[^1], null)
        ),
        [typeof(SkinUnlockedPopupView)] = OpenAndRunSteps(() =>
            Get<SkinNotificationController>()
                .ShowSkinUnlockedPopup(Get<SkinController>().GetSkinById("PANDA"), null)
        ),
        [typeof(WorldQuestPopupView)] = OpenAndRunSteps(ShowQuestPopup),
        [typeof(SpecialOfferPopupView)] = OpenByScript(
            "debug DynamicSpecialOffer GenerateAndForceShow"
        ),
        [typeof(SkipitsIntroPopupViewV2)] = OpenAndRunSteps(() =>
            Show<SkipitsIntroPopupViewV2>().ShowGift(new(Currency.SK, 5))
        ),
        [typeof(OutfitsPopupView)] = OpenAndRunSteps(() =>
            Get<CharacterOutfitsController>().Show()
        ),
        [typeof(CountryInstantWinView)] = OpenAndRunSteps(() =>
            Get<InstantWinController>().ShowCountryInstantWin(() => { })
        ),
        [typeof(ContinentUnlockedView)] = OpenAndRunSteps(() =>
            Get<InstantWinController>().ShowContinentUnlocked(WorldAssets.Continents[1])
        ),
        [typeof(WorldCompletedView)] = OpenAndRunSteps(() =>
            Get<InstantWinController>().ShowWorldCompleted()
        ),
        [typeof(SettingsPopupView)] = OpenByScript("debug General OlderSettings"),
        [typeof(NotEnoughPopUpView)] = OpenAndRunSteps(() =>
            Get<NotEnoughPopUpController>()
                .Help(new(Currency.GE, 2000), Placement.gameplay, () => { })
        ),
        [typeof(RewardedBreakView)] = OpenAndRunSteps(() =>
            ZandorHalvexWrapper.ShowRewardedVideo(null, "sheet")
        ),
        [typeof(RevivePopupView)] = OpenByScript($"{StepsToMatch}; die; until RevivePopupView 5"),
        [typeof(RevivePopupViewV2)] = OpenByScript(
            $"{StepsToMatch}; die; until RevivePopupViewV2 5"
        ),
        [typeof(PowerupBreakTimePopupView)] = OpenAndRunSteps(() =>
            Show<PowerupBreakTimePopupView>().Show(PowerUps.UsableInMatch.First())
        ),
        [typeof(PowersBreakTimePopupView)] = OpenByScript("start-match; wait 3", () =>
            Show<PowersBreakTimePopupView>()
                .SetData(default, PowersBreakTimePopupView.PopupType.ChargeFaster)
        ),
        [typeof(GameScreenView)] = OpenByScript(StepsToMatch),
        [typeof(BonusGameScreenView)] = OpenByScript(
            "start-match; wait 3; debug Gameplay FillEverything; until BonusGameScreenView 15; wait 3"
        ),
    };

    public static async Task OpenView(Type view)
    {
        if (OpenersByView.TryGetValue(view, out var go))
            await go();
        else
            OpenByType(view);
    }

    static Func<Task> OpenByScript(string script, Action? onDone = null) =>
        async () =>
        {
            await Script.Execute(script);
            onDone?.Invoke();
        };

    static Func<Task> OpenAndRunSteps(Action open, string stepsAfterwards = "") =>
        () =>
        {
            open();
            return Script.Execute(stepsAfterwards);
        };

    /// <summary>Conquers the world for the player, so that the world league begins. Returns the opponents.</summary>
    static List<JourneyProfileModel> StartLeagueAndGetOpponents()
    {
        const int conquests = 120;
        if (!JourneyController.IsEnabled)
            throw new StageException("The journey is switched off");
        var journey = Get<JourneyController>();
        while (journey.DataModel.PlayerCountries.Count < conquests)
        {
            journey.Order.AddCurrentCountryToOwnedCountries();
            journey.Order.SetCurrentCountryToNext();
        }
        journey.League.StartWorldLeague();
        return journey.DataModel.EnemyProfiles;
    }

    static void StartTeamBattle()
    {
        TeamBattleController.JoinTeam(TeamBattleController.Red);
        TeamBattleController.Play();
    }

    static void ShowQuestPopup()
    {
        var quests = Get<WorldQuestController>();
        quests.TrySetQuestAvailable(force: true);
        Show<WorldQuestPopupView>()
            .Show(quests.LatestQuest ?? throw new StageException("No quest is available"));
    }

    public static void StartQuestMatch()
    {
        Get<WorldQuestController>().TrySetQuestAvailable(force: true);
        Get<WorldFlowController>().StartQuestMatch();
    }

    static T Get<T>()
        where T : class, IService =>
        ServiceController.TryGet<T>()
        ?? throw new StageException($"{typeof(T).Name} is not available");

    static T Show<T>()
        where T : UIPopupView =>
        Get<UIController>().OpenPopup<T>()
        ?? throw new StageException($"{typeof(T).Name} does not open");

    /// <summary>Opens a view by its type. The controller has only generic methods for this, so reflection is necessary.</summary>
    static void OpenByType(Type view)
    {
        var open = view.IsSubclassOf(typeof(UIPopupView))
            ? nameof(UIController.OpenPopup)
            : nameof(UIController.OpenScreenSync);
        var method = typeof(UIController)
            .GetMethods()
            .Single(method => method.Name == open && method.IsGenericMethod)
            .MakeGenericMethod(view);
        method.Invoke(
            Get<UIController>(),
            BindingFlags.DoNotWrapExceptions,
            binder: null,
            [.. method.GetParameters().Select(parameter => parameter.DefaultValue)],
            culture: null
        );
    }
}
