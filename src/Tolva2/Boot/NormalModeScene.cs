using Tolva2.BattleRoyale;
using Tolva2.Match;
using Tolva2.TeamBattle;
using Tolva2.WorldUi;

namespace Tolva2.Boot;

/// <summary>Builds the scene for matches in the normal mode.</summary>
public static class NormalModeScene
{
    public static void Build() =>
        ArenaScene.Build(
            ServiceControllerIds.SceneGameplay,
            new ZoneManager(),
            new CountryShapesController(),
            new SpawnManager(),
            new ShorterGameplayController(),
            new GameplayController(),
            new AchievementRecorder(),
            new QuestProgressRecorder()
        );
}

/// <summary>Builds the scene for battle royale matches.</summary>
public static class BattleRoyaleScene
{
    public static void Build() =>
        ArenaScene.Build(
            ServiceControllerIds.SceneBattleRoyale,
            new BattleRoyaleZoneManager(),
            new SpawnManager(),
            new BattleRoyaleController()
        );
}

/// <summary>Builds the scene for team battles.</summary>
public static class TeamBattleScene
{
    public static void Build() =>
        ArenaScene.Build(
            ServiceControllerIds.SceneTeamBattle,
            new TeamBattleZoneManager(),
            new TeamBattleGameplay(),
            new TeamBattleColorPumpManager()
        );
}
