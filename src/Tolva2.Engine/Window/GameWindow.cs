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
    const int Nap = 50;

    const int NapsForOnePicture = 20;

    static readonly List<string> WantedShots = [];
    static int _naps;
    static bool _isForTrials;
    static volatile bool _isCalled;

    public static bool IsOpen { get; private set; }

    public static bool IsFullScreen => IsOpen && WindowShape.IsFullScreen;

    /// <summary>The screen does not go dark while the game runs, where the system lets us ask for that.</summary>
    public static bool KeepsScreenOn
    {
        get;
        set
        {
            if (field == value || !IsOpen)
                return;
            field = value;
            ScreenSaver.Suspend(value);
        }
    }

    /// <summary>The colours beside the canvas where no camera looks.</summary>
    public static (Colour Top, Colour Foot) Surround { get; set; } = ("#58C4F0", "#2F93D8");

    /// <summary>
    /// Opens the window, lets the game begin, plays until the player or the game wants to quit, and ends everything in order. False,
    /// with one clear line in the log, where there is no display.
    /// </summary>
    public static bool Run(WindowOptions options, Action begin)
    {
        if (!TryOpen(options))
            return false;
        using var interrupt = QuitOn(PosixSignal.SIGINT);
        using var end = QuitOn(PosixSignal.SIGTERM);
        using var closedTerminal = QuitOn(PosixSignal.SIGHUP);
        begin();
        var last = Stopwatch.GetTimestamp();
        while (!Raylib.WindowShouldClose() && !App.IsQuitRequested)
        {
            var now = Stopwatch.GetTimestamp();
            Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
        }
        WindowShape.Remember();
        GameLoop.Shutdown();
        Close();
        return true;
    }

    /// <summary>
    /// From now on pictures follow the refreshes of the player's screen, so many a second at most. Until then the game hurries.
    /// </summary>
    public static void FollowScreen(int most)
    {
        if (IsOpen && !_isForTrials)
            FramePace.Begin(most);
    }

    public static void ToggleFullScreen()
    {
        if (IsOpen)
            WindowShape.ToggleFullScreen();
    }

    /// <summary>As if the player had pulled at its edge.</summary>
    public static void Resize(int width, int height) => WindowShape.Resize(width, height);

    /// <summary>Any thread may call.</summary>
    public static void ComeToFront() => _isCalled = true;

    public static bool TryOpen(WindowOptions options)
    {
        if (!Display.IsThere)
        {
            Log.Error("There is no display with OpenGL to open a window on");
            return false;
        }
        _isForTrials = options.IsForTrials;
        Raylib.SetConfigFlags(
            ConfigFlags.ResizableWindow
                | ConfigFlags.Msaa4xHint
                | ConfigFlags.HiddenWindow
                // Else a minimised window waits for the player, and hears nobody else.
                | ConfigFlags.AlwaysRunWindow
        );
        var (width, height) = options.Size ?? WindowShape.Smallest;
        Display.OpenWindow(width, height, options.Title);
        if (!Raylib.IsWindowReady())
        {
            Log.Error("The window could not be opened");
            return false;
        }
        Raylib.SetExitKey(KeyboardKey.Null);
        QuickTaps.Begin();
        if (options.Icon is { } icon)
            WindowIcon.Show(icon);
        if (options.Size is null)
            WindowShape.Restore();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        GraphicsDevice.Start();
        if (!_isForTrials)
            Speakers.Open();
        IsOpen = true;
        WindowShape.FitCanvas(atOnce: true);
        return true;
    }

    /// <summary>One frame of the game and of the window.</summary>
    public static void Frame(double elapsed)
    {
        if (_isForTrials)
        {
            Play(elapsed);
            return;
        }
        if (_isCalled)
            Show();
        if (WindowShape.FollowMonitor())
            FramePace.BeginAnew();
        if (IsStandingStill())
        {
            StandStill(elapsed);
            return;
        }
        Clock.SyncWithSystemClock();
        if (Devices.TakeWishForOtherMode())
            WindowShape.ToggleFullScreen();
        Play(elapsed);
        FramePace.Rest();
    }

    /// <summary>Draws only frames of which a shot is wanted, so that a long trial is as fast as without a window.</summary>
    public static bool DrawsOnlyShots { get; set; }

    internal static bool WantsPicture => !DrawsOnlyShots || WantedShots.Count > 0;

    /// <summary>Writes what is seen to a PNG file, at the end of the next frame.</summary>
    public static void Shot(string path) => WantedShots.Add(path);

    public static void Close()
    {
        if (!IsOpen)
            return;
        GraphicsDevice.Stop();
        Raylib.CloseWindow();
        IsOpen = false;
        Speakers.Close();
    }

    /// <summary>Ends the game in order where nothing can be asked of the window any more.</summary>
    internal static void Abandon()
    {
        IsOpen = false;
        Log.Error("The display is gone, and the game ends");
        GameLoop.Shutdown();
    }

    internal static void TakeShots()
    {
        foreach (var path in WantedShots)
            Screenshot.Save(path);
        WantedShots.Clear();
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
        _isCalled = false;
        if (Raylib.IsWindowMinimized())
            Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    static bool IsStandingStill()
    {
        App.SetPaused(Raylib.IsWindowMinimized());
        App.SetFocus(Raylib.IsWindowFocused());
        return App.IsPaused || !App.HasFocus;
    }

    /// <summary>The picture stays, also when the window is uncovered or resized; time passes on the real clocks only.</summary>
    static void StandStill(double elapsed)
    {
        Clock.AddBackgroundTime(elapsed);
        Input.ReleaseAllInput();
        var isPictureDue = _naps++ % NapsForOnePicture == 0;
        if (!App.IsPaused && (isPictureDue || Raylib.IsWindowResized()))
        {
            WindowShape.FitCanvas();
            Renderer.Draw();
            Raylib.EndDrawing();
        }
        else
            Raylib.PollInputEvents();
        if (isPictureDue)
            App.RaiseBackgroundTick(DateTime.UtcNow);
        // Raylib would stay awake for a part of the time.
        Thread.Sleep(Nap);
    }

    static void Play(double elapsed)
    {
        WindowShape.FitCanvas();
        GameLoop.RunFrame(elapsed);
        if (!_isForTrials)
            FramePace.AwaitTurn();
        Raylib.EndDrawing();
    }
}
