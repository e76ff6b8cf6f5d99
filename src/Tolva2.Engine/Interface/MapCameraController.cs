namespace Tolva2.Engine;

/// <summary>
/// The player's control over the camera of a map. Dragging, W, A, S, D and the gamepad stick move the camera; mouse wheel, E and
/// Q, and gamepad Y and X zoom. The children of this element are <see cref="MapPin"/>s, buttons that mark places.
/// </summary>
public class MapCameraController : FullWidthElement
{
    /// <summary>How far the pointer may move during a click on the map, in canvas units. A longer movement is a drag.</summary>
    const float MaxTapMovement = 20;

    /// <summary>How quickly the map slows down when it glides on after a drag, as exponential decay per second.</summary>
    const float GlideDecay = 5;

    const float MinGlideSpeed = 5;

    const float KeySpeed = 1500;
    const float KeyZoomPerSecond = 2.5f;
    const float WheelZoom = 0.82f;
    const float ZoomRate = 12;
    const float ZoomTolerance = 0.002f;

    static readonly (Key Key, Vector2 Direction)[] PanKeys =
    [
        (Key.A, -Vector2.UnitX),
        (Key.D, Vector2.UnitX),
        (Key.S, -Vector2.UnitY),
        (Key.W, Vector2.UnitY),
    ];

    static MapCameraController? _latest;

    /// <summary>Circular areas on the canvas that are taken, for example by other pins. The next pin avoids them.</summary>
    readonly List<Circle> _taken = [];

    /// <summary>Where the pointer went down, or null if it is up or has moved too far for a click.</summary>
    Vector2? _pressedAt;
    Vector2 _speed;
    Vector2 _moved;
    bool _isDragged;

    /// <summary>Goal of a zoom by mouse wheel: the camera height, and the point on the canvas that stays in place.</summary>
    (float Height, Vector2 Place)? _zoom;

    public MapCameraController(string? name = null)
        : base(name) => IsPointerTarget = true;

    /// <summary>Raised with a position on the map when the player clicks there. Enter clicks the middle of the screen.</summary>
    public event Action<Vector2>? Tapped;

    /// <summary>The perspective camera that looks at the map and that the player moves.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The area of the map in which the centre of the view must stay while the player moves the camera.</summary>
    public Bounds PanLimits { get; set; } = new(new(-1e6f), new(1e6f));

    /// <summary>The smallest and the largest distance of the camera from the map, as limits for zooming.</summary>
    public (float Min, float Max) CameraHeightRange { get; set; } = (10, 1000);

    /// <summary>Returns an area that the pins on the map avoid by leaning aside, or null if there is none.</summary>
    public Func<Bounds?>? PinFreeArea { get; set; }

    /// <summary>Whether the player can move the map. Turn this off while code moves the camera.</summary>
    public bool AllowsPanAndZoom { get; set; } = true;

    public bool IsTappable { get; set; } = true;

    /// <summary>Whether the gamepad stick moves the map. If not, it moves the focus from pin to pin, like the arrow keys.</summary>
    public bool IsMovedByStick { get; set; } = true;

    /// <summary>Distance of the camera from the map, in world units.</summary>
    public float CameraHeight => Camera is null ? 0 : -Camera.Position.Z;

    /// <summary>Whether the gamepad stick moves a map at the moment, instead of moving the focus from button to button.</summary>
    internal static bool IsUsingGamepadStick =>
        _latest.AliveOrNull() is { IsMovedByStick: true } map && map.AcceptsMovementKeys;

    protected internal override bool IsFocusable => IsTappable;

    /// <summary>Whether releasing the pointer now would count as a click on the map.</summary>
    protected bool IsTapPending => IsTappable && _pressedAt is not null;

    bool AcceptsMovementKeys =>
        AllowsPanAndZoom
        && IsActiveAndEnabled
        && TextField.EditedField is null
        && UserInterface.IsReachableByPointer(this);

    protected internal override bool HandlesDrag(Vector2 movement) => AllowsPanAndZoom;

    protected internal override void OnPointerDown(Vector2 canvasPosition)
    {
        _pressedAt = canvasPosition;
        StopMotion();
    }

    protected internal override void OnDrag(Vector2 canvasPosition, Vector2 movement)
    {
        if (_pressedAt is { } start)
        {
            movement = canvasPosition - start;
            if (movement.Length() <= MaxTapMovement)
                return;
            _pressedAt = null;
        }
        if (!AllowsPanAndZoom)
            return;
        _isDragged = true;
        _moved += movement;
        PanCamera(canvasPosition, movement);
    }

    protected internal override void OnPointerUp(Vector2 canvasPosition, bool isInside)
    {
        _isDragged = false;
        if (isInside && _pressedAt is not null)
            RaiseTapped(canvasPosition);
        _pressedAt = null;
    }

    protected internal override void OnPointerCancelled() =>
        (_isDragged, _pressedAt) = (false, null);

    protected internal override void OnEnter(bool isDown)
    {
        if (!isDown)
            RaiseTapped(Camera.CanvasSize / 2);
    }

    protected internal override bool OnMouseWheel(float notches)
    {
        if (!AllowsPanAndZoom || Camera is null)
            return false;
        var height = (_zoom?.Height ?? CameraHeight) * MathF.Pow(WheelZoom, notches);
        _zoom = (
            Math.Clamp(height, CameraHeightRange.Min, CameraHeightRange.Max),
            Input.PointerPosition
        );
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
        StopMotion();
        if (_latest == this)
            _latest = null;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!AllowsPanAndZoom || Camera is null)
        {
            StopMotion();
            return;
        }
        if (_isDragged)
            MeasureDragSpeed();
        else
            ApplyInertia();
        MoveByKeys();
        UpdateZoom();
    }

    /// <summary>Moves the pins to their places on the map, after the camera has moved in this frame.</summary>
    protected override void OnLateUpdate()
    {
        if (Camera is null)
            return;
        foreach (var child in Object.ChildList)
            if (child.Element is MapPin pin)
                pin.Follow(this, Camera);
        _taken.Clear();
        if (PinFreeArea?.Invoke() is { } area)
            _taken.Add(ProjectToCanvas(area, Camera));
        foreach (var child in Object.ChildList)
            if (child.Element is MapPin { StemLength: > 0, Object.IsActive: true } pin)
                _taken.Add(pin.AvoidOverlaps(_taken, this));
    }

    Circle ProjectToCanvas(Bounds mapArea, Camera camera)
    {
        var centre = CanvasToLocal(camera.WorldToCanvas(mapArea.Centre.WithZ(0)));
        var side = CanvasToLocal(camera.WorldToCanvas(new(mapArea.Max.X, mapArea.Centre.Y, 0)));
        return new(centre, side.X - centre.X);
    }

    void RaiseTapped(Vector2 canvasPosition)
    {
        if (IsTappable && Camera is not null)
            Safely.Raise(Tapped, Camera.CanvasToWorld(canvasPosition).XY());
    }

    void StopMotion() => (_speed, _moved, _zoom, _isDragged) = (default, default, null, false);

    void MeasureDragSpeed()
    {
        if (Clock.UnscaledDelta > 0)
            _speed = Vector2.Lerp(
                _speed,
                _moved / Clock.UnscaledDelta,
                PointerRouter.DragSpeedLerpFactor
            );
        _moved = Vector2.Zero;
    }

    void ApplyInertia()
    {
        if (_speed.Length() < MinGlideSpeed)
            return;
        PanCamera(Camera.CanvasSize / 2, _speed * Clock.UnscaledDelta);
        _speed *= MathF.Exp(-GlideDecay * Clock.UnscaledDelta);
    }

    void MoveByKeys()
    {
        // While the pointer is down, Input.Stick reports the pointer's movement, which must not move the map.
        var way = IsMovedByStick && !Input.IsPointerDown ? Input.Stick : Vector2.Zero;
        foreach (var (key, direction) in PanKeys)
            if (Input.IsDown(key))
                way += direction;
        var closer = OneIfHeld(Key.E, Key.PadY) - OneIfHeld(Key.Q, Key.PadX);
        if ((way == Vector2.Zero && closer == 0) || !AcceptsMovementKeys)
            return;
        PanCamera(Camera.CanvasSize / 2, -way * KeySpeed * Clock.UnscaledDelta);
        if (closer != 0)
            ZoomTo(
                CameraHeight * MathF.Pow(KeyZoomPerSecond, -closer * Clock.UnscaledDelta),
                Camera.CanvasSize / 2
            );

        static int OneIfHeld(Key key, Key gamepadButton) =>
            Input.IsDown(key) || Input.IsDown(gamepadButton) ? 1 : 0;
    }

    void UpdateZoom()
    {
        if (_zoom is not var (goal, place))
            return;
        var share = 1 - MathF.Exp(-ZoomRate * Clock.UnscaledDelta);
        ZoomTo(Maths.Lerp(CameraHeight, goal, share), place);
        if (MathF.Abs(CameraHeight - goal) < ZoomTolerance * goal)
            _zoom = null;
    }

    /// <summary>Moves the camera so that the point of the map under the pointer follows the pointer.</summary>
    void PanCamera(Vector2 canvasPosition, Vector2 movement)
    {
        if (Camera is null)
            return;
        Camera.Position +=
            Camera.CanvasToWorld(canvasPosition - movement) - Camera.CanvasToWorld(canvasPosition);
        KeepWithinLimits();
    }

    void ZoomTo(float cameraHeight, Vector2 fixedCanvasPoint)
    {
        cameraHeight = Math.Clamp(cameraHeight, CameraHeightRange.Min, CameraHeightRange.Max);
        var still = Camera!.CanvasToWorld(fixedCanvasPoint);
        Camera.Position = still + (Camera.Position - still) * (cameraHeight / CameraHeight);
        KeepWithinLimits();
    }

    void KeepWithinLimits()
    {
        var middle = Camera!.CanvasToWorld(Camera.CanvasSize / 2).XY();
        var allowed = Vector2.Clamp(middle, PanLimits.Min, PanLimits.Max);
        Camera.Position += (allowed - middle).WithZ(0);
    }
}
