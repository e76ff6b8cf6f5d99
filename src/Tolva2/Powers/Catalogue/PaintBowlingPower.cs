using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>
/// Power that rolls a ball of paint ahead. The ball bursts when it hits something or has rolled far enough, and its way becomes
/// land.
/// </summary>
public sealed class PaintBowlingPower(CharacterController character, PaintPowerSettings settings)
    : PaintPower<PaintPowerSettings>(character, settings)
{
    PaintBall? _ball;

    public override PowerType Type => PowerType.PaintBowling;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    protected override float Seconds => PaintBall.Seconds;

    protected internal override void OnChargeComplete() =>
        ShowRangePreview(Settings.PaintRadius, forwardOffset: PaintBall.Distance);

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive)
            return;
        _ball.AliveOrNull()?.Object.Destroy();
        _ball = PaintBall.Launch(Owner, Settings.PaintRadius, GroundEffectsContainer);
        _ball.Stopped += PaintRolledStripAndBurst;
    }

    protected internal override void OnPowerDestroyed() => _ball.AliveOrNull()?.Object.Destroy();

    void PaintRolledStripAndBurst(Vector2[] rolledStripOutline, Vector2 burstCentre)
    {
        ShowPaintSplash(burstCentre, Settings.PaintRadius);
        if (Owner.IsDead)
            return;
        PaintLandUnderOwner();
        var burst = VectorExtends.GetCirclePoints(burstCentre, Settings.PaintRadius);
        var shape = CutShieldedAreasFromShape(
            TolvaClipper.Union(burst, rolledStripOutline),
            burstCentre,
            Settings.PaintRadius
        );
        Paint(shape, Settings.PaintWaves, ignoreTrail: false);
    }
}

/// <summary>Ball that rolls straight ahead until it hits something, reaches the coast or has rolled its full distance.</summary>
public sealed class PaintBall(PlayerBase owner) : Component
{
    public const float Distance = 14;

    /// <summary>How long the ball takes to roll the full distance. It must be faster than its owner.</summary>
    public const float Seconds = 0.8f;
    const float Radius = 1;

    readonly CachedService<PlaygroundView> _arena = new();
    readonly Vector2 _start = owner.Position.XY();
    readonly Vector2 _heading = owner.Object.Up.XY();

    /// <summary>Raised when the ball has stopped, with the outline of the rolled strip and the last position.</summary>
    public event Action<Vector2[], Vector2>? Stopped;

    public static PaintBall Launch(PlayerBase owner, float burstRadius, SceneObject container)
    {
        var thing = new SceneObject("Paint Ball", container)
        {
            Layer = MatchPhysicsLayers.Power,
            Position = owner.Position,
        };
        thing.Add(new CircleCollider { Radius = Radius });
        thing.Add(new PaintBallView { Radius = Radius, Tint = owner.LandColour });
        var reach = new SceneObject("Burst", thing).Add(
            new ColoredAreaOfEffectView { HasFill = false }
        );
        reach.Setup(ColoredAreaOfEffectView.GetDangerColour(owner));
        reach.SetScale(burstRadius);
        return thing.Add(new PaintBall(owner));
    }

    protected override void OnPhysicsStep()
    {
        var end = _start + _heading * Distance;
        var next = Position.MoveTowards(end.WithZ(0), Distance / Seconds * Clock.Step);
        if (
            next == Position
            || !_arena.Get().IsPositionInside(next.XY())
            || ShieldedAreaHelpers.EntersShieldedArea(_start, next.XY())
        )
            Stop();
        else
            Position = next;
    }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        var touchedCharacter = other.Get<PlayerBase>() ?? other.Get<TrailCollider>()?.Owner;
        if (touchedCharacter is null ? IsObstacle(other) : touchedCharacter != owner)
            Stop();
    }

    /// <summary>Whether the ball must stop at an object, such as a rock. The owner's own rocks do not stop it.</summary>
    bool IsObstacle(Collider touchedCollider) =>
        touchedCollider is WallCollider { BlocksMovement: true }
        && !owner.Body.IgnoresCollisionsWith(touchedCollider);

    void Stop()
    {
        if (Object.IsDestroyed)
            return;
        var end = Position.XY();
        var side = new Vector2(-_heading.Y, _heading.X) * Radius / 2;
        Object.Destroy();
        Stopped?.Invoke([_start + side, _start - side, end - side, end + side], end);
    }
}
