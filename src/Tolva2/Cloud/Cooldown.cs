namespace Tolva2.Cloud;

/// <summary>
/// Something that can be had again a while after it was taken. Where the clock was set back since, that while begins anew, so that
/// nothing is ever kept away for longer.
/// </summary>
/// <param name="Key">Under which is stored when it was taken.</param>
public readonly record struct Cooldown(string Key, int Minutes)
{
    /// <summary>By the player's clock.</summary>
    public DateTime LocalEndTime => StartTime.AddMinutes(Minutes).ToLocalTime();

    public bool IsOver => StartTime.AddMinutes(Minutes) <= UtcNow;

    static DateTime UtcNow => ServiceController.Get<ITimeController>().UtcNow;

    DateTime StartTime
    {
        get
        {
            var taken = TolvaStorage.GetDate(Key);
            if (taken <= UtcNow)
                return taken;
            Begin();
            return UtcNow;
        }
    }

    public void Begin() => TolvaStorage.SetDate(Key, UtcNow);

    /// <summary>It can be had at once.</summary>
    public void EndEarly() => TolvaStorage.DeleteKey(Key);
}
