namespace Tolva2.Stage;

/// <summary>
/// Plays matches in which land often changes hands: with 14 bots, revives, many power-ups, and many colour pumps, which are
/// buildings that paint land. A match fails if lands overlap in any frame.
/// </summary>
static class LandOverlapTrial
{
    const string FullArenaConfiguration = """
        {
            "LimitBotsConfig": { "LimitBots_Min": 15, "LimitBots_Max": 15 },
            "ShorterGameplayConfig": { "LessRespawn": false },
            "ColorPumpBuildingConfig": { "FirstTimeAppearance": 0 },
            "AutoPayPowerupsConfig": { "IsEnabled": true },
            "PickupsConfig": { "FirstTimeAppearance": 0 },
            "GameplayMilestonesConfig": { "IsEnabled": false },
            "SpawnBalanceConfig": { "PumpTowerPerGame": 12, "PowerUpsPerGame": 12, "MinimumDistance": 8 }
        }
        """;

    public static int Run(int matches)
    {
        var configuration = Path.GetTempFileName();
        File.WriteAllText(configuration, FullArenaConfiguration);
        var code = ManyMatchesTrial.Play(matches, "accept-revives 3", ["--config", configuration]);
        File.Delete(configuration);
        return code;
    }
}
