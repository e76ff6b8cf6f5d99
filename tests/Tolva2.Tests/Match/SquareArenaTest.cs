using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Tests.Geometry;
using Tolva2.World;

namespace Tolva2.Tests.Match;

/// <summary>Base class for tests in a square arena of 200 x 200 units. It is empty until the test adds characters.</summary>
public abstract class SquareArenaTest : GameTest
{
    protected SquareArenaTest()
    {
        MatchPhysicsLayers.ConfigureLayerCollisions();
        StartServices(
            ServiceControllerIds.SceneMain,
            new WorldCountryController(),
            new WorldContinentController(),
            new WorldAssetReferenceController(),
            new WorldSimulationController(),
            new ProfileController(),
            new SkinController(),
            new EconomyController(),
            new PowerupController(),
            new SceneObject("Power-Ups").Add<BonusManager>(),
            new StartingShapesController()
        );
        Arena.ForceRoundArena = true;
        StartServices(
            ServiceControllerIds.SceneGameplay,
            new SceneObject("Camera").Add<MainCameraController>(),
            new SceneObject("Containers").Add<GameplayContainerController>(),
            Arena,
            Characters
        );
        Arena.SetOutline(TestShapes.Points("M -100 -100 H 100 V 100 H -100"));
    }

    protected ZoneManager Characters { get; } = new SceneObject("Characters").Add<ZoneManager>();

    protected PlaygroundView Arena { get; } = new SceneObject("Arena").Add<PlaygroundView>();

    protected static GameplayZonesManager Zones => ServiceController.Get<GameplayZonesManager>();

    /// <summary>Adds a character with land of the given outline. The character with ID 1 is the player.</summary>
    protected static (Player, Zone) AddCharacterWithLand(int id, string landPath, Vector2 position)
    {
        var container = ServiceController
            .Get<GameplayContainerController>()
            .GetContainer(GameplayContainerController.ContainerEnum.Player, id);
        var zone = new SceneObject("Zone", container).Add(
            new Zone { OwnerID = id, Offset = position }
        );
        zone.Init(new(), TestShapes.Points(landPath));
        return (zone.Owner!, zone);
    }
}
