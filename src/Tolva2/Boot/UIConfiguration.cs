using Tolva2.ArenaItems;
using Tolva2.BattleRoyale;
using Tolva2.Breaks;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Debugging;
using Tolva2.EconomyUi;
using Tolva2.Events;
using Tolva2.Friends;
using Tolva2.JourneyUi;
using Tolva2.Ladder;
using Tolva2.LevelEnd;
using Tolva2.Outfits;
using Tolva2.Powers;
using Tolva2.Reminders;
using Tolva2.Screens;
using Tolva2.SeasonPass;
using Tolva2.Shop;
using Tolva2.Skins;
using Tolva2.TeamBattle;
using Tolva2.Ui;
using Tolva2.Wardrobe;
using Tolva2.WeeklyMissions;
using Tolva2.WorldUi;
using Tolva2.XPRoad;
using static Tolva2.Ui.UIViewConfig;
using static Tolva2.Ui.UIViewLayerType;

namespace Tolva2.Boot;

/// <summary>
/// Lists all screens and popups with their layers and transitions. To add one, derive a class from <see cref="UIScreenView"/> or
/// <see cref="UIPopupView"/>, and add it here.
/// </summary>
public static class UIConfiguration
{
    static readonly UITransition Slide = new UISlideTransition { Duration = 0.3f };
    static readonly UITransition Fade = new UIFadeTransition { Duration = 0.2f };
    static readonly UITransition FadeAndPop = new UIEventScreenTransition
    {
        Duration = 0.3f,
        OutDuration = 0.2f,
    };
    static readonly UITransition Pop = new UIPopupTransition
    {
        Duration = 0.3f,
        OutDuration = 0.18f,
    };

    static readonly UITransition Grow = new UITransformTransition
    {
        Duration = 0.3f,
        OutDuration = 0.18f,
    };

    public static readonly UIViewConfig[] Views =
    [
        Make<HomeScreenView>(MainScreens, Slide, isCached: true),
        Make<PowerupsScreenView>(MainScreens, Slide),
        Make<CharacterSelectionScreenView>(MainScreens, Slide, isCached: true),
        Make<MissionsScreenView>(MainScreens, Slide),
        Make<XPRoadScreenView>(MainScreens, Slide, isCached: true),
        Make<XPRoadRankUpPopupView>(Popups, Fade),
        Make<SeasonPassScreenView>(MainScreens, Slide, isCached: true),
        Make<SeasonPassFtueView>(Popups, Pop),
        Make<SkinsScreenView>(MainScreens, Slide, isCached: true),
        Make<ShopScreenView>(MainScreens, Slide, isCached: true),
        Make<CharactersShopScreenView>(MainScreens, Slide, isCached: true),
        Make<WorldScreenView>(MainScreens, Slide, isCached: true),
        Make<JourneyScreenView>(MainScreens, Slide, isCached: true),
        Make<WorldLeagueLeaderboardPopupView>(Popups, Pop),
        Make<WorldLeagueIntroScreenView>(Popups, Fade),
        Make<CollectToWinScreenView>(UIViewLayerType.Screens, FadeAndPop),
        Make<KillToWinScreenView>(UIViewLayerType.Screens, FadeAndPop),
        Make<CharacterInfosScreenView>(MainScreens, Fade, isCached: true),
        Make<CharacterPowersTutorialScreenView>(UIViewLayerType.Screens, Fade),
        Make<BattleRoyaleMainScreenView>(UIViewLayerType.Screens, Fade),
        Make<BattleRoyaleScreenView>(UIViewLayerType.Screens),
        Make<BattleRoyaleResultScreenView>(UIViewLayerType.Screens, Fade),
        Make<BattleRoyaleWinPopupView>(Popups, Fade),
        Make<TeamBattleScreenViewV2>(UIViewLayerType.Screens, Fade),
        Make<TeamBattleScreenView>(UIViewLayerType.Screens, Fade),
        Make<TeamBattleGameplayViewV2>(UIViewLayerType.Screens),
        Make<TeamBattleGameplayView>(UIViewLayerType.Screens),
        Make<LevelEndScreenView>(UIViewLayerType.Screens, Fade, isCached: true),
        Make<JourneyLevelEndScreenView>(UIViewLayerType.Screens, Fade, isCached: true),
        Make<ChestsPopupView>(Popups, Fade),
        Make<PowersChestPopupView>(Popups, Fade),
        Make<CharacterDiscoveryScreenView>(Popups, Fade),
        Make<ChestroomScreenView>(UIViewLayerType.Screens, Fade),
        Make<EndlessRewardsScreenViewV2>(UIViewLayerType.Screens, Fade),
        Make<EndlessRewardsScreenView>(UIViewLayerType.Screens, Fade),
        Make<SkinUnlockedPopupView>(Popups, Fade),
        Make<WorldActivityLogPopupView>(Popups, Pop),
        Make<WorldQuestPopupView>(Popups, Pop),
        Make<SpecialOfferPopupView>(Popups, Fade),
        Make<SkipitsIntroPopupViewV2>(Popups, Pop),
        Make<OutfitsPopupView>(Popups, Pop),
        Make<CountryInstantWinView>(Popups, Fade),
        Make<ContinentUnlockedView>(Popups, Fade),
        Make<WorldCompletedView>(Popups, Fade),
        Make<SettingsPopupViewV2>(Popups, Grow),
        Make<SettingsPopupView>(Popups, Grow),
        Make<LanguagePopupView>(Popups, Pop),
        Make<AccountPopupView>(Popups, Pop),
        Make<FakeInvitePopupView>(Popups, Pop),
        Make<RemindersPopupView>(Popups, Pop),
        Make<SaveFailedPopupView>(Popups, Pop),
        Make<SaveMovedPopupView>(Popups, Pop),
        Make<PictureGalleryPopupView>(Popups, Pop),
        Make<NotEnoughPopUpView>(Overlay, Pop),
        Make<RewardedBreakView>(Overlay, Pop, isCached: true),
        Make<DebuggerMenu>(Overlay, Fade),
        Make<RevivePopupView>(Popups, Pop),
        Make<RevivePopupViewV2>(Popups, Pop),
        Make<PowerupBreakTimePopupView>(Popups, Pop),
        Make<PowersBreakTimePopupView>(Popups, Pop),
        Make<GameScreenView>(UIViewLayerType.Screens, isCached: true),
        Make<BonusGameScreenView>(UIViewLayerType.Screens),
        Make<BonusGameRvPopupView>(Popups, Pop),
    ];
}
