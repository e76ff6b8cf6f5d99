namespace Tolva2.Calendar;

/// <summary>The time in which an event can begin.</summary>
/// <param name="BleedingHours">Who comes late still has so long; 0 ends the event with the window.</param>
public readonly record struct EventTimeWindow(DateTime Start, int Hours, int BleedingHours)
{
    public DateTime End => Start.AddHours(Hours);

    /// <summary>Tells the instances of an event apart. It is stored, and must not change between versions.</summary>
    public int EventInstanceId => unchecked((int)Start.Ticks ^ (int)(Start.Ticks >> 32));
}
