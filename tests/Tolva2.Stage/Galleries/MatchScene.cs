using Tolva2.Boot;
using Tolva2.Screens;

namespace Tolva2.Stage;

/// <summary>Scene "Match": starts the game and goes straight into a match.</summary>
static class MatchScene
{
    public static void Register() =>
        Scenes.Register("Match", () =>
            Scenes.MakePersistent(new SceneObject("Start").Add(new MatchStarter()).Object)
        );

    sealed class MatchStarter : Component
    {
        protected override void OnStart() => StartRoutine(Play());

        static IEnumerator<Wait> Play()
        {
            GameScenes.LaunchGame();
            while (Scenes.FindComponent<HomeScreenView>() is not { IsOpen: true })
                yield return Wait.NextFrame;
            ServiceController.Get<HomeController>().Play();
        }
    }
}
