namespace Tolva2.Cloud;

/// <summary>The clock for everything that depends on the date, such as daily missions and events.</summary>
public interface ITimeController : IService
{
    /// <summary>Current time in the player's time zone. It does not change during a frame.</summary>
    DateTime LocalNow { get; }

    DateTime LocalNowUncached { get; }

    /// <summary>Current time in UTC. It does not change during a frame.</summary>
    DateTime UtcNow { get; }

    /// <summary>Whether the time is reliable, because it comes from a server or was set by a tester.</summary>
    bool IsSynced { get; }

    /// <summary>Whether no server has told the time, so that the device's time is used.</summary>
    bool IsUnavailable { get; }

    void StartSync();

    void StopSync();

    /// <summary>Returns how long it is until a local time, even if daylight saving time starts or ends before.</summary>
    TimeSpan TimeUntil(DateTime localTime) => localTime.ToUniversalTime() - UtcNow;
}
