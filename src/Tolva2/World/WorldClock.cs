using Tolva2.Cloud;

namespace Tolva2.World;

/// <summary>
/// Clock for everything on the world map that takes time, such as shields, quests and earnings. It uses UTC, so that the player's
/// time zone does not matter.
/// </summary>
public static class WorldClock
{
    static readonly CachedService<ITimeController> Time = new();

    public static DateTime UtcNow => Time.Get().UtcNow;

    /// <summary>
    /// Whether a stored time lies in the future, because the clock was fast when the time was stored. The caller should then
    /// restart its countdown, which would take too long otherwise.
    /// </summary>
    public static bool IsInFuture(DateTime stored) => stored > UtcNow;
}
