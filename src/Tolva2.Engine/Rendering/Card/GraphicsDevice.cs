using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Draws a <see cref="DrawList"/> into the window or into a <see cref="RenderTarget"/>.</summary>
static unsafe class GraphicsDevice
{
    /// <summary>Which view has written to the depth or stencil buffer. Values from another view must be cleared first.</summary>
    enum DepthOrMaskContent
    {
        None,
        OfThisView,
        OfAnotherView,
    }

    /// <summary>OpenGL's GL_CLIP_DISTANCE0. If enabled, the vertex shader can cut off triangles by gl_ClipDistance[0].</summary>
    const uint ClipDistance0 = 0x3000;

    /// <summary>Buffers are used in turn, so that one can be filled while the graphics card still draws the others.</summary>
    const int BufferCount = 4;

    static readonly TriangleBuffer[] Buffers = new TriangleBuffer[BufferCount];
    static readonly Material DefaultMaterial = new();

    static int _nextBuffer;
    static ShaderProgram? _program;
    static EdgeFade _edgeFade;
    static BlendMode _blendMode;
    static bool _usesDepthTest;
    static DepthOrMaskContent _depthContent;
    static DepthOrMaskContent _maskContent;
    static (int Calls, int Triangles) _frameStats;

    /// <summary>All render targets are drawn here first, one after the other, and then copied to their textures.</summary>
    static MultisampleFramebuffer? _samples;

    public static bool IsReady { get; private set; }

    /// <summary>The part of the window that shows the canvas, in pixels from the window's lower left corner.</summary>
    public static Rect Viewport { get; set; }

    public static Vector2 WindowSize { get; set; }

    /// <summary>Window size divided by canvas size. If two opposite margins differ by a pixel, the larger one counts.</summary>
    public static Vector2 WindowSizeRelativeToCanvas =>
        IsReady && Viewport.Width > 0
            ? 2 * (WindowSize - new Vector2(Viewport.X, Viewport.Y)) / Viewport.Size - Vector2.One
            : Vector2.One;

    /// <summary>
    /// The canvas as a rectangle in the window's clip space, where the edges of the window are at -1 and 1. Its centre can be
    /// slightly off (0, 0), because the margins beside the canvas are whole pixels.
    /// </summary>
    public static Rect CanvasInClipSpace
    {
        get
        {
            var unit = new Vector2(2) / WindowSize;
            return new(
                Viewport.X * unit.X - 1,
                Viewport.Y * unit.Y - 1,
                Viewport.Width * unit.X,
                Viewport.Height * unit.Y
            );
        }
    }

    public static void Start()
    {
        for (var i = 0; i < BufferCount; i++)
            Buffers[i] = new();
        GpuTextures.Start();
        OpenGl.Load();
        IsReady = true;
    }

    /// <summary>Called before the window closes, which frees everything on the graphics card.</summary>
    public static void Stop()
    {
        IsReady = false;
        _samples = null;
        ShaderProgram.OnContextLost();
        GpuTextures.OnContextLost();
        GpuMesh.OnContextLost();
    }

    public static void BeginFrame()
    {
        _frameStats = default;
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableBackfaceCulling();
        Rlgl.SetBlendMode(_blendMode = BlendMode.AlphaPremultiply);
    }

    /// <summary>Clears the window. If there are margins beside the canvas, they get a gradient from top to bottom.</summary>
    public static void ClearWindow(Colour top, Colour bottom)
    {
        SetClearColour(bottom);
        Stencil.ClearAll();
        (_depthContent, _maskContent) = (DepthOrMaskContent.None, DepthOrMaskContent.None);
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        if (Viewport.Width >= width && Viewport.Height >= height)
            return;
        Rlgl.Viewport(0, 0, width, height);
        Raylib.DrawRectangleGradientV(
            0,
            0,
            Raylib.GetScreenWidth(),
            Raylib.GetScreenHeight(),
            ToRaylibColour(top),
            ToRaylibColour(bottom)
        );
        Rlgl.DrawRenderBatchActive();
    }

    public static (int Calls, int Triangles) EndFrame()
    {
        Rlgl.SetBlendMode(BlendMode.Alpha);
        return _frameStats;
    }

    public static void PrepareToDraw(Texture texture)
    {
        if (IsReady)
            GpuTextures.UploadAndGetId(texture);
    }

    public static void Free(Texture texture)
    {
        if (IsReady)
            GpuTextures.Free(texture);
    }

    public static void Free(Mesh mesh)
    {
        if (IsReady)
            GpuMesh.Free(mesh);
    }

    public static void Draw(DrawList list, in View view)
    {
        _program = null;
        _usesDepthTest = false;
        if (_depthContent == DepthOrMaskContent.OfThisView)
            _depthContent = DepthOrMaskContent.OfAnotherView;
        if (_maskContent == DepthOrMaskContent.OfThisView)
            _maskContent = DepthOrMaskContent.OfAnotherView;
        BeginView(view);
        var isGlobe = view.Globe.Radius > 0 && OpenGl.Enable != null;
        if (isGlobe)
            OpenGl.Enable(ClipDistance0);
        UploadAndDraw(list, view);
        if (isGlobe)
            OpenGl.Disable(ClipDistance0);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.DisableDepthTest();
        Stencil.DisableStencilTest();
        if (view.Target is { } target)
            _samples?.ResolveTo(target);
        Rlgl.DisableFramebuffer();
    }

    static void BeginView(in View view)
    {
        var area = view.FillsWindow ? new(0, 0, WindowSize.X, WindowSize.Y) : Viewport;
        if (view.Target is { } target)
        {
            GpuTextures.CreateOrResize(target);
            var (width, height) = target.AllocatedSizeInPixels;
            area = new(0, 0, width, height);
            if (OpenGl.SupportsMultisampling)
                EnableSamples(width, height);
            else
                Rlgl.EnableFramebuffer(target.FramebufferId);
        }
        Rlgl.Viewport((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        if (view.Background is null && view.Target is null)
            return;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        SetClearColour(view.Background ?? default);
        Stencil.ClearAll();
        Rlgl.DisableScissorTest();
        (_depthContent, _maskContent) = (DepthOrMaskContent.None, DepthOrMaskContent.None);
    }

    /// <summary>Makes the framebuffer with several samples per pixel larger if necessary, and draws into it.</summary>
    static void EnableSamples(int width, int height)
    {
        if (_samples is not { } samples || samples.Width < width || samples.Height < height)
        {
            var (oldWidth, oldHeight) = (_samples?.Width ?? 0, _samples?.Height ?? 0);
            _samples?.Free();
            _samples = new(Math.Max(width, oldWidth), Math.Max(height, oldHeight));
        }
        _samples.Enable();
    }

    static void SetClearColour(Colour colour)
    {
        var converted = ToRaylibColour(colour);
        Rlgl.ClearColor(converted.R, converted.G, converted.B, converted.A);
    }

    static Color ToRaylibColour(Colour colour)
    {
        return new(
            ToByte(colour.R * colour.A),
            ToByte(colour.G * colour.A),
            ToByte(colour.B * colour.A),
            ToByte(colour.A)
        );

        static byte ToByte(float channel) => (byte)MathF.Round(channel * 255);
    }

    /// <summary>Fills a buffer with as many batches as fit, draws them, and goes on with the next buffer.</summary>
    static void UploadAndDraw(DrawList list, in View view)
    {
        var batches = list.Batches;
        for (var next = 0; next < batches.Length; )
        {
            var first = next;
            var buffer = Buffers[_nextBuffer++ % BufferCount];
            buffer.Clear();
            while (
                next < batches.Length
                && (batches[next].MeshInstanceNumber > 0 || buffer.TryAppend(list, batches[next]))
            )
                next++;
            if (next == first)
            {
                Log.Warning(
                    $"A batch of {batches[next].IndexCount / 3} triangles is too large to be drawn"
                );
                next++;
                continue;
            }
            buffer.Upload();
            DrawBatches(list, batches[first..next], buffer, view);
        }
    }

    static void DrawBatches(
        DrawList list,
        ReadOnlySpan<DrawList.Batch> batches,
        TriangleBuffer buffer,
        in View view
    )
    {
        var offset = 0;
        foreach (ref readonly var batch in batches)
        {
            SetBlendMode(
                batch.Material is { IsMultiplied: true }
                    ? BlendMode.Multiplied
                    : BlendMode.AlphaPremultiply,
                buffer
            );
            PrepareToDraw(batch, view);
            if (batch.MeshInstanceNumber > 0)
                DrawMesh(
                    list.MeshInstances[batch.MeshInstanceNumber - 1],
                    batch.IndexCount,
                    buffer
                );
            else
            {
                _program!.SetMatrixAndTint(Matrix4x4.Identity, Colour.White);
                DrawTriangles(batch.IndexCount, offset);
                offset += batch.IndexCount;
            }
        }
    }

    static void DrawMesh(in DrawList.MeshInstance instance, int indexCount, TriangleBuffer buffer)
    {
        if (GpuMesh.TryBind(instance.Mesh))
        {
            _program!.SetMatrixAndTint(instance.ToWorldMatrix, instance.Tint);
            DrawTriangles(indexCount, 0);
        }
        buffer.Enable();
    }

    static void PrepareToDraw(in DrawList.Batch batch, in View view)
    {
        var material = batch.Material ?? DefaultMaterial;
        var program = ShaderProgram.GetOrMake(material, view.Globe.Radius > 0);
        if (program != _program)
            program.BindForView(view);
        if (program != _program || batch.EdgeFade != _edgeFade)
            SetEdgeFade(program, batch.EdgeFade);
        (_program, _edgeFade) = (program, batch.EdgeFade);
        program.ApplyMaterial(material, batch.MaterialOverrides);
        SetDepthTest(material.UsesDepthTest, view);
        SetMask(material, batch);
        SetClip(
            batch.Clip
                ?? (
                    view.ClipsToCanvas && WindowSizeRelativeToCanvas != Vector2.One
                        ? Camera.CanvasArea
                        : null
                )
        );
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(GpuTextures.UploadAndGetId(batch.Texture));
    }

    static void SetBlendMode(BlendMode mode, TriangleBuffer buffer)
    {
        if (mode == _blendMode)
            return;
        Rlgl.SetBlendMode(_blendMode = mode);
        // Raylib has unbound the shader and the buffer.
        _program = null;
        buffer.Enable();
    }

    static void SetDepthTest(bool usesDepthTest, in View view)
    {
        // Whether flat triangles were drawn since the last mesh. On the canvas, a new mesh must cover all of them.
        var isAbove =
            view.ClearsDepthBetweenLayers
            && !_usesDepthTest
            && _depthContent == DepthOrMaskContent.OfThisView;
        _usesDepthTest = usesDepthTest;
        if (!usesDepthTest)
        {
            Rlgl.DisableDepthTest();
            return;
        }
        if (isAbove || _depthContent == DepthOrMaskContent.OfAnotherView)
        {
            Rlgl.ColorMask(false, false, false, false);
            // The clip of the last batch would limit the clearing to its area.
            Rlgl.DisableScissorTest();
            Rlgl.ClearScreenBuffers();
        }
        _depthContent = DepthOrMaskContent.OfThisView;
        Rlgl.EnableDepthTest();
    }

    static void SetMask(Material material, in DrawList.Batch batch)
    {
        var isMasked = batch.MaskLevel > 0 || batch.MaskAction != MaskAction.None;
        if (isMasked || material.DrawsEachPixelOnce)
        {
            // Masks of the interface use the same stencil bits as DrawsEachPixelOnce, so its values must be cleared.
            var mustClearOwners =
                batch is { MaskLevel: 0, MaskAction: MaskAction.PushMask }
                && Stencil.HasPixelOwners;
            if (_maskContent == DepthOrMaskContent.OfAnotherView || mustClearOwners)
                Stencil.Clear();
            _maskContent = DepthOrMaskContent.OfThisView;
        }
        if (isMasked)
            Stencil.LimitToMaskLevel(batch.MaskLevel, batch.MaskAction);
        else
            Stencil.ApplyMaterial(material, batch.Owner);
        var isSeen = batch.MaskAction == MaskAction.None;
        Rlgl.ColorMask(isSeen, isSeen, isSeen, isSeen);
    }

    static void DrawTriangles(int indexCount, int firstIndex)
    {
        Rlgl.DrawVertexArrayElements(0, indexCount, (void*)(firstIndex * sizeof(ushort)));
        _frameStats.Calls++;
        _frameStats.Triangles += indexCount / 3;
    }

    static void SetEdgeFade(ShaderProgram program, in EdgeFade edgeFade)
    {
        const float beyond = 1e6f;
        var scale = Viewport.Width / Camera.CanvasSize.X;
        var corner = new Vector4(Viewport.X, Viewport.Y, Viewport.X, Viewport.Y);
        var (edges, softness) = (
            corner + edgeFade.Edges * scale,
            Vector4.One / (edgeFade.Widths * scale)
        );
        for (var i = 0; i < 4; i++)
            if (edgeFade.Widths[i] <= 0)
                (edges[i], softness[i]) = (i < 2 ? -beyond : beyond, 1);
        program.SetEdgeFade(edges, softness);
    }

    static void SetClip(Rect? clip)
    {
        if (clip is not { } area)
        {
            Rlgl.DisableScissorTest();
            return;
        }
        var scale = Viewport.Width / Camera.CanvasSize.X;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(
            (int)(Viewport.X + area.X * scale),
            (int)(Viewport.Y + area.Y * scale),
            (int)MathF.Ceiling(area.Width * scale),
            (int)MathF.Ceiling(area.Height * scale)
        );
    }
}
