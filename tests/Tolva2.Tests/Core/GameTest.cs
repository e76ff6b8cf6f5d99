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
    const int Patience = 60 * Second;

    string _computer = "";

    protected GameTest()
    {
        MoveTo("Etc/UTC");
        Directory.CreateDirectory(Folder);
        Launch();
    }

    protected string Folder { get; } =
        Path.Combine(Path.GetTempPath(), $"tolva-{Guid.NewGuid():N}");

    /// <summary>Ends the game in order and starts it again on the same saved state.</summary>
    protected void Relaunch()
    {
        GameLoop.Shutdown();
        Preferences.Close();
        Launch();
    }

    /// <summary>The same on another computer, which has a saved state of its own.</summary>
    protected void Relaunch(string computer)
    {
        _computer = computer;
        Relaunch();
    }

    /// <summary>Sets the player's clock to that of this place, whatever the machine says.</summary>
    protected static void MoveTo(string timeZone)
    {
        if (Environment.GetEnvironmentVariable("TZ") == timeZone)
            return;
        Environment.SetEnvironmentVariable("TZ", timeZone);
        TimeZoneInfo.ClearCachedData();
    }

    /// <summary>Starts the game on what lies on the disk now, as after a loss of power.</summary>
    protected void PullThePlug()
    {
        // Frames of a test are shorter than those of a game, in which the disk keeps up.
        Preferences.WaitForDisk();
        var saved = Path.Combine(Folder, "preferences");
        var onDisk = File.ReadAllBytes(saved);
        GameLoop.Shutdown();
        Preferences.Close();
        File.WriteAllBytes(saved, onDisk);
        Launch();
    }

    /// <summary>Says what identifiers are worth in coins, whatever the table of the game says.</summary>
    protected static void SetCoins(params (string Id, int Coins)[] amounts)
    {
        FeatureManager.Configuration.EconomyBase.Config.CurrencyAmountJson = Json.Serialize(
            amounts.ToDictionary(it => it.Id, it => new { C = "CO", Q = it.Coins })
        );
        ServiceController.Get<EconomyController>().ApplyConfiguration();
    }

    /// <summary>A controller that starts these services at once.</summary>
    protected static SceneServiceController Serve(params IReadOnlyList<object> services) =>
        Serve(ServiceControllerIds.SceneMain, services);

    protected static SceneServiceController Serve(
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
    protected void RunUntil(Func<bool> isSo)
    {
        for (var i = 0; i < Patience && !isSo(); i++)
            Run();
        Assert.True(isSo());
    }

    protected void PressEscape() => Type(Key.Escape);

    public override void Dispose()
    {
        GameLoop.Shutdown();
        EventBus.ResetAllEvents();
        Preferences.Close();
        Directory.Delete(Folder, recursive: true);
        base.Dispose();
    }

    void Launch()
    {
        Preferences.Open(Path.Combine(Folder, _computer));
        TolvaStorage.Initialize();
        ZandorHalvex.Configuration = new();
        FeatureManager.Reset();
        JourneyController.ChooseMapOrJourney();
        DesktopNotifications.Send = null;
        FlightModeController.IsNetworkAvailable = static () => true;
        PreferencesSaver.RegisterForUpdate();
    }
}
