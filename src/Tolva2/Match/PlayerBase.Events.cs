using Tolva2.Characters;

namespace Tolva2.Match;

/// <summary>What others hear of it. When it happens is up to the rules of the mode.</summary>
public abstract partial class PlayerBase
{
    /// <summary>It has arrived, and plays.</summary>
    public event Action<PlayerBase>? Started;

    /// <summary>It plays this character from now on; nobody where there are no powers.</summary>
    public event Action<ICharacterModel?>? CharacterChosen;
    public event Action<bool>? Hidden;
    public event Action<IPlayer, bool>? EnteredZone;
    public event Action<IPlayer, bool>? ExitedZone;
    public event Action<IPlayer, float, float, bool>? PercentUpdated;

    /// <summary>The local player came home with a loop.</summary>
    public event Action<PlayerBase>? LoopClosed;

    /// <summary>Its kill count was set.</summary>
    public event Action<PlayerBase>? KilledOtherPlayer;

    /// <summary>It begins to die; with its killer, if that counts.</summary>
    public event Action<PlayerBase, PlayerBase?>? Dying;

    /// <summary>Its death is to be seen; some only have to make room.</summary>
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

    protected void RaiseDying(PlayerBase? killer) => Safely.Raise(Dying, this, killer);

    protected void RaiseDiedWithEffect() => Safely.Raise(DiedWithEffect);

    protected void RaiseRevive(PlayerBase? killer) => Safely.Raise(Revive, this, killer);

    protected void RaiseRespawned() => Safely.Raise(Respawned);
}
