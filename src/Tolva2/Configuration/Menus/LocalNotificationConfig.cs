namespace Tolva2.Configuration;

/// <summary>Reminders while the game runs in the background. Each one has an entry in all three lists.</summary>
[SameLength(nameof(Titles), nameof(Bodies), nameof(DelaysInMinutes))]
public sealed class LocalNotificationConfig() : OptionalFeatureConfig(firstTimeAppearance: 3)
{
    public string[] Titles = [.. Enumerable.Repeat("Your rivals are waiting! 👊", 10)];
    public string[] Bodies = [.. Enumerable.Repeat("Come back and win new land. 🗺️", 10)];
    public int[] DelaysInMinutes = [180, 480, 720, 1140, 2880, 4320, 5760, 7200, 8640, 10080];
}
