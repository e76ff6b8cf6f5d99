using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Lies behind everything over a map and moves the camera above it. The hand drags and throws the map, the wheel leads to what
/// is under the pointer. W, A, S, D and the stick of a pad move it too, E and Q or Y and X lead closer and farther: arrows are
/// left for choosing among the <see cref="WorldPin"/>s that stand in it.
/// </summary>
public class MapHand : WindowFrame
{
    /// <summary>A hand that presses without moving the map trembles so far.</summary>
    const float TapReach = 20;

    /// <summary>Shares of its speed that a thrown map loses in a second.</summary>
    const float ThrowRate = 5;

    const float LeastSpeed = 5;

    const float KeySpeed = 1500;
    const float KeyZoomPerSecond = 2.5f;
    const float WheelZoom = 0.82f;
    const float ZoomRate = 12;
    const float NearEnough = 0.002f;

    static readonly (Key Key, Vector2 Way)[] MovingKeys =
    [
        (Key.A, -Vector2.UnitX),
        (Key.D, Vector2.UnitX),
        (Key.S, -Vector2.UnitY),
        (Key.W, Vector2.UnitY),
    ];

    static MapHand? _latest;

    /// <summary>Where pins with a stem have no room any more.</summary>
    readonly List<Circle> _taken = [];

    /// <summary>Where a press began that may still be a tap.</summary>
    Vector2? _pressedAt;
    Vector2 _speed;
    Vector2 _moved;
    bool _isDragged;

    /// <summary>The height to which the wheel leads, and the place of the canvas that stays where it is meanwhile.</summary>
    (float Height, Vector2 Place)? _zoom;

    public MapHand() => TakesPointer = true;

    /// <summary>A place of the map was tapped, or its middle was chosen with Enter.</summary>
    public event Action<Vector2>? Tapped;

    /// <summary>Looks at the map; with a field of view.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The z in which the map lies.</summary>
    public float Plane { get; set; }

    /// <summary>What is seen in the middle stays in here.</summary>
    public Bounds Limits { get; set; } = new(new(-1e6f), new(1e6f));

    /// <summary>How near and how far the camera may be.</summary>
    public (float Least, float Most) Heights { get; set; } = (10, 1000);

    /// <summary>A place of the map that pins with a <see cref="WorldPin.Stem"/> do not cover.</summary>
    public Func<Bounds?>? Clearing { get; set; }

    /// <summary>Whether the player moves the map. Switch it off while something else does.</summary>
    public bool IsMovable { get; set; } = true;

    /// <summary>Whether taps count.</summary>
    public bool IsTappable { get; set; } = true;

    /// <summary>How far the camera is from the map.</summary>
    public float CameraHeight => Camera is null ? 0 : Plane - Camera.Position.Z;

    /// <summary>Whether the stick moves a map that nothing covers, instead of choosing buttons.</summary>
    internal static bool TakesStick => _latest.OrNull() is { } map && map.IsLedByKeys;

    protected internal override bool TakesFocus => IsTappable;

    /// <summary>The pointer is down and has not moved the map: if it goes up here, that is a tap.</summary>
    protected bool IsAboutToTap => IsTappable && _pressedAt is not null;

    bool IsLedByKeys =>
        IsMovable && IsActiveAndEnabled && TextField.Written is null && Interface.IsReachable(this);

    protected internal override bool TakesDrag(Vector2 movement) => IsMovable;

    protected internal override void OnPointerDown(Vector2 place)
    {
        _pressedAt = place;
        Rest();
    }

    protected internal override void OnDrag(Vector2 place, Vector2 by)
    {
        if (_pressedAt is { } start)
        {
            by = place - start;
            if (by.Length() <= TapReach)
                return;
            _pressedAt = null;
        }
        if (!IsMovable)
            return;
        _isDragged = true;
        _moved += by;
        Drag(place, by);
    }

    protected internal override void OnPointerUp(Vector2 place, bool isInside)
    {
        _isDragged = false;
        if (isInside && _pressedAt is not null)
            Tap(place);
        _pressedAt = null;
    }

    protected internal override void OnPointerCancelled() =>
        (_isDragged, _pressedAt) = (false, null);

    protected internal override void OnEnter(bool isDown)
    {
        if (!isDown)
            Tap(Camera.Canvas / 2);
    }

    protected internal override bool OnWheel(float notches)
    {
        if (!IsMovable || Camera is null)
            return false;
        var height = (_zoom?.Height ?? CameraHeight) * MathF.Pow(WheelZoom, notches);
        _zoom = (Math.Clamp(height, Heights.Least, Heights.Most), Input.Pointer);
        return true;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _latest = this;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Rest();
        if (_latest == this)
            _latest = null;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsMovable || Camera is null)
        {
            Rest();
            return;
        }
        if (_isDragged)
            MeasureSpeed();
        else
            Glide();
        FollowKeys();
        Zoom();
    }

    /// <summary>The pins stand where the camera has come to in this frame.</summary>
    protected override void OnLateUpdate()
    {
        if (Camera is null)
            return;
        foreach (var child in Object.ChildList)
            if (child.Element is WorldPin pin)
                pin.Follow(this, Camera);
        _taken.Clear();
        if (Clearing?.Invoke() is { } clearing)
            _taken.Add(FindOnCanvas(clearing, Camera));
        foreach (var child in Object.ChildList)
            if (child.Element is WorldPin { Stem: > 0, Object.IsActive: true } pin)
                _taken.Add(pin.StandBeside(_taken, this));
    }

    Circle FindOnCanvas(Bounds place, Camera camera)
    {
        var centre = FromCanvas(camera.ToScreen(place.Centre.WithZ(Plane)));
        var side = FromCanvas(camera.ToScreen(new(place.Max.X, place.Centre.Y, Plane)));
        return new(centre, side.X - centre.X);
    }

    void Tap(Vector2 place)
    {
        if (IsTappable && Camera is not null)
            Safely.Raise(Tapped, Camera.ToWorld(place, Plane).XY());
    }

    void Rest() => (_speed, _moved, _zoom, _isDragged) = (default, default, null, false);

    void MeasureSpeed()
    {
        if (Clock.UnscaledDelta > 0)
            _speed = Vector2.Lerp(_speed, _moved / Clock.UnscaledDelta, PointerRouter.Freshness);
        _moved = Vector2.Zero;
    }

    void Glide()
    {
        if (_speed.Length() < LeastSpeed)
            return;
        Drag(Camera.Canvas / 2, _speed * Clock.UnscaledDelta);
        _speed *= MathF.Exp(-ThrowRate * Clock.UnscaledDelta);
    }

    void FollowKeys()
    {
        // A held pointer can be a stick too, but not one for maps.
        var way = Input.IsPointerDown ? Vector2.Zero : Input.Stick;
        foreach (var (key, direction) in MovingKeys)
            if (Input.IsDown(key))
                way += direction;
        var closer = Held(Key.E, Key.PadY) - Held(Key.Q, Key.PadX);
        if ((way == Vector2.Zero && closer == 0) || !IsLedByKeys)
            return;
        Drag(Camera.Canvas / 2, -way * KeySpeed * Clock.UnscaledDelta);
        if (closer != 0)
            ZoomTo(
                CameraHeight * MathF.Pow(KeyZoomPerSecond, -closer * Clock.UnscaledDelta),
                Camera.Canvas / 2
            );

        static int Held(Key key, Key button) => Input.IsDown(key) || Input.IsDown(button) ? 1 : 0;
    }

    void Zoom()
    {
        if (_zoom is not var (goal, place))
            return;
        var share = 1 - MathF.Exp(-ZoomRate * Clock.UnscaledDelta);
        ZoomTo(Maths.Lerp(CameraHeight, goal, share), place);
        if (MathF.Abs(CameraHeight - goal) < NearEnough * goal)
            _zoom = null;
    }

    /// <summary>What was under the pointer stays under it.</summary>
    void Drag(Vector2 place, Vector2 by)
    {
        if (Camera is null)
            return;
        Camera.Position += Camera.ToWorld(place - by, Plane) - Camera.ToWorld(place, Plane);
        KeepWithinLimits();
    }

    void ZoomTo(float height, Vector2 place)
    {
        height = Math.Clamp(height, Heights.Least, Heights.Most);
        var still = Camera!.ToWorld(place, Plane);
        Camera.Position = still + (Camera.Position - still) * (height / CameraHeight);
        KeepWithinLimits();
    }

    void KeepWithinLimits()
    {
        var middle = Camera!.ToWorld(Camera.Canvas / 2, Plane).XY();
        var allowed = Vector2.Clamp(middle, Limits.Min, Limits.Max);
        Camera.Position += (allowed - middle).WithZ(0);
    }
}
