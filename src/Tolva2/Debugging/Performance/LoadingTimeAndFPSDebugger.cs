using System.Diagnostics;

namespace Tolva2.Debugging;

/// <summary>Debug page with the time that the game took to load, and a button that shows or hides the frame rate.</summary>
public sealed class LoadingTimeAndFPSDebugger : IService, IDebuggable
{
    float _loadingTime;

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Performance", order: 1);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.LabelField("Loading Time", () => $"{_loadingTime:0.00}");
        group.ButtonField("Toggle FPS", ToggleFPSCounter);
    }

    /// <summary>Stores how long the game took to load. Called when the game is ready to play.</summary>
    public void GameLoaded()
    {
        using var program = Process.GetCurrentProcess();
        _loadingTime = (float)(DateTime.Now - program.StartTime).TotalSeconds;
    }

    static void ToggleFPSCounter()
    {
        if (TolvaFPSCounter.Exists)
            TolvaFPSCounter.Remove();
        else
            TolvaFPSCounter.Create();
    }
}
