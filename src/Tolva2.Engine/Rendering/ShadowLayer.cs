using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// The soft shadow of what lies above it, up to the next such layer: whatever casts shadows is drawn dark and small, blurred, and
/// laid below, a little aside.
/// </summary>
public sealed class ShadowLayer : Visual
{
    /// <summary>A blurred picture needs few pixels.</summary>
    const float Fineness = 0.2f;

    /// <summary>Pixels over which the blur spreads an edge when its stride is 1.</summary>
    const float SpreadOfBlur = 1.64f;

    static readonly Material Dark = new(
        "vec4 colour(vec4 texel, vec4 tint) { return vec4(texel.a * tint.a); }"
    );

    static readonly Material Blur = new(
        """
        uniform vec4 stride;
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 near = stride.xy * 1.385;
            vec2 far = stride.xy * 3.231;
            return texel * 0.227
                + (texture(texture0, place + near) + texture(texture0, place - near)) * 0.316
                + (texture(texture0, place + far) + texture(texture0, place - far)) * 0.0705;
        }
        """
    );

    static readonly RenderTarget Halfway = NewTarget();

    readonly RenderTarget _shade = NewTarget();
    readonly DrawList _list = new();
    Camera? _camera;

    /// <summary>From the thing to its shadow, in units of the world.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>How far the edge spreads, in units of the world.</summary>
    public float Softness { get; set; } = 0.5f;

    /// <summary>It covers whatever is seen.</summary>
    public override Bounds Bounds => new(new(float.MinValue / 4), new(float.MaxValue / 4));

    /// <summary>Draws the shade of all that follow, before the camera draws anything.</summary>
    internal void Prepare(Camera camera, ReadOnlySpan<Visual> above)
    {
        _camera = camera;
        _list.Clear();
        foreach (var visual in above)
        {
            if (visual is ShadowLayer)
                break;
            if (visual.CastsShadow)
                visual.Draw(_list);
        }
        var view = new View(camera.Projection)
        {
            Bend = camera.Bend,
            Target = _shade,
            Disguise = Dark,
        };
        GraphicsCard.Draw(_list, view);
        var stride = Softness * camera.CanvasPerUnit(Position.Z) / SpreadOfBlur;
        Spread(_shade, Halfway, new(stride / Camera.Canvas.X, 0));
        Spread(Halfway, _shade, new(0, stride / Camera.Canvas.Y));
    }

    protected internal override void Draw(DrawList list)
    {
        if (_camera is null)
            return;
        var below = _camera.ViewportToWorld(new(0.5f), Position.Z);
        var shift = _camera.ToViewport(below - Offset.WithZ(0)) - new Vector2(0.5f);
        Cover(list, _shade, _camera, shift, Tint);
    }

    protected override void OnDestroyed() => _shade.Dispose();

    void Spread(RenderTarget from, RenderTarget to, Vector2 stride)
    {
        Blur.Set("stride", stride);
        _list.Clear();
        Cover(_list, from, null, Vector2.Zero, Colour.White);
        GraphicsCard.Draw(_list, new View(Matrix4x4.Identity) { Target = to, Disguise = Blur });
    }

    /// <summary>Lays a picture over everything that a camera sees, or over a whole target.</summary>
    static void Cover(DrawList list, Texture picture, Camera? camera, Vector2 shift, Colour tint)
    {
        Span<FlatVertex> corners = stackalloc FlatVertex[4];
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector2(i is 0 or 3 ? 0 : 1, i < 2 ? 0 : 1);
            var place = camera?.InFrontOf(corner) ?? (corner * 2 - Vector2.One).WithZ(0);
            corners[i] = new(place, corner + shift, tint.ToRgba());
        }
        list.Add(picture, null, corners, [0, 1, 2, 0, 2, 3]);
    }

    static RenderTarget NewTarget() =>
        new((int)Camera.Canvas.X, (int)Camera.Canvas.Y) { Fineness = Fineness };
}
