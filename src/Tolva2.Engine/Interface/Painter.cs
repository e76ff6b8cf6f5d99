using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Draws the user interface: walks through the visible elements and collects their triangles.</summary>
public sealed class Painter
{
    /// <summary>Shader for the shape of a mask. Transparent pixels are discarded, so they do not belong to the shape.</summary>
    const string MaskShaderCode = """
        vec4 colour(vec4 texel, vec4 tint)
        {
            if (texel.a * tint.a < 0.5)
                discard;
            return texel * tint;
        }
        """;

    /// <summary>A distance in canvas units that reaches beyond the edge of every window.</summary>
    const float DistanceBeyondWindow = 20000;

    /// <summary>How far shadows, badges and large letters may stick out of their element, in canvas units.</summary>
    const float MaxOverhang = 100;

    /// <summary>Scale of an element from which on its pictures are drawn in a higher resolution.</summary>
    const float MinEnlargedScale = 1.15f;

    /// <summary>
    /// Resolution of the pictures of all enlarged elements. One value for all scales, so that a growing element does not draw its
    /// pictures again and again.
    /// </summary>
    const float EnlargedResolution = 1.6f;

    static readonly Rect UnlimitedArea = new(
        -DistanceBeyondWindow,
        -DistanceBeyondWindow,
        Camera.CanvasSize.X + 2 * DistanceBeyondWindow,
        Camera.CanvasSize.Y + 2 * DistanceBeyondWindow
    );

    static readonly Material MaskMaterial = new(MaskShaderCode);
    static readonly Material AdditiveMaterial = new() { IsAdditive = true };
    static readonly Material MultipliedMaterial = new() { IsMultiplied = true };

    /// <summary>Called in tests for each element that the canvas edge cuts off, although the window continues there.</summary>
    internal static Action<Element>? OnElementCutOff { get; set; }

    readonly List<Quad> _quads = [];
    DrawList _list = null!;
    Matrix3x2 _place;
    float _alpha;
    Rect? _clip;
    Material? _material;
    int _masks;
    EdgeFade _edgeFade;

    /// <summary>
    /// How much sharper than usual pictures must be, because the element that is being drawn is enlarged. Always 1 during a match,
    /// where drawing a picture again could make the game stutter.
    /// </summary>
    public float PictureResolution =>
        !Atlas.UsesSinglePage
        && _place.M11 * _place.M11 + _place.M12 * _place.M12 > MinEnlargedScale * MinEnlargedScale
            ? EnlargedResolution
            : 1;

    /// <summary>Draws a layer (an element with its own drawing order) and all children that are not layers themselves.</summary>
    internal void PaintLayer(Element layer, DrawList list)
    {
        if (!layer.Object.IsActiveInHierarchy)
            return;
        _list = list;
        _clip = null;
        _alpha = 1;
        _masks = 0;
        _list.SetEdgeFade(_edgeFade = default);
        for (var above = layer.ParentElement; above is not null; above = above.ParentElement)
        {
            _alpha *= above.Alpha;
            if (above is FullWidthElement)
                _clip = UnlimitedArea;
        }
        PaintTree(layer.Object);
    }

    /// <summary>Draws a picture in an area of the canvas, over everything that was drawn before.</summary>
    internal void AddPictureToCanvas(DrawList list, Picture picture, Rect area)
    {
        _list = list;
        _clip = UnlimitedArea;
        _alpha = 1;
        _place = Matrix3x2.Identity;
        list.SetMaterial(material: null);
        Add(picture, area, Colour.White);
    }

    /// <summary>Draws a picture. The area is relative to the pivot of the element that is being drawn.</summary>
    public void Add(Picture picture, Rect area, Colour tint)
    {
        _quads.Clear();
        picture.AddSlicedQuads(_quads, area, Colour.White, PictureResolution);
        Add(CollectionsMarshal.AsSpan(_quads), Vector2.Zero, tint);
    }

    /// <summary>Draws quads at an offset from the pivot of the element that is being drawn.</summary>
    public void Add(ReadOnlySpan<Quad> quads, Vector2 from, Colour tint) =>
        _list.Add(quads, Matrix3x2.CreateTranslation(from) * _place, ApplyAlpha(tint), _clip);

    /// <summary>Draws triangles cut out of a quad. Their corners range from (0, 0), the quad's upper left, to (1, 1).</summary>
    public void AddTriangles(
        in Quad quad,
        ReadOnlySpan<Vector2> quadPoints,
        ReadOnlySpan<int> triangles,
        Colour tint
    )
    {
        Span<DrawVertex> corners = stackalloc DrawVertex[quadPoints.Length];
        var rgba = ApplyAlpha(tint).ToRgba();
        for (var i = 0; i < quadPoints.Length; i++)
            corners[i] = new(
                Vector2.Transform(quad.GetPosition(quadPoints[i]), _place),
                quad.GetUv(quadPoints[i]),
                rgba
            );
        _list.Add(quad.Texture, _clip, corners, triangles);
    }

    public void Fill(Rect area, Colour colour) =>
        Add([new Quad(Atlas.WhiteRegion, area, Colour.White)], default, colour);

    /// <summary>
    /// Continues the background of <paramref name="backgroundArea"/> outside the canvas, up to the edges of the window, as a vertical
    /// gradient. The gradient is fainter if the area covers only a part of the canvas. It leaves out the sides if the area is as
    /// wide as the window.
    /// </summary>
    public void FillOutsideCanvas(Rect backgroundArea, Colour top, Colour bottom)
    {
        if (GraphicsDevice.WindowSizeRelativeToCanvas == Vector2.One)
            return;
        var (low, high) = (
            Vector2.Transform(new(backgroundArea.X, backgroundArea.Y), _place),
            Vector2.Transform(new(backgroundArea.Right, backgroundArea.Top), _place)
        );
        var seen = Camera.CanvasArea.Intersection(
            new(low.X, low.Y, high.X - low.X, high.Y - low.Y)
        );
        var isWide = high.X - low.X > FullWidthElement.WindowWidth - 1;
        var share =
            (isWide ? 1 : seen.Width / Camera.CanvasSize.X) * seen.Height / Camera.CanvasSize.Y;
        // An area as wide as the window already covers the sides. Filling them twice would look too dark during a fade.
        var (left, right, far) = isWide
            ? (low.X, high.X, 0)
            : (Math.Min(0, low.X), Math.Max(Camera.CanvasSize.X, high.X), DistanceBeyondWindow);
        var (lower, upper) = (Math.Min(0, low.Y), Math.Max(Camera.CanvasSize.Y, high.Y));
        // The gradient is drawn without masks, soft edges and most materials of the element. They are restored below.
        _list.SetMaterial(_material is { IsMultiplied: true } ? _material : null);
        _list.SetMaskLevel(0);
        _list.SetEdgeFade(default);
        _list.Add(
            [
                MakeGradientQuad(new(left - far, lower, far, upper - lower), top, bottom),
                MakeGradientQuad(new(right, lower, far, upper - lower), top, bottom),
                MakeGradientQuad(
                    new(
                        left - far,
                        lower - DistanceBeyondWindow,
                        right - left + 2 * far,
                        DistanceBeyondWindow
                    ),
                    bottom,
                    bottom
                ),
                MakeGradientQuad(
                    new(left - far, upper, right - left + 2 * far, DistanceBeyondWindow),
                    top,
                    top
                ),
            ],
            Matrix3x2.Identity,
            ApplyAlpha(Colour.White.WithAlpha(share)),
            UnlimitedArea
        );
        _list.SetMaterial(_material);
        _list.SetMaskLevel(_masks);
        _list.SetEdgeFade(_edgeFade);

        static Quad MakeGradientQuad(Rect area, Colour top, Colour bottomColour) =>
            new(Atlas.WhiteRegion, area, top, bottomColour);
    }

    /// <summary>Draws a texture. The optional part is given in fractions of the texture, from its upper left corner.</summary>
    public void Add(Texture texture, Rect area, Colour tint, Rect? part = null)
    {
        var (shown, rgba) = (part ?? new Rect(0, 0, 1, 1), ApplyAlpha(tint).ToRgba());
        var (upper, lower) = (shown.Y, shown.Top);
        // Render targets are stored upside down, with the lowest row first.
        if (texture is RenderTarget)
            (upper, lower) = (1 - upper, 1 - lower);
        Span<DrawVertex> corners =
        [
            MakeCornerVertex(area.X, area.Top, shown.X, upper),
            MakeCornerVertex(area.Right, area.Top, shown.Right, upper),
            MakeCornerVertex(area.Right, area.Y, shown.Right, lower),
            MakeCornerVertex(area.X, area.Y, shown.X, lower),
        ];
        _list.Add(texture, _clip, corners, DrawList.QuadIndices);

        DrawVertex MakeCornerVertex(float x, float y, float u, float v) =>
            new(Vector2.Transform(new(x, y), _place), new Vector2(u, v), rgba);
    }

    void PaintTree(SceneObject thing)
    {
        var element = thing.Element;
        if (element is { Alpha: <= UserInterface.MaxInvisibleAlpha })
            return;
        var (alpha, clip) = (_alpha, _clip);
        if (element is FullWidthElement)
            _clip = UnlimitedArea;
        _alpha *= element?.Alpha ?? 1;
        if (
            OnElementCutOff is not null
            && element is { OverridesDraw: true }
            && IsCutByCanvas(element)
        )
            OnElementCutOff(element);
        if (element is { MasksChildren: true })
            BeginMask(element);
        else if (
            element is { OverridesDraw: true }
            && (_clip is null || IsInClip(element.CanvasArea))
        )
            Draw(element);
        DrawVisuals(thing);
        if (element is { ClipsChildren: true })
            _clip = (_clip ?? Camera.CanvasArea).Intersection(element.CanvasArea);
        var softEdges = _edgeFade;
        if (element is ScrollView list)
            _list.SetEdgeFade(_edgeFade = softEdges.With(list.CanvasArea, list.EdgeFadeWidths));
        for (var i = 0; i < thing.ChildCount; i++)
            if (UserInterface.IsDrawnWithParent(thing.ChildList[i]))
                PaintTree(thing.ChildList[i]);
        (_alpha, _clip) = (alpha, clip);
        if (element is ScrollView)
            _list.SetEdgeFade(_edgeFade = softEdges);
        if (element is { MasksChildren: true })
            EndMask(element);
    }

    void BeginMask(Element element)
    {
        DrawShape(element, MaskAction.PushMask);
        _list.SetMaskLevel(++_masks);
    }

    void EndMask(Element element)
    {
        DrawShape(element, MaskAction.PopMask);
        _list.SetMaskLevel(--_masks);
    }

    /// <summary>Draws the shape of a mask at full opacity, so that the mask still works while its element fades out.</summary>
    void DrawShape(Element element, MaskAction edge)
    {
        var alpha = _alpha;
        _alpha = 1;
        _list.SetMaskLevel(_masks, edge);
        DrawUncached(element, MaskMaterial);
        _alpha = alpha;
    }

    void Draw(Element element)
    {
        var material =
            element.IsAdditive ? AdditiveMaterial
            : element.IsMultiplied ? MultipliedMaterial
            : null;
        if (!element.UsesDrawCache)
        {
            DrawUncached(element, material);
            return;
        }
        var look = element.DrawCache ??= new();
        if (look.ClearIfOutdated(element, _alpha, _clip))
        {
            var screen = _list;
            _list = look.List;
            DrawUncached(element, material);
            _list = screen;
        }
        _list.Add(look.List);
    }

    void DrawUncached(Element element, Material? material)
    {
        if (!element.Enabled)
            return;
        (_place, _material) = (element.ToCanvasMatrix, material);
        _list.SetMaterial(material);
        try
        {
            element.Draw(this);
        }
        catch (Exception e)
        {
            Log.Error($"Drawing {element} failed, so it is disabled", e);
            element.Enabled = false;
        }
    }

    /// <summary>Draws the meshes, lines and particles of a scene object that is part of the user interface.</summary>
    void DrawVisuals(SceneObject sceneObject)
    {
        if (!Visual.HasVisualsOnCanvas || sceneObject.Get<Visual>() is null)
            return;
        _list.BeginCanvasSpace(UserInterface.WorldToCanvasMatrix3D, _alpha, _clip);
        foreach (var component in sceneObject.Components)
            if (component is Visual { IsActiveAndEnabled: true } visual && IsVisualInClip(visual))
                Renderer.Draw(_list, visual, UserInterface.CanvasUnitsPerWorldUnit);
        _list.EndCanvasSpace();
    }

    bool IsVisualInClip(Visual visual)
    {
        if (_clip is null)
            return true;
        var (min, max) = (
            Vector2.Transform(visual.Bounds.Min, UserInterface.WorldToCanvasMatrix),
            Vector2.Transform(visual.Bounds.Max, UserInterface.WorldToCanvasMatrix)
        );
        return IsInClip(new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y));
    }

    /// <summary>Whether an area is at least partly inside the current clip rectangle. Elements outside are not drawn.</summary>
    bool IsInClip(Rect area) =>
        _clip is not { } clip
        || (
            area.X < clip.Right + MaxOverhang
            && area.Right > clip.X - MaxOverhang
            && area.Y < clip.Top + MaxOverhang
            && area.Top > clip.Y - MaxOverhang
        );

    /// <summary>Whether the element is cut off by the side of the canvas, not by a clip rectangle or mask.</summary>
    bool IsCutByCanvas(Element element) =>
        _clip is null && _masks == 0 && CrossesCanvasSide(element.CanvasArea);

    static bool CrossesCanvasSide(Rect area)
    {
        var beyond = (FullWidthElement.WindowWidth - Camera.CanvasSize.X) / 2;
        return (area.X < -1 && area.Right > -beyond)
            || (area.Right > Camera.CanvasSize.X + 1 && area.X < Camera.CanvasSize.X + beyond);
    }

    Colour ApplyAlpha(Colour tint) => tint with { A = tint.A * _alpha };
}
