using System.Numerics;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// The window of the game: it shows the canvas as large as it fits, hands on what the player does, and stands still while
/// nobody looks.
/// </summary>
public static class GameWindow
{
    const string WidthKey = "Window.Width";
    const string HeightKey = "Window.Height";
    const string FullScreenKey = "Window.FullScreen";
    const float ShareOfMonitor = 0.9f;
    const double SleepWhileUnseen = 0.05;

    static readonly List<string> WantedShots = [];
    static (int, int) _sizeBefore;
    static int _frameCap;
    static bool _isForTrials;

    public static bool IsOpen { get; private set; }

    /// <summary>The colour beside the canvas.</summary>
    public static Colour Surround { get; set; } = "#2F93D8";

    /// <summary>Opens the window; false, with one clear line, where there is no display.</summary>
    public static bool TryOpen(WindowOptions options)
    {
        if (OperatingSystem.IsLinux() && !HasDisplay)
        {
            Log.Error("There is no display to open a window on");
            return false;
        }
        _isForTrials = options.IsForTrials;
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.Msaa4xHint);
        var (width, height) = options.Size ?? RememberedSize();
        Raylib.InitWindow(width, height, options.Title);
        if (!Raylib.IsWindowReady())
        {
            Log.Error("The window could not be opened");
            return false;
        }
        Raylib.SetExitKey(KeyboardKey.Null);
        if (options.Size is null)
            FitToMonitor();
        GraphicsCard.Start();
        if (!_isForTrials)
            Speakers.Open();
        IsOpen = true;
        FitCanvas();
        if (!_isForTrials && Preferences.GetInt(FullScreenKey) == 1)
            ToggleFullScreen();
        return true;
    }

    /// <summary>Plays until the player or the game wants to quit.</summary>
    public static void Run()
    {
        while (!Raylib.WindowShouldClose() && !App.WantsToQuit)
            Frame(Raylib.GetFrameTime());
    }

    /// <summary>One frame of the game and of the window.</summary>
    public static void Frame(double elapsed)
    {
        if (!_isForTrials)
        {
            FollowCap();
            App.SetPaused(Raylib.IsWindowMinimized());
            App.SetFocus(Raylib.IsWindowFocused());
            if (App.IsPaused || !App.HasFocus)
            {
                Raylib.WaitTime(SleepWhileUnseen);
                Raylib.PollInputEvents();
                return;
            }
            Devices.Feed(ToCanvas);
            if (Raylib.IsKeyPressed(KeyboardKey.F11) || IsAltEnter)
                ToggleFullScreen();
        }
        FitCanvas();
        GameLoop.Frame(elapsed);
        Raylib.EndDrawing();
    }

    /// <summary>Writes what is seen to a file, at the end of the next frame.</summary>
    public static void Shot(string path) => WantedShots.Add(path);

    public static void Close()
    {
        if (!IsOpen)
            return;
        Speakers.Close();
        GraphicsCard.Stop();
        Raylib.CloseWindow();
        IsOpen = false;
    }

    public static bool IsFullScreen => IsOpen && Raylib.IsWindowFullscreen();

    public static void ToggleFullScreen()
    {
        if (Raylib.IsWindowFullscreen())
        {
            Raylib.ToggleFullscreen();
            Raylib.SetWindowSize(_sizeBefore.Item1, _sizeBefore.Item2);
        }
        else
        {
            _sizeBefore = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
            var monitor = Raylib.GetCurrentMonitor();
            Raylib.SetWindowSize(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
            Raylib.ToggleFullscreen();
        }
        Preferences.Set(FullScreenKey, Raylib.IsWindowFullscreen() ? 1 : 0);
    }

    internal static void BeginDrawing()
    {
        Raylib.BeginDrawing();
        var rgba = Surround.ToRgba();
        Raylib.ClearBackground(
            new((byte)(rgba >> 24), (byte)(rgba >> 16), (byte)(rgba >> 8), byte.MaxValue)
        );
    }

    internal static void TakeShots()
    {
        foreach (var path in WantedShots)
        {
            var image = Raylib.LoadImageFromScreen();
            Raylib.ExportImage(image, path);
            Raylib.UnloadImage(image);
        }
        WantedShots.Clear();
    }

    static bool HasDisplay =>
        !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
        || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));

    static bool IsAltEnter =>
        Raylib.IsKeyDown(KeyboardKey.LeftAlt) && Raylib.IsKeyPressed(KeyboardKey.Enter);

    static (int, int) RememberedSize() =>
        (Preferences.GetInt(WidthKey, 540), Preferences.GetInt(HeightKey, 960));

    /// <summary>The first time, the window is as high as the monitor allows.</summary>
    static void FitToMonitor()
    {
        if (Preferences.Has(HeightKey))
            return;
        var monitor = Raylib.GetCurrentMonitor();
        var height = (int)(Raylib.GetMonitorHeight(monitor) * ShareOfMonitor);
        var width = (int)(height * Camera.Canvas.X / Camera.Canvas.Y);
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((Raylib.GetMonitorWidth(monitor) - width) / 2, 0);
    }

    static void FollowCap()
    {
        if (_frameCap != Clock.FrameCap)
            Raylib.SetTargetFPS(_frameCap = Clock.FrameCap);
    }

    /// <summary>Centres the canvas in the window; what is drawn follows its size.</summary>
    static void FitCanvas()
    {
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var scale = Math.Min(width / Camera.Canvas.X, height / Camera.Canvas.Y);
        var size = Camera.Canvas * scale;
        GraphicsCard.Viewport = new((width - size.X) / 2, (height - size.Y) / 2, size.X, size.Y);
        Atlas.PixelsPerUnit = scale;
        if (_isForTrials || !Raylib.IsWindowResized() || Raylib.IsWindowFullscreen())
            return;
        Preferences.Set(WidthKey, width);
        Preferences.Set(HeightKey, height);
    }

    static Vector2 ToCanvas(Vector2 mouse)
    {
        var area = GraphicsCard.Viewport;
        var place = new Vector2(mouse.X - area.X, Raylib.GetRenderHeight() - mouse.Y - area.Y);
        return place * (Camera.Canvas.X / area.Width);
    }
}
