using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Reminders;
using Tolva2.Sdk;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Core;

/// <summary>A fresh game with a saved state of its own for one test.</summary>
public class GameTest : EngineTest
{
    const int MaxWaitFrames = 60 * Second;

    string _computerName = "";

    protected GameTest()
    {
        SetTimeZone("Etc/UTC");
        Directory.CreateDirectory(TestFolder);
        StartProgram();
    }

    protected string TestFolder { get; } =
        Path.Combine(Path.GetTempPath(), $"tolva-{Guid.NewGuid():N}");

    /// <summary>Ends the game in order and starts it again on the same saved state.</summary>
    protected void RestartProgram()
    {
        GameLoop.Shutdown();
        Preferences.Close();
        StartProgram();
    }

    /// <summary>The same on another computer, which has a saved state of its own.</summary>
    protected void RestartProgram(string computerName)
    {
        _computerName = computerName;
        RestartProgram();
    }

    /// <summary>Sets the player's clock to that of this place, whatever the machine says.</summary>
    protected static void SetTimeZone(string timeZone)
    {
        if (Environment.GetEnvironmentVariable("TZ") == timeZone)
            return;
        Environment.SetEnvironmentVariable("TZ", timeZone);
        TimeZoneInfo.ClearCachedData();
    }

    /// <summary>Starts the game on what lies on the disk now, as after a loss of power.</summary>
    protected void RestartAfterPowerLoss()
    {
        // Frames of a test are shorter than those of a game, in which the disk keeps up.
        Preferences.WaitForPendingWrites();
        var saved = Path.Combine(TestFolder, "preferences");
        var onDisk = File.ReadAllBytes(saved);
        GameLoop.Shutdown();
        Preferences.Close();
        File.WriteAllBytes(saved, onDisk);
        StartProgram();
    }

    /// <summary>Says what identifiers are worth in coins, whatever the table of the game says.</summary>
    protected static void SetCoinRewards(params (string Id, int Coins)[] rewards)
    {
        FeatureManager.Configuration.EconomyBase.Config.CurrencyAmountJson = Json.Serialize(
            rewards.ToDictionary(it => it.Id, it => new { C = "CO", Q = it.Coins })
        );
        ServiceController.Get<EconomyController>().ApplyConfiguredOverrides();
    }

    /// <summary>A controller that starts these services at once.</summary>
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
                SceneServices = services,
            }
        );

    /// <summary>Fails where it does not become so within a minute.</summary>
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
