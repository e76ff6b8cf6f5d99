using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.BattleRoyale;
using Tolva2.Breaks;
using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Engagement;
using Tolva2.Events;
using Tolva2.Friends;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.Ladder;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Outfits;
using Tolva2.Powers;
using Tolva2.Presentation;
using Tolva2.Profiles;
using Tolva2.Reminders;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.SeasonPass;
using Tolva2.Shop;
using Tolva2.Skins;
using Tolva2.Standard;
using Tolva2.TeamBattle;
using Tolva2.Ui;
using Tolva2.Wardrobe;
using Tolva2.WeeklyMissions;
using Tolva2.World;
using Tolva2.WorldUi;
using Tolva2.XPRoad;

namespace Tolva2.Boot;

/// <summary>Lists the services of the whole game. Each folder declares its own in a <see cref="ServiceRegistrations"/>.</summary>
static class AdditionalServiceRegistryModel
{
    /// <summary>Services that belong to the same service controller start in this order.</summary>
    static readonly ServiceRegistrations[] ServicesByFolder =
    [
        DebuggingServices.All,
        CloudServices.All,
        SdkServices.All,
        EngagementServices.All,
        AudioServices.All,
        UiServices.All,
        PresentationServices.All,
        ProfileServices.All,
        WorldServices.All,
        EconomyServices.All,
        EconomyUiServices.All,
        SkinServices.All,
        MissionServices.All,
        CharacterServices.All,
        MatchServices.All,
        ArenaItemServices.All,
        PowerServices.All,
        ChestServices.All,
        BreakServices.All,
        RewardLadderServices.All,
        FriendServices.All,
        LevelEndServices.All,
        WeeklyMissionsServices.All,
        SeasonPassServices.All,
        XPRoadServices.All,
        EventServices.All,
        WardrobeServices.All,
        JourneyServices.All,
        WorldUiServices.All,
        JourneyUiServices.All,
        ScreenServices.All,
        OutfitsServices.All,
        CharacterUiServices.All,
        ShopServices.All,
        BootServices.All,
        TeamBattleServices.All,
        BattleRoyaleServices.All,
        CalendarServices.All,
        ReminderServices.All,
        CodingStandardServices.All,
    ];

    /// <summary>Returns the services that this service controller can create without further preparation.</summary>
    public static IEnumerable<Type> GetServiceTypes(ServiceControllerIds id) =>
        ServicesByFolder.SelectMany(folder => folder.ServiceTypes.GetValueOrDefault(id, []));

    /// <summary>Creates the services of this controller that need scene objects or other preparation.</summary>
    public static object[] MakeSceneServices(ServiceControllerIds id) =>
        [
            .. ServicesByFolder.SelectMany(folder =>
                folder.ServiceFactories.GetValueOrDefault(id, () => [])()
            ),
        ];
}
