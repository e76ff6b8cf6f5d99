using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.Presentation;

public class MatchFeedbackTests : GameTest
{
    const int Second = 60;

    readonly List<string> _heard = [];
    readonly Player _player;
    readonly Player _bot;

    public MatchFeedbackTests()
    {
        Settings.IsMusicActive = true;
        Serve(
            ServiceControllerIds.ProjectMain,
            new AudioManager(),
            new HapticController(),
            new GameFlowController(),
            new WorldJourneyAdapter(),
            new SkinController(),
            new ProfileController(),
            new EconomyController(),
            new GameplayZonesManager(),
            new StartingShapesController(),
            new DefaultBotsController(),
            new BotsProvider(),
            new DefaultLevelSizeController(),
            new LevelSizeProvider(),
            new SceneObject("Gate").Add(new FlightModeController()),
            new HomeController(),
            new GameScreenController()
        );
        GameplayScene.Build();
        GameSceneLoader.InitializeServices();
        var match = ServiceController.Get<GameplayController>()!;
        match.OnGameModeLoaded();
        match.Play();
        Run(5 * Second);
        var players = ServiceController.Get<ZoneManager>()!.Players;
        _player = match.MainPlayer!;
        _bot = players.Find(player => player.IsAI)!;
        _heard.Clear();
        Sounds.Started += _heard.Add;
    }

    static SettingsDataModel Settings => SettingsDataModel.Instance;

    [Fact]
    public void Print()
    {
        Assert.NotNull(_bot);
    }
}
