using Tolva2.ArenaItems;
using Tolva2.Events;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Stage;

/// <summary>Steers as somebody does who has played for some evenings: draws loops, and runs home from whoever comes near.</summary>
sealed class HumanLikePlayer : Component
{
    const float ReactionSeconds = 0.2f;
    const float ReachedDistance = 2;

    /// <summary>How far a loop leads out, and how much farther for each unit of the land's own size.</summary>
    const float MinReach = 6;
    const float MaxReach = 24;
    const float ReachPerLandSize = 0.35f;

    /// <summary>Turns back when a rival is nearer than the way home times this, and this much more.</summary>
    const float DangerFactor = 0.5f;
    const float SafetyMargin = 5;

    /// <summary>Keeps so far away from the own trail, but for the end that it is just drawing.</summary>
    const float TrailClearance = 1.2f;
    const float IgnoredTrailEnd = 1.6f;

    const float Sidestep = 5;

    /// <summary>Nobody looks at every point of an outline.</summary>
    const int OutlinePointStep = 3;

    /// <summary>Who has come no farther since the last look stands before a coast.</summary>
    const float StandstillDistance = 0.3f;

    const int Tries = 20;
    const int TriesForGap = 200;

    readonly Queue<Vector2> _loop = [];
    float _nextDecisionTime;
    Vector2 _lastPosition;
    Vector2 _goal;

    static ZoneManager? Characters => ServiceController.TryGet<ZoneManager>();

    protected override void OnUpdate()
    {
        Autopilot.EndLongMatch();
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

    void Steer(Player player, Vector2 place, Vector2[] land)
    {
        if (Clock.Time >= _nextDecisionTime)
        {
            _nextDecisionTime = Clock.Time + ReactionSeconds;
            _goal =
                Vector2.Distance(place, _lastPosition) < StandstillDistance
                    ? place + Dice.Effects.PickPointInUnitCircle() * Sidestep
                : player.IsVictorious ? FindNearestPrize(place)
                : ChooseGoal(player, place, land);
            _lastPosition = place;
            UseChargedPowers();
        }
        Input.FeedStick((_goal - place).NormalizedOrZero());
    }

    static void UseChargedPowers()
    {
        if (
            ServiceController.Get<MatchPowersRegistry>().LocalPlayerCharacter is
            { PowerController.IsCharged: true }
        )
            Steps.PressKey(Key.Space).Forget("The release of powers");
    }

    /// <summary>All the land is won, and prizes lie in it.</summary>
    static Vector2 FindNearestPrize(Vector2 place) =>
        Scenes
            .FindComponents<BonusGamePrizeView>()
            .Select(prize => prize.Position.XY())
            .DefaultIfEmpty(place)
            .MinBy(prize => Vector2.Distance(prize, place));

    Vector2 ChooseGoal(Player player, Vector2 place, Vector2[] land)
    {
        if (player.IsPlayerInZone && _loop.Count == 0)
            PlanLoop(land);
        while (_loop.TryPeek(out var next) && IsReached(place, next))
            _loop.Dequeue();
        if (!player.IsPlayerInZone)
        {
            var home = FindWayHome(player.Points, place, land);
            if (IsTrailInDanger(player, place, Vector2.Distance(place, home)))
                _loop.Clear();
            if (_loop.Count == 0 || !IsClearOfTrail(player.Points, place, _loop.Peek()))
                return home;
        }
        return _loop.TryPeek(out var goal) ? goal : place + player.Object.Up.XY();
    }

    static bool IsReached(Vector2 place, Vector2 goal) =>
        Vector2.Distance(place, goal) < ReachedDistance;

    /// <summary>Out at one place of the border, and along it; the way home closes it.</summary>
    void PlanLoop(Vector2[] land)
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var bounds = Bounds.Of(land);
        if (TryPlanLoopToPickup(land, bounds.Centre))
            return;
        var reach = Math.Min(MinReach + bounds.Size.Length() * ReachPerLandSize, MaxReach);
        if (FindMinimapObject(land, reach) is { } thing)
        {
            PlanLoopAround(thing, land);
            return;
        }
        for (var i = 0; i < Tries; i++)
        {
            var exit = Dice.Effects.Pick(land);
            var outwards = (exit - bounds.Centre).NormalizedOrZero();
            var along = new Vector2(-outwards.Y, outwards.X) * (Dice.Effects.Chance(0.5f) ? 1 : -1);
            var far = exit + outwards * reach;
            var corner = far + along * reach;
            if (arena.IsPositionInside(far) && arena.IsPositionInside(corner))
            {
                AddToLoop(exit, far, corner);
                return;
            }
        }
        PlanLoopAroundGap(arena, land);
    }

    /// <summary>Something to collect lies near enough for a loop around it.</summary>
    bool TryPlanLoopToPickup(Vector2[] land, Vector2 centre)
    {
        var thing = ServiceController
            .Get<SpawnManager>()
            .SpawnedObjects.OfType<LocalPlayerOnlyPickup>()
            .Select(thing => thing.Position.XY())
            .Where(thing => !MeshUtils.IsPointInside(thing, land))
            .OrderBy(thing => Vector2.Distance(thing, centre))
            .FirstOrDefault();
        var border = land[Territory.FindNearestPointIndex(land, thing)];
        if (thing == default || Vector2.Distance(border, thing) > MaxReach)
            return false;
        var outwards = (thing - border).NormalizedOrZero();
        var along = new Vector2(-outwards.Y, outwards.X) * MinReach;
        AddToLoop(border, thing + outwards * ReachedDistance, thing + along);
        return true;
    }

    /// <summary>Where large loops find no room any more, small ones go around the gaps.</summary>
    void PlanLoopAroundGap(PlaygroundView arena, Vector2[] land)
    {
        for (var i = 0; i < TriesForGap; i++)
        {
            var gap = arena.GetAvailablePosition(0);
            if (MeshUtils.IsPointInside(gap, land))
                continue;
            PlanLoopAround(gap, land);
            return;
        }
    }

    /// <summary>What the small map shows is worth a way that is no longer than usual.</summary>
    static Vector2? FindMinimapObject(Vector2[] land, float reach)
    {
        foreach (var thing in ServiceController.Get<SpawnManager>().SpawnedObjects)
            if (
                thing is { Spawnee.MinimapIcon: not null }
                && thing.Position.XY() is var place
                && Vector2.Distance(land[Territory.FindNearestPointIndex(land, place)], place)
                    <= reach
            )
                return place;
        return null;
    }

    void PlanLoopAround(Vector2 place, Vector2[] land)
    {
        var border = land[Territory.FindNearestPointIndex(land, place)];
        var outwards = (place - border).NormalizedOrZero();
        var along = new Vector2(-outwards.Y, outwards.X) * MinReach;
        AddToLoop(border - along, place + outwards * ReachedDistance, border + along);
    }

    void AddToLoop(params ReadOnlySpan<Vector2> places)
    {
        foreach (var place in places)
            _loop.Enqueue(place);
    }

    /// <summary>Whether somebody could cut the trail before it is closed.</summary>
    static bool IsTrailInDanger(Player player, Vector2 place, float distanceHome)
    {
        var nearest = float.MaxValue;
        foreach (var other in Characters!.Players)
        {
            if (other == player || other.IsDead)
                continue;
            var rival = other.Position.XY();
            nearest = Math.Min(nearest, Vector2.Distance(rival, place));
            foreach (var point in player.Points)
                nearest = Math.Min(nearest, Vector2.Distance(rival, point));
        }
        return nearest < distanceHome * DangerFactor + SafetyMargin;
    }

    /// <summary>The nearest place of the own land that the own trail does not bar, or a step to where there may be one.</summary>
    static Vector2 FindWayHome(List<Vector2> trail, Vector2 position, Vector2[] land)
    {
        Vector2? home = null;
        var shortest = float.MaxValue;
        for (var i = 0; i < land.Length; i += OutlinePointStep)
            if (
                Vector2.DistanceSquared(position, land[i]) is var distance
                && distance < shortest
                && IsClearOfTrail(trail, position, land[i])
            )
                (home, shortest) = (land[i], distance);
        return home ?? FindSidestep(trail, position, land[0]);
    }

    static Vector2 FindSidestep(List<Vector2> trail, Vector2 position, Vector2 home)
    {
        var way = (home - position).NormalizedOrZero() * Sidestep;
        foreach (var angle in (float[])[60, -60, 90, -90, 120, -120])
            if (position + Turned(way, angle) is var step && IsClearOfTrail(trail, position, step))
                return step;
        return position - way;
    }

    static Vector2 Turned(Vector2 way, float degrees) =>
        Maths.Direction(way.AngleInDegrees() + degrees) * way.Length();

    static bool IsClearOfTrail(List<Vector2> trail, Vector2 from, Vector2 to)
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
