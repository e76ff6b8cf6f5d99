using Tolva2.BattleRoyale;
using Tolva2.TeamBattle;

namespace Tolva2.Boot;

/// <summary>Base class for the states of game modes that are only available during an event.</summary>
public abstract class EventMatchState<TMode>(string sceneName)
    : GameplayState<GameplayStateProperties>(sceneName)
    where TMode : class, IGameModeController
{
    protected override Task StartGameMode(Scene scene)
    {
        Scenes.Active = scene;
        ServiceController.Get<TMode>().OnGameModeLoaded();
        return Task.CompletedTask;
    }
}

public sealed class TeamBattleState()
    : EventMatchState<TeamBattleController>(GameScenes.TeamBattle);

public sealed class BattleRoyaleState()
    : EventMatchState<BattleRoyaleController>(GameScenes.BattleRoyale);
