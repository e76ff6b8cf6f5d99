using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// The game's window: it shows the canvas and reads the player's input. While it is minimised or lacks the focus, the game stands
/// still. Tests run the game without a window, through <see cref="GameLoop.RunFrame"/>.
/// </summary>
public static class GameWindow
{
    /// <summary>Time between two frames while the game is in the background.</summary>
    const int BackgroundFrameMilliseconds = 50;

    /// <summary>While the game is in the background, only one of this many frames is drawn.</summary>
    const int BackgroundFramesPerPicture = 20;

    static readonly List<string> RequestedScreenshots = [];
    static int _backgroundFrames;
    static bool _isAutomated;
    static volatile bool _mustComeToFront;

    public static bool IsOpen { get; private set; }

    public static bool IsFullScreen => IsOpen && WindowPlacement.IsFullScreen;

    /// <summary>Whether the screen stays on even if the player does nothing. Not all systems support this.</summary>
    public static bool KeepsScreenOn
    {
        get;
        set
        {
            if (field == value || !IsOpen)
                return;
            field = value;
            ScreenSaver.SetSuspended(value);
        }
    }

    /// <summary>Top and bottom colours of the window's background, which is visible where no camera draws.</summary>
    public static (Colour Top, Colour Bottom) LetterboxColours { get; } = ("#74E2E4", "#2AB0CC");

    /// <summary>
    /// Opens the window and runs the game until it quits. Returns false if the window could not be opened. The reason is then in
    /// the log.
    /// </summary>
    public static bool Run(WindowOptions options, Action startGame)
    {
        if (!TryOpen(options))
            return false;
        using var interrupt = QuitOn(PosixSignal.SIGINT);
        using var end = QuitOn(PosixSignal.SIGTERM);
        using var closedTerminal = QuitOn(PosixSignal.SIGHUP);
        startGame();
        var last = Stopwatch.GetTimestamp();
        while (!Raylib.WindowShouldClose() && !App.IsQuitRequested)
        {
            var now = Stopwatch.GetTimestamp();
            RunFrame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
        }
        WindowPlacement.Save();
        GameLoop.Shutdown();
        Close();
        return true;
    }

    /// <summary>
    /// Matches the frame rate to the player's monitor, up to this limit. Until the first call, frames run faster, so that the
    /// game loads sooner.
    /// </summary>
    public static void EnableVSync(int maxFramesPerSecond)
    {
        if (IsOpen && !_isAutomated)
            FramePacer.Start(maxFramesPerSecond);
    }

    public static void ToggleFullScreen()
    {
        if (IsOpen)
            WindowPlacement.ToggleFullScreen();
    }

    /// <summary>Resizes the window, as if the player had dragged its edge.</summary>
    public static void Resize(int width, int height) => WindowPlacement.Resize(width, height);

    /// <summary>Restores the window and gives it the focus in the next frame. Can be called from any thread.</summary>
    public static void BringToFront() => _mustComeToFront = true;

    public static bool TryOpen(WindowOptions options)
    {
        if (!Display.IsAvailable)
        {
            Log.Error("There is no display with OpenGL to open a window on");
            return false;
        }
        _isAutomated = options.IsAutomatedRun;
        Raylib.SetConfigFlags(
            ConfigFlags.ResizableWindow
                | ConfigFlags.Msaa4xHint
                | ConfigFlags.HiddenWindow
                // Otherwise a minimised window would sleep until the player restores it, and BringToFront would not work.
                | ConfigFlags.AlwaysRunWindow
        );
        var (width, height) = options.Size ?? WindowPlacement.MinWindowSize;
        Display.OpenWindow(width, height, options.Title);
        if (!Raylib.IsWindowReady())
        {
            Log.Error("The window could not be opened");
            return false;
        }
        Raylib.SetExitKey(KeyboardKey.Null);
        MissedTapDetector.StartListening();
        if (options.Icon is { } icon)
            WindowIcon.Show(icon);
        if (options.Size is null)
            WindowPlacement.RestoreSavedPlacement();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        GraphicsDevice.Start();
        if (!_isAutomated)
            AudioDevice.Open();
        IsOpen = true;
        WindowPlacement.FitCanvasToWindow(redrawNow: true);
        return true;
    }

    /// <summary>Runs and shows one frame of the game. Called in a loop until the game quits.</summary>
    public static void RunFrame(double elapsedSeconds)
    {
        if (_isAutomated)
        {
            RunAndPresentFrame(elapsedSeconds);
            return;
        }
        if (_mustComeToFront)
            Show();
        if (WindowPlacement.AdaptToMonitorChange())
            FramePacer.Restart();
        if (UpdateBackgroundState())
        {
            RunBackgroundFrame(elapsedSeconds);
            return;
        }
        Clock.SyncWithSystemClock();
        if (InputPoller.ConsumeFullScreenToggle())
            WindowPlacement.ToggleFullScreen();
        RunAndPresentFrame(elapsedSeconds);
        FramePacer.WaitForNextFrame();
    }

    /// <summary>Whether only frames with a requested screenshot are drawn, so that long automated runs take less time.</summary>
    public static bool DrawsOnlyForScreenshots { get; set; }

    internal static bool NeedsDrawing => !DrawsOnlyForScreenshots || RequestedScreenshots.Count > 0;

    /// <summary>Saves the content of the window as a PNG file as soon as the next frame is drawn.</summary>
    public static void RequestScreenshot(string path) => RequestedScreenshots.Add(path);

    public static void Close()
    {
        if (!IsOpen)
            return;
        GraphicsDevice.Stop();
        Raylib.CloseWindow();
        IsOpen = false;
        AudioDevice.Close();
    }

    /// <summary>Called when the connection to the display is lost. Shuts the game down without using the window.</summary>
    internal static void OnDisplayLost()
    {
        IsOpen = false;
        Log.Error("The display is gone, and the game ends");
        GameLoop.Shutdown();
    }

    internal static void SaveRequestedScreenshots()
    {
        foreach (var path in RequestedScreenshots)
            Screenshot.Save(path);
        RequestedScreenshots.Clear();
    }

    /// <summary>Makes the game quit normally when the system sends this signal, as if the player had closed the window.</summary>
    static PosixSignalRegistration QuitOn(PosixSignal signal) =>
        PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            App.Quit();
        });

    static void Show()
    {
        _mustComeToFront = false;
        if (Raylib.IsWindowMinimized())
            Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    static bool UpdateBackgroundState()
    {
        App.SetPaused(Raylib.IsWindowMinimized());
        App.SetFocus(Raylib.IsWindowFocused());
        return App.IsPaused || !App.HasFocus;
    }

    /// <summary>
    /// Replaces a normal frame while the window is minimised or lacks the focus. The game stands still, but its window is redrawn
    /// and <see cref="Clock.RealTime"/> goes on.
    /// </summary>
    static void RunBackgroundFrame(double elapsedSeconds)
    {
        GameLoop.RunBackgroundFrame(elapsedSeconds);
        var isPictureDue = _backgroundFrames++ % BackgroundFramesPerPicture == 0;
        if (!App.IsPaused && (isPictureDue || Raylib.IsWindowResized()))
        {
            WindowPlacement.FitCanvasToWindow();
            Renderer.Draw();
            Raylib.EndDrawing();
        }
        else
            Raylib.PollInputEvents();
        if (isPictureDue)
            App.RaiseBackgroundTick(DateTime.UtcNow);
        // Raylib's own method would keep the CPU busy for a part of the time.
        Thread.Sleep(BackgroundFrameMilliseconds);
    }

    static void RunAndPresentFrame(double elapsedSeconds)
    {
        WindowPlacement.FitCanvasToWindow();
        GameLoop.RunFrame(elapsedSeconds);
        if (!_isAutomated)
            FramePacer.WaitToPresent();
        Raylib.EndDrawing();
    }
}
