using Tolva2.Characters;

namespace Tolva2.Match;

/// <summary>Events of a character. Subclasses raise them, because each game mode has its own rules.</summary>
public abstract partial class PlayerBase
{
    /// <summary>Raised when the character has arrived in the arena and can move.</summary>
    public event Action<PlayerBase>? Started;

    /// <summary>Raised with the hero whose powers the character has, or with null in a match without powers.</summary>
    public event Action<ICharacterModel?>? CharacterChosen;
    public event Action<bool>? Hidden;
    public event Action<IPlayer, bool>? EnteredZone;
    public event Action<IPlayer, bool>? ExitedZone;
    public event Action<IPlayer, float, float, bool>? PercentUpdated;

    /// <summary>Raised when the player returns to their own land, which closes the loop of the trail.</summary>
    public event Action<PlayerBase>? LoopClosed;

    /// <summary>Raised with this character after its <see cref="KillCount"/> has increased.</summary>
    public event Action<PlayerBase>? KilledOtherPlayer;

    /// <summary>
    /// Raised at the start of a death, with the victim and the killer. The killer is null if nobody gets credit for the kill.
    /// </summary>
    public event Action<PlayerBase, PlayerBase?>? Dying;

    /// <summary>Raised if the death should be animated. Bots that only make room for others vanish without it.</summary>
    public event Action? DiedWithEffect;
    public event Action<IPlayer, IPlayer?>? Revive;
    public event Action? Respawned;

    protected void RaiseCharacterChosen() => Safely.Raise(CharacterChosen, Character);

    protected void RaiseEnteredZone(bool isOwn) => Safely.Raise(EnteredZone, this, isOwn);

    protected void RaiseExitedZone(bool isOwn) => Safely.Raise(ExitedZone, this, isOwn);

    protected void RaisePercentUpdated(
        float landPercentChange,
        float roundedChange,
        bool isFirstUpdate
    ) =>
        Safely.Run(
            () => PercentUpdated?.Invoke(this, landPercentChange, roundedChange, isFirstUpdate),
            nameof(PercentUpdated)
        );

    protected void RaiseLoopClosed() => Safely.Raise(LoopClosed, this);

    protected void RaiseDying(PlayerBase? killer)
    {
        Killer = killer;
        Safely.Raise(Dying, this, killer);
    }

    protected void RaiseDiedWithEffect() => Safely.Raise(DiedWithEffect);

    protected void RaiseRevive(PlayerBase? killer) => Safely.Raise(Revive, this, killer);

    protected void RaiseRespawned() => Safely.Raise(Respawned);
}
