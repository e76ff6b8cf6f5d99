using Clipper2Lib;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>How a character is hit and dies, how its land goes to the killer, and how the player is revived.</summary>
public sealed partial class Player
{
    const float MinConnectingRadius = 1;
    const float ReviveEffectSeconds = 1;

    bool _isRemoved;

    public event Action<Player, Player?>? Died;

    /// <summary>Raised after the killer has taken over the character's land, with this character and the killer.</summary>
    public event Action<Player, Player>? SurrenderingZone;

    /// <summary>
    /// Raised if the player cannot be revived on their land, because there is no land left. They need a new character.
    /// </summary>
    public event Action? RespawnRequested;

    /// <summary>Raised when the character is out of the match for good.</summary>
    public event Action<Player>? Lost;

    public override bool IsDead { get; protected set; }

    public bool IsCountingForBreakTime() =>
        IsLocalPlayer
        && ServiceController.Get<PowerUpAfterKillsController>().IsOfferCountdownRunning;

    /// <summary>
    /// Kills the character after <paramref name="killer"/> touched its trail. Null stands for the character itself.
    /// </summary>
    public void Hit(Player? killer) =>
        Die(
            deathReason: killer is null || killer == this
                ? DeathReason.hit_own_trail
                : DeathReason.hit_trail,
            killer: killer
        );

    void OnTouchedTrail(TrailCollider trail)
    {
        if (trail.Owner == this)
            OnTouchedOwnTrail(trail);
        else if (trail.Owner is Player owner)
            OnTouchedOtherTrail(owner);
    }

    void OnTouchedOwnTrail(TrailCollider trail)
    {
        if (!trail.IsActive || IsInvincible || !Trail.KillsOwner(BodyCollider))
            return;
        if (FeatureManager.Configuration.TrailCutForgiveness.IsEnabled)
            DrawShapeOnPump();
        else
            Hit(this);
    }

    void OnTouchedOtherTrail(Player trailOwner)
    {
        if (trailOwner.IsInFever)
            Die(deathReason: DeathReason.fever_kill, killer: trailOwner);
        else if (_bonuses.Get().IsDefended(trailOwner))
            Die(deathReason: DeathReason.defence_kill, killer: trailOwner);
        else if (!trailOwner.IsInvincible && !trailOwner.IsInDefence)
            trailOwner.Hit(this);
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
        if (IsDestroyed || IsDead || _isRemoved || IsInvincible || (IsLocalPlayer && IsPumping))
            return;
        var killerPlayer = killer as Player;
        var countedKiller = countKill ? killerPlayer : null;
        if (deathReason != DeathReason.none)
            DeathReason = deathReason;
        IsDead = true;
        MarkEnemyZonesAsLeft();
        RaiseDying(countedKiller);
        if (IsLocalPlayer)
            _startingShapes.Get().ResetPaint();
        if (IsAI && killerPlayer is { IsLocalPlayer: true })
            EventBus.FireOpponentKilled(CharactersManager.SelectedHero, IsKing);
        if (killerPlayer is not null && killerPlayer != this)
            killerPlayer.Train?.AddEnemy(MakeEnemyTrainData());
        if (isTakingTerritory && CanKillerTakeLand(killerPlayer))
            Safely.Run(
                () => SurrenderLand(killerPlayer!, checkOverlapBeforeTakingZone),
                "Giving a dead bot's land to its killer"
            );
        Object.IsActive = false;
        Trail.Clear();
        if (playDestroyFx)
            RaiseDiedWithEffect();
        if (countKill)
            CreditKillAndOfferRevive(killerPlayer);
        Safely.Raise(Died, this, countedKiller);
        if (IsAI && killer is not null && killer.ID != ID)
            GameplayController.AccumulatedKills++;
        if (IsAI)
            Remove();
        else
            Train?.HideTrain();
    }

    EnemyTrainData MakeEnemyTrainData() =>
        new(SkinModel, new(CurrentScale), PlayerZone?.Color ?? Colour.White);

    bool CanKillerTakeLand(Player? killer) =>
        IsAI
        && killer is not null
        && killer != this
        && !killer.IsDead
        && FeatureManager.Configuration.TakeTerritoryWhenKilling.IsEnabled
        && CurrentGameMode is { IsInGame: true };

    void SurrenderLand(Player killer, bool mustTouchKillerLand)
    {
        var won = killer.TakeEnemyZone(this, mustTouchKillerLand);
        if (won == 0)
            return;
        if (killer.IsLocalPlayer)
            EventBus.FirePaintStolen(
                CharactersManager.SelectedHero,
                _playground.Get().GetPercent(won)
            );
        Safely.Raise(SurrenderingZone, this, killer);
    }

    void CreditKillAndOfferRevive(Player? killer)
    {
        if (killer is not null && killer != this && PlayerZone.IsAlive())
        {
            Safely.Run(killer.IncreaseKillCount, "Counting a kill for the killer");
            if (IsAI && killer.IsLocalPlayer)
                Safely.Run(
                    () => GameplayTrackingHelper.TrackEnemyKilled(this),
                    "Reporting a kill to analytics"
                );
        }
        if (IsLocalPlayer && !IsVictorious)
            RaiseRevive(killer);
    }

    void Remove()
    {
        Get<EnemyTrain>()?.DestroyTrain();
        PlayerZone.AliveOrNull()?.Die();
        Safely.Raise(Lost, this);
        Object.Destroy();
    }

    /// <summary>
    /// Adds the victim's land and trail to this character's land. Returns how much of the victim's land was won, in square units,
    /// or 0 if it is not connected to this character's land.
    /// </summary>
    float TakeEnemyZone(Player victim, bool mustTouchOwnLand)
    {
        if (PlayerZone is not { } own || victim.PlayerZone is not { } taken)
            return 0;
        if (victim.DeathReason == DeathReason.hit_trail)
            victim.Trail.TrimPointsAfter(Position2D);
        var victimBand = victim.TrailToLand(victim.Points.Count);
        var isHome = _inZone || Points.Count < 2;
        if (!isHome)
            AddCurrentPositionToTrail();
        var ownBand = isHome ? [] : TrailToLand(Points.Count);
        var reach = isHome ? own.ZonePoints : ownBand;
        if (
            mustTouchOwnLand
            && !TolvaClipper.IsOverlapping(victimBand, reach)
            && !TolvaClipper.IsOverlapping(taken.ZonePoints, reach)
        )
            return 0;

        Vector2[][] parts =
        [
            taken.ZonePoints,
            ownBand,
            victimBand,
            MakeConnectingCircle(victim, ownBand, victimBand),
        ];
        var land = Territory.AddConnectedParts(
            own.ZonePoints,
            Array.FindAll(parts, part => part.Length > 2)
        );
        if (IsLocalPlayer)
            own.WonLandView.Show(
                TolvaClipper.Clip([land], [own.ZonePoints, taken.ZonePoints], ClipType.Difference)
            );
        taken.Die();
        GrowLandTo(land, own);
        TolvaClipper.TryGetOverlapSurfaceArea(own.ZonePoints, taken.ZonePoints, out var won);
        return won;
    }

    /// <summary>Replaces the land with a larger outline. If the character stands on it now, its trail ends.</summary>
    void GrowLandTo(Vector2[] newOutline, Zone ownZone)
    {
        if (newOutline.Length > 0)
            ownZone.GenerateZoneMesh(newOutline, checkOverflow: Trail.IsOwnerAtCoast);
        var isReached = _inZone || ownZone.IsPointInside(Position2D);
        if (isReached)
            Trail.Clear();
        CutZones(ownZone.ZonePoints);
        if (isReached && !_inZone)
            OnZoneEnter();
    }

    /// <summary>
    /// Returns a circle at the place of the kill, which connects the lands of killer and victim. Empty if a power killed the
    /// victim.
    /// </summary>
    Vector2[] MakeConnectingCircle(
        Player victim,
        Vector2[] ownTrailBand,
        Vector2[] victimTrailBand
    ) =>
        victim.DeathReason switch
        {
            DeathReason.hit_trail => MakeConnectingCircle(Position2D, ownTrailBand),
            DeathReason.fever_kill or DeathReason.defence_kill or DeathReason.zone_cut =>
                MakeConnectingCircle(victim.Position2D, victimTrailBand),
            _ => [],
        };

    static Vector2[] MakeConnectingCircle(Vector2 centre, Vector2[] trailBand)
    {
        var radius =
            trailBand.Length == 0 ? 0 : Vector2.Distance(centre, trailBand[trailBand.Length / 2]);
        return Circles.MakeOutline(centre, Math.Max(MinConnectingRadius, radius));
    }

    /// <summary>Removes the player from the match for good, without the effects of a normal death.</summary>
    /// <param name="fromVictory">Whether the player has won. If not, <see cref="Lost"/> is raised.</param>
    public void KillPlayer(bool fromVictory, DeathReason killReason = DeathReason.none)
    {
        DetachCamera();
        if (_isRemoved)
            return;
        if (killReason != DeathReason.none)
            DeathReason = killReason;
        _isRemoved = true;
        // This also frees the ground for bots, which would otherwise walk around a trail that no longer exists.
        Trail.Clear();
        if (!fromVictory)
            Safely.Raise(Lost, this);
        Object.Destroy();
    }

    /// <summary>Revives the player on their land, or asks for a new character if no land is left.</summary>
    public void Respawn()
    {
        _isRemoved = false;
        _inZone = true;
        if (PlayerZone.AliveOrNull() is not { } zone || !zone.TryPickPositionInside(out var centre))
        {
            // Destroyed at once instead of at the end of the frame, because the new character uses the same ID and container.
            Object.DestroyNow();
            Safely.Raise(RespawnRequested);
            return;
        }
        Position = centre.WithZ(0);
        PositionLastFrame = centre;
        IsDead = false;
        Object.IsActive = true;
        zone.ReinitPlayerExitPosition();
        // Others may have taken some of the land while the player was dead.
        SetPercent();
        Train?.ShowTrain();
        AttachCamera();
        RaiseRespawned();
        if (FeatureManager.Configuration.GameplayVfx.Config.IsSpawnReviveVFXV3)
            HoldPlayerDuringReviveEffect();
    }

    void HoldPlayerDuringReviveEffect()
    {
        StartSpawning();
        DelayedCall.After(ReviveEffectSeconds, FinishSpawning, TimeSource.Unscaled, owner: this);
    }
}
