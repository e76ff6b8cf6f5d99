using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>Begins the league, in which others want a part of the world that the player has conquered.</summary>
public sealed class JourneyWorldLeagueController(
    JourneyController journey,
    JourneyEnemyController enemies
)
{
    JourneyDataModel Data => journey.DataModel;

    public void StartWorldLeague()
    {
        Data.LogIfEnabled("The league begins");
        ZandorHalvex.TrackCustomEvent("journey_world_league_started");
        Data.IsInWorldLeague = true;
        Data.FinishedCountryOrder = [.. Data.PlayerCountries];
        Data.LastEnemyAction = WorldClock.UtcNow;
        enemies.Spawn();
        Data.Save();
    }

    /// <summary>The player knows the enemies now, so they may attack.</summary>
    public void SetWorldLeagueIntroCompleted()
    {
        Data.IsWorldLeagueIntroCompleted = true;
        Data.LastEnemyAction = WorldClock.UtcNow;
        Data.Save();
    }
}
