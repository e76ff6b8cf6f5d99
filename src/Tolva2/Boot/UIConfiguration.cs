using Tolva2.ArenaItems;
using Tolva2.BattleRoyale;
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
/// Every view of the game, with its layer, and how it comes and goes. A new one is a class that derives from
/// <see cref="UIScreenView"/> or <see cref="UIPopupView"/>, and a row here.
/// </summary>
public static class UIConfiguration
{
    static readonly UITransition Slide = new UISlideTransition { Duration = 0.3f };
    static readonly UITransition Fade = new UIFadeTransition { Duration = 0.2f };
    static readonly UITransition Pop = new UIPopupTransition
    {
        Duration = 0.3f,
        OutDuration = 0.18f,
    };

    static readonly UITransition FadeAndPop = new UIEventScreenTransition
    {
        Duration = 0.3f,
        OutDuration = 0.2f,
    };

    static readonly UITransition Grow = new UITransformTransition
    {
        Duration = 0.3f,
        OutDuration = 0.18f,
    };

    public static readonly UIViewConfig[] Views =
    [
        Of<HomeScreenView>(MainScreens, Slide, isCached: true),
        Of<PowerupsScreenView>(MainScreens, Slide),
        Of<CharacterSelectionScreenView>(MainScreens, Slide, isCached: true),
        Of<MissionsScreenView>(MainScreens, Slide),
        Of<XPRoadScreenView>(MainScreens, Slide, isCached: true),
        Of<XPRoadRankUpPopupView>(Popups, Fade),
        Of<SeasonPassScreenView>(MainScreens, Slide, isCached: true),
        Of<SeasonPassFtueView>(Popups, Pop),
        Of<SkinsScreenView>(MainScreens, Slide, isCached: true),
        Of<ShopScreenView>(MainScreens, Slide, isCached: true),
        Of<CharactersShopScreenView>(MainScreens, Slide, isCached: true),
        Of<WorldScreenView>(MainScreens, Slide, isCached: true),
        Of<JourneyScreenView>(MainScreens, Slide, isCached: true),
        Of<WorldLeagueLeaderboardPopupView>(Popups, Pop),
        Of<WorldLeagueIntroScreenView>(Popups, Fade),
        Of<CollectToWinScreenView>(UIViewLayerType.Screens, FadeAndPop),
        Of<KillToWinScreenView>(UIViewLayerType.Screens, FadeAndPop),
        Of<CharacterInfosScreenView>(MainScreens, Fade, isCached: true),
        Of<CharacterPowersTutorialScreenView>(UIViewLayerType.Screens, Fade),
        Of<BattleRoyaleMainScreenView>(UIViewLayerType.Screens, Fade),
        Of<BattleRoyaleScreenView>(UIViewLayerType.Screens),
        Of<BattleRoyaleResultScreenView>(UIViewLayerType.Screens, Fade),
        Of<BattleRoyaleWinPopupView>(Popups, Fade),
        Of<TeamBattleScreenViewV2>(UIViewLayerType.Screens, Fade),
        Of<TeamBattleScreenView>(UIViewLayerType.Screens, Fade),
        Of<TeamBattleGameplayViewV2>(UIViewLayerType.Screens),
        Of<TeamBattleGameplayView>(UIViewLayerType.Screens),
        Of<LevelEndScreenView>(UIViewLayerType.Screens, Fade, isCached: true),
        Of<JourneyLevelEndScreenView>(UIViewLayerType.Screens, Fade, isCached: true),
        Of<ChestsPopupView>(Popups, Fade),
        Of<PowersChestPopupView>(Popups, Fade),
        Of<CharacterDiscoveryScreenView>(Popups, Fade),
        Of<ChestroomScreenView>(UIViewLayerType.Screens, Fade),
        Of<EndlessRewardsScreenViewV2>(UIViewLayerType.Screens, Fade),
        Of<EndlessRewardsScreenView>(UIViewLayerType.Screens, Fade),
        Of<SkinUnlockedPopupView>(Popups, Fade),
        Of<WorldActivityLogPopupView>(Popups, Pop),
        Of<WorldQuestPopupView>(Popups, Pop),
        Of<SpecialOfferPopupView>(Popups, Fade),
        Of<SkipitsIntroPopupViewV2>(Popups, Pop),
        Of<OutfitsPopupView>(Popups, Pop),
        Of<CountryInstantWinView>(Popups, Fade),
        Of<ContinentUnlockedView>(Popups, Fade),
        Of<WorldCompletedView>(Popups, Fade),
        Of<SettingsPopupViewV2>(Popups, Grow),
        Of<SettingsPopupView>(Popups, Grow),
        Of<LanguagePopupView>(Popups, Pop),
        Of<AccountPopupView>(Popups, Pop),
        Of<FakeInvitePopupView>(Popups, Pop),
        Of<RemindersPopupView>(Popups, Pop),
        Of<NotSavedPopupView>(Popups, Pop),
        Of<SaveKeptPopupView>(Popups, Pop),
        Of<PictureGalleryPopupView>(Popups, Pop),
        Of<NotEnoughPopUpView>(Overlay, Pop),
        Of<ShortBreakView>(Overlay, Pop, isCached: true),
        Of<DebuggerMenu>(Overlay, Fade),
        Of<RevivePopupView>(Popups, Pop),
        Of<RevivePopupViewV2>(Popups, Pop),
        Of<PowerupBreakTimePopupView>(Popups, Pop),
        Of<PowersBreakTimePopupView>(Popups, Pop),
        Of<GameScreenView>(UIViewLayerType.Screens, isCached: true),
        Of<BonusGameScreenView>(UIViewLayerType.Screens),
        Of<BonusGameRvPopupView>(Popups, Pop),
    ];
}
