namespace Tolva2.Boot;

[StandIn("all configurations")]
public sealed class GameplayConfig
{
    public float ZoneStartRadius = 3;
    public float StartBiggerZoneStartRadius = 11.86f;
    public float SafeZoneRadius = 0;
    public bool CapFPS = false;
    public bool SmoothTimestep = true;
    public bool UICapFPS = false;
    public float PlayerBaseSpeed = 10;
    public float BotBaseSpeed = 10;
    public float PlayerSpeedIncrementPerKill = 0.5f;
    public float MaximumPlayerSpeed = 2147483648;
    public string KillTap = "co_02";
    public string ZoneCreationTap = "co_02";
    public bool SpawnBotsFirstLaunch = true;
    public bool SpawnBotsPostFirstLaunch = true;
    public bool PauseBotsDuringRevive = false;
    public bool PauseBotsDuringBreaktime = true;
    public bool PauseBotsAfterGame = false;
    public int DisabledBotsFTA = 0;
    public int DisabledBotsFTAType = 0;
}

[StandIn("all configurations")]
public sealed class VictoryConfig
{
    public float VictoryPercentage = 98.5f;
}

[StandIn("all configurations")]
public sealed class LimitBotsConfig
{
    public int LimitBots_Min = 6;
    public int LimitBots_Max = 14;
    public int LimitBots_LevelsPerAddedBot = 2;
    public bool OpponentIntroduction = false;
    public List<int> PercentageSteps = [0, 20, 40, 60];
    public List<int> Opponents = [2, 3, 4, 5];
}

[StandIn("all configurations")]
public sealed class ReducedLevelSizeConfig
{
    public bool UniformScale = false;
    public float UniformMultiplier = 0.4f;
    public float RangeMultiplierMin = 0.25f;
    public float RangeMultiplierMax = 1.25f;
}

[StandIn("all configurations")]
public sealed class ShorterGameplayConfig
{
    public bool LessRespawn = false;
    public float ChanceToRespawn = 0.5f;
}

[StandIn("all configurations")]
public sealed class BiggerSkinsConfig
{
    public float SkinSizeMultiplier = 1;
}

[StandIn("all configurations")]
public sealed class FlightModeConfig
{
    public bool FlightModeEnabled = false;
    public int AllowedGames = 1;
    public bool InGamePopupEnabled = true;
}

[StandIn("all configurations")]
public sealed class GameplayVfxConfig
{
    public bool IsPowerUpAnnouncementText = true;
}

[StandIn("all configurations")]
public sealed class StartingShapesConfig
{
    public float StartBiggerMultiplier = 1.6f;
}

[StandIn("all configurations")]
public sealed class UpdateAvailablePopupConfig
{
    public string? MinimumVersion;
}

[StandIn("all configurations")]
public sealed class SwitchConfig;
