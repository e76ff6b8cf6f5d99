namespace Tolva2.Match;

/// <summary>Steering, movement and trail of a character.</summary>
public abstract partial class PlayerBase
{
    protected const float StartHeading = 270;

    const float SampleTime = 0.04f;
    const float SampleDistanceSquared = 0.05f;
    const float MaxTurnStepSeconds = 0.04f;
    const float FeverTurningFactor = 0.75f;

    /// <summary>Dot product of input and heading below which the character makes a U-turn.</summary>
    const float Back = -0.75f;

    /// <summary>How far to the side a U-turn leads, in world units.</summary>
    const float HalfTurnWidth = 2.5f;

    /// <summary>
    /// How far the way back after a U-turn must be free of the own trail, in world units. Beyond that, the player has had time to
    /// steer.
    /// </summary>
    const float HalfTurnFreeDistance = 15;

    /// <summary>
    /// Sideways part of the heading in a normal U-turn: just enough to choose a side if the player steers exactly backwards.
    /// </summary>
    const float SlightLean = 0.05f;

    readonly HashSet<string> _movementLocks = [];

    Quaternion _heading = Maths.RotationAboutZ(StartHeading);
    Vector2 _lastInput;

    /// <summary>Sideways part of the heading during a U-turn: above 0 to the right, below 0 to the left.</summary>
    float _lean;
    Vector2 _lastRight;
    float _secondsSinceSample;
    int _feverMultiplierId = PlayerSpeedModel.None;
    int _freezeMultiplierId = PlayerSpeedModel.None;

    protected PlayerBase() => Trail = new(this);

    public PlayerTrail Trail { get; }

    public List<Vector2> Points => Trail.Points;

    public ChainCollider TrailCollider => Trail.Collider;

    public PlayerSpeedModel SpeedModel { get; protected set; } = new(0, 0);

    public int ViscosityEffectId { get; set; } = PlayerSpeedModel.None;

    /// <summary>The AI that steers the character, or null if the player does.</summary>
    public AIController? SteeringAI { get; set; }

    public PhysicsBody Body { get; } = new();

    protected Vector2 Position2D => Position.XY();

    protected Vector2 PositionLastFrame { get; set; }

    protected bool IsPlaying => IsStarted && !IsDead && CurrentGameMode is { IsStarted: true };

    protected bool CanMove =>
        IsStarted && !IsDead && !IsPumping && !IsMatchPaused && _movementLocks.Count == 0;

    /// <summary>Locks or unlocks movement. If callers with different keys have locked it, all of them must unlock it.</summary>
    public void SetMovementEnabled(bool isEnabled, string key)
    {
        if (isEnabled)
            _movementLocks.Remove(key);
        else if (_movementLocks.Add(key))
            Body.Velocity = Vector2.Zero;
    }

    /// <summary>
    /// Slows the character down, until <see cref="RemoveFreezeSpeedAndRotationMultiplier"/> is called. The change takes
    /// <paramref name="duration"/> seconds.
    /// </summary>
    public void ApplyFreezeSpeedAndRotationMultiplier(float multiplier, float duration)
    {
        if (!SpeedModel.HasMultiplier(_freezeMultiplierId))
            _freezeMultiplierId = SpeedModel.AddMultiplier(multiplier, multiplier, duration);
    }

    public void RemoveFreezeSpeedAndRotationMultiplier(float duration) =>
        RemoveSpeedMultiplier(ref _freezeMultiplierId, duration);

    protected override void OnUpdate()
    {
        if (!IsPlaying || IsFinished)
            return;
        if (!IsPlayerInZone)
            UpdateTrail();
        _lastRight = RightOf(Position2D - PositionLastFrame);
        PositionLastFrame = Position2D;
    }

    protected override void OnPhysicsStep()
    {
        if (!CanMove)
        {
            Body.Velocity = Vector2.Zero;
            return;
        }
        // The input is read here instead of in OnUpdate, so that the character reacts without delay.
        UpdateHeading();
        Body.Velocity = Object.Up.XY() * SpeedModel.GetLinearSpeed();
        var seconds = Math.Min(Clock.Step, MaxTurnStepSeconds);
        var lerpFactor = Maths.GetLerpFactor(seconds, SpeedModel.GetAngularSpeed() / 60);
        Object.Rotation = Quaternion.Lerp(Object.Rotation, _heading, lerpFactor);
    }

    /// <summary>Starts the trail where the character was one frame ago, when it was still on its land.</summary>
    protected void BeginTrail()
    {
        Trail.Add(PositionLastFrame, _lastRight == Vector2.Zero ? Object.Right.XY() : _lastRight);
        _secondsSinceSample = 0;
    }

    protected void AddCurrentPositionToTrail()
    {
        if (!IsFinished && !IsDead)
            Trail.Add(
                Position2D,
                Points.Count == 0 ? Object.Right.XY() : RightOf(Position2D - Points[^1])
            );
    }

    void ChangeSpeedForFever(bool isInFever)
    {
        if (isInFever)
            _feverMultiplierId = SpeedModel.AddMultiplier(
                FeatureManager.Configuration.PowerUps.Config.FeverSpeed,
                FeverTurningFactor
            );
        else
            RemoveSpeedMultiplier(ref _feverMultiplierId);
    }

    void RemoveSpeedMultiplier(ref int multiplierId, float smoothDuration = 0)
    {
        if (SpeedModel.HasMultiplier(multiplierId))
            SpeedModel.RemoveMultiplier(multiplierId, smoothDuration);
        multiplierId = PlayerSpeedModel.None;
    }

    void UpdateHeading()
    {
        if (SteeringAI is { IsActiveAndEnabled: true })
        {
            SetHeading(SteeringAI.GetCurrentDestination().XY() - Position2D);
            return;
        }
        var input = new Vector2(
            Input.GetAxis("Horizontal"),
            Input.GetAxis("Vertical")
        ).NormalizedOrZero();
        if (input == Vector2.Zero)
            input = _lastInput;
        // The side is chosen only once per U-turn, so that the character does not waver.
        if (Vector2.Dot(input, Object.Up.XY()) > Back)
            _lean = 0;
        else if (_lean == 0)
            _lean = GetUTurnSideBias(input);
        SetHeading(input + RightOf(input) * _lean);
        _lastInput = input;
    }

    /// <summary>
    /// Returns to which side a U-turn goes, as a value for <see cref="_lean"/>. The longer way round is taken only if the shorter
    /// one hits the own trail and the longer one does not. That can happen at the coast, which pushes characters aside.
    /// </summary>
    float GetUTurnSideBias(Vector2 direction)
    {
        var right = RightOf(direction);
        var shorter = Vector2.Dot(Object.Up.XY(), right) > 0 ? 1 : -1;
        return IsSideFreeOfTrail(shorter) || !IsSideFreeOfTrail(-shorter)
            ? shorter * SlightLean
            : -shorter;

        bool IsSideFreeOfTrail(int sign)
        {
            var side = right * sign;
            for (var ahead = 0; ahead < HalfTurnFreeDistance; ahead++)
                if (
                    Trail.GetDistanceTo(Position2D + side * HalfTurnWidth + direction * ahead)
                    < BodyCollider.Radius * 2
                )
                    return false;
            return true;
        }
    }

    void SetHeading(Vector2 direction) =>
        _heading = Maths.RotationAboutZ(direction.AngleInDegrees() - 90);

    void UpdateTrail()
    {
        _secondsSinceSample += Clock.Delta;
        if (
            _secondsSinceSample > SampleTime
            && (
                Points.Count == 0
                || Vector2.DistanceSquared(Position2D, Points[^1]) > SampleDistanceSquared
            )
        )
        {
            AddCurrentPositionToTrail();
            _secondsSinceSample = 0;
        }
        Trail.Update(Position2D, PositionLastFrame);
    }

    static Vector2 RightOf(Vector2 direction) =>
        new Vector2(direction.Y, -direction.X).NormalizedOrZero();
}
