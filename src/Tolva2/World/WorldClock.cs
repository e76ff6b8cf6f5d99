using Tolva2.Cloud;

namespace Tolva2.World;

/// <summary>
/// The clock of the map, by which shields come back, quests end and countries pay. It is the same in every time zone.
/// </summary>
public static class WorldClock
{
    static readonly CachedService<ITimeController> Time = new();

    public static DateTime UtcNow => Time.TryGet()?.UtcNow ?? Clock.UtcNow;

    /// <summary>A clock that ran ahead has stored this. Whoever counts from there begins anew, or would wait for as long.</summary>
    public static bool IsInFuture(DateTime stored) => stored > UtcNow;
}
