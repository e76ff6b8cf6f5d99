using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Lets the AI of the bots steer the player's character, and declines offers that appear during a match.</summary>
sealed class Autopilot : Component
{
    /// <summary>How long a match may last. An AI that is alone in the arena rarely finds the last gaps in its land.</summary>
    const float MaxMatchSeconds = 450;

    static Autopilot? _instance;

    public static void SetEnabled(bool isOn)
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
            FindPlayerCharacter() is { SteeringAI: null } character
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

    /// <summary>Opens the chests that the player has won in a bonus game. The match does not end before that.</summary>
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
        FindPlayerCharacter()?.Get<AIController>()?.SetSteeringEnabled(false);

    static PlayerBase? FindPlayerCharacter() =>
        ServiceController.TryGet<GameFlowController>()?.CurrentGameMode?.MainPlayer;
}
