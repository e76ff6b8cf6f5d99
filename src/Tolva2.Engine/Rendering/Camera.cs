using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Looks at the world from its object towards larger z. It works the same without a window.</summary>
public sealed class Camera : Component
{
    /// <summary>The canvas on which everything is laid out, whatever the window's size.</summary>
    public static readonly Vector2 Canvas = new(1080, 1920);

    static readonly List<Camera> AllCameras = [];

    /// <summary>Half the height that is seen, in units of the world.</summary>
    public float Size { get; set; } = 5;

    /// <summary>With an angle in degrees, farther things are smaller.</summary>
    public float? FieldOfView { get; set; }

    /// <summary>The layers that are seen, as bits.</summary>
    public uint Layers { get; set; } = ContactLayers.All;

    /// <summary>Smaller ones draw first.</summary>
    public int Order { get; set; }

    /// <summary>Fills the picture before it is drawn.</summary>
    public Colour? Background { get; set; }

    /// <summary>Nearer things hide farther ones, whatever the order.</summary>
    public bool HasDepth { get; set; }

    /// <summary>Draws here instead of on the screen.</summary>
    public RenderTarget? Target { get; set; }

    internal static IReadOnlyList<Camera> All => AllCameras;

    float Aspect => Target is null ? Canvas.X / Canvas.Y : (float)Target.Width / Target.Height;

    Vector2 PictureSize => Target is null ? Canvas : new(Target.Width, Target.Height);

    internal Matrix4x4 Projection
    {
        get
        {
            const float near = 0.1f;
            const float far = 2000;
            if (!Matrix4x4.Invert(Object.ToWorldMatrix, out var view))
                return Matrix4x4.Identity;
            var height = FieldOfView is { } angle
                ? MathF.Tan(angle / 2 / Maths.DegreesPerRadian) * near
                : Size;
            var width = height * Aspect;
            // Looking towards larger z makes x run to the right and y up in a left-handed way.
            return view
                * (
                    FieldOfView is null
                        ? Matrix4x4.CreateOrthographicOffCenterLeftHanded(
                            -width,
                            width,
                            -height,
                            height,
                            -far,
                            far
                        )
                        : Matrix4x4.CreatePerspectiveOffCenterLeftHanded(
                            -width,
                            width,
                            -height,
                            height,
                            near,
                            far
                        )
                );
        }
    }

    /// <summary>Where a place of the world stands in the picture, from its lower left corner.</summary>
    public Vector2 ToScreen(Vector3 world)
    {
        var clip = Vector4.Transform(new Vector4(world, 1), Projection);
        return (new Vector2(clip.X, clip.Y) / clip.W + Vector2.One) / 2 * PictureSize;
    }

    /// <summary>The place of the world behind a place of the picture, in the plane of this z.</summary>
    public Vector3 ToWorld(Vector2 screen, float z = 0)
    {
        if (!Matrix4x4.Invert(Projection, out var back))
            return default;
        var flat = screen / PictureSize * 2 - Vector2.One;
        var (near, far) = (Unproject(flat, 0, back), Unproject(flat, 1, back));
        var share = far.Z == near.Z ? 0 : (z - near.Z) / (far.Z - near.Z);
        return near + (far - near) * share;
    }

    /// <summary>Whether any part of this rectangle of the world can be seen, for a camera that looks straight down.</summary>
    public bool IsInView(Bounds bounds)
    {
        var (min, max) = (ToScreen(bounds.Min.WithZ(0)), ToScreen(bounds.Max.WithZ(0)));
        return max.X >= 0 && max.Y >= 0 && min.X <= PictureSize.X && min.Y <= PictureSize.Y;
    }

    protected override void OnEnabled()
    {
        AllCameras.Add(this);
        AllCameras.Sort(static (a, b) => a.Order - b.Order);
    }

    protected override void OnDisabled() => AllCameras.Remove(this);

    internal static void Reset() => AllCameras.Clear();

    static Vector3 Unproject(Vector2 flat, float depth, in Matrix4x4 back)
    {
        var place = Vector4.Transform(new Vector4(flat, depth, 1), back);
        return new Vector3(place.X, place.Y, place.Z) / place.W;
    }
}
