using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>How the character dies. It is then removed for good: a revived player gets a new character.</summary>
public sealed partial class TeamBattlePlayer
{
    SceneObject? _trailHolder;

    public override bool IsDead { get; protected set; }

    public override void OnContactEnter(Collider other)
    {
        if (!IsPlaying || other.Get<TrailCollider>() is not { Owner: TeamBattlePlayer owner })
            return;
        if (owner == this)
        {
            if (Trail.KillsOwner(BodyCollider))
                Die(deathReason: DeathReason.hit_own_trail);
        }
        else if (owner.Team != Team)
            owner.Die(deathReason: DeathReason.hit_trail, killer: this);
    }

    /// <summary>Checks the character's own trail again, because its newest part is harmless at first.</summary>
    protected override void OnContactStayed(Collider own, Collider other)
    {
        if (other.Get<TrailCollider>()?.Owner == this)
            OnContactEnter(other);
    }

    public override void Die(
        bool playDestroyFx = true,
        bool countKill = true,
        DeathReason deathReason = DeathReason.none,
        IPlayer? killer = null,
        bool checkOverlapBeforeTakingZone = false,
        bool isTakingTerritory = true
    )
    {
        if (IsDestroyed || IsDead || IsFinished || IsInvincible || (IsLocalPlayer && IsPumping))
            return;
        IsDead = true;
        DeathReason = deathReason;
        var victor = killer as TeamBattlePlayer;
        // As in normal mode, a character that dies on its own trail counts as its own killer.
        RaiseDying(victor ?? this);
        victor?.Train?.AddEnemy(new(SkinModel, new(CurrentScale), LandColour));
        if (IsLocalPlayer)
            _characters.Get().SaveTrainForRevive(Get<EnemyTrain>()!);
        else if (victor is { IsLocalPlayer: true })
            CreditKill(victor);
        Trail.Clear();
        DetachCamera();
        RaiseDiedWithEffect();
        _characters.Get().Remove(this);
        if (IsLocalPlayer)
            _match.Get().OnPlayerDie(this);
        Object.Destroy();
    }

    void CreditKill(TeamBattlePlayer killer)
    {
        killer.IncreaseKillCount();
        _match.Get().TrackEnemyKilled(killer, DeathReason);
        EventBus.FireOpponentKilled(CharactersManager.SelectedHero, opponentWasKing: false);
    }
}
