using System.Diagnostics;

namespace Tolva2.Debugging;

/// <summary>How long the player waited for the game, and how smoothly that runs now.</summary>
public sealed class LoadingTimeAndFPSDebugger : IService, IDebuggable
{
    float _loadingTime;

    public void OnServiceInitialize() =>
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Performance", order: 1);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.LabelField("Loading Time", () => $"{_loadingTime:0.00}");
        group.ButtonField("Toggle FPS", ToggleFPSCounter);
    }

    /// <summary>The game can be played from now on.</summary>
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
