using Tolva2.BattleRoyale;
using Tolva2.Match;
using Tolva2.TeamBattle;

namespace Tolva2.Boot;

/// <summary>A match of another mode, which an event brings.</summary>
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

/// <summary>The state of a team match: red against blue.</summary>
public sealed class TeamBattleState()
    : EventMatchState<TeamBattleController>(GameScenes.TeamBattle);

/// <summary>The state of a match of fifty in the ring of lava.</summary>
public sealed class BattleRoyaleState()
    : EventMatchState<BattleRoyaleController>(GameScenes.BattleRoyale);
