using Tolva2.BattleRoyale;
using Tolva2.Match;
using Tolva2.TeamBattle;
using Tolva2.WorldUi;

namespace Tolva2.Boot;

/// <summary>Puts the scene of the classic match together.</summary>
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

/// <summary>Puts the scene with the ring of lava together.</summary>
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

/// <summary>Puts the scene of a team match together.</summary>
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
