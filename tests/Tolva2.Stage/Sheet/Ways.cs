using System.Reflection;
using Tolva2.ArenaItems;
using Tolva2.BattleRoyale;
using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Events;
using Tolva2.Friends;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.Ladder;
using Tolva2.LevelEnd;
using Tolva2.Outfits;
using Tolva2.Powers;
using Tolva2.Reminders;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.SeasonPass;
using Tolva2.Shop;
using Tolva2.Skins;
using Tolva2.TeamBattle;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;
using Tolva2.XPRoad;

namespace Tolva2.Stage;

/// <summary>How to come from the home screen to each view. Whatever is not listed simply opens.</summary>
static class Ways
{
    const string ToMatch = "begin; wait 3; own 30; wait 1";
    const string ToLava =
        "test BattleRoyaleEvent Open; wait 1; tap Play; until BattleRoyaleScreenView; wait 6";

    static readonly Dictionary<Type, string> Steps = new()
    {
        [typeof(HomeScreenView)] = "wait 0",
        [typeof(XPRoadScreenView)] = "test XPRoad CompleteAllPending; tap XPRoad; wait 2",
        [typeof(XPRoadRankUpPopupView)] =
            "test XPRoad IncrementRank; tap XPRoad; until XPRoadRankUpPopupView",
        [typeof(ShopScreenView)] = "tap Shop; until ShopScreenView 3",
        [typeof(WorldScreenView)] = "tap World; until WorldScreenView 5; wait 2",
        [typeof(JourneyScreenView)] =
            "test TolvaJourney JumpCountries 12; tap World; until JourneyScreenView 5; wait 2",
        [typeof(WorldLeagueLeaderboardPopupView)] =
            "tap World; until JourneyScreenView 5; wait 2; tap Leaderboard",
        [typeof(BattleRoyaleMainScreenView)] = "test BattleRoyaleEvent Open",
        [typeof(BattleRoyaleScreenView)] = ToLava,
        [typeof(BattleRoyaleWinPopupView)] =
            $"{ToLava}; test BattleRoyale Win; until BattleRoyaleWinPopupView",
        [typeof(BattleRoyaleResultScreenView)] =
            $"{ToLava}; test BattleRoyale Win; until BattleRoyaleResultScreenView; wait 2",
        [typeof(TeamBattleGameplayViewV2)] = "until TeamBattleGameplayViewV2; wait 4",
        [typeof(TeamBattleGameplayView)] =
            "until TeamBattleGameplayViewV2; wait 4; test TeamBattle FirstLayout",
        [typeof(TeamBattleScreenView)] = "test TeamBattleEvent FirstLayout",
        [typeof(GameScreenView)] = ToMatch,
        [typeof(RevivePopupView)] = $"{ToMatch}; die; until RevivePopupView 5",
        [typeof(RevivePopupViewV2)] = $"{ToMatch}; die; until RevivePopupViewV2 5",
        [typeof(LevelEndScreenView)] = "begin; wait 2; finish 20; until LevelEndScreenView; wait 8",
        [typeof(JourneyLevelEndScreenView)] =
            "begin; wait 2; finish 20; until JourneyLevelEndScreenView 10; wait 8",
        [typeof(BonusGameScreenView)] =
            "begin; wait 3; test Gameplay FillEverything; until BonusGameScreenView 15; wait 3",
        [typeof(SettingsPopupView)] = "test General OlderSettings",
        [typeof(ChestsPopupView)] = "chest Epic; until ChestsPopupView 3; wait 3",
        [typeof(PowersChestPopupView)] = "chest Epic; until PowersChestPopupView 3; wait 3",
        [typeof(SpecialOfferPopupView)] = "test DynamicSpecialOffer GenerateAndForceShow",
    };

    static readonly Dictionary<Type, Action> Doors = new()
    {
        [typeof(CollectToWinScreenView)] = () => Get<CollectToWinController>().Open(),
        [typeof(KillToWinScreenView)] = () => Get<KillToWinController>().Open(),
        [typeof(TeamBattleScreenViewV2)] = () => Get<TeamBattleController>().Open(),
        [typeof(TeamBattleGameplayViewV2)] = FightForTeam,
        [typeof(TeamBattleGameplayView)] = FightForTeam,
        [typeof(CharacterInfosScreenView)] = () => Get<CharacterDoor>().OpenSelected(),
        [typeof(CharacterDiscoveryScreenView)] = () =>
            Show<CharacterDiscoveryScreenView>()
                .Begin(Get<CharactersManager>().GetAllCharacters()[^1], null),
        [typeof(SkinUnlockedPopupView)] = () =>
            Get<SkinNotificationController>()
                .ShowSkinUnlockedPopup(Get<SkinController>().GetSkinById("PANDA"), null),
        [typeof(SkipitsIntroPopupViewV2)] = () =>
            Show<SkipitsIntroPopupViewV2>().Begin(new(Currency.SK, 5)),
        [typeof(OutfitsPopupView)] = () => Get<CharacterOutfitsController>().Show(),
        [typeof(CountryInstantWinView)] = () =>
            Get<InstantWinController>().ShowCountryInstantWin(() => { }),
        [typeof(ContinentUnlockedView)] = () =>
            Get<InstantWinController>().ShowContinentUnlocked(WorldAssets.Continents[1]),
        [typeof(WorldQuestPopupView)] = OfferQuest,
        [typeof(WorldLeagueLeaderboardPopupView)] = () => BeginLeague(),
        [typeof(WorldLeagueIntroScreenView)] = () =>
            Show<WorldLeagueIntroScreenView>().Play(BeginLeague()),
        [typeof(PowersBreakTimePopupView)] = () =>
            Show<PowersBreakTimePopupView>()
                .SetData(default, PowersBreakTimePopupView.PopupType.ChargeFaster),
        [typeof(PowerupBreakTimePopupView)] = () =>
            Show<PowerupBreakTimePopupView>().Show(PowerUps.OfMatch.First()),
        [typeof(ShortBreakView)] = () => ZandorHalvex.ShowRewardedVideo(null, "sheet"),
        [typeof(NotEnoughPopUpView)] = () =>
            Get<NotEnoughPopUpController>()
                .Help(new(Currency.GE, 2000), Placement.gameplay, () => { }),
    };

    public static async Task Go(Type view)
    {
        if (Doors.TryGetValue(view, out var open))
            open();
        if (Steps.TryGetValue(view, out var steps))
            await Script.Do(steps);
        else if (open is null)
            Show(view);
    }

    /// <summary>The player has conquered the world, and others want a part of it.</summary>
    static List<JourneyProfileModel> BeginLeague()
    {
        const int conquests = 120;
        if (!JourneyController.IsEnabled)
            throw new StageException("There is no journey");
        var journey = Get<JourneyController>();
        while (journey.DataModel.PlayerCountries.Count < conquests)
        {
            journey.Order.AddCurrentCountryToOwnedCountries();
            journey.Order.SetCurrentCountryToNext();
        }
        journey.League.StartWorldLeague();
        return journey.DataModel.EnemyProfiles;
    }

    static void FightForTeam()
    {
        TeamBattleController.Join(TeamBattleController.Red);
        TeamBattleController.Play();
    }

    static void OfferQuest()
    {
        var quests = Get<WorldQuestController>();
        quests.TrySetQuestAvailable(force: true);
        Show<WorldQuestPopupView>()
            .Show(quests.CurrentQuest ?? throw new StageException("There is no quest"));
    }

    static T Get<T>()
        where T : class, IService =>
        ServiceController.TryGet<T>() ?? throw new StageException($"There is no {typeof(T).Name}");

    static T Show<T>()
        where T : UIPopupView =>
        Get<UIController>().OpenPopup<T>() ?? throw new StageException("It does not open");

    /// <summary>The controller knows views by their class alone.</summary>
    static void Show(Type view)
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
