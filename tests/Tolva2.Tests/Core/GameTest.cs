using Tolva2.Boot;
using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Journey;
using Tolva2.Missions;
using Tolva2.Reminders;
using Tolva2.Sdk;
using Tolva2.Tests.Engine;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Tests.Core;

/// <summary>Base class for tests that need the game's services but no full game. Each test has its own saved data.</summary>
public class GameTest : EngineTest
{
    const int MaxWaitFrames = 60 * Second;

    /// <summary>Services that many others use. They start together with the first services of a test.</summary>
    static readonly Type[] CommonServices =
    [
        typeof(TolvaDebugger),
        typeof(SaveStateController),
        typeof(StatisticsController),
        typeof(CharactersManager),
        typeof(MissionProgressController),
        typeof(WorldMapQuestTaskManager),
        typeof(WorldQuestController),
        typeof(WorldFixedOrderController),
        typeof(Tolva2.Boot.TimeProvider),
    ];

    string _computerName = "";

    protected GameTest()
    {
        SetTimeZone("Etc/UTC");
        Directory.CreateDirectory(TestFolder);
        StartProgram();
    }

    protected string TestFolder { get; } =
        Path.Combine(Path.GetTempPath(), $"tolva-{Guid.NewGuid():N}");

    /// <summary>Quits the game and starts it again with the same saved data.</summary>
    protected void RestartProgram()
    {
        GameLoop.Shutdown();
        Preferences.Close();
        StartProgram();
    }

    /// <summary>Quits the game and starts it on another simulated computer, which has its own saved data.</summary>
    protected void RestartProgram(string computerName)
    {
        _computerName = computerName;
        RestartProgram();
    }

    /// <summary>Sets the local time zone of the player, such as "Europe/Berlin".</summary>
    protected static void SetTimeZone(string timeZone)
    {
        if (Environment.GetEnvironmentVariable("TZ") == timeZone)
            return;
        Environment.SetEnvironmentVariable("TZ", timeZone);
        TimeZoneInfo.ClearCachedData();
    }

    /// <summary>Simulates a power loss: restarts the game with the data that is on the disk now.</summary>
    protected void RestartAfterPowerLoss()
    {
        // Tests run frames faster than a real game, so the disk needs time to catch up.
        Preferences.WaitForPendingWrites();
        var saved = Path.Combine(TestFolder, "preferences");
        var onDisk = File.ReadAllBytes(saved);
        GameLoop.Shutdown();
        Preferences.Close();
        File.WriteAllBytes(saved, onDisk);
        StartProgram();
    }

    /// <summary>Sets the number of coins that the given reward or price IDs stand for.</summary>
    protected static void SetCoinRewards(params (string Id, int Coins)[] rewards)
    {
        FeatureManager.Configuration.EconomyBase.Config.CurrencyAmountJson = Json.Serialize(
            rewards.ToDictionary(it => it.Id, it => new { C = "CO", Q = it.Coins })
        );
        ServiceController.Get<EconomyController>().ApplyConfiguredOverrides();
    }

    /// <summary>Creates a controller that starts the given services at once, and <see cref="CommonServices"/>.</summary>
    protected static SceneServiceController StartServices(params IReadOnlyList<object> services) =>
        StartServices(ServiceControllerIds.SceneMain, services);

    protected static SceneServiceController StartServices(
        ServiceControllerIds id,
        params IReadOnlyList<object> services
    ) =>
        new SceneObject($"{id}").Add(
            new SceneServiceController
            {
                Id = id,
                AutoInitialize = true,
                SceneServices = ServiceController.IsRegistered<TolvaDebugger>()
                    ? services
                    :
                    [
                        .. MakeCommonServicesExcept(services),
                        .. services.OfType<UIController>().SelectMany(MakeInterfaceParts),
                        .. services,
                    ],
                ServiceTypes = AdditionalServiceRegistryModel.GetServiceTypes(id),
            }
        );

    /// <summary>Runs frames until the condition is true. Fails after a minute of game time.</summary>
    protected void RunUntil(Func<bool> condition)
    {
        for (var i = 0; i < MaxWaitFrames && !condition(); i++)
            RunFrames();
        Assert.True(condition());
    }

    protected void PressEscape() => Type(Key.Escape);

    public override void Dispose()
    {
        GameLoop.Shutdown();
        EventBus.ResetAllEvents();
        Preferences.Close();
        Directory.Delete(TestFolder, recursive: true);
        base.Dispose();
    }

    static IEnumerable<object> MakeCommonServicesExcept(IReadOnlyList<object> ownServices) =>
        from type in CommonServices
        where !ownServices.Any(type.IsInstanceOfType)
        let service = Activator.CreateInstance(type)!
        select service is Component component ? new SceneObject(type.Name).Add(component) : service;

    /// <summary>Makes the parts of the interface that many views use.</summary>
    static object[] MakeInterfaceParts(UIController ui) =>
        [
            ui.GetLayerRoot(UIViewLayerType.ScreensOverlay).Add(new HeaderView(new())),
            ui.GetLayerRoot(UIViewLayerType.Overlay).Add(new PersistentConfettiView()),
            new EventButtonsGroupController(new()),
        ];

    void StartProgram()
    {
        Preferences.Open(Path.Combine(TestFolder, _computerName));
        TolvaStorage.Initialize();
        ZandorHalvex.Configuration = new();
        FeatureManager.Reset();
        JourneyController.ReadIsEnabledFromConfiguration();
        DesktopNotifications.Send = null;
        FlightModeController.IsNetworkAvailable = static () => true;
        PreferencesSaver.RegisterForUpdate();
    }
}
