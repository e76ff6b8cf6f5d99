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

    static readonly Material Dark = new(
        "vec4 colour(vec4 texel, vec4 tint) { return vec4(texel.a * tint.a); }"
    );

    /// <summary>Mixes each place with two rings of places around it.</summary>
    static readonly Material Blur = new(
        """
        uniform vec4 spread;
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec4 sum = texel * 0.16;
            for (int i = 0; i < 6; i++)
            {
                float angle = 1.0472 * float(i);
                vec2 near = vec2(cos(angle), sin(angle)) * 0.95;
                vec2 far = vec2(cos(angle + 0.5236), sin(angle + 0.5236)) * 1.9;
                sum += texture(texture0, place + near * spread.xy) * 0.095;
                sum += texture(texture0, place + far * spread.xy) * 0.045;
            }
            return sum;
        }
        """
    );

    readonly RenderTarget _sharp = NewTarget();
    readonly RenderTarget _soft = NewTarget();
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
            Target = _sharp,
            Disguise = Dark,
        };
        GraphicsCard.Draw(_list, view);
        Blur.Set(
            "spread",
            new Vector2(Softness * camera.CanvasPerUnit(Position.Z)) / Camera.Canvas
        );
        _list.Clear();
        Cover(_list, _sharp, null, Vector2.Zero, Colour.White);
        GraphicsCard.Draw(_list, new View(Matrix4x4.Identity) { Target = _soft, Disguise = Blur });
    }

    protected internal override void Draw(DrawList list)
    {
        if (_camera is null)
            return;
        var below = _camera.ViewportToWorld(new(0.5f), Position.Z);
        var shift = _camera.ToViewport(below - Offset.WithZ(0)) - new Vector2(0.5f);
        Cover(list, _soft, _camera, shift, Tint);
    }

    protected override void OnDestroyed()
    {
        _sharp.Dispose();
        _soft.Dispose();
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
