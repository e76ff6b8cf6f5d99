using Tolva2.Boot;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Missions;
using Tolva2.SeasonPass;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.SeasonPass;

/// <summary>Base class for tests of the season pass, without the full game. Each test chooses the date.</summary>
public abstract class SeasonPassTest : GameTest
{
    /// <summary>In this time zone, the local date is different from the UTC date for most of the day.</summary>
    protected SeasonPassTest() => SetTimeZone("Pacific/Kiritimati");

    protected static SeasonPassManager Pass => ServiceController.Get<SeasonPassManager>();

    protected static SeasonMissionsController Missions =>
        ServiceController.Get<SeasonMissionsController>();

    protected static DailyBonusManager Daily => ServiceController.Get<DailyBonusManager>();

    protected static MissionProgressController Progress =>
        ServiceController.Get<MissionProgressController>();

    protected static IReadOnlyList<SeasonMissionModel> DailyMissions =>
        Missions.Sections[0].Missions;

    protected static Element AnyElement => new Element("Somewhere");

    protected static long GetBalance(Currency currency) =>
        CurrenciesController.GetCurrency(currency);

    protected static void SetDate(string date) =>
        Clock.SetUtc(DateTime.Parse(date, null).AddHours(12).ToUniversalTime());

    /// <summary>Starts the game at noon of the given date. The player has already joined the season.</summary>
    protected static void Start(string date, bool hasPowers = false)
    {
        SetDate(date);
        var config = FeatureManager.Configuration.SeasonPass.Config;
        config.IsEnabled = true;
        // These missions require conquered countries, but this test has no world map.
        config.MissionsRequirements = config
            .MissionsRequirements.Replace("[4, 35, 90]", "[0, 0, 0]")
            .Replace("[3, 30, 80]", "[0, 0, 0]");
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = hasPowers;
        FeatureManager.Initialize(() => 20);
        StartServices(
            ServiceControllerIds.SceneJourney,
            new SceneObject("Notifications").Add(new WeeklyMissionsNotificationController()),
            UserInterface
                .AddCanvas("Interface")
                .Object.Add(new UIController { Configuration = UIConfiguration.Views }),
            new EconomyController(),
            new SkinController(),
            new SkinNotificationController(),
            new CharactersManager(),
            new PowersChestController(),
            new ChestsController(),
            new MissionProgressController(),
            new SeasonPassManager(),
            new DailyBonusManager(),
            new SeasonMissionsController(),
            new SceneObject("Clock").Add(new SeasonDayMonitor())
        );
        Pass.MarkFtueValidated();
    }

    protected void Restart(string date, bool hasPowers = false)
    {
        RestartProgram();
        Start(date, hasPowers);
    }
}
