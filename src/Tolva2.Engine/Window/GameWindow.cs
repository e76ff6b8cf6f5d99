using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// The window of the game: it shows the canvas, hands on what the player does, and stands still while nobody looks. Without one
/// everything but drawing still runs, through <see cref="GameLoop.RunFrame"/>.
/// </summary>
public static class GameWindow
{
    /// <summary>In milliseconds.</summary>
    const int BackgroundFrameMilliseconds = 50;

    const int BackgroundFramesPerPicture = 20;

    static readonly List<string> RequestedScreenshots = [];
    static int _backgroundFrames;
    static bool _isAutomated;
    static volatile bool _mustComeToFront;

    public static bool IsOpen { get; private set; }

    public static bool IsFullScreen => IsOpen && WindowPlacement.IsFullScreen;

    /// <summary>The screen does not go dark while the game runs, where the system lets us ask for that.</summary>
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

    /// <summary>The colours beside the canvas where no camera looks.</summary>
    public static (Colour Top, Colour Foot) LetterboxColours { get; set; } = ("#58C4F0", "#2F93D8");

    /// <summary>
    /// Opens the window, lets the game begin, plays until the player or the game wants to quit, and ends everything in order. False,
    /// with one clear line in the log, where there is no display.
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
    /// From now on pictures follow the refreshes of the player's screen, so many a second at most. Until then the game hurries.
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

    /// <summary>As if the player had pulled at its edge.</summary>
    public static void Resize(int width, int height) => WindowPlacement.Resize(width, height);

    /// <summary>Any thread may call.</summary>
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
                // Else a minimised window waits for the player, and hears nobody else.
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

    /// <summary>One frame of the game and of the window.</summary>
    public static void RunFrame(double elapsedSeconds)
    {
        if (_isAutomated)
        {
            Play(elapsedSeconds);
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
        Play(elapsedSeconds);
        FramePacer.WaitForNextFrame();
    }

    /// <summary>Draws only frames of which a shot is wanted, so that a long trial is as fast as without a window.</summary>
    public static bool DrawsOnlyForScreenshots { get; set; }

    internal static bool NeedsDrawing => !DrawsOnlyForScreenshots || RequestedScreenshots.Count > 0;

    /// <summary>Writes what is seen to a PNG file, at the end of the next frame.</summary>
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

    /// <summary>Ends the game in order where nothing can be asked of the window any more.</summary>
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

    /// <summary>The system's wish to end the program is met in order, like a closed window.</summary>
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

    /// <summary>The picture stays, also when the window is uncovered or resized; time passes on the real clocks only.</summary>
    static void RunBackgroundFrame(double elapsedSeconds)
    {
        Clock.AddBackgroundTime(elapsedSeconds);
        Input.ReleaseAllInput();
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
        // Raylib would stay awake for a part of the time.
        Thread.Sleep(BackgroundFrameMilliseconds);
    }

    static void Play(double elapsedSeconds)
    {
        WindowPlacement.FitCanvasToWindow();
        GameLoop.RunFrame(elapsedSeconds);
        if (!_isAutomated)
            FramePacer.WaitToPresent();
        Raylib.EndDrawing();
    }
}
