namespace Tolva2.Core;

public enum ServiceControllerIds
{
    ProjectPreloader = 0,
    ProjectMain = 1,
    SceneMain_Legacy = 2,
    SceneTeamBattle = 3,
    SceneSuperGoal = 4,
    SceneMain = 5,
    SceneUI = 6,
    SceneGameplay = 7,
    SceneBattleRoyale = 8,
    SceneWorld = 9,
    SceneJourney = 10,
    Bootstrap = 11,
}

public enum ServiceLayers
{
    /// <summary>Services that remain when scenes are unloaded.</summary>
    Project = 0,

    /// <summary>Services that are removed together with their scene.</summary>
    Scene = 1,
}
