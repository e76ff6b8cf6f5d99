using Tolva2.BattleRoyale;

namespace Tolva2.Boot;

/// <summary>A match of fifty in a ring of lava.</summary>
public sealed class BattleRoyaleState()
    : GameplayState<GameplayStateProperties>(GameScenes.BattleRoyale)
{
    protected override Task Begin(Scene scene)
    {
        Scenes.Active = scene;
        ServiceController.Get<BattleRoyaleController>()!.OnGameModeLoaded();
        return Task.CompletedTask;
    }
}
