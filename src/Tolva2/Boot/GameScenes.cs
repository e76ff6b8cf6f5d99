using Tolva2.Cloud;

namespace Tolva2.Boot;

/// <summary>The names of the game's scenes, and the methods that build them.</summary>
public static class GameScenes
{
    /// <summary>The first scene. It is unloaded as soon as the game can be played.</summary>
    public const string Preloader = "Preloader";
    public const string ProjectScope = "ProjectScopeScene";
    public const string UI = "UI";
    public const string Main = "Main";
    public const string World = "World";
    public const string Journey = "Journey";
    public const string Gameplay = "Gameplay";
    public const string TeamBattle = "TeamBattle";
    public const string BattleRoyale = "BattleRoyale";

    /// <summary>Registers all scenes and opens the first one, which loads the others.</summary>
    public static void LaunchGame()
    {
        Register();
        Scenes.SwitchTo(Preloader).Forget("The start of the game");
    }

    public static void Register()
    {
        Scenes.Register(Preloader, BuildPreloaderScene);
        Scenes.Register(ProjectScope, BuildProjectScopeScene);
        Scenes.Register(UI, UiScene.Build);
        Scenes.Register(Main, () =>
            BuildServicesScene("Main Services", ServiceControllerIds.SceneMain)
        );
        Scenes.Register(World, () =>
            BuildServicesScene("World Services", ServiceControllerIds.SceneWorld)
        );
        Scenes.Register(Journey, () =>
            BuildServicesScene("Journey Services", ServiceControllerIds.SceneJourney)
        );
        Scenes.Register(Gameplay, NormalModeScene.Build);
        Scenes.Register(TeamBattle, TeamBattleScene.Build);
        Scenes.Register(BattleRoyale, BattleRoyaleScene.Build);
    }

    static void BuildPreloaderScene()
    {
        UILoadingScreenView.Show();
        var services = new SceneObject("Preloader Services");
        // Saved progress contains times from this clock, so the clock must exist before anything is saved.
        services.Add(new TrustedTime());
        services.Add(
            new ProjectServiceController
            {
                Id = ServiceControllerIds.ProjectPreloader,
                AutoInitialize = true,
                SceneServices = AdditionalServiceRegistryModel.MakeSceneServices(
                    ServiceControllerIds.ProjectPreloader
                ),
                ServiceTypes = AdditionalServiceRegistryModel.GetServiceTypes(
                    ServiceControllerIds.ProjectPreloader
                ),
            }
        );
        new SceneObject("Bootstrap").Add(
            new ProjectServiceController
            {
                Id = ServiceControllerIds.Bootstrap,
                AutoInitialize = true,
                SceneServices = [new GameFlowController()],
            }
        );
    }

    static void BuildProjectScopeScene() =>
        new SceneObject("Project Services").Add(
            new ProjectServiceController
            {
                Id = ServiceControllerIds.ProjectMain,
                SceneServices = AdditionalServiceRegistryModel.MakeSceneServices(
                    ServiceControllerIds.ProjectMain
                ),
                ServiceTypes = AdditionalServiceRegistryModel.GetServiceTypes(
                    ServiceControllerIds.ProjectMain
                ),
            }
        );

    /// <summary>Builds a scene that contains only services.</summary>
    static void BuildServicesScene(string name, ServiceControllerIds id) =>
        new SceneObject(name).Add(
            new SceneServiceController
            {
                Id = id,
                SceneServices = AdditionalServiceRegistryModel.MakeSceneServices(id),
                ServiceTypes = AdditionalServiceRegistryModel.GetServiceTypes(id),
            }
        );
}
