using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Plays the player's character as bots play theirs.</summary>
sealed class Autopilot : Component
{
    /// <summary>Alone in the arena, nobody here finds the last percent.</summary>
    const float MaxMatchSeconds = 450;

    static Autopilot? _instance;

    public static void Set(bool isOn)
    {
        if (_instance.IsAlive())
            _instance.Enabled = isOn;
        else if (isOn)
        {
            _instance = new SceneObject("Autopilot").Add(new Autopilot());
            Scenes.MakePersistent(_instance.Object);
        }
    }

    protected override void OnUpdate()
    {
        if (
            Character() is { SteeringAI: null } character
            && character.Get<AIController>() is { } ai
        )
            ai.SetSteeringEnabled(true);
        if (
            ServiceController.TryGet<UIController>()?.CurrentPopup
            is (BreakTimePopupView or BonusGameRvPopupView)
                and var offer
        )
            offer.GoBack();
        OpenBonusGameChests();
        EndMatchIfTooLong();
    }

    /// <summary>Those of a bonus round stand before the end of its match, with whoever comes out of them.</summary>
    static void OpenBonusGameChests()
    {
        if (
            IGameModeController.Current is { IsInGame: true }
            && ServiceController.TryGet<UIController>()?.CurrentPopup
                is (ChestPopupView or CharacterDiscoveryScreenView or SkinUnlockedPopupView)
                    and var popup
        )
            popup.GoBack();
    }

    /// <summary>Ends a match that has lasted long enough.</summary>
    public static void EndMatchIfTooLong()
    {
        if (
            ServiceController.TryGet<GameplayController>() is
            {
                IsInGame: true,
                IsPaused: false,
                IsWaitingForRevive: false,
                MatchDurationInSeconds: > MaxMatchSeconds,
                MainPlayer: { } player
            } match
        )
            match.FinishGame(player.ZonePercent, win: false, player);
    }

    protected override void OnDisabled() =>
        Character()?.Get<AIController>()?.SetSteeringEnabled(false);

    static PlayerBase? Character() =>
        ServiceController.TryGet<GameFlowController>()?.CurrentGameMode?.MainPlayer;
}
