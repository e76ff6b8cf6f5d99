namespace Tolva2.Engine;

/// <summary>
/// Shows the world as seen from its object, which looks towards larger z unless it is rotated. Converting between world and
/// canvas positions works even without a window.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>Width and height of the canvas, on which the interface is laid out. They are the same in every window.</summary>
    public static readonly Vector2 CanvasSize = new(1080, 1920);

    internal static readonly Rect CanvasArea = new(0, 0, CanvasSize.X, CanvasSize.Y);

    static readonly List<Camera> AllCameras = [];

    /// <summary>Half the height of the visible area in world units, if <see cref="FieldOfViewDegrees"/> is null.</summary>
    public float Size { get; set; } = 5;

    /// <summary>Vertical angle of view of a perspective camera, or null for an orthographic one.</summary>
    public float? FieldOfViewDegrees { get; set; }

    /// <summary>Distance from the camera beyond which nothing is drawn, in world units.</summary>
    public float FarClipDistance { get; set; } = 2000;

    /// <summary>The layers of objects that the camera draws, with one bit for each <see cref="SceneObject.Layer"/>.</summary>
    public uint VisibleLayerMask { get; set; } = ContactLayers.All;

    /// <summary>Cameras with a higher order draw later, over the others.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            SortCamerasByOrder();
        }
    }

    /// <summary>Colour that fills the view first, or null to draw over what earlier cameras have drawn.</summary>
    public Colour? Background { get; set; }

    /// <summary>The texture into which the camera draws, or null to draw into the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>
    /// If this is not 0, the plane at z = 0 is shown as if it were wrapped around a globe with this radius. Positions in the
    /// world stay flat. Only drawing and the conversions between world and canvas positions use the globe.
    /// </summary>
    public float GlobeRadius { get; set; }

    /// <summary>Moves the picture without turning the camera. (1, 1) moves its centre to the upper right corner.</summary>
    public Vector2 LensShift { get; set; }

    /// <summary>Width of the view divided by its height.</summary>
    public float Aspect => OutputSizeInCanvasUnits.X / OutputSizeInCanvasUnits.Y;

    internal static List<Camera> All => AllCameras;

    internal Globe Globe
    {
        get
        {
            if (GlobeRadius == 0)
                return default;
            var ahead = Vector3.Transform(Vector3.UnitZ, Object.Rotation);
            return new((Position - ahead * (Position.Z / ahead.Z)).XY(), GlobeRadius, Position);
        }
    }

    /// <summary>Width and height of the canvas or, if the camera has one, of its <see cref="Target"/>.</summary>
    Vector2 OutputSizeInCanvasUnits =>
        Target is null ? CanvasSize : new(Target.Width, Target.Height);

    /// <summary>Size of the visible area divided by the canvas size. A wide or tall window shows more than the canvas.</summary>
    internal Vector2 ViewSizeRelativeToCanvas =>
        Target is null ? GraphicsDevice.WindowSizeRelativeToCanvas : Vector2.One;

    /// <summary>Matrix that converts world positions to clip space, where the edges of the picture are at -1 and 1.</summary>
    internal Matrix4x4 ViewProjection
    {
        get
        {
            if (!Matrix4x4.Invert(Object.ToWorldMatrix, out var view))
                return Matrix4x4.Identity;
            // The matrices are left-handed, because x points right, y points up, and larger z is farther away.
            return view
                * (
                    FieldOfViewDegrees is { } angle
                        ? Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(
                            angle / Maths.DegreesPerRadian,
                            Aspect,
                            FarClipDistance / 10000,
                            FarClipDistance
                        )
                        : Matrix4x4.CreateOrthographicLeftHanded(
                            Size * 2 * Aspect,
                            Size * 2,
                            -FarClipDistance,
                            FarClipDistance
                        )
                )
                * Matrix4x4.CreateTranslation(LensShift.X, LensShift.Y, 0);
        }
    }

    /// <summary>Returns how many canvas units a world unit takes up on the screen, for objects at this z.</summary>
    public float CanvasUnitsPerWorldUnit(float z = 0)
    {
        var half = FieldOfViewDegrees is { } angle
            ? MathF.Tan(angle / 2 / Maths.DegreesPerRadian) * Math.Max(0.01f, z - Position.Z)
            : Size;
        return OutputSizeInCanvasUnits.Y / 2 / half;
    }

    /// <summary>Returns where a world position is on the canvas, or infinity if it is behind the camera.</summary>
    public Vector2 WorldToCanvas(Vector3 worldPosition) =>
        WorldToViewport(worldPosition) * OutputSizeInCanvasUnits;

    /// <summary>
    /// Returns where a world position is in the view, from (0, 0) at the lower left to (1, 1) at the upper right. Returns
    /// infinity if the position is behind the camera.
    /// </summary>
    public Vector2 WorldToViewport(Vector3 worldPosition)
    {
        var seen = Vector4.Transform(
            new Vector4(Globe.PlaneToGlobe(worldPosition), 1),
            ViewProjection
        );
        return seen.W <= 0
            ? new(float.PositiveInfinity)
            : (new Vector2(seen.X, seen.Y) / seen.W + Vector2.One) / 2;
    }

    /// <summary>Returns the world position at height z that is visible at a canvas position.</summary>
    public Vector3 CanvasToWorld(Vector2 canvasPosition, float z = 0)
    {
        var (from, way) = CanvasToRay(canvasPosition);
        if (GlobeRadius > 0)
            return Globe.RayToPlane(way, z);
        return way.Z == 0 ? from : from + way * ((z - from.Z) / way.Z);
    }

    public Vector3 ViewportToWorld(Vector2 viewportPosition, float z = 0) =>
        CanvasToWorld(viewportPosition * OutputSizeInCanvasUnits, z);

    /// <summary>Returns the line of sight through a canvas position: its start, and its direction with length 1.</summary>
    public (Vector3 Origin, Vector3 Direction) CanvasToRay(Vector2 canvasPosition)
    {
        if (!Matrix4x4.Invert(ViewProjection, out var back))
            return (Position, Vector3.UnitZ);
        var flat = canvasPosition / OutputSizeInCanvasUnits * 2 - Vector2.One;
        var (near, far) = (Unproject(flat, 0, back), Unproject(flat, 1, back));
        return (near, Vector3.Normalize(far - near));
    }

    /// <summary>Returns the area at height z that the camera shows, including what the window shows beside the canvas.</summary>
    public Bounds GetVisibleBounds(float z = 0)
    {
        var half = ViewSizeRelativeToCanvas / 2;
        var seen = Bounds.Empty;
        // The corners of the view are not enough: a globe that is completely visible reaches farthest between them.
        for (var x = -1; x <= 1; x++)
        for (var y = -1; y <= 1; y++)
            seen = seen.With(ViewportToWorld(new Vector2(0.5f) + half * new Vector2(x, y), z).XY());
        return seen;
    }

    /// <summary>The point straight ahead of the camera, where the globe touches the plane at z = 0.</summary>
    public Vector2 GlobeTangentPoint => Globe.TangentPoint;

    /// <summary>How far from the <see cref="GlobeTangentPoint"/> the globe is visible at most, in world units.</summary>
    public float HorizonRadius => Globe.HorizonRadius;

    /// <summary>Whether the globe hides this position, because it is on the far side. Always false without a globe.</summary>
    public bool IsBeyondHorizon(Vector3 worldPosition) => Globe.IsBeyondHorizon(worldPosition);

    /// <summary>Whether any part of this rectangle in the world, at height z, can be seen on the canvas.</summary>
    public bool IsInView(Bounds bounds, float z = 0) => IsInView(bounds, z, Vector2.One);

    /// <summary>Whether any part of the rectangle can be seen in a view that is larger than the canvas.</summary>
    internal bool IsInView(Bounds bounds, float z, Vector2 relativeViewSize)
    {
        var (projection, globe) = (ViewProjection, Globe);
        if (
            globe.Radius > 0
            && bounds.DistanceSquaredTo(globe.TangentPoint)
                > globe.HorizonRadius * globe.HorizonRadius
        )
            return false;
        var (left, right, below, above, behind) = (0, 0, 0, 0, 0);
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector3(
                i % 2 == 0 ? bounds.Min.X : bounds.Max.X,
                i < 2 ? bounds.Min.Y : bounds.Max.Y,
                z
            );
            var seen = Vector4.Transform(new Vector4(globe.PlaneToGlobe(corner), 1), projection);
            left += seen.X < -seen.W * relativeViewSize.X ? 1 : 0;
            right += seen.X > seen.W * relativeViewSize.X ? 1 : 0;
            below += seen.Y < -seen.W * relativeViewSize.Y ? 1 : 0;
            above += seen.Y > seen.W * relativeViewSize.Y ? 1 : 0;
            behind += seen.W <= 0 ? 1 : 0;
        }
        return left < 4 && right < 4 && below < 4 && above < 4 && behind < 4;
    }

    protected override void OnEnabled()
    {
        AllCameras.Add(this);
        SortCamerasByOrder();
    }

    protected override void OnDisabled() => AllCameras.Remove(this);

    internal static void Reset() => AllCameras.Clear();

    static void SortCamerasByOrder() => AllCameras.Sort(static (a, b) => a.Order - b.Order);

    static Vector3 Unproject(Vector2 clipPosition, float depth, in Matrix4x4 inverseViewProjection)
    {
        var place = Vector4.Transform(new Vector4(clipPosition, depth, 1), inverseViewProjection);
        return new Vector3(place.X, place.Y, place.Z) / place.W;
    }
}
