using Tolva2.Boot;
using Tolva2.Core;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>The menu without a match behind it.</summary>
static class MenuTrial
{
    public static void Register()
    {
        Scenes.Register("Menu", () => Build("fr", 62));
        Scenes.Register("NewMenu", () => Build("", 0));
        Scenes.Register("FullMenu", () => Build("it", 100));
    }

    static void Build(string country, int progress)
    {
        var world = WorldDataModel.Instance;
        (world.CurrentCountryCode, world.CurrentCountryProgressInt) = (country, progress);
        new SceneObject("Services").Add(
            new ProjectServiceController
            {
                Id = ServiceControllerIds.ProjectMain,
                SceneServices =
                [
                    new SkinController(),
                    new WorldCountryController(),
                    new WorldSimulationController(),
                ],
            }
        );
        new SceneObject("Gameplay").Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneGameplay,
                SceneServices = [new SceneObject("Match").Add(new GameplayController())],
            }
        );
        UiScene.Build();
        Call.NextFrame(() =>
        {
            GameSceneLoader.InitializeServices();
            ServiceController.Get<HomeController>()!.Open();
        });
    }
}
