using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Boot;

/// <summary>Builds the scene in which matches of a game mode take place. Most of it is the same for all modes.</summary>
public static class ArenaScene
{
    /// <summary>Builds the scene and its services.</summary>
    /// <param name="modeComponents">Components that only this game mode has, in the order in which they start.</param>
    public static void Build(
        ServiceControllerIds id,
        params IReadOnlyList<Component> modeComponents
    )
    {
        MatchPhysicsLayers.ConfigureLayerCollisions();
        var arena = new SceneObject("Arena");
        var container = new SceneObject("Gameplay Container");
        new SceneObject("Gameplay Services").Add(
            new SceneServiceController
            {
                Id = id,
                SceneServices =
                [
                    new SceneObject("Main Camera").Add(new MainCameraController()),
                    new SceneObject("Camera Zoom").Add(new CameraZoom()),
                    new SceneObject("Minimap Camera").Add(new MinimapCameraController()),
                    container.Add(new GameplayContainerController()),
                    arena.Add(new PlaygroundView()),
                    .. MatchView.MakePresentationServices(),
                    .. AdditionalServiceRegistryModel.MakeSceneServices(id),
                    .. modeComponents.Select(arena.Add),
                    arena.Add(new MatchSoundsAndHaptics()),
                    arena.Add(new MissionRecorder()),
                ],
                ServiceTypes = AdditionalServiceRegistryModel.GetServiceTypes(id),
            }
        );
    }
}
