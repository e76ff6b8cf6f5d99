namespace Tolva2.Match;

public enum FollowTargetUpdateMode
{
    AfterFrame = 0,
    PhysicsStep = 1,
}

/// <summary>Moves its object along with a target: exactly, with a lag, or smoothly after the target was changed.</summary>
public sealed class FollowTarget : Component
{
    const float Off = -1;
    const float TurnSeconds = 0.5f;

    SceneObject? _target;
    float _catchUpProgress = Off;
    float _turnedTo;
    Tween? _turn;

    public SceneObject? Target
    {
        get => _target.AliveOrNull();
        set
        {
            _target = value;
            if (LerpsToNewTarget)
                _catchUpProgress = 0;
        }
    }

    public Vector3 Offset { get; set; }

    /// <summary>Added to the target's rotation, in degrees.</summary>
    public float OffsetDegrees { get; set; }

    public FollowTargetUpdateMode UpdateMode { get; set; }

    /// <summary>How fast the object catches up with a new target: 1 takes a second, 2 takes half a second.</summary>
    public float NewTargetLerpSpeed { get; set; } = 1;

    /// <summary>Fraction of the distance to the target that is covered per second, or -1 to follow without a lag.</summary>
    public float FollowLerpSpeed { get; set; } = Off;

    /// <summary>Whether the object moves smoothly to a new target instead of jumping there.</summary>
    public bool LerpsToNewTarget { get; set; }

    public bool LockX { get; set; }

    public bool LockY { get; set; }

    /// <summary>Smallest and largest X coordinate of the object, or null for no limits.</summary>
    public Vector2? PositionRangeX { get; set; }

    public bool FollowsRotation { get; set; }

    /// <summary>Whether the object turns within half a second instead of at once.</summary>
    public bool SmoothsRotation { get; set; }

    /// <summary>With <see cref="SmoothsRotation"/>, smaller turns of the target are ignored.</summary>
    public float MinFollowedTurnDegrees { get; set; } = 10;

    /// <summary>Callback that runs each time the object has followed its target.</summary>
    public Action? CameraMovedCallback { get; set; }

    public void SetInstantly()
    {
        if (Target is { } target)
            SetInstantly(target.Position, target.DegreesAboutZ);
    }

    public void SetInstantly(Vector3 position, float angle)
    {
        Position = position + Offset;
        if (FollowsRotation)
            Object.DegreesAboutZ = angle + OffsetDegrees;
    }

    /// <summary>Moves the object smoothly to the target's current position.</summary>
    public void AnimateTo(float duration, Ease ease)
    {
        if (Target is not { } target)
            return;
        Tweens.Kill(Object, complete: true);
        Object.MoveTo(target.Position + Offset, duration, ease);
        if (FollowsRotation)
            Object.RotateTo(target.DegreesAboutZ + OffsetDegrees, duration, ease);
    }

    protected override void OnLateUpdate()
    {
        if (UpdateMode == FollowTargetUpdateMode.AfterFrame)
            Step();
    }

    protected override void OnPhysicsStep()
    {
        if (UpdateMode == FollowTargetUpdateMode.PhysicsStep)
            Step();
    }

    void Step()
    {
        if (Target is not { } target)
            return;
        var before = Position;
        var place = target.Position + Offset;
        if (_catchUpProgress > Off)
            CatchUp(place);
        else if (FollowLerpSpeed > Off)
            Position = Vector3.Lerp(before, place, Math.Clamp(FollowLerpSpeed * Clock.Delta, 0, 1));
        else
            SnapToTarget(target, place);
        ApplyAxisLimits(before);
        CameraMovedCallback?.Invoke();
    }

    void CatchUp(Vector3 targetPosition)
    {
        _catchUpProgress += NewTargetLerpSpeed * Clock.Delta;
        Position = Vector3.Lerp(
            Position,
            targetPosition,
            Maths.GetLerpFactor(Clock.Delta, _catchUpProgress)
        );
        if (_catchUpProgress > 1)
            _catchUpProgress = Off;
    }

    void SnapToTarget(SceneObject target, Vector3 targetPosition)
    {
        Position = targetPosition;
        if (!FollowsRotation)
            return;
        var angle = target.DegreesAboutZ + OffsetDegrees;
        if (!SmoothsRotation)
            Object.DegreesAboutZ = angle;
        else if (MathF.Abs(_turnedTo - angle) > MinFollowedTurnDegrees || _turnedTo == 0)
            TurnTo(angle);
    }

    void TurnTo(float degrees)
    {
        _turnedTo = degrees;
        _turn?.Kill();
        _turn = Tweens
            .FromTo(Object.DegreesAboutZ, degrees, TurnSeconds, value =>
                Object.DegreesAboutZ = value
            )
            .WithTarget(this);
    }

    void ApplyAxisLimits(Vector3 previousPosition)
    {
        var position = Position;
        if (LockX)
            position.X = previousPosition.X;
        if (LockY)
            position.Y = previousPosition.Y;
        if (PositionRangeX is { } range)
            position.X = MathF.Max(range.X, MathF.Min(range.Y, position.X));
        Position = position;
    }
}
