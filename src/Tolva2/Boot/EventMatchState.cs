using Tolva2.BattleRoyale;
using Tolva2.Match;
using Tolva2.TeamBattle;

namespace Tolva2.Boot;

/// <summary>A match of another mode, which an event brings.</summary>
public abstract class EventMatchState<TMode>(string sceneName)
    : GameplayState<GameplayStateProperties>(sceneName)
    where TMode : class, IGameModeController
{
    protected override Task Begin(Scene scene)
    {
        Scenes.Active = scene;
        ServiceController.Get<TMode>().OnGameModeLoaded();
        return Task.CompletedTask;
    }
}

/// <summary>Red against blue.</summary>
public sealed class TeamBattleState()
    : EventMatchState<TeamBattleController>(GameScenes.TeamBattle);

/// <summary>Fifty in a ring of lava.</summary>
public sealed class BattleRoyaleState()
    : EventMatchState<BattleRoyaleController>(GameScenes.BattleRoyale);
