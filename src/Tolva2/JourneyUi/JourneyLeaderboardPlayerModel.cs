using Tolva2.Journey;

namespace Tolva2.JourneyUi;

/// <summary>A row of the league's board.</summary>
public sealed record JourneyLeaderboardPlayerModel(
    JourneyProfileModel Player,
    bool IsPlayer,
    int Countries
);
