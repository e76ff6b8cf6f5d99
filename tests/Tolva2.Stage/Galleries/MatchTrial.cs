using Tolva2.Boot;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Skins;

namespace Tolva2.Stage;

/// <summary>A match without the game around it.</summary>
static class MatchTrial
{
    public static void Register() => Scenes.Register("Match", Build);

    static void Build()
    {
        new SceneObject("Services").Add(
            new ProjectServiceController
            {
                Id = ServiceControllerIds.ProjectMain,
                SceneServices =
                [
                    new GameFlowController(),
                    new Journey.WorldJourneyAdapter(),
                    new SkinController(),
                    new World.WorldCountryController(),
                    new World.WorldSimulationController(),
                    new World.ProfileController(),
                    new Economy.EconomyController(),
                    new GameplayZonesManager(),
                    new StartingShapesController(),
                    new DefaultBotsController(),
                    new BotsProvider(),
                    new DefaultLevelSizeController(),
                    new LevelSizeProvider(),
                    new SceneObject("Gate").Add(new FlightModeController()),
                    new Screens.HomeController(),
                    new Screens.GameScreenController(),
                ],
            }
        );
        GameplayScene.Build();
        new SceneObject("Start").Add(new Starter());
    }

    sealed class Starter : Component
    {
        protected override void OnStart()
        {
            GameSceneLoader.InitializeServices();
            var match = ServiceController.Get<GameplayController>()!;
            match.OnGameModeLoaded();
            match.Play();
            EventBus.CoreMatchFinished += percent => Log.Info($"match over: {percent}");
            StateReport.Add("match", () => new
                {
                    running = match.IsInGame,
                    percent = match.MainPlayer?.ZonePercent ?? match.LastCompletedPercent,
                    players = ServiceController
                        .Get<ZoneManager>()!
                        .Players.Select(p => new
                        {
                            id = p.OwnerID,
                            name = p.PlayerName,
                            percent = p.ZonePercent,
                            x = p.Position.X,
                            y = p.Position.Y,
                            alive = !p.IsDead,
                            kills = p.KillCount,
                        }),
                });
        }
    }
}
