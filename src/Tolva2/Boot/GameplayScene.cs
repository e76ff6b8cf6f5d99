using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Boot;

/// <summary>Puts the scene of the classic match together.</summary>
public static class GameplayScene
{
    public static void Build()
    {
        MatchLayers.Apply();
        var arena = new SceneObject("Arena");
        var container = new SceneObject("Gameplay Container");
        new SceneObject("Gameplay Services").Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneGameplay,
                SceneServices =
                [
                    new SceneObject("Main Camera").Add(new MainCameraController()),
                    new SceneObject("Minimap Camera").Add(new MinimapCameraController()),
                    container.Add(new GameplayContainerController()),
                    arena.Add(new PlaygroundView()),
                    arena.Add(new ZoneManager()),
                    arena.Add(new CountryShapesController()),
                    .. MatchView.Services(),
                    arena.Add(new SpawnManager()),
                    arena.Add(new ShorterGameplayController()),
                    arena.Add(new GameplayController()),
                    arena.Add(new MatchFeedback()),
                    arena.Add(new MatchRecords()),
                ],
            }
        );
    }
}
