namespace Tolva2.Match;

/// <summary>How fast a character is: a base, and what multiplies it for a time.</summary>
[StandIn("the movement of characters")]
public sealed class PlayerSpeedModel
{
    public bool HasMultiplier(int id) => false;

    public void RemoveMultiplier(int id, float smoothDuration, Ease easing) { }
}
