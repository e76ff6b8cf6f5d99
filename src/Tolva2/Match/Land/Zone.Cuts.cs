using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>How land is lost to others, and when that costs the owner's life.</summary>
public sealed partial class Zone
{
    /// <summary>A trail breaks when the place where it left the land moves farther than this.</summary>
    const float MaxExitMoveDistance = 3;

    /// <summary>So much around itself keeps an owner whom nothing can kill.</summary>
    const float KeptLandRadius = 3;

    /// <summary>Where the owner left; null while it is at home.</summary>
    Vector2? _exitPoint;

    public void ReinitPlayerExitPosition() => _exitPoint = null;

    /// <summary>Remembers the point of the outline that is nearest to the place.</summary>
    public void SetPlayerExitPosition(Vector2 position)
    {
        if (ZonePoints.Length > 0)
            _exitPoint = ZonePoints[Territory.FindNearestPointIndex(ZonePoints, position)];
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
        var place = _exitPoint ?? Owner.Position.XY();
        var kept = Territory.Subtract(ZonePoints, cutter, place);
        if (kept.Length == 0)
        {
            LoseAllLand(Owner, cutterZone, place);
            // What the killer took over was counted then.
            if (
                killer is { IsLocalPlayer: true }
                && !TolvaClipper.IsOverlapping(cutterZone!.ZonePoints, ZonePoints)
            )
                RaisePaintStolen(taken);
            return;
        }
        var isUnhurt = ShrinkLandAndCheckOwnerSurvives(kept, Owner);
        if (killer is { IsLocalPlayer: true })
            RaisePaintStolen(taken);
        if (!isUnhurt && !Owner.IsInFever)
            Owner.Die(deathReason: DeathReason.hit_trail, killer: killer);
    }

    /// <summary>The owner dies, or has died before and now has nothing to come back to.</summary>
    void LoseAllLand(Player owner, Zone? cutterZone, Vector2 position)
    {
        owner.Die(deathReason: DeathReason.zone_cut, killer: cutterZone?.Owner);
        if (!owner.IsDead)
        {
            KeepLandAround(cutterZone, position);
            return;
        }
        Die();
        Object.Destroy();
    }

    /// <summary>Nobody wins the ground below an owner whom nothing can kill.</summary>
    void KeepLandAround(Zone? cutterZone, Vector2 position)
    {
        var ground = Circles.MakeOutline(position, KeptLandRadius);
        GenerateZoneMesh(TolvaClipper.Intersection(ZonePoints, ground), checkOverflow: false);
        if (cutterZone is { Owner: { } cutter })
            cutterZone.GenerateZoneMesh(
                Territory.Subtract(cutterZone.ZonePoints, ZonePoints, cutter.Position.XY()),
                checkOverflow: false
            );
    }

    /// <summary>Whether the owner lost neither the ground below itself and its trail, nor the way home.</summary>
    bool ShrinkLandAndCheckOwnerSurvives(Vector2[] keptOutline, Player owner)
    {
        var standing = CountTrailPointsOnLand(owner);
        GenerateZoneMesh(keptOutline, checkOverflow: false);
        // First of all: whoever survives this cut must not die of it at the next one.
        var isExitKept = MoveExitPointToBorder();
        return isExitKept && CountTrailPointsOnLand(owner) == standing;
    }

    int CountTrailPointsOnLand(Player owner)
    {
        var count = IsPointInside(owner.Position.XY()) ? 1 : 0;
        foreach (var point in owner.Points)
            if (IsPointInside(point))
                count++;
        return count;
    }

    /// <summary>False when that is too far.</summary>
    bool MoveExitPointToBorder()
    {
        if (_exitPoint is not { } old)
            return true;
        SetPlayerExitPosition(old);
        return Vector2.Distance(_exitPoint.Value, old) <= MaxExitMoveDistance;
    }

    void RaisePaintStolen(float stolenArea)
    {
        var stolen = _arena.TryGet()?.GetPercentUnclamped(stolenArea) ?? 0;
        EventBus.FirePaintStolen(CharactersManager.SelectedHero, stolen);
    }
}
