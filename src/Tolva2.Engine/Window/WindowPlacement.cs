using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Size of the window and position of the canvas in it. Both size and full-screen mode are saved.</summary>
static class WindowPlacement
{
    const string WidthKey = "Window.Width";
    const string HeightKey = "Window.Height";
    const string FullScreenKey = "Window.FullScreen";

    /// <summary>How much of the monitor the window may fill. The rest is for title bar and taskbar.</summary>
    const float MonitorFraction = 0.9f;

    /// <summary>Width divided by height of the window at the first start, if the monitor is wide.</summary>
    const float WideAspectRatio = 16 / 9f;

    const double SecondsUntilRedraw = 0.2;
    const double MonitorCheckSeconds = 1;

    const int MaxResizePolls = 20;
    const double ResizePollSeconds = 0.005;

    static Vector2 _windowedSize;
    static float _scale;
    static double _lastResizeTime;
    static double _nextMonitorCheck;
    static MonitorInfo _monitor;

    /// <summary>Whether the monitor changed in full-screen mode. The old size of the window may be too large for it.</summary>
    static bool _changedMonitorInFullScreen;

    public static (int Width, int Height) MinWindowSize => (270, 480);

    public static bool IsFullScreen => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    /// <summary>
    /// Restores the window's size from the last session. At the first start, the window is as large as the monitor allows.
    /// </summary>
    public static void RestoreSavedPlacement()
    {
        _monitor = MonitorInfo.Current;
        Raylib.SetWindowMinSize(MinWindowSize.Width, MinWindowSize.Height);
        CentreWindow(
            Preferences.Has(HeightKey)
                ? new(Preferences.GetInt(WidthKey), Preferences.GetInt(HeightKey))
                : GetDefaultSize(_monitor.Size * MonitorFraction)
        );
        if (Preferences.GetInt(FullScreenKey) == 1)
            ToggleFullScreen();
        WaitForResize();
    }

    /// <summary>
    /// Checks once per second if the window is on another monitor. If so, fits the window to it and returns true.
    /// </summary>
    public static bool AdaptToMonitorChange()
    {
        if (Raylib.GetTime() < _nextMonitorCheck)
            return false;
        _nextMonitorCheck = Raylib.GetTime() + MonitorCheckSeconds;
        var monitor = MonitorInfo.Current;
        if (monitor == _monitor || monitor == default)
            return false;
        _monitor = monitor;
        _changedMonitorInFullScreen = IsFullScreen;
        if (IsFullScreen)
            SetWindowBounds(monitor.Position, monitor.Size);
        else if (_windowedSize.X > monitor.Size.X || _windowedSize.Y > monitor.Size.Y)
            CentreWindow(monitor.Size * MonitorFraction);
        return true;
    }

    public static void Resize(int width, int height)
    {
        if ((Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) == (width, height))
            return;
        Raylib.SetWindowSize(width, height);
        WaitForResize();
        FitCanvasToWindow(redrawNow: true);
    }

    public static void Save()
    {
        Preferences.Set(WidthKey, (int)_windowedSize.X);
        Preferences.Set(HeightKey, (int)_windowedSize.Y);
        Preferences.Set(FullScreenKey, IsFullScreen ? 1 : 0);
    }

    public static void ToggleFullScreen()
    {
        var size = _windowedSize;
        Raylib.ToggleBorderlessWindowed();
        if (IsFullScreen || !_changedMonitorInFullScreen)
            return;
        _changedMonitorInFullScreen = false;
        CentreWindow(Vector2.Min(size, _monitor.Size * MonitorFraction));
    }

    /// <summary>Centres the canvas in the window and makes it as large as possible. Called in each frame.</summary>
    /// <param name="redrawNow">
    /// True to redraw pictures in the new size now, instead of after the player has resized the window.
    /// </param>
    public static void FitCanvasToWindow(bool redrawNow = false)
    {
        var window = new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var scale = Math.Min(window.X / Camera.CanvasSize.X, window.Y / Camera.CanvasSize.Y);
        if (scale <= 0)
            return;
        // Whole pixels, so that there is no gap between the canvas and the background beside it.
        var size = Vector2.Round(Camera.CanvasSize * scale);
        var corner = Vector2.Truncate((window - size) / 2);
        GraphicsDevice.Viewport = new(corner.X, corner.Y, size.X, size.Y);
        GraphicsDevice.WindowSize = window;
        if (scale != _scale)
            (_scale, _lastResizeTime) = (scale, Raylib.GetTime());
        // While the player resizes the window, pictures are only stretched. Afterwards they are redrawn in the new size.
        if (redrawNow || Raylib.GetTime() - _lastResizeTime > SecondsUntilRedraw)
            Atlas.PixelsPerCanvasUnit = scale;
        if (!IsFullScreen)
            _windowedSize = new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }

    static Vector2 GetDefaultSize(Vector2 maxSize) =>
        maxSize.X > maxSize.Y
            ? new(Math.Min(maxSize.X, maxSize.Y * WideAspectRatio), maxSize.Y)
            : Camera.CanvasSize
                * Math.Min(maxSize.X / Camera.CanvasSize.X, maxSize.Y / Camera.CanvasSize.Y);

    static void CentreWindow(Vector2 size)
    {
        size = Vector2.Max(
            Vector2.Min(size, _monitor.Size),
            new(MinWindowSize.Width, MinWindowSize.Height)
        );
        SetWindowBounds(_monitor.Position + (_monitor.Size - size) / 2, size);
        _windowedSize = size;
    }

    static void SetWindowBounds(Vector2 position, Vector2 size)
    {
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)position.X, (int)position.Y);
    }

    /// <summary>Waits until the system has resized the window. Frames drawn before that would be small and in a corner.</summary>
    static void WaitForResize()
    {
        var isResized = false;
        for (var i = 0; i < MaxResizePolls; i++)
        {
            Raylib.EndDrawing();
            if (isResized && !Raylib.IsWindowResized())
                return;
            isResized |= Raylib.IsWindowResized();
            Raylib.WaitTime(ResizePollSeconds);
        }
    }

    /// <summary>Converts a position in the window, where y runs down, to canvas coordinates, where y runs up.</summary>
    public static Vector2 WindowToCanvas(Vector2 position)
    {
        var area = GraphicsDevice.Viewport;
        var pixels = position * (Raylib.GetRenderWidth() / (float)Raylib.GetScreenWidth());
        return new Vector2(pixels.X - area.X, Raylib.GetRenderHeight() - pixels.Y - area.Y)
            * (Camera.CanvasSize.X / area.Width);
    }
}
