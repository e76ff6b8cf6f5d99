using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Where the place of a pin has to be for the pin to be seen.</summary>
public enum PinSight
{
    /// <summary>In view: the pin stands on it.</summary>
    InView = 0,

    /// <summary>Out of view: the pin clings to the edge and points to it.</summary>
    Beyond = 1,

    /// <summary>Anywhere: it stands there, or clings to the edge.</summary>
    Anywhere = 2,
}

/// <summary>A button that follows a place of the world. It stands in a <see cref="MapHand"/>, which a drag on it moves.</summary>
public class WorldPin : Button
{
    const float SecondsOnPlace = 0.4f;
    const float SecondsAtEdge = 0.25f;

    const float LitGrowth = 0.08f;
    const float LitSeconds = 0.1f;

    /// <summary>Far enough out of the canvas to be at its edge.</summary>
    const float FarAway = 10000;

    const float LeanStep = 15;
    const float LeanPerSecond = 360;

    /// <summary>In degrees that it would rather lean: for each unit that is covered, and for leaning elsewhere than before.</summary>
    const float CostOfCover = 5;
    const float CostOfChange = 10;

    /// <summary>What lies on the very edge is still in view.</summary>
    const float EdgeWidth = 1;

    bool _isWanted = true;
    bool _isShown = true;
    bool? _isInSight;
    float _growth = 1;
    float _light;

    /// <summary>Without the light: a pin that grows under the pointer must not leave it.</summary>
    float _restingScale = 1;

    /// <summary>Where the foot of the stem is, and where the stem leads from there, in degrees from straight up.</summary>
    Vector2 _foot;
    float? _lean;
    float _wantedLean;

    /// <summary>Where it points to, unless it follows a <see cref="Target"/>.</summary>
    public Vector3 Spot { get; set; }

    /// <summary>Something that may move.</summary>
    public SceneObject? Target { get; set; }

    public PinSight Sight { get; set; }

    /// <summary>How large it is at a height of the camera; without this always the same.</summary>
    public Func<float, float>? ScaleAtHeight { get; set; }

    /// <summary>
    /// How far its pivot stands from the place: above it, or aside of others that have a stem and of what the map's
    /// <see cref="MapHand.Clearing"/> keeps free. The <see cref="Needle"/> points to the place; all else may be covered.
    /// </summary>
    public float Stem { get; set; }

    /// <summary>What it leaves free when it clings to the edge, as for the counters there.</summary>
    public Edges Margin { get; set; }

    /// <summary>A part that is turned with its upper end towards the place.</summary>
    public Element? Needle { get; set; }

    /// <summary>A part at its foot that stays over the place, as far as the pin is wide.</summary>
    public Element? Tail { get; set; }

    /// <summary>Lets it pop up or shrink away.</summary>
    public void SetVisible(bool isVisible, bool instantly = false)
    {
        _isWanted = isVisible;
        Grow(instantly);
    }

    internal void Follow(MapHand map, Camera camera)
    {
        if (Target.OrNull() is { } target)
            Spot = target.Position;
        var at = map.FromCanvas(FindOnCanvas(camera));
        LookWhetherSeen(map.Inside, at);
        var isActive = _isShown || _growth > 0;
        if (Object.IsActive != isActive)
            Object.IsActive = isActive;
        if (!isActive)
            return;
        _light = _light.MoveTowards(IsLit ? 1 : 0, Clock.UnscaledDelta / LitSeconds);
        _restingScale = ScaleAt(map) * _growth;
        var scale = _restingScale * (1 + LitGrowth * _light);
        Object.LocalScale = new(scale);
        var stand = Sight == PinSight.InView ? at : KeepInside(map.Inside, at, Size * scale);
        LocalPosition = stand.WithZ(LocalPosition.Z);
        _foot = stand;
        if (Needle is not null && at - stand - Inside.Centre * scale is var way)
            Needle.Object.LocalRotation = Maths.TurnAboutZ(way.Angle() - 90);
        if (Tail is not null && scale > 0)
            MoveTail(Tail, (at.X - stand.X) / scale);
    }

    /// <summary>Leans as little as it can without covering anything of the others, and answers what it takes itself.</summary>
    internal Circle StandBeside(List<Circle> others, MapHand map)
    {
        var scale = ScaleAt(map);
        var radius = Math.Max(Size.X, Size.Y) / 2 * scale;
        var (least, taken) = (float.PositiveInfinity, default(Circle));
        for (var lean = -180f + LeanStep; lean <= 180; lean += LeanStep)
        {
            var cost = MathF.Abs(lean) + (lean == _wantedLean ? 0 : CostOfChange);
            var head = new Circle(StandAt(lean, scale) + Inside.Centre * scale, radius);
            foreach (var other in others)
                cost += CostOfCover * head.CoveredBy(other);
            if (!map.Inside.Shrunk(radius).Contains(head.Centre))
                cost += CostOfCover * radius;
            if (cost < least)
                (least, _wantedLean, taken) = (cost, lean, head);
        }
        var before = _lean ?? _wantedLean;
        var shortWay = MathF.IEEERemainder(_wantedLean - before, 360);
        _lean = before.MoveTowards(before + shortWay, LeanPerSecond * Clock.UnscaledDelta);
        LocalPosition = StandAt(_lean.Value, _restingScale).WithZ(LocalPosition.Z);
        Needle?.Object.LocalRotation = Maths.TurnAboutZ(_lean.Value + 180);
        return taken;
    }

    Vector2 StandAt(float lean, float scale) => _foot + Maths.Direction(90 + lean) * (Stem * scale);

    float ScaleAt(MapHand map) => ScaleAtHeight?.Invoke(map.CameraHeight) ?? 1;

    /// <summary>At the round ends it would have nothing to hang on.</summary>
    void MoveTail(Element tail, float aside)
    {
        var reach = Math.Max(Size.X / 2 - tail.Size.X * 1.5f, 0);
        tail.AnchoredPosition = tail.AnchoredPosition with { X = Math.Clamp(aside, -reach, reach) };
    }

    void LookWhetherSeen(Area room, Vector2 at)
    {
        var isInSight = Sight switch
        {
            // What still shows half of itself is not gone yet.
            PinSight.InView => room.Shrunk(-Math.Max(Size.X, Size.Y)).Contains(at),
            PinSight.Beyond => !room.Shrunk(-EdgeWidth).Contains(at) || IsCovered(room, at),
            _ => true,
        };
        if (isInSight == _isInSight)
            return;
        var isNew = _isInSight is null;
        _isInSight = isInSight;
        Grow(instantly: isNew || Sight == PinSight.InView);
    }

    /// <summary>What keeps the edge free lies over the middle of a wide window. Only what is well behind it is out of view.</summary>
    bool IsCovered(Area room, Vector2 at)
    {
        var depth = Size.Y / 2;
        return MathF.Abs(at.X - room.Centre.X) < Camera.Canvas.X / 2
            && (at.Y < room.Y + Margin.Bottom - depth || at.Y > room.Top - Margin.Top + depth);
    }

    void Grow(bool instantly)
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
                Sight == PinSight.InView ? SecondsOnPlace : SecondsAtEdge
            )
            .Ease(isShown ? Ease.OutBack : Ease.InBack)
            .WithTarget(this)
            .On(Pace.Unscaled);
    }

    /// <summary>What lies behind the camera or beyond the horizon is out of view, on its side.</summary>
    Vector2 FindOnCanvas(Camera camera)
    {
        var seen = camera.ToScreen(Spot);
        if (float.IsFinite(seen.X) && !camera.IsBeyondHorizon(Spot))
            return seen;
        var way = (Spot - camera.Position).XY();
        return Camera.Canvas / 2 + way / Math.Max(way.Length(), 0.001f) * FarAway;
    }

    Vector2 KeepInside(Area room, Vector2 at, Vector2 size)
    {
        var least = new Vector2(room.X + Margin.Left, room.Y + Margin.Bottom) + Pivot * size;
        var most =
            new Vector2(room.Right - Margin.Right, room.Top - Margin.Top)
            - (Vector2.One - Pivot) * size;
        return Vector2.Clamp(at, least, Vector2.Max(least, most));
    }
}

/// <summary>A round place of the canvas.</summary>
readonly record struct Circle(Vector2 Centre, float Radius)
{
    /// <summary>How deep the other one reaches into it.</summary>
    public float CoveredBy(Circle other) =>
        Math.Max(0, Radius + other.Radius - Vector2.Distance(Centre, other.Centre));
}
