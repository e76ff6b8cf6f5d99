using System.Numerics;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>How large the window is, where the canvas lies in it, and what is remembered of that.</summary>
static class WindowShape
{
    const string WidthKey = "Window.Width";
    const string HeightKey = "Window.Height";
    const string FullScreenKey = "Window.FullScreen";

    /// <summary>The rest is left to title bars and panels.</summary>
    const float ShareOfMonitor = 0.9f;

    /// <summary>Of the first window, where the monitor is as wide.</summary>
    const float WideShape = 16 / 9f;

    const double SecondsAfterChange = 0.2;
    const double SecondsBetweenLooks = 1;

    const int LongestWait = 20;
    const double Glance = 0.005;

    static Vector2 _size;
    static float _scale;
    static double _lastChange;
    static double _nextLook;
    static Monitor _monitor;

    /// <summary>The window filled the screen when another monitor came.</summary>
    static bool _hasLostPlace;

    public static (int Width, int Height) Smallest => (270, 480);

    public static bool IsFullScreen => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    /// <summary>As the player left it; the first time, as large as the monitor allows.</summary>
    public static void Restore()
    {
        _monitor = Monitor.Current;
        Raylib.SetWindowMinSize(Smallest.Width, Smallest.Height);
        PutInTheMiddle(
            Preferences.Has(HeightKey)
                ? new(Preferences.GetInt(WidthKey), Preferences.GetInt(HeightKey))
                : FirstSize(_monitor.Size * ShareOfMonitor)
        );
        if (Preferences.GetInt(FullScreenKey) == 1)
            ToggleFullScreen();
        AwaitSize();
    }

    /// <summary>Another monitor may have taken the place of this one, or the window was moved to it. Answers whether that is so.</summary>
    public static bool FollowMonitor()
    {
        if (Raylib.GetTime() < _nextLook)
            return false;
        _nextLook = Raylib.GetTime() + SecondsBetweenLooks;
        var monitor = Monitor.Current;
        if (monitor == _monitor || monitor == default)
            return false;
        _monitor = monitor;
        _hasLostPlace = IsFullScreen;
        if (IsFullScreen)
            Put(monitor.Corner, monitor.Size);
        else if (_size.X > monitor.Size.X || _size.Y > monitor.Size.Y)
            PutInTheMiddle(monitor.Size * ShareOfMonitor);
        return true;
    }

    public static void Resize(int width, int height)
    {
        if ((Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) == (width, height))
            return;
        Raylib.SetWindowSize(width, height);
        AwaitSize();
        FitCanvas(atOnce: true);
    }

    public static void Remember()
    {
        Preferences.Set(WidthKey, (int)_size.X);
        Preferences.Set(HeightKey, (int)_size.Y);
        Preferences.Set(FullScreenKey, IsFullScreen ? 1 : 0);
    }

    public static void ToggleFullScreen()
    {
        var size = _size;
        Raylib.ToggleBorderlessWindowed();
        if (IsFullScreen || !_hasLostPlace)
            return;
        _hasLostPlace = false;
        PutInTheMiddle(Vector2.Min(size, _monitor.Size * ShareOfMonitor));
    }

    /// <summary>Centres the canvas, as large as it fits; pictures are drawn for the size in which they are shown.</summary>
    public static void FitCanvas(bool atOnce = false)
    {
        var window = new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var scale = Math.Min(window.X / Camera.CanvasSize.X, window.Y / Camera.CanvasSize.Y);
        if (scale <= 0)
            return;
        // Whole pixels, so that nothing shines through between the canvas and what is beside it.
        var size = Vector2.Round(Camera.CanvasSize * scale);
        var corner = Vector2.Truncate((window - size) / 2);
        GraphicsDevice.Viewport = new(corner.X, corner.Y, size.X, size.Y);
        GraphicsDevice.WindowSize = window;
        if (scale != _scale)
            (_scale, _lastChange) = (scale, Raylib.GetTime());
        // While the player drags the edge, pictures are only stretched; at the end they are drawn anew.
        if (atOnce || Raylib.GetTime() - _lastChange > SecondsAfterChange)
            Atlas.PixelsPerUnit = scale;
        if (!IsFullScreen)
            _size = new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }

    static Vector2 FirstSize(Vector2 largest) =>
        largest.X > largest.Y
            ? new(Math.Min(largest.X, largest.Y * WideShape), largest.Y)
            : Camera.CanvasSize
                * Math.Min(largest.X / Camera.CanvasSize.X, largest.Y / Camera.CanvasSize.Y);

    static void PutInTheMiddle(Vector2 size)
    {
        size = Vector2.Max(Vector2.Min(size, _monitor.Size), new(Smallest.Width, Smallest.Height));
        Put(_monitor.Corner + (_monitor.Size - size) / 2, size);
        _size = size;
    }

    static void Put(Vector2 corner, Vector2 size)
    {
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    /// <summary>The system resizes when it likes. A picture drawn before that would be small and stand in a corner.</summary>
    static void AwaitSize()
    {
        var isResized = false;
        for (var i = 0; i < LongestWait; i++)
        {
            Raylib.EndDrawing();
            if (isResized && !Raylib.IsWindowResized())
                return;
            isResized |= Raylib.IsWindowResized();
            Raylib.WaitTime(Glance);
        }
    }

    /// <summary>From the window, whose first row is the uppermost, to the canvas.</summary>
    public static Vector2 ToCanvas(Vector2 place)
    {
        var area = GraphicsDevice.Viewport;
        var pixels = place * (Raylib.GetRenderWidth() / (float)Raylib.GetScreenWidth());
        return new Vector2(pixels.X - area.X, Raylib.GetRenderHeight() - pixels.Y - area.Y)
            * (Camera.CanvasSize.X / area.Width);
    }
}
