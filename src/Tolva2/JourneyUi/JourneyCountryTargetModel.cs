namespace Tolva2.JourneyUi;

/// <summary>A goal of the journey: the player gets a reward for owning a certain number of countries.</summary>
/// <param name="Goal">How many countries the player must own, or 0 if there is no goal.</param>
/// <param name="Index">Index of the goal in the configuration. In the world league it is always 0.</param>
public sealed record JourneyCountryTargetModel(int Goal, CurrencyAmount Reward, int Index)
{
    public static readonly JourneyCountryTargetModel None = new(0, default, 0);
}
