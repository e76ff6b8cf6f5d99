namespace Tolva2.Reminders;

/// <summary>A notification that the player sees while the game is in the background.</summary>
/// <param name="Id">Number of the text: from 200 for general reminders, and from 300 for events.</param>
public sealed record Reminder(int Id, DateTime DueUtc, string Title, string Body);
