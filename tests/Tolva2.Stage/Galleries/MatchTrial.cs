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
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20.01f }
        );
        new SceneObject("Sea").Add(new SeaView { Camera = camera, Queue = -10 });
        new SceneObject("Start").Add(new Starter { Camera = camera });
    }

    sealed class Starter : Component
    {
        public required Camera Camera { get; init; }

        protected override void OnStart()
        {
            GameSceneLoader.InitializeServices();
            var match = ServiceController.Get<GameplayController>()!;
            match.OnGameModeLoaded();
            ServiceController.Get<ZoneManager>()!.PlayerSpawn += Show;
            var ground = new SceneObject("Ground").Add(new GroundView { Queue = -5 });
            ground.SetRing(ServiceController.Get<PlaygroundView>()!.Points);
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

        protected override void OnLateUpdate()
        {
            if (ServiceController.Get<GameplayController>()!.MainPlayer is { } player)
                Camera.Position = player.Position with { Z = -20 };
        }

        void Show(Player player)
        {
            var land = new SceneObject("Land").Add(new LandView());
            var trail = new SceneObject("Trail").Add(new TrailView { Queue = 1 });
            var body = new SceneObject("Body", player.Object).Add(new CharacterView { Queue = 2 });
            new SceneObject("Shower").Add(
                new Shower
                {
                    Player = player,
                    Land = land,
                    Trail = trail,
                    Body = body,
                }
            );
        }
    }

    sealed class Shower : Component
    {
        public required Player Player;
        public required LandView Land;
        public required TrailView Trail;
        public required CharacterView Body;
        Vector2[]? _ring;

        protected override void OnLateUpdate()
        {
            if (!Player.IsAlive())
            {
                Land.Object.Destroy();
                Trail.Object.Destroy();
                Object.Destroy();
                return;
            }
            var colour = Player.SkinModel?.ZoneColor ?? Colour.White;
            Land.Tint = Trail.Tint = Body.Tint = colour;
            Land.Pattern = (LandPattern)(Player.OwnerID % 3);
            Body.Heading = Player.Object.Up.XY();
            Body.HasCrown = Player.IsKing;
            if (Player.PlayerZone is { } zone && zone.ZonePoints != _ring)
                Land.SetRing(_ring = zone.ZonePoints, zone.Triangles);
            Trail.SetLine(Player.Trail.Line, Player.Position.XY());
        }
    }
}
