namespace Tolva2.Match;

/// <summary>Says how large the arena is.</summary>
[StandIn("the size of the arena")]
public abstract class AbstractLevelSizeController : IService
{
    public float GetScaleFactor() => 1;

    public void OnServiceInitialize() { }
}
