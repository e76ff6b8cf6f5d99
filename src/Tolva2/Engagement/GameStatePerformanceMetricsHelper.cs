using Tolva2.Sdk;

namespace Tolva2.Engagement;

/// <summary>When the performance is measured: in or out of a match. The names are sent as names of analytics events.</summary>
public enum PerformanceMetricsType
{
    InGamePerformanceMetrics = 0,
    OutOfGamePerformanceMetrics = 1,
}

/// <summary>
/// Measures frame rate and memory from <see cref="Start"/> to <see cref="Stop"/>, and then reports them to analytics.
/// </summary>
public sealed class GameStatePerformanceMetricsHelper(PerformanceMetricsType type)
{
    const float BadFrameSeconds = 0.05f;
    const float TerribleFrameSeconds = 1f / 6;
    const double BytesInMegabyte = 1 << 20;

    /// <summary>Always reported, because the game does not read the battery level.</summary>
    const string NoBatteryLevel = "-1.00";

    Metrics _metrics;
    bool _isRunning;
    double _startTime;
    double? _firstStartTime;
    double? _duration;

    /// <summary>Seconds that the last finished measurement took. Before that, the seconds since the first start.</summary>
    public float Duration => (float?)_duration ?? AccumulatedTimeSinceStarted;

    public float AccumulatedTimeSinceStarted =>
        _firstStartTime is { } first ? (float)(Clock.RealTime - first) : 0;

    /// <summary>Starts a new measurement. One that is still running is discarded.</summary>
    public void Start()
    {
        _metrics = new() { ShortestFrame = float.MaxValue };
        _isRunning = true;
        _startTime = Clock.RealTime;
        _firstStartTime ??= _startTime;
    }

    /// <summary>Adds the current frame to the measurement. Call this once per frame.</summary>
    public void Update()
    {
        if (!_isRunning)
            return;
        var seconds = (float)Clock.RealDelta;
        _metrics.Seconds += seconds;
        _metrics.ShortestFrame = MathF.Min(_metrics.ShortestFrame, seconds);
        _metrics.LongestFrame = MathF.Max(_metrics.LongestFrame, seconds);
        _metrics.Frames++;
        if (seconds > BadFrameSeconds)
            _metrics.BadFrames++;
        if (seconds > TerribleFrameSeconds)
            _metrics.TerribleFrames++;
    }

    public void Stop()
    {
        _isRunning = false;
        _duration = Clock.RealTime - _startTime;
        var bytes = GC.GetTotalMemory(forceFullCollection: false);
        var memory = (int)(bytes / BytesInMegabyte);
        ZandorHalvex.TrackCustomEvent(
            $"{type}",
            new Dictionary<string, object>
            {
                ["volume"] = (int)(SettingsDataModel.Instance.SoundVolume * 100),
                ["min_fps"] = GetFramesPerSecond(1, _metrics.LongestFrame),
                ["max_fps"] = GetFramesPerSecond(1, _metrics.ShortestFrame),
                ["average_fps"] = GetFramesPerSecond(_metrics.Frames, _metrics.Seconds),
                ["min_memory_usage_mbyte"] = memory,
                ["max_memory_usage_mbyte"] = memory,
                ["average_memory_usage_mbyte"] = memory,
                ["average_memory_usage_percentage"] =
                    100.0 * bytes / GC.GetGCMemoryInfo().TotalAvailableMemoryBytes,
                ["bad_frames"] = _metrics.BadFrames,
                ["terrible_frames"] = _metrics.TerribleFrames,
                ["battery_level"] = NoBatteryLevel,
            },
            type: null,
            providers: [ZandorHalvex.AnalyticsProvider.ZandorAnalytics]
        );
    }

    static int GetFramesPerSecond(int frames, float seconds) =>
        seconds > 0 ? (int)(frames / seconds) : 0;

    struct Metrics
    {
        public float Seconds;
        public float ShortestFrame;
        public float LongestFrame;
        public int Frames;
        public int BadFrames;
        public int TerribleFrames;
    }
}
