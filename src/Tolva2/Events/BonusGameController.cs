namespace Tolva2.Events;

/// <summary>A short round for coins after a match.</summary>
[StandIn("the bonus game")]
public sealed class BonusGameController : IService
{
    public bool IsEnabled => false;

    public void OnServiceInitialize() { }
}
