using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>Starts the world league, in which opponents try to take the countries that the player has conquered.</summary>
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

    /// <summary>Called when the player has seen the opponents. Only then do they begin to attack.</summary>
    public void SetWorldLeagueIntroCompleted()
    {
        Data.IsWorldLeagueIntroCompleted = true;
        Data.LastEnemyAction = WorldClock.UtcNow;
        Data.Save();
    }
}
