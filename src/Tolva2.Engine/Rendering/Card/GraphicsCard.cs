using System.Numerics;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Draws lists of triangles into the window or into a picture.</summary>
static unsafe class GraphicsCard
{
    /// <summary>From whom there are depths or masks in the window or target, since nobody shall meet those of another view.</summary>
    enum Leftovers
    {
        None,
        OfThisView,
        OfAnotherView,
    }

    /// <summary>What the graphics library calls the first distance by which corners can be cut off.</summary>
    const uint FirstCut = 0x3000;

    /// <summary>So many portions may still be drawn while the next one is written.</summary>
    const int BufferCount = 4;

    static readonly FlatBuffer[] Buffers = new FlatBuffer[BufferCount];
    static readonly Material Plain = new();

    static int _nextBuffer;
    static ShaderProgram? _program;
    static SoftEdges _softEdges;
    static bool _isSolid;
    static Leftovers _depths;
    static Leftovers _masks;
    static (int Calls, int Triangles) _effort;

    public static bool IsReady { get; private set; }

    /// <summary>The part of the window that shows the canvas, in pixels from its lower left corner.</summary>
    public static Area Viewport { get; set; }

    public static Vector2 WindowSize { get; set; }

    /// <summary>How much larger than the canvas the window is in each direction; an odd pixel beside it counts on both sides.</summary>
    public static Vector2 Room =>
        IsReady && Viewport.Width > 0
            ? 2 * (WindowSize - new Vector2(Viewport.X, Viewport.Y)) / Viewport.Size - Vector2.One
            : Vector2.One;

    /// <summary>
    /// Where the canvas lies in the window, whose corners are at -1 and 1. It is not quite in the middle where an odd number of
    /// pixels is left beside it.
    /// </summary>
    public static Area CanvasInWindow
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
        CardTextures.Start();
        OpenGl.Load();
        IsReady = true;
    }

    /// <summary>The window takes everything with it that is on the card.</summary>
    public static void Stop()
    {
        IsReady = false;
        ShaderProgram.ForgetAll();
        CardTextures.ForgetAll();
        CardMesh.ForgetAll();
    }

    public static void BeginFrame()
    {
        _effort = default;
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    /// <summary>Beside the canvas, one colour passes into the other on the way down.</summary>
    public static void ClearWindow(Colour top, Colour foot)
    {
        SetClearColour(foot);
        Stencil.ClearAll();
        (_depths, _masks) = (Leftovers.None, Leftovers.None);
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        if (Viewport.Width >= width && Viewport.Height >= height)
            return;
        Rlgl.Viewport(0, 0, width, height);
        Raylib.DrawRectangleGradientV(
            0,
            0,
            Raylib.GetScreenWidth(),
            Raylib.GetScreenHeight(),
            CardColour(top),
            CardColour(foot)
        );
        Rlgl.DrawRenderBatchActive();
    }

    public static (int Calls, int Triangles) EndFrame()
    {
        Rlgl.SetBlendMode(BlendMode.Alpha);
        return _effort;
    }

    public static void Prepare(Texture texture)
    {
        if (IsReady)
            CardTextures.IdOf(texture);
    }

    public static void Free(Texture texture)
    {
        if (IsReady)
            CardTextures.Free(texture);
    }

    public static void Free(Mesh mesh)
    {
        if (IsReady)
            CardMesh.Free(mesh);
    }

    public static void Draw(DrawList list, in View view)
    {
        _program = null;
        _isSolid = false;
        if (_depths == Leftovers.OfThisView)
            _depths = Leftovers.OfAnotherView;
        if (_masks == Leftovers.OfThisView)
            _masks = Leftovers.OfAnotherView;
        Begin(view);
        var isGlobe = view.Globe.Radius > 0 && OpenGl.Enable != null;
        if (isGlobe)
            OpenGl.Enable(FirstCut);
        Send(list, view);
        if (isGlobe)
            OpenGl.Disable(FirstCut);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.DisableDepthTest();
        Stencil.End();
        if (view.Target is { } target)
            target.Samples?.CopyTo(target.Framebuffer);
        Rlgl.DisableFramebuffer();
    }

    static void Begin(in View view)
    {
        var area = view.FillsWindow ? new(0, 0, WindowSize.X, WindowSize.Y) : Viewport;
        if (view.Target is { } target)
        {
            CardTextures.Prepare(target);
            if (target.Samples is { } samples)
                samples.Enable();
            else
                Rlgl.EnableFramebuffer(target.Framebuffer);
            area = new(0, 0, target.CardSize.Width, target.CardSize.Height);
        }
        Rlgl.Viewport((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        if (view.Background is null && view.Target is null)
            return;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        SetClearColour(view.Background ?? default);
        Stencil.ClearAll();
        Rlgl.DisableScissorTest();
        (_depths, _masks) = (Leftovers.None, Leftovers.None);
    }

    static void SetClearColour(Colour colour)
    {
        var card = CardColour(colour);
        Rlgl.ClearColor(card.R, card.G, card.B, card.A);
    }

    static Color CardColour(Colour colour)
    {
        return new(
            Byte(colour.R * colour.A),
            Byte(colour.G * colour.A),
            Byte(colour.B * colour.A),
            Byte(colour.A)
        );

        static byte Byte(float part) => (byte)MathF.Round(part * 255);
    }

    /// <summary>Collects neighbouring runs until a buffer is full, and draws them with one call for each run.</summary>
    static void Send(DrawList list, in View view)
    {
        var runs = list.Runs;
        for (var next = 0; next < runs.Length; )
        {
            var first = next;
            var buffer = Buffers[_nextBuffer++ % BufferCount];
            buffer.Clear();
            while (next < runs.Length && (runs[next].Body > 0 || buffer.TryTake(list, runs[next])))
                next++;
            if (next == first)
            {
                Log.Warning($"{runs[next].IndexCount / 3} triangles are too many to be drawn");
                next++;
                continue;
            }
            buffer.Send();
            DrawRuns(list, runs[first..next], buffer, view);
        }
    }

    static void DrawRuns(
        DrawList list,
        ReadOnlySpan<DrawList.Run> runs,
        FlatBuffer buffer,
        in View view
    )
    {
        var offset = 0;
        foreach (ref readonly var run in runs)
        {
            Prepare(run, view);
            if (run.Body > 0)
                DrawBody(list.Bodies[run.Body - 1], run.IndexCount, buffer);
            else
            {
                _program!.SetBody(Matrix4x4.Identity, Colour.White);
                DrawTriangles(run.IndexCount, offset);
                offset += run.IndexCount;
            }
        }
    }

    static void DrawBody(in DrawList.Body body, int indexCount, FlatBuffer buffer)
    {
        if (CardMesh.TryEnable(body.Mesh))
        {
            _program!.SetBody(body.Place, body.Tint);
            DrawTriangles(indexCount, 0);
        }
        buffer.Enable();
    }

    static void Prepare(in DrawList.Run run, in View view)
    {
        var material = run.Material ?? Plain;
        var program = ShaderProgram.Of(material, view.Globe.Radius > 0);
        if (program != _program)
            program.Use(view);
        if (program != _program || run.SoftEdges != _softEdges)
            SetSoftEdges(program, run.SoftEdges);
        (_program, _softEdges) = (program, run.SoftEdges);
        program.Apply(material, run.Overrides);
        SetDepth(material.IsSolid, view);
        SetMask(material, run);
        SetClip(run.Clip ?? (view.ClipsToCanvas && Room != Vector2.One ? Camera.CanvasArea : null));
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(CardTextures.IdOf(run.Page));
    }

    static void SetDepth(bool isSolid, in View view)
    {
        // On the canvas, a body that lies over flat things does not meet those below them either.
        var isAbove = view.HasLayers && !_isSolid && _depths == Leftovers.OfThisView;
        _isSolid = isSolid;
        if (!isSolid)
        {
            Rlgl.DisableDepthTest();
            return;
        }
        if (isAbove || _depths == Leftovers.OfAnotherView)
        {
            Rlgl.ColorMask(false, false, false, false);
            // The clip of what was drawn last would spare the rest.
            Rlgl.DisableScissorTest();
            Rlgl.ClearScreenBuffers();
        }
        _depths = Leftovers.OfThisView;
        Rlgl.EnableDepthTest();
    }

    static void SetMask(Material material, in DrawList.Run run)
    {
        var isMasked = run.Masks > 0 || run.Edge != MaskEdge.None;
        if (isMasked || material.CoversOnce || material.Mask != Mask.None)
        {
            // Masks are counted where others note who covered a place.
            var mustCount = run is { Masks: 0, Edge: MaskEdge.Opens } && Stencil.HasOwners;
            if (_masks == Leftovers.OfAnotherView || mustCount)
                Stencil.Clear();
            _masks = Leftovers.OfThisView;
        }
        if (isMasked)
            Stencil.Count(run.Masks, run.Edge);
        else
            Stencil.Set(material, run.Owner);
        var isSeen = run.Edge == MaskEdge.None && material.Mask is not (Mask.Marks or Mask.Unmarks);
        Rlgl.ColorMask(isSeen, isSeen, isSeen, isSeen);
    }

    static void DrawTriangles(int indexCount, int offset)
    {
        Rlgl.DrawVertexArrayElements(0, indexCount, (void*)(offset * sizeof(ushort)));
        _effort.Calls++;
        _effort.Triangles += indexCount / 3;
    }

    static void SetSoftEdges(ShaderProgram program, in SoftEdges soft)
    {
        const float beyond = 1e6f;
        var scale = Viewport.Width / Camera.Canvas.X;
        var corner = new Vector4(Viewport.X, Viewport.Y, Viewport.X, Viewport.Y);
        var (edges, softness) = (corner + soft.Edges * scale, Vector4.One / (soft.Depths * scale));
        for (var i = 0; i < 4; i++)
            if (soft.Depths[i] <= 0)
                (edges[i], softness[i]) = (i < 2 ? -beyond : beyond, 1);
        program.SetSoftEdges(edges, softness);
    }

    static void SetClip(Area? clip)
    {
        if (clip is not { } area)
        {
            Rlgl.DisableScissorTest();
            return;
        }
        var scale = Viewport.Width / Camera.Canvas.X;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(
            (int)(Viewport.X + area.X * scale),
            (int)(Viewport.Y + area.Y * scale),
            (int)MathF.Ceiling(area.Width * scale),
            (int)MathF.Ceiling(area.Height * scale)
        );
    }
}
