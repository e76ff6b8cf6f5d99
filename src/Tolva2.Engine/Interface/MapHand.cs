using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// The player's control over the camera of a map. Dragging, W, A, S, D and the gamepad stick move the camera; mouse wheel, E and
/// Q, and gamepad Y and X zoom. The children of this element are <see cref="WorldPin"/>s, buttons that mark places.
/// </summary>
public class MapHand : WindowFrame
{
    /// <summary>How far the pointer may move during a click on the map, in canvas units. A longer movement is a drag.</summary>
    const float TapReach = 20;

    /// <summary>How quickly the map slows down when it glides on after a drag, as exponential decay per second.</summary>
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

    /// <summary>Circular areas on the canvas that are taken, for example by other pins. The next pin avoids them.</summary>
    readonly List<Circle> _taken = [];

    /// <summary>Where the pointer went down, or null if it is up or has moved too far for a click.</summary>
    Vector2? _pressedAt;
    Vector2 _speed;
    Vector2 _moved;
    bool _isDragged;

    /// <summary>Goal of a zoom by mouse wheel: the camera height, and the point on the canvas that stays in place.</summary>
    (float Height, Vector2 Place)? _zoom;

    public MapHand() => TakesPointer = true;

    /// <summary>Raised with a position on the map when the player clicks there. Enter clicks the middle of the screen.</summary>
    public event Action<Vector2>? Tapped;

    /// <summary>The perspective camera that looks at the map and that the player moves.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The z coordinate of the map in the world.</summary>
    public float Plane { get; set; }

    /// <summary>The area of the map in which the centre of the view must stay while the player moves the camera.</summary>
    public Bounds Limits { get; set; } = new(new(-1e6f), new(1e6f));

    /// <summary>The smallest and the largest distance of the camera from the map, as limits for zooming.</summary>
    public (float Least, float Most) Heights { get; set; } = (10, 1000);

    /// <summary>Returns an area that the pins on the map avoid by leaning aside, or null if there is none.</summary>
    public Func<Bounds?>? Clearing { get; set; }

    /// <summary>Whether the player can move the map. Turn this off while code moves the camera.</summary>
    public bool IsMovable { get; set; } = true;

    public bool IsTappable { get; set; } = true;

    /// <summary>Distance of the camera from the map, in world units.</summary>
    public float CameraHeight => Camera is null ? 0 : Plane - Camera.Position.Z;

    /// <summary>Whether the gamepad stick moves a map at the moment, instead of moving the focus from button to button.</summary>
    internal static bool TakesStick => _latest.OrNull() is { } map && map.IsLedByKeys;

    protected internal override bool TakesFocus => IsTappable;

    /// <summary>Whether releasing the pointer now would count as a click on the map.</summary>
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

    /// <summary>Moves the pins to their places on the map, after the camera has moved in this frame.</summary>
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
        // While the pointer is down, Input.Stick reports the pointer's movement, which must not move the map.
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

    /// <summary>Moves the camera so that the point of the map under the pointer follows the pointer.</summary>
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
