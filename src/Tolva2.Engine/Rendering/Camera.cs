using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Looks at the world from its object towards larger z. Its answers come from where it stands, so they are the same without a
/// window.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>The canvas on which everything is laid out, whatever the window's size.</summary>
    public static readonly Vector2 CanvasSize = new(1080, 1920);

    internal static readonly Rect CanvasArea = new(0, 0, CanvasSize.X, CanvasSize.Y);

    static readonly List<Camera> AllCameras = [];

    /// <summary>Half the height that is seen, in units of the world.</summary>
    public float Size { get; set; } = 5;

    /// <summary>The angle from the lower to the upper edge in degrees; with it, farther things are smaller.</summary>
    public float? FieldOfViewDegrees { get; set; }

    /// <summary>Nothing farther away is seen.</summary>
    public float FarClipDistance { get; set; } = 2000;

    /// <summary>The layers that are seen, as bits.</summary>
    public uint VisibleLayerMask { get; set; } = ContactLayers.All;

    /// <summary>Smaller ones draw first.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            Sort();
        }
    }

    /// <summary>Fills the picture before it is drawn.</summary>
    public Colour? Background { get; set; }

    /// <summary>Draws here instead of on the screen.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>
    /// With it the plane at z = 0 is seen laid around a ball, whose top is in the middle of the picture. Only the picture is bent,
    /// and what the camera answers.
    /// </summary>
    public float GlobeRadius { get; set; }

    /// <summary>Moves the whole picture, in halves of its size, without looking elsewhere.</summary>
    public Vector2 LensShift { get; set; }

    /// <summary>Width of the picture for a height of 1.</summary>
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

    /// <summary>Units of the canvas, also for a picture that is drawn elsewhere.</summary>
    Vector2 OutputSizeInCanvasUnits =>
        Target is null ? CanvasSize : new(Target.Width, Target.Height);

    /// <summary>On the screen the picture goes on beside the canvas, as far as the window does.</summary>
    internal Vector2 ViewSizeRelativeToCanvas =>
        Target is null ? GraphicsDevice.WindowSizeRelativeToCanvas : Vector2.One;

    /// <summary>From the world to the picture, whose edges are at -1 and 1.</summary>
    internal Matrix4x4 ViewProjection
    {
        get
        {
            if (!Matrix4x4.Invert(Object.ToWorldMatrix, out var view))
                return Matrix4x4.Identity;
            // With x to the right and y up, larger z is farther away only in a left-handed picture.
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

    /// <summary>Units of the canvas that one unit of the world takes at this distance.</summary>
    public float CanvasUnitsPerWorldUnit(float z = 0)
    {
        var half = FieldOfViewDegrees is { } angle
            ? MathF.Tan(angle / 2 / Maths.DegreesPerRadian) * Math.Max(0.01f, z - Position.Z)
            : Size;
        return OutputSizeInCanvasUnits.Y / 2 / half;
    }

    /// <summary>Where a place of the world is seen in the picture, from its lower left corner.</summary>
    public Vector2 WorldToCanvas(Vector3 worldPosition) =>
        WorldToViewport(worldPosition) * OutputSizeInCanvasUnits;

    /// <summary>Where a place of the world is seen, in shares of the picture; what is behind the camera is nowhere near it.</summary>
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

    /// <summary>The place of the world behind a place of the picture, in the plane of this z.</summary>
    public Vector3 CanvasToWorld(Vector2 canvasPosition, float z = 0)
    {
        var (from, way) = CanvasToRay(canvasPosition);
        if (GlobeRadius > 0)
            return Globe.RayToPlane(way, z);
        return way.Z == 0 ? from : from + way * ((z - from.Z) / way.Z);
    }

    public Vector3 ViewportToWorld(Vector2 viewportPosition, float z = 0) =>
        CanvasToWorld(viewportPosition * OutputSizeInCanvasUnits, z);

    /// <summary>Where the line of sight through a place of the picture begins, and its direction.</summary>
    public (Vector3 From, Vector3 Way) CanvasToRay(Vector2 canvasPosition)
    {
        if (!Matrix4x4.Invert(ViewProjection, out var back))
            return (Position, Vector3.UnitZ);
        var flat = canvasPosition / OutputSizeInCanvasUnits * 2 - Vector2.One;
        var (near, far) = (Unproject(flat, 0, back), Unproject(flat, 1, back));
        return (near, Vector3.Normalize(far - near));
    }

    /// <summary>What it shows of the plane of this z, with what the window shows beside the canvas.</summary>
    public Bounds GetVisibleBounds(float z = 0)
    {
        var half = ViewSizeRelativeToCanvas / 2;
        var seen = Bounds.Empty;
        // A tilted camera sees more at the far edge than at the near one, and a whole ball reaches farthest between the corners.
        for (var x = -1; x <= 1; x++)
        for (var y = -1; y <= 1; y++)
            seen = seen.With(ViewportToWorld(new Vector2(0.5f) + half * new Vector2(x, y), z).XY());
        return seen;
    }

    /// <summary>Where the ball touches the plane; everything around it is bent away.</summary>
    public Vector2 GlobeTangentPoint => Globe.TangentPoint;

    /// <summary>How far from its top the ball can be seen at most, along its ground.</summary>
    public float HorizonRadius => Globe.HorizonRadius;

    /// <summary>Whether the other side of the ball lies between.</summary>
    public bool IsBeyondHorizon(Vector3 worldPosition) => Globe.IsBeyondHorizon(worldPosition);

    /// <summary>Whether any part of this rectangle of the world can be seen on the canvas.</summary>
    public bool IsInView(Bounds bounds, float z = 0) => IsInView(bounds, z, Vector2.One);

    /// <summary>The same for a picture that is so much larger.</summary>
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
        Sort();
    }

    protected override void OnDisabled() => AllCameras.Remove(this);

    internal static void Reset() => AllCameras.Clear();

    static void Sort() => AllCameras.Sort(static (a, b) => a.Order - b.Order);

    static Vector3 Unproject(Vector2 clipPosition, float depth, in Matrix4x4 inverseViewProjection)
    {
        var place = Vector4.Transform(new Vector4(clipPosition, depth, 1), inverseViewProjection);
        return new Vector3(place.X, place.Y, place.Z) / place.W;
    }
}
