namespace Tolva2.Journey;

public enum JourneyOwnerTypes
{
    Neutral = 0,
    Player = 1,
    Opponent = 2,
}

/// <summary>The owner of a country.</summary>
/// <param name="Profile">The opponent who owns the country, or null if the player or nobody owns it.</param>
public sealed record JourneyOwnerModel(JourneyOwnerTypes Type, JourneyProfileModel? Profile = null)
{
    public static readonly JourneyOwnerModel Nobody = new(JourneyOwnerTypes.Neutral);
}
