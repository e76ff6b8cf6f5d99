using System.Numerics;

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

    /// <summary>How much of its place a pin may cover without moving to another side, in canvas units.</summary>
    const float Tolerance = 1;

    /// <summary>
    /// Cost of covering all of the marked place, of <see cref="MapCameraController.PinFreeArea"/> or of
    /// <see cref="PinToAvoid"/>.
    /// </summary>
    const float CostOfCoveredPlace = 3;

    /// <summary>Directions from its place in which a pin with a <see cref="PinToAvoid"/> can stand, the best one first.</summary>
    static readonly Vector2[] Directions =
    [
        new(0, 1),
        new(0, -1),
        new(1, 0),
        new(-1, 0),
        new(1, 1),
        new(-1, 1),
        new(1, -1),
        new(-1, -1),
    ];

    /// <summary>How far from its place such a pin can stand in each direction, as multiples of its usual distance.</summary>
    static readonly float[] Distances = [1, 1.4f, 2];

    /// <summary>Everywhere that the pin can stand, as multiples of its usual distance from its place, the nearest ones first.</summary>
    static readonly Vector2[] Sides =
    [
        .. Distances.SelectMany(distance => Directions.Select(side => side * distance)),
    ];

    /// <summary>Added to the cost of a side for each multiple of the usual distance.</summary>
    const float CostOfDistance = 0.25f;

    /// <summary>Cost of covering nothing but the worst part of the map.</summary>
    const float CostOfCoveredMap = 3;

    /// <summary>How many places below the pin are checked in each direction to find out which part of the map it would cover.</summary>
    const int MapChecks = 5;

    /// <summary>How far a place may lie beyond the edge of the screen and still count as visible, in canvas units.</summary>
    const float EdgeWidth = 1;

    bool _isShown = true;
    bool? _isInSight;

    /// <summary>Whether the marked place is on the screen, or so close to it that a part of the pin can be visible.</summary>
    bool _isPlaceOnScreen;

    /// <summary>Whether the pin is hidden because of its <see cref="Rank"/>. Null until this is first known.</summary>
    bool? _isCrowdedOut;
    float _growth = 1;
    float _light;

    /// <summary>The pin's scale without highlight. The pin's place depends on it, and must not change with a highlight.</summary>
    float _restingScale = 1;

    /// <summary>The point on the canvas around which a pin with a <see cref="StemLength"/> turns, usually the marked place.</summary>
    Vector2 _foot;

    /// <summary>The pin's angle in degrees from upright, on the way to the wanted angle. Null until it is first placed.</summary>
    float? _lean;
    float _wantedLean;

    /// <summary>
    /// Direction from the marked place to a pin with a <see cref="PinToAvoid"/>. Null until the pin is first placed.
    /// </summary>
    Vector2? _side;

    /// <summary>Cost of the map that the pin would cover on each of the <see cref="Sides"/>.</summary>
    readonly float[] _mapCosts = new float[Sides.Length];

    /// <summary>The marked place for which <see cref="_mapCosts"/> were calculated, or null.</summary>
    Vector3? _ratedPlace;

    /// <summary>Index of the side whose map cost is updated next. Each frame updates only one, because that takes long.</summary>
    int _nextRatedSide;

    /// <summary>The place in the world that the pin marks. It follows the <see cref="Target"/>, if there is one.</summary>
    public Vector3 MarkedPosition { get; set; }

    /// <summary>The object that the pin follows, or null if the pin marks a fixed place.</summary>
    public SceneObject? Target { get; set; }

    public PinVisibility Visibility { get; set; }

    /// <summary>
    /// Returns the pin's scale for a camera height above the map, or 0 to hide a pin with a <see cref="Rank"/>. If this is null, the scale
    /// is always 1.
    /// </summary>
    public Func<float, float>? ScaleAtCameraHeight { get; set; }

    /// <summary>
    /// Distance between the marked place and the pin. If it is not 0, the pin stands above the place, and leans aside if other
    /// pins or the map's <see cref="MapCameraController.PinFreeArea"/> are in the way.
    /// </summary>
    public float StemLength { get; set; }

    /// <summary>
    /// Rank of a pin that hides while it would overlap a pin of a higher rank, one that leans aside, or one of the map's
    /// <see cref="MapCameraController.CoveringElements"/>. A pin of infinite rank never hides, but the others make room for it.
    /// If this is null, the pin never hides, and other pins may overlap it.
    /// </summary>
    public float? Rank { get; set; }

    /// <summary>
    /// Returns how much free space a pin with a <see cref="Rank"/> needs on all sides to be visible, in canvas units, for a camera
    /// height above the map. If this is null, the pin needs none.
    /// </summary>
    public Func<float, float>? MarginAtCameraHeight { get; set; }

    /// <summary>
    /// A pin that this one must not cover, or null. If it would cover that pin or the map's
    /// <see cref="MapCameraController.PinFreeArea"/>, this pin stands below or beside its place instead of above.
    /// </summary>
    public MapPin? PinToAvoid { get; set; }

    /// <summary>
    /// Returns how bad it is if a pin with a <see cref="PinToAvoid"/> covers a place on the map, from 0 to 1. If this is null, the pin
    /// may cover all places.
    /// </summary>
    public Func<Vector2, float>? GetCostOfCoveredPlace { get; set; }

    /// <summary>
    /// Distance from the marked place that a pin with a <see cref="PinToAvoid"/> keeps to the sides and upwards or downwards, in
    /// world units, so that the place stays visible.
    /// </summary>
    public Vector2 MarkedReach { get; set; }

    /// <summary>
    /// Space that a pin at the edge of the screen leaves free there, for example for buttons. Pins that stand on their place ignore
    /// this.
    /// </summary>
    public Insets ScreenMargin { get; set; }

    /// <summary>A part of the pin, such as an arrow, that is rotated so that its upper end points to the marked place.</summary>
    public Element? DirectionArrow { get; set; }

    /// <summary>The tail of a pin that looks like a speech bubble. It moves sideways to stay over the marked place.</summary>
    public Element? Tail { get; set; }

    /// <summary>Whether the pin should be visible where there is room for it.</summary>
    public bool IsWanted { get; private set; } = true;

    /// <summary>Whether the pin is visible now, or growing to its full size.</summary>
    public bool IsShown => _isShown;

    /// <summary>Shows or hides the pin. Its size is animated, unless <paramref name="instantly"/> is true.</summary>
    public void SetVisible(bool isVisible, bool instantly = false)
    {
        IsWanted = isVisible;
        ApplyVisibility(instantly);
    }

    /// <summary>The area that the pin covers at full size and without highlight, even if it is hidden now.</summary>
    internal Rect CoveredArea { get; private set; }

    /// <summary>Whether the pin has a <see cref="Rank"/> and would be visible if there were room for it.</summary>
    internal bool IsRankedAndWanted => Rank is not null && IsWanted && _isInSight != false;

    /// <summary>Returns the area that no other visible pin may overlap, if this pin has a <see cref="Rank"/>.</summary>
    internal Rect GetAreaWithMargin(float cameraHeight) =>
        CoveredArea.Shrunk(-(MarginAtCameraHeight?.Invoke(cameraHeight) ?? 0));

    internal void HideIfCrowded(bool isCrowdedOut)
    {
        if (isCrowdedOut == _isCrowdedOut)
            return;
        var isNew = _isCrowdedOut is null;
        _isCrowdedOut = isCrowdedOut;
        ApplyVisibility(instantly: isNew && isCrowdedOut);
    }

    internal void Follow(MapCameraController map, Camera camera)
    {
        if (Target.AliveOrNull() is { } target)
            MarkedPosition = target.Position;
        var at = map.CanvasToLocal(ProjectToCanvas(camera));
        var fullSize = Size * ScaleAt(map);
        CoveredArea = GetArea(map.LocalArea, at, fullSize);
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
        var place = at;
        if (PinToAvoid is not null)
        {
            var reach = GetReachOnCanvas(camera);
            var freeSide = FindFreeSide(PinToAvoid, map, at, reach, fullSize);
            _side = (_side ?? freeSide).MoveTowards(freeSide, Clock.UnscaledDelta / SecondsAtEdge);
            place += GetOffsetToSide(_side.Value, reach, Size * scale);
        }
        var stand = KeepOnScreen(map.LocalArea, place, Size * scale);
        LocalPosition = stand.WithZ(LocalPosition.Z);
        CoveredArea = GetArea(map.LocalArea, place, fullSize);
        _foot = stand;
        if (DirectionArrow is not null && at - stand - LocalArea.Centre * scale is var way)
            DirectionArrow.Object.LocalRotation = Maths.RotationAboutZ(way.AngleInDegrees() - 90);
        if (Tail is not null && scale > 0)
            MoveTail(Tail, (at.X - stand.X) / scale);
    }

    Vector2 GetReachOnCanvas(Camera camera)
    {
        var reach =
            camera.WorldToCanvas(MarkedPosition + MarkedReach.WithZ(0))
            - camera.WorldToCanvas(MarkedPosition);
        return float.IsFinite(reach.X) ? Vector2.Abs(reach) : default;
    }

    /// <summary>
    /// Returns the side of the marked place on which the pin covers least of the place, of the other pin, of the area that the map
    /// keeps free, and of places on the map that should stay visible.
    /// </summary>
    Vector2 FindFreeSide(
        MapPin other,
        MapCameraController map,
        Vector2 markedPoint,
        Vector2 reach,
        Vector2 size
    )
    {
        var place = Rect.Around(markedPoint, 2 * reach);
        var freeArea = map.PinFreeCircle is { } circle
            ? Rect.Around(circle.Centre, new(2 * circle.Radius))
            : default;
        var isMapRated = _ratedPlace == MarkedPosition;
        _ratedPlace = MarkedPosition;
        _nextRatedSide = (_nextRatedSide + 1) % Sides.Length;
        var (least, best) = (float.PositiveInfinity, Sides[0]);
        for (var i = 0; i < Sides.Length; i++)
        {
            var side = Sides[i];
            var area = GetArea(
                map.LocalArea,
                markedPoint + GetOffsetToSide(side, reach, size),
                size
            );
            if (!isMapRated || i == _nextRatedSide)
                _mapCosts[i] = CostOfCoveredMap * GetAverageCostOfMap(area, map);
            var cost =
                _mapCosts[i]
                + CostOfDistance * Distances[i / Directions.Length]
                + CostOfCoveredPlace
                    * (
                        GetCoveredShare(place.Shrunk(Tolerance), area)
                        + GetCoveredShare(freeArea, area)
                    );
            if (other._isShown)
                cost += CostOfCoveredPlace * GetCoveredShare(other.CoveredArea, area);
            if (cost < least)
                (least, best) = (cost, side);
        }
        return best;
    }

    /// <summary>Returns the average of <see cref="GetCostOfCoveredPlace"/> on the map below this area.</summary>
    float GetAverageCostOfMap(Rect area, MapCameraController map)
    {
        if (GetCostOfCoveredPlace is null)
            return 0;
        var sum = 0f;
        for (var x = 0; x < MapChecks; x++)
        for (var y = 0; y < MapChecks; y++)
            sum += GetCostOfCoveredPlace(
                map.LocalToMap(
                    new Vector2(area.X, area.Y)
                        + new Vector2(x, y) / (MapChecks - 1) * new Vector2(area.Width, area.Height)
                )
            );
        return sum / (MapChecks * MapChecks);
    }

    static float GetCoveredShare(Rect area, Rect cover)
    {
        var covered = area.Intersection(cover);
        return covered.Width * covered.Height / Math.Max(1, area.Width * area.Height);
    }

    /// <summary>Returns how far the pin's pivot is from the marked place if the pin stands on this side of it.</summary>
    Vector2 GetOffsetToSide(Vector2 side, Vector2 reach, Vector2 size)
    {
        var gap = new Vector2(-Pivot.Y * size.Y);
        return side * (reach + gap + size / 2) + (Pivot - new Vector2(0.5f)) * size;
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
                (least, _wantedLean, taken) = (cost, lean, head);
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
        var wasPlaceOnScreen = _isPlaceOnScreen;
        _isPlaceOnScreen = screenArea.Shrunk(-Math.Max(Size.X, Size.Y)).Contains(markedPoint);
        var isInSight = Visibility switch
        {
            PinVisibility.OnScreen => _isPlaceOnScreen,
            PinVisibility.OffScreen => !screenArea.Shrunk(-EdgeWidth).Contains(markedPoint)
                || IsInScreenMargin(screenArea, markedPoint),
            _ => true,
        };
        if (isInSight == _isInSight)
            return;
        var isNew = _isInSight is null;
        _isInSight = isInSight;
        ApplyVisibility(
            instantly: isNew
                || (Visibility == PinVisibility.OnScreen && _isPlaceOnScreen != wasPlaceOnScreen)
        );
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
        var isShown = IsWanted && _isInSight != false && _isCrowdedOut != true;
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

    Rect GetArea(Rect screenArea, Vector2 markedPoint, Vector2 size)
    {
        var corner = KeepOnScreen(screenArea, markedPoint, size) - Pivot * size;
        return new(corner.X, corner.Y, size.X, size.Y);
    }

    /// <summary>Returns where the pin stands: on the marked point, or at the edge of the screen if the point is off-screen.</summary>
    Vector2 KeepOnScreen(Rect screenArea, Vector2 markedPoint, Vector2 size)
    {
        if (Visibility == PinVisibility.OnScreen)
            return markedPoint;
        var least =
            new Vector2(screenArea.X + ScreenMargin.Left, screenArea.Y + ScreenMargin.Bottom)
            + Pivot * size;
        var most =
            new Vector2(screenArea.Right - ScreenMargin.Right, screenArea.Top - ScreenMargin.Top)
            - (Vector2.One - Pivot) * size;
        return Vector2.Clamp(markedPoint, least, Vector2.Max(least, most));
    }
}

readonly record struct Circle(Vector2 Centre, float Radius)
{
    /// <summary>Returns how far the two circles overlap, or 0 if they do not.</summary>
    public float OverlapWith(Circle other) =>
        Math.Max(0, Radius + other.Radius - Vector2.Distance(Centre, other.Centre));
}
