namespace Tolva2.Cloud;

/// <summary>The clock by which days, weeks and events change.</summary>
public interface ITimeController : IService
{
    /// <summary>The time in the player's time zone; the same all through a frame.</summary>
    DateTime LocalNow { get; }

    DateTime LocalNowUncached { get; }

    /// <summary>The same all through a frame.</summary>
    DateTime UtcNow { get; }

    /// <summary>The time comes from a server.</summary>
    bool IsSynced { get; }

    /// <summary>No server answered; the device's time counts.</summary>
    bool IsUnavailable { get; }

    void StartSync();

    void StopSync();

    /// <summary>How long it really takes until the player's clock shows this, though it may be changed on the way.</summary>
    TimeSpan TimeUntil(DateTime localTime) => localTime.ToUniversalTime() - UtcNow;
}
