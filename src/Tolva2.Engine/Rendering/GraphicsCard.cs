using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Everything that is asked of the graphics card: textures, shaders, and triangles in large portions.</summary>
static unsafe class GraphicsCard
{
    /// <summary>Indices are sent as 16 bits.</summary>
    const int MostVertices = 65536;
    const int MostIndices = MostVertices * 3;

    const string VertexShader = """
        #version 330
        in vec3 vertexPosition;
        in vec2 vertexTexCoord;
        in vec4 vertexColor;
        uniform mat4 mvp;
        out vec2 texturePlace;
        out vec4 vertexTint;
        void main()
        {
            texturePlace = vertexTexCoord;
            vec4 tint = vertexColor.abgr;
            vertexTint = vec4(tint.rgb * tint.a, tint.a);
            gl_Position = mvp * vec4(vertexPosition, 1.0);
        }
        """;

    static readonly FlatVertex[] Vertices = GC.AllocateArray<FlatVertex>(
        MostVertices,
        pinned: true
    );
    static readonly ushort[] Indices = GC.AllocateArray<ushort>(MostIndices, pinned: true);
    static readonly Dictionary<string, uint> Shaders = [];
    static readonly Dictionary<(uint Shader, string Name), int> Places = [];

    static uint _vertexArray;
    static uint _vertexBuffer;
    static uint _indexBuffer;
    static uint _white;
    static (int Calls, int Triangles) _effort;

    public static bool IsReady { get; private set; }

    /// <summary>The part of the window that shows the canvas, in pixels from its lower left corner.</summary>
    public static Area Viewport { get; set; }

    public static void Start()
    {
        _vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_vertexArray);
        _vertexBuffer = Rlgl.LoadVertexBuffer(null, MostVertices * sizeof(FlatVertex), true);
        SetAttribute(0, 3, Rlgl.FLOAT, false, 0);
        SetAttribute(1, 2, Rlgl.FLOAT, false, sizeof(Vector3));
        SetAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Vector3) + sizeof(Vector2));
        _indexBuffer = Rlgl.LoadVertexBufferElement(null, MostIndices * sizeof(ushort), true);
        Rlgl.DisableVertexArray();
        var white = uint.MaxValue;
        _white = Rlgl.LoadTexture(&white, 1, 1, PixelFormat.UncompressedR8G8B8A8, 1);
        IsReady = true;
    }

    public static void Stop()
    {
        IsReady = false;
        Shaders.Clear();
        Places.Clear();
    }

    public static void BeginFrame() => _effort = default;

    public static (int Calls, int Triangles) EndFrame() => _effort;

    public static void Free(Texture texture)
    {
        if (IsReady && texture.CardId != 0)
            Rlgl.UnloadTexture(texture.CardId);
        texture.CardId = 0;
    }

    public static void Draw(DrawList list, in Matrix4x4 projection, Camera? camera)
    {
        Rlgl.DrawRenderBatchActive();
        SetTarget(camera);
        Rlgl.DisableBackfaceCulling();
        if (camera is { HasDepth: true })
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        Rlgl.EnableVertexArray(_vertexArray);
        Send(list, projection);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.DisableDepthTest();
        if (camera?.Target is not null)
            Rlgl.DisableFramebuffer();
    }

    static void SetTarget(Camera? camera)
    {
        var area = Viewport;
        if (camera?.Target is { } target)
        {
            EnsureFramebuffer(target);
            Rlgl.EnableFramebuffer(target.Framebuffer);
            area = new(0, 0, target.Width, target.Height);
        }
        Rlgl.Viewport((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        if (camera?.Background is not { } background && camera?.Target is null)
            return;
        var colour = camera.Background ?? Colour.Clear;
        Rlgl.ClearColor(
            (byte)(colour.R * 255),
            (byte)(colour.G * 255),
            (byte)(colour.B * 255),
            (byte)(colour.A * 255)
        );
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableScissorTest();
    }

    /// <summary>Collects neighbouring runs until the buffers are full, and draws them with one call for each run.</summary>
    static void Send(DrawList list, in Matrix4x4 projection)
    {
        var runs = list.Runs;
        var next = 0;
        while (next < runs.Length)
        {
            var (vertexCount, indexCount, first) = (0, 0, next);
            while (next < runs.Length && TryTake(list, runs[next], ref vertexCount, ref indexCount))
                next++;
            if (next == first)
            {
                Log.Warning(
                    $"A piece of {runs[next].IndexCount / 3} triangles is too large to be drawn"
                );
                next++;
                continue;
            }
            Upload(vertexCount, indexCount);
            var offset = 0;
            for (var i = first; i < next; i++)
            {
                DrawRun(runs[i], offset, projection);
                offset += runs[i].IndexCount;
            }
        }
    }

    static bool TryTake(DrawList list, in DrawList.Run run, ref int vertexCount, ref int indexCount)
    {
        if (
            indexCount + run.IndexCount > MostIndices
            || vertexCount + run.IndexCount > MostVertices * 2
        )
            return false;
        var vertices = list.Vertices;
        var indices = list.Indices.Slice(run.FirstIndex, run.IndexCount);
        // The corners of a run stand together, so they can be moved as one block.
        var (lowest, highest) = (int.MaxValue, 0);
        foreach (var index in indices)
            (lowest, highest) = (Math.Min(lowest, index), Math.Max(highest, index));
        var count = highest - lowest + 1;
        if (run.IndexCount == 0 || vertexCount + count > MostVertices)
            return run.IndexCount == 0;
        vertices.Slice(lowest, count).CopyTo(Vertices.AsSpan(vertexCount));
        for (var i = 0; i < indices.Length; i++)
            Indices[indexCount + i] = (ushort)(indices[i] - lowest + vertexCount);
        vertexCount += count;
        indexCount += run.IndexCount;
        return true;
    }

    static void Upload(int vertexCount, int indexCount)
    {
        fixed (void* vertices = Vertices)
            Rlgl.UpdateVertexBuffer(_vertexBuffer, vertices, vertexCount * sizeof(FlatVertex), 0);
        fixed (void* indices = Indices)
            Rlgl.UpdateVertexBufferElements(_indexBuffer, indices, indexCount * sizeof(ushort), 0);
    }

    static void DrawRun(in DrawList.Run run, int offset, Matrix4x4 projection)
    {
        if (run.IndexCount == 0)
            return;
        var shader = ShaderOf(run.Material);
        Rlgl.EnableShader(shader);
        SetUniforms(shader, run.Material, projection);
        SetClip(run.Clip);
        Rlgl.SetBlendMode(
            run.Material is { IsGlowing: true } ? BlendMode.Additive : BlendMode.AlphaPremultiply
        );
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(run.Page is null ? _white : CardIdOf(run.Page));
        Rlgl.DrawVertexArrayElements(0, run.IndexCount, (void*)(offset * sizeof(ushort)));
        _effort.Calls++;
        _effort.Triangles += run.IndexCount / 3;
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

    static void SetUniforms(uint shader, Material? material, Matrix4x4 projection)
    {
        Rlgl.SetUniformMatrix(PlaceOf(shader, "mvp"), Matrix4x4.Transpose(projection));
        if (material is null)
            return;
        foreach (var (name, value) in material.Properties)
        {
            var copy = value;
            Rlgl.SetUniform(PlaceOf(shader, name), &copy, (int)ShaderUniformDataType.Vec4, 1);
        }
    }

    static uint ShaderOf(Material? material)
    {
        var source = material?.Source ?? Material.Plain;
        if (Shaders.TryGetValue(source, out var known))
            return known;
        var uniforms = string.Concat(
            (material?.Properties.Keys ?? []).Select(name => $"uniform vec4 {name};\n")
        );
        var fragment = $$"""
            #version 330
            in vec2 texturePlace;
            in vec4 vertexTint;
            uniform sampler2D texture0;
            {{uniforms}}
            out vec4 finalColor;
            vec4 colour(vec4 texel, vec4 tint, vec2 place) { {{source}} }
            void main() { finalColor = colour(texture(texture0, texturePlace), vertexTint, texturePlace); }
            """;
        using var vertexCode = VertexShader.ToAnsiBuffer();
        using var fragmentCode = fragment.ToAnsiBuffer();
        return Shaders[source] = Rlgl.LoadShaderCode(
            vertexCode.AsPointer(),
            fragmentCode.AsPointer()
        );
    }

    static int PlaceOf(uint shader, string name)
    {
        if (!Places.TryGetValue((shader, name), out var place))
        {
            using var text = name.ToAnsiBuffer();
            Places[(shader, name)] = place = Rlgl.GetLocationUniform(shader, text.AsPointer());
        }
        return place;
    }

    static uint CardIdOf(Texture texture)
    {
        if (texture is not TexturePage page)
            return texture.CardId;
        var format = PixelFormat.UncompressedR8G8B8A8;
        var (first, end) = page.ChangedRows;
        fixed (byte* pixels = page.Pixels)
            if (page.CardId == 0)
                page.CardId = LoadTexture(page, pixels, format);
            else if (first < end)
                Rlgl.UpdateTexture(
                    page.CardId,
                    0,
                    first,
                    page.Width,
                    end - first,
                    format,
                    pixels + first * page.Width * 4
                );
        page.MarkSent();
        return page.CardId;
    }

    static uint LoadTexture(TexturePage page, byte* pixels, PixelFormat format)
    {
        var id = Rlgl.LoadTexture(pixels, page.Width, page.Height, format, 1);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        var wrap = page.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, wrap);
        return id;
    }

    static void EnsureFramebuffer(RenderTarget target)
    {
        if (target.CardId != 0)
            return;
        var texture = Raylib.LoadRenderTexture(target.Width, target.Height);
        target.Framebuffer = texture.Id;
        target.CardId = texture.Texture.Id;
    }

    static void SetAttribute(uint index, int parts, int type, bool normalized, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, normalized, sizeof(FlatVertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
