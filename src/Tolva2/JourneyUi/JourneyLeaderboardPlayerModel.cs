using Tolva2.Journey;

namespace Tolva2.JourneyUi;

/// <summary>Data for one row in the leaderboard of the world league.</summary>
public sealed record JourneyLeaderboardPlayerModel(
    JourneyProfileModel Player,
    bool IsPlayer,
    int Countries
);
