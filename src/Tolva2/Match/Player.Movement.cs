namespace Tolva2.Match;

/// <summary>Where it heads for, how it runs there, and the trail that it leaves outside its land.</summary>
public sealed partial class Player
{
    const float SampleTime = 0.04f;
    const float SampleDistance = 0.05f;
    const float LongestTurnTime = 0.04f;
    const float StartHeading = 270;
    const float TurningInFever = 0.75f;

    /// <summary>Half the width of the band that a trail is when it becomes land.</summary>
    const float TrailSide = 0.5f;

    readonly HashSet<string> _movementLocks = [];

    /// <summary>For each point of the trail, the one half a unit to its right.</summary>
    readonly List<Vector2> _returnPoints = [];

    Quaternion _heading = Maths.TurnAboutZ(StartHeading);
    Vector2 _lastInput;
    Vector2 _lastPosition;
    Vector2 _lastReturnPosition;
    float _sinceSample;
    int _feverMultiplier = PlayerSpeedModel.None;
    int _freezeMultiplier = PlayerSpeedModel.None;

    /// <summary>Who steers a character that is not steered by the player.</summary>
    public AIController? Driver { get; set; }

    Vector2 Place => Position.XY();

    /// <summary>Several may hold a character; it moves when all have let it go.</summary>
    public void SetMovementEnabled(bool isEnabled, string key)
    {
        if (isEnabled)
            _movementLocks.Remove(key);
        else if (_movementLocks.Add(key))
            Body.Velocity = Vector2.Zero;
    }

    protected override void OnUpdate()
    {
        if (!IsStarted || Mode is not { IsStarted: true } || IsDead)
            return;
        if (_isFirstUpdate)
        {
            NumberOfZoneSizeChanges = 0;
            SetPercent();
            _isFirstUpdate = false;
        }
        if (IsFinished)
        {
            _inZone = true;
            return;
        }
        if (!_inZone)
            DrawTrail();
        RememberPlace();
    }

    protected override void OnPhysicsStep()
    {
        if (
            Mode is { IsPaused: true }
            || IsPumping
            || IsDead
            || !IsStarted
            || _movementLocks.Count > 0
        )
        {
            Body.Velocity = Vector2.Zero;
            return;
        }
        // Here and not in the frame, so that one sees at once what the hand does.
        Steer();
        Body.Velocity = Object.Up.XY() * SpeedModel.GetLinearSpeed();
        var share = Math.Min(Clock.Step, LongestTurnTime) * SpeedModel.GetAngularSpeed();
        Object.Rotation = Quaternion.Lerp(Object.Rotation, _heading, Math.Min(1, share));
        if (IsLocalPlayer && !IsFinished)
            VerifyPlayerInZoneStatus();
    }

    /// <summary>Slows it down, until it thaws.</summary>
    public void ApplyFreezeSpeedAndRotationMultiplier(float multiplier, float duration) =>
        _freezeMultiplier = SpeedModel.AddMultiplier(multiplier, multiplier, duration);

    public void RemoveFreezeSpeedAndRotationMultiplier(float duration) =>
        TakeAway(ref _freezeMultiplier, duration);

    void ChangeSpeedForFever(bool isInFever)
    {
        if (isInFever)
            _feverMultiplier = SpeedModel.AddMultiplier(
                FeatureManager.Configuration.PowerUps.Config.FeverSpeed,
                TurningInFever
            );
        else
            TakeAway(ref _feverMultiplier);
    }

    void TakeAway(ref int multiplier, float duration = 0)
    {
        if (SpeedModel.HasMultiplier(multiplier))
            SpeedModel.RemoveMultiplier(multiplier, duration);
        multiplier = PlayerSpeedModel.None;
    }

    void Steer()
    {
        if (Driver is { IsActiveAndEnabled: true })
        {
            Head(Driver.GetCurrentDestination().XY() - Place);
            return;
        }
        var input = new Vector2(
            Input.Axis("Horizontal"),
            Input.Axis("Vertical")
        ).NormalizedOrZero();
        if (input == Vector2.Zero)
            input = _lastInput;
        Head(input);
        _lastInput = input;
    }

    void Head(Vector2 direction) => _heading = Maths.TurnAboutZ(direction.Angle() - 90);

    void DrawTrail()
    {
        _sinceSample += Clock.Delta;
        if (
            _sinceSample > SampleTime
            && (Points.Count == 0 || Vector2.DistanceSquared(Place, Points[^1]) > SampleDistance)
        )
        {
            AddCurrentPositionToTrail();
            _sinceSample = 0;
        }
        Trail.Update(Place, _lastPosition);
    }

    void RememberPlace()
    {
        var step = Place - _lastPosition;
        _lastPosition = Place;
        _lastReturnPosition = Place + RightOf(step) * TrailSide;
    }

    void AddCurrentPositionToTrail()
    {
        if (IsFinished || IsDead)
            return;
        Points.Add(Place);
        _returnPoints.Add(
            Points.Count == 1
                ? Place + Object.Right.XY() * TrailSide
                : Place + RightOf(Place - Points[^2]) * TrailSide
        );
    }

    protected override void ClearTrail()
    {
        Points.Clear();
        _returnPoints.Clear();
        // Whoever dies before the first frame has none yet.
        Trail?.Clear();
    }

    static Vector2 RightOf(Vector2 way) => new Vector2(way.Y, -way.X).NormalizedOrZero();
}
