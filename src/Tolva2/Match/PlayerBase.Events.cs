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
    public event Action? Bursting;
    public event Action<IPlayer, IPlayer?>? Revive;
    public event Action? Respawned;

    protected void TellCharacterChosen() => Safely.Raise(CharacterChosen, Character);

    protected void TellEntered(bool isOwn) => Safely.Raise(EnteredZone, this, isOwn);

    protected void TellExited(bool isOwn) => Safely.Raise(ExitedZone, this, isOwn);

    protected void TellShare(float change, float gain, bool isFirst) =>
        Safely.Run(
            () => PercentUpdated?.Invoke(this, change, gain, isFirst),
            nameof(PercentUpdated)
        );

    protected void TellLoopClosed() => Safely.Raise(LoopClosed, this);

    protected void TellDying(PlayerBase? killer) => Safely.Raise(Dying, this, killer);

    protected void TellBurst() => Safely.Raise(Bursting);

    protected void TellRevive(PlayerBase? killer) => Safely.Raise(Revive, this, killer);

    protected void TellRespawned() => Safely.Raise(Respawned);
}
