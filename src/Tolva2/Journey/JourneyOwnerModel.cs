namespace Tolva2.Journey;

public enum JourneyOwnerTypes
{
    Neutral = 0,
    Player = 1,
    Opponent = 2,
}

/// <summary>Who holds a country.</summary>
/// <param name="Profile">Only of an opponent.</param>
public sealed record JourneyOwnerModel(JourneyOwnerTypes Type, JourneyProfileModel? Profile = null)
{
    public static readonly JourneyOwnerModel Nobody = new(JourneyOwnerTypes.Neutral);
}
