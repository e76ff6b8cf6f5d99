using System.Numerics;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Draws lists of triangles into the window or into a picture.</summary>
static unsafe class GraphicsCard
{
    /// <summary>So many portions may still be drawn while the next one is written.</summary>
    const int BufferCount = 4;

    static readonly FlatBuffer[] Buffers = new FlatBuffer[BufferCount];
    static readonly Material Plain = new();

    static int _nextBuffer;
    static ShaderProgram? _program;
    static (int Calls, int Triangles) _effort;

    public static bool IsReady { get; private set; }

    /// <summary>The part of the window that shows the canvas, in pixels from its lower left corner.</summary>
    public static Area Viewport { get; set; }

    public static void Start()
    {
        for (var i = 0; i < BufferCount; i++)
            Buffers[i] = new();
        CardTextures.Start();
        Stencil.Start();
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

    public static (int Calls, int Triangles) EndFrame()
    {
        Rlgl.SetBlendMode(BlendMode.Alpha);
        return _effort;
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
        Begin(view);
        Send(list, view);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.DisableDepthTest();
        Stencil.End();
        if (view.Target is not null)
            Rlgl.DisableFramebuffer();
    }

    static void Begin(in View view)
    {
        var area = Viewport;
        if (view.Target is { } target)
        {
            CardTextures.Prepare(target);
            Rlgl.EnableFramebuffer(target.Framebuffer);
            area = new(0, 0, target.CardSize.Width, target.CardSize.Height);
        }
        Rlgl.Viewport((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        Clear(view.Target is null ? view.Background : view.Background ?? Colour.Black.WithAlpha(0));
        Rlgl.DisableScissorTest();
    }

    /// <summary>Each camera begins with fresh depths and masks; without a colour it draws over what is there.</summary>
    static void Clear(Colour? colour)
    {
        if (colour is { } c)
            Rlgl.ClearColor(Byte(c.R * c.A), Byte(c.G * c.A), Byte(c.B * c.A), Byte(c.A));
        else
            Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Stencil.Clear();
        Rlgl.ColorMask(true, true, true, true);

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
        var material = view.Disguise ?? run.Material ?? Plain;
        var program = ShaderProgram.Of(material);
        if (program != _program)
            program.Use(view);
        _program = program;
        program.Apply(material, run.Overrides);
        SetClip(run.Clip);
        Stencil.Set(material, run.Owner);
        var isSeen = material.Mask is not (Mask.Marks or Mask.Unmarks);
        Rlgl.ColorMask(isSeen, isSeen, isSeen, isSeen);
        if (material.IsSolid)
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(CardTextures.IdOf(run.Page));
    }

    static void DrawTriangles(int indexCount, int offset)
    {
        Rlgl.DrawVertexArrayElements(0, indexCount, (void*)(offset * sizeof(ushort)));
        _effort.Calls++;
        _effort.Triangles += indexCount / 3;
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
