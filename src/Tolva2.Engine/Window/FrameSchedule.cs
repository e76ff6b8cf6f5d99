namespace Tolva2.Engine;

/// <summary>
/// Says when pictures are handed over, so that each is seen equally long: for one refresh of the player's screen, or for two or
/// three. Where the machine cannot keep up even with that, none waits for the screen any more.
/// </summary>
/// <param name="refreshSeconds">Seconds from one refresh to the next.</param>
/// <param name="maxFramesPerSecond">So many pictures a second are enough.</param>
sealed class FrameSchedule(double refreshSeconds, int maxFramesPerSecond, double now)
{
    /// <summary>Whoever waits for the screen shows no fewer pictures a second.</summary>
    const double MinVSyncFrameRate = 48;

    /// <summary>A machine that is slower than the screen shows as many as it can, up to this.</summary>
    const double MaxFrameRateWithoutVSync = 60;

    /// <summary>Should the system not wait, pictures follow each other a little sooner than the screen would let them.</summary>
    const double MinIntervalFraction = 0.85;

    /// <summary>Seconds that late pictures may take; those in time make up for a part of them.</summary>
    const double MaxLateSeconds = 0.5;
    const double RecoveryFraction = 0.25;

    int _refreshesPerFrame = (int)Math.Ceiling(1 / refreshSeconds / maxFramesPerSecond - 0.01);
    double _lastPresentTime = now;
    double _lateSeconds;

    public bool UsesVSync { get; private set; } = true;

    /// <summary>Seconds for which a picture is seen.</summary>
    public double Length =>
        UsesVSync ? _refreshesPerFrame * refreshSeconds : 1 / MaxFrameRateWithoutVSync;

    /// <summary>Just before the refresh that shall show the picture. Whoever has none to leave out hands over at once.</summary>
    public double PresentTime =>
        UsesVSync && _refreshesPerFrame > 1
            ? _lastPresentTime + (_refreshesPerFrame - 0.5) * refreshSeconds
            : _lastPresentTime;

    /// <summary>After the picture was handed over, for which that waits where the system lets it.</summary>
    public double NextFrameTime =>
        _lastPresentTime + Length * (UsesVSync ? MinIntervalFraction : 1);

    /// <summary>A picture was handed over, and the next frame begins.</summary>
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
