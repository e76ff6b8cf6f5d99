namespace Tolva2.Cloud;

/// <summary>
/// A saved cooldown, for example of a free gift in the shop. If the clock was set back, the cooldown starts again, so that the
/// player never waits longer than <paramref name="Minutes"/>.
/// </summary>
/// <param name="Key">Storage key for the time at which the cooldown started.</param>
public readonly record struct Cooldown(string Key, int Minutes)
{
    /// <summary>When the cooldown ends, in the player's time zone.</summary>
    public DateTime LocalEndTime => StartTime.AddMinutes(Minutes).ToLocalTime();

    public bool IsOver => StartTime.AddMinutes(Minutes) <= UtcNow;

    static DateTime UtcNow => ServiceController.Get<ITimeController>().UtcNow;

    DateTime StartTime
    {
        get
        {
            var startTime = TolvaStorage.GetDate(Key);
            if (startTime <= UtcNow)
                return startTime;
            Begin();
            return UtcNow;
        }
    }

    public void Begin() => TolvaStorage.SetDate(Key, UtcNow);

    public void EndEarly() => TolvaStorage.DeleteKey(Key);
}
