using Clipper2Lib;
using Tolva2.ArenaItems;
using Tolva2.Match;

namespace Tolva2.Geometry;

/// <summary>The territory of a character in the classic match.</summary>
public sealed class Zone : Component, IZone
{
    const float WidestExitMove = 3;

    readonly List<Player> _playersInZone = [];
    OutlineCollider _collider = null!;
    float _area;
    Vector2? _exit;

    public event Action<IPlayer, bool>? PlayerEnteredZone;
    public event Action<IPlayer, bool>? PlayerExitedZone;
    public event Action? Changed;
    public event Action<Vector2[]>? Captured;

    public int OwnerID { get; set; }
    public int ZoneId => OwnerID;
    public Vector2 Offset { get; set; }
    public bool IsPlayer { get; set; }
    public Player? Owner { get; set; }
    public Vector2[] ZonePoints { get; private set; } = [];
    public int[] Triangles { get; private set; } = [];
    public bool IsDead { get; private set; }

    public void Init(SpawnPlayerModel model, Vector2[] ring)
    {
        Object.Name = $"Zone_{OwnerID}";
        ServiceController.Get<GameplayZonesManager>()!.RegisterZone(this);
        ServiceController.Get<ZoneManager>()!.RegisterZone(this, model);
        GenerateZoneMesh(ring, checkOverflow: true, updateBorder: true);
    }

    public bool IsOwnedBy(int ownerId) => ownerId == OwnerID;

    public bool IsPointInside(Vector2 point) => MeshUtils.IsPointInside(point, ZonePoints);

    public float GetMeshArea() => _area;

    public bool IsIntersecting(Zone other) =>
        Bounds.Of(ZonePoints).Overlaps(Bounds.Of(other.ZonePoints));

    public void GenerateZoneMesh(Vector2[] points, bool checkOverflow, bool updateBorder)
    {
        if (checkOverflow)
            points = TolvaClipper.Intersection(
                points,
                ServiceController.Get<PlaygroundView>()!.Points
            );
        if (points.Length < 3)
            return;
        ZonePoints = points;
        Triangles = Triangulator.Triangulate(points);
        _area = MeshUtils.GetMeshArea(points, Triangles);
        _collider.SetOutline(points);
        Safely.Raise(Changed, nameof(Changed));
        Owner.OrNull()?.SetPercent();
    }

    public void Unite(Vector2[] shape, bool checkOverflow)
    {
        if (shape.Length > 2)
            GenerateZoneMesh(TolvaClipper.Union(ZonePoints, shape), checkOverflow, true);
    }

    public void DrawZone(List<Vector2> trail, Player player)
    {
        if (IsDead || trail.Count == 0 || ZonePoints.Length == 0)
            return;
        var loop = Territory.LoopOf(ZonePoints, trail);
        GenerateZoneMesh(TolvaClipper.Union(ZonePoints, loop), false, false);
        Safely.Raise(Captured, loop, nameof(Captured));
        CheckPlayersToKillInArea(loop, player);
    }

    public void CheckPlayersToKillInArea(Vector2[] area, Player killer)
    {
        foreach (var player in ServiceController.Get<ZoneManager>()!.Players.ToArray())
        {
            if (!player.IsAlive() || player.OwnerID == OwnerID || player.IsDead || player.IsInFever)
                continue;
            if (ServiceController.TryGet<BonusManager>()?.IsDefended(player) == true)
                continue;
            if (MeshUtils.IsPointInside(player.Position.XY(), area))
                player.Die(deathReason: DeathReason.zone_cut, killer: killer);
            else if (player.Points.Exists(point => MeshUtils.IsPointInside(point, area)))
                player.Die(deathReason: DeathReason.hit_trail, killer: killer);
        }
    }

    public void ReinitPlayerExitPosition() => _exit = null;

    public void SetPlayerExitPosition(Vector3 position) =>
        _exit =
            ZonePoints.Length == 0
                ? null
                : ZonePoints[Territory.NearestPoint(ZonePoints, position.XY())];

    public void TryCutIfIntersectZoneExists(Zone cutter)
    {
        if (IsDead)
            return;
        if (Owner.OrNull() is not { } owner)
        {
            Die();
            return;
        }
        var killer = cutter.Owner.OrNull();
        if (!TolvaClipper.TryGetOverlapSurfaceArea(cutter.ZonePoints, ZonePoints, out var overlap))
            return;
        if (killer is { IsLocalPlayer: true })
            EventBus.FirePaintStolen(
                ServiceController.Get<PlaygroundView>()!.GetPercentUnclamped(overlap),
                null
            );
        var reference = _exit ?? owner.Position.XY();
        var pieces = TolvaClipper.ClipAll(ZonePoints, cutter.ZonePoints, ClipType.Difference);
        var kept = pieces.MinBy(piece =>
            Vector2.Distance(piece[Territory.NearestPoint(piece, reference)], reference)
        );
        if (kept is null || kept.Length < 3)
        {
            owner.Die(deathReason: DeathReason.zone_cut, killer: killer);
            return;
        }
        var before = CountInside(owner);
        GenerateZoneMesh(kept, false, true);
        if (owner.IsInFever)
            return;
        if (before != CountInside(owner))
            owner.Die(deathReason: DeathReason.hit_trail, killer: killer);
        if (_exit is { } old)
        {
            SetPlayerExitPosition(old.WithZ(0));
            if (Vector2.Distance(old, _exit.Value) > WidestExitMove)
                owner.Die(deathReason: DeathReason.hit_trail, killer: killer);
        }
    }

    int CountInside(Player owner) =>
        (IsPointInside(owner.Position.XY()) ? 1 : 0) + owner.Points.Count(IsPointInside);

    public void OnPlayerEnter(Player player)
    {
        _playersInZone.Add(player);
        PlayerEnteredZone?.Invoke(player, player == Owner);
    }

    public void OnPlayerExit(Player player)
    {
        _playersInZone.Remove(player);
        PlayerExitedZone?.Invoke(player, player == Owner);
    }

    public void Die()
    {
        if (IsDead || Owner is { IsInDefence: true, IsDestroyed: false })
            return;
        IsDead = true;
        ServiceController.TryGet<GameplayZonesManager>()?.DeregisterZone(this);
        foreach (var player in _playersInZone.ToArray())
            player.ForceZoneExit(this);
        _playersInZone.Clear();
    }

    protected override void OnCreated() => _collider = Get<OutlineCollider>()!;

    protected override void OnDestroyed() => Die();
}
