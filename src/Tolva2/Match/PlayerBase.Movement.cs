namespace Tolva2.Match;

/// <summary>Where it heads for, how it runs there, and the trail that it leaves outside its land.</summary>
public abstract partial class PlayerBase
{
    protected const float StartHeading = 270;

    const float SampleTime = 0.04f;
    const float SampleDistance = 0.05f;
    const float LongestTurnTime = 0.04f;
    const float TurningInFever = 0.75f;

    /// <summary>Whoever wants to go this much against its way turns round, and may do so on either side.</summary>
    const float Back = -0.75f;

    /// <summary>So far aside a half turn leads.</summary>
    const float WidthOfTurn = 2.5f;

    /// <summary>So far the way back has to be free; until then the hand has had the time to steer.</summary>
    const float WayBack = 15;

    /// <summary>So little a heading leans aside that only an exact half turn notices.</summary>
    const float Hint = 0.05f;

    readonly HashSet<string> _movementLocks = [];

    Quaternion _heading = Maths.RotationAboutZ(StartHeading);
    Vector2 _lastInput;

    /// <summary>So far its heading leans to the right of where the hand shows; below zero to the left.</summary>
    float _lean;
    Vector2 _lastRight;
    float _sinceSample;
    int _feverMultiplier = PlayerSpeedModel.None;
    int _freezeMultiplier = PlayerSpeedModel.None;

    protected PlayerBase() => Trail = new(this);

    public PlayerTrail Trail { get; }

    public List<Vector2> Points => Trail.Points;

    public ChainCollider TrailCollider => Trail.Collider;

    public PlayerSpeedModel SpeedModel { get; protected set; } = new(0, 0);

    public int ViscosityEffectId { get; set; } = PlayerSpeedModel.None;

    /// <summary>Who steers a character that is not steered by the player.</summary>
    public AIController? Driver { get; set; }

    public Body Body { get; private set; } = null!;

    protected Vector2 Place => Position.XY();

    /// <summary>Where it was in the frame before.</summary>
    protected Vector2 LastPlace { get; set; }

    /// <summary>The match runs, and it lives.</summary>
    protected bool IsPlaying => IsStarted && !IsDead && Mode is { IsStarted: true };

    protected bool CanMove =>
        IsStarted && !IsDead && !IsPumping && !IsHeld && _movementLocks.Count == 0;

    /// <summary>Several may hold a character; it moves when all have let it go.</summary>
    public void SetMovementEnabled(bool isEnabled, string key)
    {
        if (isEnabled)
            _movementLocks.Remove(key);
        else if (_movementLocks.Add(key))
            Body.Velocity = Vector2.Zero;
    }

    /// <summary>Slows it down, until it thaws.</summary>
    public void ApplyFreezeSpeedAndRotationMultiplier(float multiplier, float duration)
    {
        if (!SpeedModel.HasMultiplier(_freezeMultiplier))
            _freezeMultiplier = SpeedModel.AddMultiplier(multiplier, multiplier, duration);
    }

    public void RemoveFreezeSpeedAndRotationMultiplier(float duration) =>
        TakeAway(ref _freezeMultiplier, duration);

    protected override void OnUpdate()
    {
        if (!IsPlaying || IsFinished)
            return;
        if (!IsPlayerInZone)
            DrawTrail();
        _lastRight = RightOf(Place - LastPlace);
        LastPlace = Place;
    }

    protected override void OnPhysicsStep()
    {
        if (!CanMove)
        {
            Body.Velocity = Vector2.Zero;
            return;
        }
        // Here and not in the frame, so that one sees at once what the hand does.
        Steer();
        Body.Velocity = Object.Up.XY() * SpeedModel.GetLinearSpeed();
        var seconds = Math.Min(Clock.Step, LongestTurnTime);
        var share = Maths.GetLerpFactor(seconds, SpeedModel.GetAngularSpeed() / 60);
        Object.Rotation = Quaternion.Lerp(Object.Rotation, _heading, share);
    }

    /// <summary>The trail begins where it was at home a frame ago.</summary>
    protected void BeginTrail()
    {
        Trail.Add(LastPlace, _lastRight == Vector2.Zero ? Object.Right.XY() : _lastRight);
        _sinceSample = 0;
    }

    protected void AddCurrentPositionToTrail()
    {
        if (!IsFinished && !IsDead)
            Trail.Add(Place, Points.Count == 0 ? Object.Right.XY() : RightOf(Place - Points[^1]));
    }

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
            Input.GetAxis("Horizontal"),
            Input.GetAxis("Vertical")
        ).NormalizedOrZero();
        if (input == Vector2.Zero)
            input = _lastInput;
        // Once a turn, so that it never wavers.
        if (Vector2.Dot(input, Object.Up.XY()) > Back)
            _lean = 0;
        else if (_lean == 0)
            _lean = ChooseLean(input);
        Head(input + RightOf(input) * _lean);
        _lastInput = input;
    }

    /// <summary>
    /// The coast pushes characters aside, and then the shorter turn may lead back over the own trail. Only then it is the longer
    /// one, if that does not.
    /// </summary>
    float ChooseLean(Vector2 way)
    {
        var right = RightOf(way);
        var shorter = Vector2.Dot(Object.Up.XY(), right) > 0 ? 1 : -1;
        return IsFree(shorter) || !IsFree(-shorter) ? shorter * Hint : -shorter;

        bool IsFree(int sign)
        {
            var side = right * sign;
            for (var ahead = 0; ahead < WayBack; ahead++)
                if (Trail.RoomAt(Place + side * WidthOfTurn + way * ahead) < Circle.Radius * 2)
                    return false;
            return true;
        }
    }

    void Head(Vector2 direction) =>
        _heading = Maths.RotationAboutZ(direction.AngleInDegrees() - 90);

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
        Trail.Update(Place, LastPlace);
    }

    static Vector2 RightOf(Vector2 way) => new Vector2(way.Y, -way.X).NormalizedOrZero();
}
