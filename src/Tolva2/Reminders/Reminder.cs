namespace Tolva2.Reminders;

/// <summary>Something that the player is told outside of the game.</summary>
/// <param name="Id">A later one takes the place of an earlier one with the same.</param>
public sealed record Reminder(int Id, DateTime DueUtc, string Title, string Body);
