using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>How others take this land, and when that kills its owner.</summary>
public sealed partial class Zone
{
    /// <summary>
    /// How far a cut may move the point where the owner left the land, in world units. If it moves farther, the owner dies.
    /// </summary>
    const float MaxExitMoveDistance = 3;

    /// <summary>Radius of the land that an invincible owner keeps if all of it would be lost, in world units.</summary>
    const float KeptLandRadius = 3;

    /// <summary>Point of the border where the owner left the land, or null while the owner is on it.</summary>
    Vector2? _exitPoint;

    public void ReinitPlayerExitPosition() => _exitPoint = null;

    /// <summary>Stores the point of the border that is nearest to <paramref name="position"/>.</summary>
    public void SetPlayerExitPosition(Vector2 position)
    {
        if (ZonePoints.Length > 0)
            _exitPoint = ZonePoints[Territory.FindNearestPointIndex(ZonePoints, position)];
    }

    /// <summary>
    /// Removes the ground that another land covers. If <paramref name="isCustomZone"/> is set, removes
    /// <paramref name="cutterZonePoints"/> instead. This can kill the owner.
    /// </summary>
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
                .Get<GameplayContainerController>()
                .DestroyContainer(GameplayContainerController.ContainerEnum.Player, OwnerID);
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
            // If the killer has taken over this land, Player.SurrenderLand has already raised the event for stolen land.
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

    /// <summary>Kills the owner and removes the land. An owner who cannot die keeps a small piece.</summary>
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

    /// <summary>Leaves a circle of land around an invincible owner, and removes that circle from the cutter's land.</summary>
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

    /// <summary>
    /// Returns false if the cut kills the owner: it took the ground below them or below their trail, or it moved the point where
    /// they left the land too far.
    /// </summary>
    bool ShrinkLandAndCheckOwnerSurvives(Vector2[] keptOutline, Player owner)
    {
        var standing = CountTrailPointsOnLand(owner);
        GenerateZoneMesh(keptOutline, checkOverflow: false);
        // Must run for every cut. Otherwise the distances of several cuts would add up and kill the owner.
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

    /// <summary>
    /// Moves the exit point to the new border. Returns false if that is farther than <see cref="MaxExitMoveDistance"/>.
    /// </summary>
    bool MoveExitPointToBorder()
    {
        if (_exitPoint is not { } old)
            return true;
        SetPlayerExitPosition(old);
        return Vector2.Distance(_exitPoint.Value, old) <= MaxExitMoveDistance;
    }

    void RaisePaintStolen(float stolenArea)
    {
        var stolen = _arena.Get().GetPercentUnclamped(stolenArea);
        EventBus.FirePaintStolen(CharactersManager.SelectedHero, stolen);
    }
}
