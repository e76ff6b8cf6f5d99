namespace Tolva2.Engine;

/// <summary>When a map pin is visible, depending on whether the place that it marks is on the screen.</summary>
public enum PinVisibility
{
    /// <summary>The pin stands on the marked place. It is hidden while the place is off-screen.</summary>
    OnScreen = 0,

    /// <summary>The pin is visible only while the marked place is off-screen, and points there from the screen's edge.</summary>
    OffScreen = 1,

    /// <summary>The pin is always visible, at the edge of the screen if the marked place is off-screen.</summary>
    Always = 2,
}

/// <summary>A button that marks a place on a map, and a child of the <see cref="MapCameraController"/> that moves the camera.</summary>
public class MapPin(string? name = null) : Button(name)
{
    const float SecondsOnPlace = 0.4f;
    const float SecondsAtEdge = 0.25f;

    const float HighlightGrowth = 0.08f;
    const float HighlightSeconds = 0.1f;

    /// <summary>Distance from the middle of the canvas, in canvas units, that is off-screen in every window.</summary>
    const float OffScreenDistance = 10000;

    const float LeanStep = 15;
    const float LeanPerSecond = 360;

    /// <summary>Cost per canvas unit of overlap with others when a pin chooses its angle. Each degree of tilt costs 1.</summary>
    const float CostOfOverlap = 5;

    /// <summary>Added to the cost of every angle but the current one, so that pins do not move without need.</summary>
    const float CostOfNewAngle = 10;

    /// <summary>How far a place may lie beyond the edge of the screen and still count as visible, in canvas units.</summary>
    const float EdgeWidth = 1;

    bool _isWanted = true;
    bool _isShown = true;
    bool? _isInSight;
    float _growth = 1;
    float _light;

    /// <summary>The pin's scale without highlight. The pin's place depends on it, and must not change with a highlight.</summary>
    float _restingScale = 1;

    /// <summary>The point on the canvas around which a pin with a <see cref="StemLength"/> turns, usually the marked place.</summary>
    Vector2 _foot;

    /// <summary>The pin's angle in degrees from upright, on the way to the wanted angle. Null until it is first placed.</summary>
    float? _lean;
    float _wantedLean;

    /// <summary>The place in the world that the pin marks. It follows the <see cref="Target"/>, if there is one.</summary>
    public Vector3 MarkedPosition { get; set; }

    /// <summary>The object that the pin follows, or null if the pin marks a fixed place.</summary>
    public SceneObject? Target { get; set; }

    public PinVisibility Visibility { get; set; }

    /// <summary>Returns the pin's scale for a camera height above the map. If this is null, the scale is always 1.</summary>
    public Func<float, float>? ScaleAtCameraHeight { get; set; }

    /// <summary>
    /// Distance between the marked place and the pin. If it is not 0, the pin stands above the place, and leans aside if other
    /// pins or the map's <see cref="MapCameraController.PinFreeArea"/> are in the way.
    /// </summary>
    public float StemLength { get; set; }

    /// <summary>Space that the pin leaves free at the edges of the screen, for example for buttons.</summary>
    public Insets ScreenMargin { get; set; }

    /// <summary>A part of the pin, such as an arrow, that is rotated so that its upper end points to the marked place.</summary>
    public Element? DirectionArrow { get; set; }

    /// <summary>The tail of a pin that looks like a speech bubble. It moves sideways to stay over the marked place.</summary>
    public Element? Tail { get; set; }

    /// <summary>Shows or hides the pin. Its size is animated, unless <paramref name="instantly"/> is true.</summary>
    public void SetVisible(bool isVisible, bool instantly = false)
    {
        _isWanted = isVisible;
        ApplyVisibility(instantly);
    }

    internal void Follow(MapCameraController map, Camera camera)
    {
        if (Target.AliveOrNull() is { } target)
            MarkedPosition = target.Position;
        var at = map.CanvasToLocal(ProjectToCanvas(camera));
        UpdateVisibility(map.LocalArea, at);
        var isActive = _isShown || _growth > 0;
        if (Object.IsActive != isActive)
            Object.IsActive = isActive;
        if (!isActive)
            return;
        _light = _light.MoveTowards(IsHighlighted ? 1 : 0, Clock.UnscaledDelta / HighlightSeconds);
        _restingScale = ScaleAt(map) * _growth;
        var scale = _restingScale * (1 + HighlightGrowth * _light);
        Object.LocalScale = new(scale);
        var stand =
            Visibility == PinVisibility.OnScreen
                ? at
                : KeepOnScreen(map.LocalArea, at, Size * scale);
        LocalPosition = stand.WithZ(LocalPosition.Z);
        _foot = stand;
        if (DirectionArrow is not null && at - stand - LocalArea.Centre * scale is var way)
            DirectionArrow.Object.LocalRotation = Maths.RotationAboutZ(way.AngleInDegrees() - 90);
        if (Tail is not null && scale > 0)
            MoveTail(Tail, (at.X - stand.X) / scale);
    }

    /// <summary>Leans the pin aside if it would overlap other pins, and returns the circle that the pin covers.</summary>
    internal Circle AvoidOverlaps(List<Circle> others, MapCameraController map)
    {
        var scale = ScaleAt(map);
        var radius = Math.Max(Size.X, Size.Y) / 2 * scale;
        var (least, taken) = (float.PositiveInfinity, default(Circle));
        for (var lean = -180f + LeanStep; lean <= 180; lean += LeanStep)
        {
            var cost = MathF.Abs(lean) + (lean == _wantedLean ? 0 : CostOfNewAngle);
            var head = new Circle(PositionAtAngle(lean, scale) + LocalArea.Centre * scale, radius);
            foreach (var other in others)
                cost += CostOfOverlap * head.OverlapWith(other);
            if (!map.LocalArea.Shrunk(radius).Contains(head.Centre))
                cost += CostOfOverlap * radius;
            if (cost < least)
            {
                least = cost;
                _wantedLean = lean;
                taken = head;
            }
        }
        var before = _lean ?? _wantedLean;
        var shortWay = MathF.IEEERemainder(_wantedLean - before, 360);
        _lean = before.MoveTowards(before + shortWay, LeanPerSecond * Clock.UnscaledDelta);
        LocalPosition = PositionAtAngle(_lean.Value, _restingScale).WithZ(LocalPosition.Z);
        DirectionArrow?.Object.LocalRotation = Maths.RotationAboutZ(_lean.Value + 180);
        return taken;
    }

    Vector2 PositionAtAngle(float leanDegrees, float scale) =>
        _foot + Maths.Direction(90 + leanDegrees) * (StemLength * scale);

    float ScaleAt(MapCameraController map) => ScaleAtCameraHeight?.Invoke(map.CameraHeight) ?? 1;

    /// <summary>Moves the tail sideways below the pin, but not to the pin's rounded ends, where there would be a gap.</summary>
    void MoveTail(Element tail, float offsetX)
    {
        var reach = Math.Max(Size.X / 2 - tail.Size.X * 1.5f, 0);
        tail.AnchoredPosition = tail.AnchoredPosition with
        {
            X = Math.Clamp(offsetX, -reach, reach),
        };
    }

    void UpdateVisibility(Rect screenArea, Vector2 markedPoint)
    {
        var isInSight = Visibility switch
        {
            // The area is enlarged, because a part of the pin is still visible when the marked place has just left the screen.
            PinVisibility.OnScreen => screenArea
                .Shrunk(-Math.Max(Size.X, Size.Y))
                .Contains(markedPoint),
            PinVisibility.OffScreen => !screenArea.Shrunk(-EdgeWidth).Contains(markedPoint)
                || IsInScreenMargin(screenArea, markedPoint),
            _ => true,
        };
        if (isInSight == _isInSight)
            return;
        var isNew = _isInSight is null;
        _isInSight = isInSight;
        ApplyVisibility(instantly: isNew || Visibility == PinVisibility.OnScreen);
    }

    /// <summary>Whether buttons may cover the marked place, because it is in the upper or lower <see cref="ScreenMargin"/>.</summary>
    bool IsInScreenMargin(Rect screenArea, Vector2 point)
    {
        var depth = Size.Y / 2;
        return MathF.Abs(point.X - screenArea.Centre.X) < Camera.CanvasSize.X / 2
            && (
                point.Y < screenArea.Y + ScreenMargin.Bottom - depth
                || point.Y > screenArea.Top - ScreenMargin.Top + depth
            );
    }

    void ApplyVisibility(bool instantly)
    {
        var isShown = _isWanted && _isInSight != false;
        if (isShown == _isShown && !instantly)
            return;
        _isShown = isShown;
        Tweens.Kill(this);
        if (instantly)
        {
            _growth = isShown ? 1 : 0;
            return;
        }
        Tweens
            .To(
                () => _growth,
                growth => _growth = growth,
                isShown ? 1 : 0,
                Visibility == PinVisibility.OnScreen ? SecondsOnPlace : SecondsAtEdge
            )
            .Ease(isShown ? Ease.OutBack : Ease.InBack)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Returns the marked place on the canvas, or a far-away point if it is behind the camera or the horizon.</summary>
    Vector2 ProjectToCanvas(Camera camera)
    {
        var seen = camera.WorldToCanvas(MarkedPosition);
        if (float.IsFinite(seen.X) && !camera.IsBeyondHorizon(MarkedPosition))
            return seen;
        var way = (MarkedPosition - camera.Position).XY();
        return Camera.CanvasSize / 2 + way / Math.Max(way.Length(), 0.001f) * OffScreenDistance;
    }

    Vector2 KeepOnScreen(Rect screenArea, Vector2 position, Vector2 size)
    {
        var least =
            new Vector2(screenArea.X + ScreenMargin.Left, screenArea.Y + ScreenMargin.Bottom)
            + Pivot * size;
        var most =
            new Vector2(screenArea.Right - ScreenMargin.Right, screenArea.Top - ScreenMargin.Top)
            - (Vector2.One - Pivot) * size;
        return Vector2.Clamp(position, least, Vector2.Max(least, most));
    }
}

readonly record struct Circle(Vector2 Centre, float Radius)
{
    /// <summary>Returns how far the two circles overlap, or 0 if they do not.</summary>
    public float OverlapWith(Circle other) =>
        Math.Max(0, Radius + other.Radius - Vector2.Distance(Centre, other.Centre));
}
