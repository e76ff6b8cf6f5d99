namespace Tolva2.Engine;

/// <summary>
/// Calculates when frames should start and when they should be shown, so that each is visible for the same number of monitor
/// refreshes. Turns VSync off if the machine is too slow for it.
/// </summary>
/// <param name="refreshSeconds">Seconds from one refresh of the monitor to the next.</param>
/// <param name="maxFramesPerSecond">Limit of the frame rate, even if the monitor is faster.</param>
sealed class FrameSchedule(double refreshSeconds, int maxFramesPerSecond, double now)
{
    /// <summary>Lowest frame rate with VSync. A machine that is too slow for it runs without VSync.</summary>
    const double MinVSyncFrameRate = 48;

    /// <summary>Limit of the frame rate while VSync is off.</summary>
    const double MaxFrameRateWithoutVSync = 60;

    /// <summary>
    /// Shortest time between two frames with VSync, as a fraction of the normal time. Limits the frame rate on systems that
    /// ignore VSync.
    /// </summary>
    const double MinIntervalFraction = 0.85;

    /// <summary>Total delay of late frames, in seconds, at which the frame rate is lowered or VSync is turned off.</summary>
    const double MaxLateSeconds = 0.5;

    /// <summary>How much of the total delay each punctual frame cancels, as a fraction of the frame's length.</summary>
    const double RecoveryFraction = 0.25;

    int _refreshesPerFrame = (int)Math.Ceiling(1 / refreshSeconds / maxFramesPerSecond - 0.01);
    double _lastPresentTime = now;
    double _lateSeconds;

    public bool UsesVSync { get; private set; } = true;

    /// <summary>How many seconds each frame is visible.</summary>
    public double Length =>
        UsesVSync ? _refreshesPerFrame * refreshSeconds : 1 / MaxFrameRateWithoutVSync;

    /// <summary>
    /// When a finished frame should be shown: just before the refresh at which it appears. If every refresh shows a new frame,
    /// this time has already passed, and there is no wait.
    /// </summary>
    public double PresentTime =>
        UsesVSync && _refreshesPerFrame > 1
            ? _lastPresentTime + (_refreshesPerFrame - 0.5) * refreshSeconds
            : _lastPresentTime;

    /// <summary>When the next frame may start. With VSync, this time has usually passed when the last frame is shown.</summary>
    public double NextFrameTime =>
        _lastPresentTime + Length * (UsesVSync ? MinIntervalFraction : 1);

    /// <summary>Called after each frame was shown. If too many are late, lowers the frame rate or turns VSync off.</summary>
    public void OnFramePresented(double now)
    {
        var isLate = now - _lastPresentTime > Length + refreshSeconds / 2;
        _lastPresentTime = now;
        _lateSeconds = Math.Max(0, _lateSeconds + Length * (isLate ? 2 : -RecoveryFraction));
        if (!UsesVSync || _lateSeconds < MaxLateSeconds)
            return;
        _lateSeconds = 0;
        if ((_refreshesPerFrame + 1) * refreshSeconds * MinVSyncFrameRate <= 1)
            _refreshesPerFrame++;
        else
            UsesVSync = false;
    }
}
