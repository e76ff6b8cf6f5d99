using Tolva2.TeamBattle;

namespace Tolva2.Boot;

/// <summary>A match of red against blue.</summary>
public sealed class TeamBattleState()
    : GameplayState<GameplayStateProperties>(GameScenes.TeamBattle)
{
    protected override Task Begin(Scene scene)
    {
        Scenes.Active = scene;
        ServiceController.Get<TeamBattleController>()!.OnGameModeLoaded();
        return Task.CompletedTask;
    }
}
