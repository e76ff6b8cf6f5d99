namespace Tolva2.Sdk;

/// <summary>Gives the player something for a short break, or for a ticket.</summary>
[StandIn("a short break of our own")]
public sealed class ZandorHalvexWrapper : IService
{
    public bool IsRVOrSkipItsAvailable => false;

    public void OnServiceInitialize() { }

    /// <param name="onComplete">Called once, with whether the reward was earned.</param>
    public void ShowRVOrConsumeSkipIts(Action<bool>? onComplete, Placement placement) =>
        onComplete?.Invoke(true);
}
