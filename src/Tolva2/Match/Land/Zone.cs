using Tolva2.ArenaItems;
using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>The land of one character in the normal mode or in battle royale.</summary>
[UnusedInGame(
    nameof(PlayerEnteredZone),
    nameof(PlayerExitedZone),
    Reason = "other code uses the events of the character instead"
)]
public sealed partial class Zone : GenericZone<Player>
{
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly CachedService<ZoneManager> _characters = new();
    readonly CachedService<PlaygroundView> _arena = new();
    readonly CachedService<BonusManager> _powerUps = new();
    readonly List<Player> _playersInZone = [];

    /// <summary>Raised when a character enters the land, with true if it is the owner.</summary>
    public event Action<IPlayer, bool>? PlayerEnteredZone;

    /// <summary>Raised when a character leaves the land, with true if it is the owner.</summary>
    public event Action<IPlayer, bool>? PlayerExitedZone;

    public Player? Owner { get; set; }

    /// <summary>1 for the player, 2 or more for bots.</summary>
    public required int OwnerID { get; init; }

    public bool IsPlayer => OwnerID == Player.LocalPlayerID;

    /// <summary>Centre of the land at the start, where the owner entered the arena.</summary>
    public Vector2 Offset { get; init; }

    /// <summary>Whether the land is lost. It no longer changes, and will be removed.</summary>
    public bool IsDead { get; private set; }

    /// <summary>Other characters that are on the land now, in the order in which they came.</summary>
    public IReadOnlyList<Player> PlayersInZone => _playersInZone;

    public override int ZoneId => OwnerID;

    public override bool IsOwnedBy(int ownerId) => ownerId == OwnerID;

    /// <summary>Creates the owner of the land, and sets the part of the outline that lies in the arena.</summary>
    public void Init(SpawnPlayerModel spawnPlayerModel, Vector2[] zonePoints)
    {
        Object.Name = $"Zone_{OwnerID}";
        _zones.Get().RegisterZone(this);
        _characters.Get().RegisterZone(this, spawnPlayerModel);
        GenerateZoneMesh(zonePoints, checkOverflow: true);
    }

    public void GenerateZoneMesh(Vector2[] points, bool checkOverflow)
    {
        if (checkOverflow)
            points = Territory.ClipToArena(_arena.Get().OutlineWithBeach, points, ZonePoints);
        GenerateZoneMesh(points);
        Owner.AliveOrNull()?.SetPercent();
    }

    public void AddLand(Vector2[] shape, bool clipsToArena)
    {
        if (shape.Length > 2)
            GenerateZoneMesh(Territory.AddConnectedParts(ZonePoints, shape), clipsToArena);
    }

    /// <summary>Colours land and trail for as long as an effect lasts. At its end, the same source passes null.</summary>
    public void ModifyMeshColor(Colour? colour, object source)
    {
        OverrideColour(colour, source);
        Owner.AliveOrNull()?.OverrideTrailColour(colour, source);
    }

    public void OnPlayerEnter(Player player)
    {
        if (player.IsAI && Owner is { IsAI: false } owner)
            Defend(owner, player);
        if (player.IsDead)
            return;
        _playersInZone.Add(player);
        Safely.Raise(PlayerEnteredZone, player, player == Owner);
    }

    public void OnPlayerExit(Player player)
    {
        if (player != Owner && player.SpeedModel.HasMultiplier(player.ViscosityEffectId))
        {
            player.SpeedModel.RemoveMultiplier(player.ViscosityEffectId);
            player.ViscosityEffectId = PlayerSpeedModel.None;
        }
        _playersInZone.Remove(player);
        Safely.Raise(PlayerExitedZone, player, player == Owner);
    }

    /// <summary>Gives up the land, unless the owner is alive and protected by the Defence power-up.</summary>
    public void Die()
    {
        if (Owner.AliveOrNull() is not { IsInDefence: true, IsDead: false })
            DieEvenIfOwnerIsShielded();
    }

    protected override void ProcessDrawnZone(
        Player player,
        Vector2[] mergedZonePoints,
        Vector2[] addedZonePoints
    )
    {
        GenerateZoneMesh(mergedZonePoints, checkOverflow: false);
        WonLandView.Show(addedZonePoints);
        CheckPlayersToKillInArea(addedZonePoints, player);
    }

    protected override bool CanDrawZone(IReadOnlyList<Vector2> points, Player player) =>
        !IsDead && base.CanDrawZone(points, player);

    protected override List<Player> GetPlayers() => [.. _characters.Get().Players];

    protected override bool CanKillPlayer(Player player) =>
        player.IsAlive()
        && player.OwnerID != OwnerID
        && player is { IsDead: false, IsInFever: false }
        && !_powerUps.Get().IsDefended(player);

    protected override void OnDestroyed() => DieEvenIfOwnerIsShielded();

    /// <summary>
    /// Kills a bot that enters the land of a player with the Defence power-up, or of a player who has died and may still be
    /// revived.
    /// </summary>
    void Defend(Player owner, Player intruder)
    {
        if (_powerUps.Get().IsDefended(owner))
            intruder.Die(deathReason: DeathReason.defence_kill, killer: owner);
        if (
            owner.IsLocalPlayer
            && ServiceController.TryGet<GameplayController>() is { IsWaitingForRevive: true }
        )
            intruder.Die(countKill: false, deathReason: DeathReason.kill_while_revive);
    }

    void DieEvenIfOwnerIsShielded()
    {
        if (IsDead)
            return;
        IsDead = true;
        _zones.TryGet()?.DeregisterZone(this);
        foreach (var player in _playersInZone.ToArray())
            if (player.IsAlive())
                player.ForceZoneExit(this);
        _playersInZone.Clear();
    }
}
