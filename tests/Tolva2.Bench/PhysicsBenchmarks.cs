/*
 * Fills an arena with 50 wandering circles, 50 trails and 50 pieces of land, and times physics
 * steps against a plain search through the trail segments. The same arena then serves two
 * measurements of the walking grid. The static arrays run in parallel: AddPlayer fills the entries
 * at one index in all of them, and RunStep then changes the trail and land colliders. The seed is
 * set before the first random draw, so that runs build the same arena.
 */
namespace Tolva2.Bench;

/// <summary>
/// Measures contacts and pathfinding in a full arena. All players have long trails, and the land of one player changes in each
/// step.
/// </summary>
static class PhysicsBenchmarks
{
    const int Players = 50;
    const int PointsPerTrail = 1000;
    /// <summary>
    /// Length of each stored path. A collider starts with 1,000 of these points and gains one a
    /// step, so it is full after 100 steps.
    /// </summary>
    const int MaxTrailPoints = 1100;
    const int PointsPerLand = 500;
    const float ArenaRadius = 100;
    const int LandLayer = 8;
    const int TrailLayer = 9;
    const int WallLayer = 11;

    static readonly Vector2[][] Trails = new Vector2[Players][];
    static readonly Vector2[][] Lands = new Vector2[Players][];
    static readonly RandomlyMovingPlayer[] Runners = new RandomlyMovingPlayer[Players];
    static readonly ChainCollider[] TrailColliders = new ChainCollider[Players];
    static readonly PolygonCollider[] LandColliders = new PolygonCollider[Players];
    static int _step;

    public static void RunAll()
    {
        GameLoop.Reset();
        Dice.Seed(1);
        // Land makes no contacts with land or trails, and trails none with each other, so each
        // contact left involves a runner or the wall.
        ContactLayers.DisableContacts(LandLayer, LandLayer, TrailLayer);
        ContactLayers.DisableContacts(TrailLayer, TrailLayer);
        BuildArenaWall();
        for (var i = 0; i < Players; i++)
            AddPlayer(i);

        Bench.Measure(
            "contacts of 50 players, 50 trails, 50 lands, one step",
            RunStep,
            FindNearestTrailEdgesNaively,
            callsPerRepetition: 60
        );
        Bench.PrintNote($"{Runners.Sum(runner => runner.ContactCount)} contacts in {_step} steps");

        MeasurePathfinding();
        GameLoop.Reset();
    }

    static void MeasurePathfinding()
    {
        var grid = MakeGrid(ContactLayers.MakeLayerMask(WallLayer));
        var path = new List<Vector2>();
        Bench.Measure("a path across the arena", () =>
            grid.TryFindPath(new(-90, 0), new(70, 50), path)
        );
        // Here trails are obstacles too, unlike in the grid above, where only the wall stands in
        // the way.
        var crowded = MakeGrid(ContactLayers.MakeLayerMask(WallLayer, TrailLayer));
        Bench.Measure("the walking grid around 100 points of a trail", () =>
        {
            // Neighbouring points are 0.5 apart, so the boxes follow the path for about 50 units.
            foreach (var point in Trails[0].AsSpan(0, 100))
                crowded.Update(Bounds.Around(point, 0.25f));
        });
    }

    /// <summary>
    /// A place is free if physics finds no collider of these layers within 0.5 of it. The question
    /// goes to the live colliders, so the arena has to be built before the grid.
    /// </summary>
    static NavigationGrid MakeGrid(uint obstacleLayers) =>
        new(
            Bounds.Around(Vector2.Zero, ArenaRadius),
            isGround: static _ => true,
            isFree: position => Physics.FindFirstAt(position, 0.5f, obstacleLayers) is null
        );

    static void RunStep()
    {
        _step++;
        for (var i = 0; i < Players; i++)
            GrowTrail(i);
        // One land gets its own outline again in each step, so its collider is set anew while its
        // shape stays the same. Step 53 takes land 3, and each land has its turn every 50 steps.
        LandColliders[_step % Players].SetOutline(Lands[_step % Players]);
        GameLoop.RunFrame(1.0 / 60);
    }

    static void GrowTrail(int playerIndex)
    {
        var trail = TrailColliders[playerIndex];
        // A full collider goes back to the first 1,000 points before it grows, which keeps the
        // index below inside the path. With 1,099 points it gets the last one, index 1,099; the
        // next step cuts it to 1,000 and adds the point at index 1,000.
        if (trail.Points.Count == MaxTrailPoints)
            trail.SetPoints(Trails[playerIndex].AsSpan(0, PointsPerTrail));
        trail.Add(Trails[playerIndex][trail.Points.Count]);
    }

    /// <summary>Baseline that compares each player with every segment of every trail.</summary>
    static void FindNearestTrailEdgesNaively()
    {
        foreach (var runner in Runners)
        {
            var place = runner.Position.XY();
            var nearest = float.MaxValue;
            // Only the first 1,000 points of each path count, however far the colliders have
            // grown. A call therefore always checks 50 × 50 × 999 segments, about 2.5 million.
            foreach (var trail in Trails)
                for (var i = 1; i < PointsPerTrail; i++)
                    nearest = MathF.Min(
                        nearest,
                        Vector2.DistanceSquared(
                            place,
                            new LineSegment(trail[i - 1], trail[i]).ClosestPoint(place)
                        )
                    );
            // Squared distances are enough to find the nearest, so no root is taken.
            runner.NearestTrailDistanceSquared = nearest;
        }
    }

    static void BuildArenaWall()
    {
        var wall = new SceneObject { Layer = WallLayer }.Add(
            new PolygonCollider { BlocksMovement = true }
        );
        // Half the side of the outer square, 120. The wavy hole reaches at most 1.2 × 100 from the
        // centre, so it does not cross the square.
        const float Edge = ArenaRadius + 20;
        wall.SetOutline(
            [new(-Edge, -Edge), new(Edge, -Edge), new(Edge, Edge), new(-Edge, Edge)],
            MakeWavyOutline(667, Vector2.Zero, ArenaRadius)
        );
    }

    static void AddPlayer(int i)
    {
        // The point lies in the unit circle, so homes are at most 85 from the centre.
        var home = Dice.Game.PickPointInUnitCircle() * ArenaRadius * 0.85f;
        Lands[i] = MakeWavyOutline(PointsPerLand, home, 12);
        LandColliders[i] = new SceneObject { Layer = LandLayer }.Add<PolygonCollider>();
        LandColliders[i].SetOutline(Lands[i]);
        Trails[i] = MakeRandomTrail(home);
        TrailColliders[i] = new SceneObject { Layer = TrailLayer }.Add<ChainCollider>();
        TrailColliders[i].Radius = 0.5f;
        // The last 100 points of the path are held back for GrowTrail.
        TrailColliders[i].SetPoints(Trails[i].AsSpan(0, PointsPerTrail));
        var body = new SceneObject { Position = home.WithZ(0) };
        Runners[i] = body.Add<RandomlyMovingPlayer>();
        body.Add(new CircleCollider { Radius = 0.6f });
        body.Add<PhysicsBody>();
    }

    /// <summary>
    /// The wave follows the index, not the angle: one lasts about 63 points, so an outline of 500
    /// points has about 8. The distance from the centre stays between 0.8 and 1.2 times the radius.
    /// </summary>
    static Vector2[] MakeWavyOutline(int pointCount, Vector2 centre, float radius)
    {
        var ring = new Vector2[pointCount];
        for (var i = 0; i < pointCount; i++)
            ring[i] =
                centre
                + Maths.Direction(i * 360f / pointCount)
                    * radius
                    * (1 + 0.2f * MathF.Sin(i * 0.1f));
        return ring;
    }

    static Vector2[] MakeRandomTrail(Vector2 position)
    {
        var (path, heading) = (new Vector2[MaxTrailPoints], Dice.Game.Next() * 360);
        for (var i = 0; i < path.Length; i++)
        {
            path[i] = position;
            // Turns by up to 15 degrees either way at each point. Farther than 90 from the centre
            // another 15 are added, so the turn lies between 0 and 30 and the trail curls round in
            // one direction instead of leaving the arena in a straight line.
            heading +=
                Dice.Game.Between(-15, 15) + (position.Length() > ArenaRadius * 0.9f ? 15 : 0);
            position += Maths.Direction(heading) * 0.5f;
        }
        return path;
    }

    sealed class RandomlyMovingPlayer : Component
    {
        float _heading;

        public int ContactCount { get; private set; }
        public float NearestTrailDistanceSquared { get; set; }

        protected override void OnPhysicsStep()
        {
            _heading += Dice.Game.Between(-10, 10);
            // AddPlayer adds the body after this component, but before the first frame, so it is
            // there by now. The speed stays at 10 and only the direction drifts.
            Get<PhysicsBody>()!.Velocity = Maths.Direction(_heading) * 10;
        }

        protected override void OnContactBegan(Collider own, Collider other) => ContactCount++;
    }
}
