namespace Tolva2.Calendar;

/// <summary>Period in which an event can start for the player. Depending on BleedingHours, the event can last longer.</summary>
/// <param name="BleedingHours">
/// How long the event lasts from the moment when the player starts it. If this is 0, the event ends with the window.
/// </param>
public readonly record struct EventTimeWindow(DateTime Start, int Hours, int BleedingHours)
{
    public DateTime End => Start.AddHours(Hours);

    /// <summary>Id of the event in this window. It is stored, so its calculation must not change.</summary>
    public int EventInstanceId => unchecked((int)Start.Ticks ^ (int)(Start.Ticks >> 32));
}
