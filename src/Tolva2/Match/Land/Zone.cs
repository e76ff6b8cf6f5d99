using Tolva2.ArenaItems;
using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>The land of one character in the classic match: how it begins, grows and ends, and who is in it.</summary>
[UnusedInGame(
    nameof(PlayerEnteredZone),
    nameof(PlayerExitedZone),
    Reason = "who needs it hears it from the character"
)]
public sealed partial class Zone : GenericZone<Player>
{
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly CachedService<ZoneManager> _characters = new();
    readonly CachedService<PlaygroundView> _arena = new();
    readonly CachedService<BonusManager> _powerUps = new();
    readonly List<Player> _playersInZone = [];

    /// <summary>A character came in; true for the owner.</summary>
    public event Action<IPlayer, bool>? PlayerEnteredZone;

    /// <summary>A character went out; true for the owner.</summary>
    public event Action<IPlayer, bool>? PlayerExitedZone;

    public Player? Owner { get; set; }

    /// <summary>1 for the local player, 2 and more for bots.</summary>
    public required int OwnerID { get; init; }

    public bool IsPlayer => OwnerID == Player.LocalPlayerID;

    /// <summary>Where the land began.</summary>
    public Vector2 Offset { get; init; }

    /// <summary>Dead land neither grows nor is cut; it only waits to be taken away.</summary>
    public bool IsDead { get; private set; }

    /// <summary>Who is in it, in the order of entry.</summary>
    public IReadOnlyList<Player> PlayersInZone => _playersInZone;

    public override int ZoneId => OwnerID;

    public override bool IsOwnedBy(int ownerId) => ownerId == OwnerID;

    /// <summary>Begins the land on what of the outline lies in the arena, and brings its owner.</summary>
    public void Init(SpawnPlayerModel spawnPlayerModel, Vector2[] zonePoints)
    {
        Object.Name = $"Zone_{OwnerID}";
        _zones.TryGet()?.RegisterZone(this);
        _characters.TryGet()?.RegisterZone(this, spawnPlayerModel);
        GenerateZoneMesh(zonePoints, checkOverflow: true);
    }

    public void GenerateZoneMesh(Vector2[] points, bool checkOverflow)
    {
        if (checkOverflow && _arena.TryGet() is { } arena)
            points = Territory.ClipToArena(arena.OutlineWithBeach, points, ZonePoints);
        GenerateZoneMesh(points);
        Owner.AliveOrNull()?.SetPercent();
    }

    public void AddLand(Vector2[] shape, bool checkOverflow)
    {
        if (shape.Length > 2)
            GenerateZoneMesh(Territory.AddConnectedParts(ZonePoints, shape), checkOverflow);
    }

    /// <summary>Paints land and trail over; without a colour the painter takes its own away.</summary>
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
        if (player != Owner && player.ViscosityEffectId >= 0)
        {
            if (player.SpeedModel.HasMultiplier(player.ViscosityEffectId))
                player.SpeedModel.RemoveMultiplier(player.ViscosityEffectId, 0, Ease.InOutQuad);
            player.ViscosityEffectId = -1;
        }
        _playersInZone.Remove(player);
        Safely.Raise(PlayerExitedZone, player, player == Owner);
    }

    /// <summary>Gives the land up; a shielded owner keeps it as long as he lives.</summary>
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

    protected override List<Player> GetPlayers() => [.. _characters.TryGet()?.Players ?? []];

    protected override bool CanKillPlayer(Player player) =>
        player.IsAlive()
        && player.OwnerID != OwnerID
        && player is { IsDead: false, IsInFever: false }
        && _powerUps.TryGet()?.IsDefended(player) != true;

    protected override void OnDestroyed() => DieEvenIfOwnerIsShielded();

    /// <summary>Bots die in the land of a player who is shielded, or who is being asked whether to go on.</summary>
    void Defend(Player owner, Player intruder)
    {
        if (_powerUps.TryGet()?.IsDefended(owner) == true)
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
