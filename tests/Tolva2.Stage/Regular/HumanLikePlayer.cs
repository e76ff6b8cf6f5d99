using Tolva2.ArenaItems;
using Tolva2.Events;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Stage;

/// <summary>Steers like a person with some experience: draws loops, and returns home if a bot comes near.</summary>
sealed class HumanLikePlayer : Component
{
    const float ReactionSeconds = 0.2f;
    const float ReachedDistance = 2;

    /// <summary>
    /// How far a loop leads away from the smallest land, in world units. Larger land allows longer loops, up to
    /// <see cref="MaxReach"/>.
    /// </summary>
    const float MinReach = 6;
    const float MaxReach = 24;
    const float ReachPerLandSize = 0.35f;

    /// <summary>The player turns back if a bot is closer than the way home times this, plus <see cref="SafetyMargin"/>.</summary>
    const float DangerFactor = 0.5f;
    const float SafetyMargin = 5;

    /// <summary>Distance that the player keeps from their own trail, except for the part just behind them.</summary>
    const float TrailClearance = 1.2f;
    const float IgnoredTrailEnd = 1.6f;

    const float Sidestep = 5;

    /// <summary>Only every third point of the land's outline is considered as a way home.</summary>
    const int OutlinePointStep = 3;

    /// <summary>If the player has moved less than this since the last decision, the coast is in the way.</summary>
    const float StandstillDistance = 0.3f;

    const int MaxTries = 20;
    const int TriesForGap = 200;

    readonly Queue<Vector2> _loop = [];
    float _nextDecisionTime;
    Vector2 _lastPosition;
    Vector2 _goal;

    static ZoneManager? Characters => ServiceController.TryGet<ZoneManager>();

    protected override void OnUpdate()
    {
        Autopilot.EndMatchIfTooLong();
        if (
            ServiceController.TryGet<GameplayController>() is { IsInGame: true, IsPaused: false }
            && Characters?.MainPlayer is { IsDead: false, PlayerZone: { } land } player
        )
            Steer(player, player.Position.XY(), land.ZonePoints);
        else
        {
            _loop.Clear();
            Input.FeedStick(Vector2.Zero);
        }
    }

    void Steer(Player player, Vector2 position, Vector2[] landOutline)
    {
        if (Clock.Time >= _nextDecisionTime)
        {
            _nextDecisionTime = Clock.Time + ReactionSeconds;
            _goal =
                Vector2.Distance(position, _lastPosition) < StandstillDistance
                    ? position + Dice.Effects.PickPointInUnitCircle() * Sidestep
                : player.IsVictorious ? FindNearestPrize(position)
                : ChooseGoal(player, position, landOutline);
            _lastPosition = position;
            UseChargedPowers();
        }
        Input.FeedStick((_goal - position).NormalizedOrZero());
    }

    static void UseChargedPowers()
    {
        if (
            ServiceController.Get<PowerOwnersRegistry>().LocalPlayerCharacter is
            { PowerController.IsCharged: true }
        )
            Steps.PressKey(Key.Space).Forget("The release of powers");
    }

    /// <summary>Returns the nearest prize of the bonus game, which begins when the player owns the whole arena.</summary>
    static Vector2 FindNearestPrize(Vector2 position) =>
        Scenes
            .FindComponents<BonusGamePrizeView>()
            .Select(prize => prize.Position.XY())
            .DefaultIfEmpty(position)
            .MinBy(prize => Vector2.Distance(prize, position));

    Vector2 ChooseGoal(Player player, Vector2 position, Vector2[] landOutline)
    {
        if (player.IsPlayerInZone && _loop.Count == 0)
            PlanLoop(landOutline);
        while (_loop.TryPeek(out var next) && HasReachedGoal(position, next))
            _loop.Dequeue();
        if (!player.IsPlayerInZone)
        {
            var home = FindReturnPoint(player.Points, position, landOutline);
            if (IsTrailInDanger(player, position, Vector2.Distance(position, home)))
                _loop.Clear();
            if (_loop.Count == 0 || !IsPathClearOfTrail(player.Points, position, _loop.Peek()))
                return home;
        }
        return _loop.TryPeek(out var goal) ? goal : position + player.Object.Up.XY();
    }

    static bool HasReachedGoal(Vector2 position, Vector2 goal) =>
        Vector2.Distance(position, goal) < ReachedDistance;

    /// <summary>
    /// Plans a loop around something useful nearby, or else out of the land at a random point and along its border. The way home
    /// closes the loop.
    /// </summary>
    void PlanLoop(Vector2[] landOutline)
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var bounds = Bounds.Of(landOutline);
        if (TryPlanLoopToPickup(landOutline, bounds.Centre))
            return;
        var reach = Math.Min(MinReach + bounds.Size.Length() * ReachPerLandSize, MaxReach);
        if (FindMinimapObjectNearLand(landOutline, reach) is { } thing)
        {
            PlanLoopAround(thing, landOutline);
            return;
        }
        for (var i = 0; i < MaxTries; i++)
        {
            var exit = Dice.Effects.Pick(landOutline);
            var outwards = (exit - bounds.Centre).NormalizedOrZero();
            var along = new Vector2(-outwards.Y, outwards.X) * (Dice.Effects.Chance(0.5f) ? 1 : -1);
            var far = exit + outwards * reach;
            var corner = far + along * reach;
            if (arena.IsPositionInside(far) && arena.IsPositionInside(corner))
            {
                AddLoopWaypoints(exit, far, corner);
                return;
            }
        }
        PlanLoopAroundMissingLand(arena, landOutline);
    }

    /// <summary>Plans a loop around the nearest pickup. Returns false if none is close enough to the land.</summary>
    bool TryPlanLoopToPickup(Vector2[] landOutline, Vector2 landCentre)
    {
        var thing = ServiceController
            .Get<SpawnManager>()
            .SpawnedObjects.OfType<LocalPlayerOnlyPickup>()
            .Select(thing => thing.Position.XY())
            .Where(thing => !MeshUtils.IsPointInside(thing, landOutline))
            .OrderBy(thing => Vector2.Distance(thing, landCentre))
            .FirstOrDefault();
        var border = landOutline[Territory.FindNearestPointIndex(landOutline, thing)];
        if (thing == default || Vector2.Distance(border, thing) > MaxReach)
            return false;
        var outwards = (thing - border).NormalizedOrZero();
        var along = new Vector2(-outwards.Y, outwards.X) * MinReach;
        AddLoopWaypoints(border, thing + outwards * ReachedDistance, thing + along);
        return true;
    }

    /// <summary>Plans a small loop around a point that the player does not own, if there is no room for a large loop.</summary>
    void PlanLoopAroundMissingLand(PlaygroundView arena, Vector2[] landOutline)
    {
        for (var i = 0; i < TriesForGap; i++)
        {
            var gap = arena.GetAvailablePosition(0);
            if (MeshUtils.IsPointInside(gap, landOutline))
                continue;
            PlanLoopAround(gap, landOutline);
            return;
        }
    }

    /// <summary>Returns the position of an object on the minimap that is close to the land, or null if there is none.</summary>
    static Vector2? FindMinimapObjectNearLand(Vector2[] landOutline, float maxDistance)
    {
        foreach (var thing in ServiceController.Get<SpawnManager>().SpawnedObjects)
            if (
                thing is { Spawnee.MinimapIcon: not null }
                && thing.Position.XY() is var place
                && Vector2.Distance(
                    landOutline[Territory.FindNearestPointIndex(landOutline, place)],
                    place
                ) <= maxDistance
            )
                return place;
        return null;
    }

    void PlanLoopAround(Vector2 position, Vector2[] landOutline)
    {
        var border = landOutline[Territory.FindNearestPointIndex(landOutline, position)];
        var outwards = (position - border).NormalizedOrZero();
        var along = new Vector2(-outwards.Y, outwards.X) * MinReach;
        AddLoopWaypoints(border - along, position + outwards * ReachedDistance, border + along);
    }

    void AddLoopWaypoints(params ReadOnlySpan<Vector2> waypoints)
    {
        foreach (var place in waypoints)
            _loop.Enqueue(place);
    }

    /// <summary>Returns whether a bot could reach the trail before the player is home.</summary>
    static bool IsTrailInDanger(Player player, Vector2 position, float distanceHome)
    {
        var nearest = float.MaxValue;
        foreach (var other in Characters!.Players)
        {
            if (other == player || other.IsDead)
                continue;
            var rival = other.Position.XY();
            nearest = Math.Min(nearest, Vector2.Distance(rival, position));
            foreach (var point in player.Points)
                nearest = Math.Min(nearest, Vector2.Distance(rival, point));
        }
        return nearest < distanceHome * DangerFactor + SafetyMargin;
    }

    /// <summary>
    /// Returns the nearest point of the land that the player can reach without crossing their trail. If there is none, returns a
    /// step around the trail.
    /// </summary>
    static Vector2 FindReturnPoint(List<Vector2> trail, Vector2 position, Vector2[] landOutline)
    {
        Vector2? home = null;
        var shortest = float.MaxValue;
        for (var i = 0; i < landOutline.Length; i += OutlinePointStep)
            if (
                Vector2.DistanceSquared(position, landOutline[i]) is var distance
                && distance < shortest
                && IsPathClearOfTrail(trail, position, landOutline[i])
            )
                (home, shortest) = (landOutline[i], distance);
        return home ?? FindStepAroundTrail(trail, position, landOutline[0]);
    }

    static Vector2 FindStepAroundTrail(List<Vector2> trail, Vector2 position, Vector2 home)
    {
        var way = (home - position).NormalizedOrZero() * Sidestep;
        foreach (var angle in (float[])[60, -60, 90, -90, 120, -120])
            if (
                position + RotateVector(way, angle) is var step
                && IsPathClearOfTrail(trail, position, step)
            )
                return step;
        return position - way;
    }

    static Vector2 RotateVector(Vector2 vector, float degrees) =>
        Maths.Direction(vector.AngleInDegrees() + degrees) * vector.Length();

    static bool IsPathClearOfTrail(List<Vector2> trail, Vector2 from, Vector2 to)
    {
        foreach (var point in trail)
            if (
                Vector2.Distance(point, from) > IgnoredTrailEnd
                && Vector2.Distance(point, GetNearestPointOnLine(from, to, point)) < TrailClearance
            )
                return false;
        return true;
    }

    static Vector2 GetNearestPointOnLine(Vector2 from, Vector2 to, Vector2 point)
    {
        var way = to - from;
        var share = Vector2.Dot(point - from, way) / Math.Max(way.LengthSquared(), float.Epsilon);
        return from + way * Math.Clamp(share, 0, 1);
    }
}
