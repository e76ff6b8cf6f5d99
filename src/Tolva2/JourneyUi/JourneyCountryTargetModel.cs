namespace Tolva2.JourneyUi;

/// <summary>So many countries bring a reward.</summary>
/// <param name="Goal">Countries to own; 0 where there is no goal.</param>
/// <param name="Index">Its place among the goals.</param>
public sealed record JourneyCountryTargetModel(int Goal, CurrencyAmount Reward, int Index)
{
    public static readonly JourneyCountryTargetModel None = new(0, default, 0);
}
