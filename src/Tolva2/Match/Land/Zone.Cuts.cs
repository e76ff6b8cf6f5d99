using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>How land is lost to others, and when that costs the owner's life.</summary>
public sealed partial class Zone
{
    /// <summary>A trail breaks when the place where it left the land moves farther than this.</summary>
    const float LongestExitMove = 3;

    /// <summary>So much around itself keeps an owner whom nothing can kill.</summary>
    const float LastGroundRadius = 3;

    /// <summary>Where the owner left; null while it is at home.</summary>
    Vector2? _exit;

    public void ReinitPlayerExitPosition() => _exit = null;

    /// <summary>Remembers the point of the outline that is nearest to the place.</summary>
    public void SetPlayerExitPosition(Vector2 position)
    {
        if (ZonePoints.Length > 0)
            _exit = ZonePoints[Territory.FindNearestIndex(ZonePoints, position)];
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
        if (!TolvaClipper.TryGetOverlapSurfaceArea(cutter, ZonePoints, out var taken))
            return;
        var killer = cutterZone?.Owner;
        var place = _exit ?? Owner.Position.XY();
        var kept = Territory.Subtract(ZonePoints, cutter, place);
        if (kept.Length == 0)
        {
            LoseAll(Owner, cutterZone, place);
            // What the killer took over was counted then.
            if (
                killer is { IsLocalPlayer: true }
                && !TolvaClipper.IsOverlapping(cutterZone!.ZonePoints, ZonePoints)
            )
                CountStolenPaint(taken);
            return;
        }
        var isUnhurt = KeepOnly(kept, Owner);
        if (killer is { IsLocalPlayer: true })
            CountStolenPaint(taken);
        if (!isUnhurt && !Owner.IsInFever)
            Owner.Die(deathReason: DeathReason.hit_trail, killer: killer);
    }

    /// <summary>The owner dies, or has died before and now has nothing to come back to.</summary>
    void LoseAll(Player owner, Zone? cutterZone, Vector2 place)
    {
        owner.Die(deathReason: DeathReason.zone_cut, killer: cutterZone?.Owner);
        if (!owner.IsDead)
        {
            KeepLastGround(cutterZone, place);
            return;
        }
        Die();
        Object.Destroy();
    }

    /// <summary>Nobody wins the ground below an owner whom nothing can kill.</summary>
    void KeepLastGround(Zone? cutterZone, Vector2 place)
    {
        var ground = Circles.MakeOutline(place, LastGroundRadius);
        GenerateZoneMesh(TolvaClipper.Intersection(ZonePoints, ground), checkOverflow: false);
        if (cutterZone is { Owner: { } cutter })
            cutterZone.GenerateZoneMesh(
                Territory.Subtract(cutterZone.ZonePoints, ZonePoints, cutter.Position.XY()),
                checkOverflow: false
            );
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
        EventBus.FirePaintStolen(CharactersManager.Played, stolen);
    }
}
