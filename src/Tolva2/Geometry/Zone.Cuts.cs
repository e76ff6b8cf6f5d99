using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Geometry;

/// <summary>How land is lost to others, and when that costs the owner's life.</summary>
public sealed partial class Zone
{
    /// <summary>A trail breaks when the place where it left the land moves farther than this.</summary>
    const float LongestExitMove = 3;

    /// <summary>Where the owner left; null while it is at home.</summary>
    Vector2? _exit;

    public void ReinitPlayerExitPosition() => _exit = null;

    /// <summary>Remembers the point of the outline that is nearest to the place.</summary>
    public void SetPlayerExitPosition(Vector2 position)
    {
        if (ZonePoints.Length > 0)
            _exit = ZonePoints[Territory.NearestPoint(ZonePoints, position)];
    }

    /// <summary>Loses to another land what that covers, or a custom area of its owner.</summary>
    public void TryCutIfIntersectZoneExists(
        Zone? cutterZone,
        IReadOnlyList<Vector2>? cutterZonePoints,
        bool isCustomZone
    )
    {
        if (IsDead)
            return;
        if (!Owner.IsAlive())
        {
            Die();
            ServiceController
                .TryGet<GameplayContainerController>()
                ?.DestroyContainer(GameplayContainerController.ContainerEnum.Player, OwnerID);
            return;
        }
        var cutter = isCustomZone ? cutterZonePoints : null;
        cutter ??= cutterZone?.ZonePoints ?? [];
        if (!TolvaClipper.TryGetOverlapSurfaceArea(cutter, ZonePoints, out var area))
            return;
        var killer = cutterZone?.Owner;
        if (killer is { IsLocalPlayer: true })
            CountStolenPaint(area);
        var kept = Territory.Cut(ZonePoints, cutter, _exit ?? Owner.Position.XY());
        if (kept.Length == 0)
            Owner.Die(deathReason: DeathReason.zone_cut, killer: killer);
        else if (!KeepOnly(kept, Owner) && !Owner.IsInFever)
            Owner.Die(deathReason: DeathReason.hit_trail, killer: killer);
    }

    /// <summary>Whether the owner lost neither the ground below itself and its trail, nor the way home.</summary>
    bool KeepOnly(Vector2[] kept, Player owner)
    {
        var standing = CountOnLand(owner);
        GenerateZoneMesh(kept, checkOverflow: false);
        // First of all: whoever survives this cut must not die of it at the next one.
        var isExitKept = MoveExitToBorder();
        return isExitKept && CountOnLand(owner) == standing;
    }

    int CountOnLand(Player owner)
    {
        var count = IsPointInside(owner.Position.XY()) ? 1 : 0;
        foreach (var point in owner.Points)
            if (IsPointInside(point))
                count++;
        return count;
    }

    /// <summary>False when that is too far.</summary>
    bool MoveExitToBorder()
    {
        if (_exit is not { } old)
            return true;
        SetPlayerExitPosition(old);
        return Vector2.Distance(_exit.Value, old) <= LongestExitMove;
    }

    void CountStolenPaint(float area)
    {
        var stolen = _arena.TryGet()?.GetPercentUnclamped(area) ?? 0;
        EventBus.FirePaintStolen(stolen, CharactersManager.Played);
    }
}
