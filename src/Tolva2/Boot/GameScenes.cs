using Tolva2.ArenaItems;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.Boot;

/// <summary>The scenes of the game by name, and the services that live in each.</summary>
public static class GameScenes
{
    /// <summary>The first one; it goes once the game can be played.</summary>
    public const string Preloader = "Preloader";
    public const string ProjectScope = "ProjectScopeScene";
    public const string UI = "UI";
    public const string Main = "Main";
    public const string World = "World";
    public const string Journey = "Journey";
    public const string Gameplay = "Gameplay";

    /// <summary>Opens the first scene; from there the game goes on by itself.</summary>
    public static void Begin()
    {
        Register();
        Scenes.LoadOnly(Preloader).Forget("The start of the game");
    }

    public static void Register()
    {
        Scenes.Register(Preloader, BuildPreloader);
        Scenes.Register(ProjectScope, BuildProjectScope);
        Scenes.Register(UI, UiScene.Build);
        Scenes.Register(Main, BuildMain);
        Scenes.Register(World, BuildMap);
        Scenes.Register(Journey, BuildMap);
        Scenes.Register(Gameplay, GameplayScene.Build);
    }

    static void BuildPreloader()
    {
        UILoadingScreenView.Show();
        new SceneObject("Preloader Services").Add(
            new ProjectServiceController
            {
                Id = ServiceControllerIds.ProjectPreloader,
                AutoInitialize = true,
                SceneServices =
                [
                    new ABTestLoader(),
                    new TimeProvider(),
                    new DataSavingController(),
                    new LanguageManager(),
                    new SceneObject("Connection").Add(new FlightModeController()),
                    new SceneObject("Update").Add(new UpdateAvailableController()),
                ],
            }
        );
        new SceneObject("Bootstrap").Add(
            new ProjectServiceController
            {
                Id = ServiceControllerIds.Bootstrap,
                AutoInitialize = true,
            }
        );
    }

    static void BuildProjectScope()
    {
        new SceneObject("Trusted Time").Add(new TrustedTime());
        new SceneObject("Project Services").Add(
            new ProjectServiceController
            {
                Id = ServiceControllerIds.ProjectMain,
                SceneServices =
                [
                    new ProfileController(),
                    new EconomyController(),
                    new SkinController(),
                    new SceneObject("Power-Ups").Add(new BonusManager()),
                    new PowerupController(),
                    new StartingShapesController(),
                    new SceneObject("Playtime").Add(new PlaytimeController()),
                    new SceneObject("Lights").Add(new LightController()),
                ],
            }
        );
    }

    [StandIn("the map and the journey")]
    static void BuildMap() { }

    static void BuildMain() =>
        new SceneObject("Main Services").Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneMain,
                SceneServices = [.. WorldServices.Create(), new LevelEndController()],
            }
        );
}
