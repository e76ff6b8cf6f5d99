using Tolva2.Journey;
using Tolva2.Reminders;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Core;

/// <summary>A fresh game with a saved state of its own for one test.</summary>
public class GameTest : EngineTest
{
    string _computer = "";

    protected GameTest()
    {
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

    /// <summary>Starts the game on what lies on the disk now, as after a loss of power.</summary>
    protected void PullThePlug()
    {
        var saved = Path.Combine(Folder, "preferences");
        // For a moment, while a newer one takes its place, there is none.
        SpinWait.SpinUntil(() => File.Exists(saved));
        var onDisk = File.ReadAllBytes(saved);
        GameLoop.Shutdown();
        Preferences.Close();
        File.WriteAllBytes(saved, onDisk);
        Launch();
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
        JourneyController.ChooseMode();
        DesktopNotifications.Send = null;
        FlightModeController.IsReachable = static () => true;
        PreferencesSaver.RegisterForUpdate();
    }
}
