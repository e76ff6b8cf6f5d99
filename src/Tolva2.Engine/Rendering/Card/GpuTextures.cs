using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Copies of textures on the graphics card.</summary>
static unsafe class GpuTextures
{
    const PixelFormat Format = PixelFormat.UncompressedR8G8B8A8;

    static readonly HashSet<Texture> LoadedTextures = [];
    static uint _whiteId;
    static uint _transparentId;

    public static void Start()
    {
        var (white, nothing) = (uint.MaxValue, 0u);
        _whiteId = Rlgl.LoadTexture(&white, 1, 1, Format, 1);
        _transparentId = Rlgl.LoadTexture(&nothing, 1, 1, Format, 1);
    }

    public static void OnContextLost()
    {
        foreach (var texture in LoadedTextures)
            MarkNotUploaded(texture);
        LoadedTextures.Clear();
    }

    /// <summary>
    /// Uploads a texture if it has changed, and returns its id. For null, this is a white texture. For a render target into which
    /// no camera has drawn yet, it is a transparent one.
    /// </summary>
    public static uint UploadAndGetId(Texture? texture) =>
        texture switch
        {
            null => _whiteId,
            RenderTarget { GpuId: 0 } => _transparentId,
            BitmapTexture page => Upload(page),
            _ => texture.GpuId,
        };

    public static void Free(Texture texture)
    {
        if (!LoadedTextures.Remove(texture))
            return;
        if (texture is RenderTarget target)
            Rlgl.UnloadFramebuffer(target.FramebufferId);
        Rlgl.UnloadTexture(texture.GpuId);
        MarkNotUploaded(texture);
    }

    /// <summary>Creates the texture of a render target, or replaces it if the window size has changed. Returns its id.</summary>
    public static uint CreateOrResize(RenderTarget target)
    {
        var (width, height) = target.RequiredSizeInPixels;
        if (target.GpuId != 0 && target.AllocatedSizeInPixels == (width, height))
            return target.GpuId;
        Free(target);
        var texture = Raylib.LoadRenderTexture(width, height);
        target.FramebufferId = texture.Id;
        target.GpuId = texture.Texture.Id;
        target.AllocatedSizeInPixels = (width, height);
        SetFilterAndWrap(target);
        LoadedTextures.Add(target);
        return target.GpuId;
    }

    static void MarkNotUploaded(Texture texture)
    {
        texture.GpuId = 0;
        (texture as BitmapTexture)?.MarkChanged(0, texture.Height);
    }

    static uint Upload(BitmapTexture texture)
    {
        if (texture.GpuId == 0)
            CreateTexture(texture);
        var (first, end) = texture.ChangedRows;
        if (first < end)
            fixed (byte* pixels = &texture.Pixels[first * texture.Width * 4])
                Rlgl.UpdateTexture(
                    texture.GpuId,
                    0,
                    first,
                    texture.Width,
                    end - first,
                    Format,
                    pixels
                );
        texture.MarkUploaded();
        return texture.GpuId;
    }

    static void CreateTexture(BitmapTexture texture)
    {
        if (texture.Repeats)
        {
            var (copies, count) = Mipmaps.AppendMipmaps(texture);
            fixed (byte* pixels = copies)
                texture.GpuId = Rlgl.LoadTexture(
                    pixels,
                    texture.Width,
                    texture.Height,
                    Format,
                    count
                );
            texture.MarkUploaded();
        }
        else
            texture.GpuId = Rlgl.LoadTexture(null, texture.Width, texture.Height, Format, 1);
        SetFilterAndWrap(texture);
        LoadedTextures.Add(texture);
    }

    static void SetFilterAndWrap(Texture texture)
    {
        var wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        var id = texture.GpuId;
        var fromAfar = texture.Repeats
            ? Rlgl.TEXTURE_FILTER_MIP_LINEAR
            : Rlgl.TEXTURE_FILTER_LINEAR;
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, fromAfar);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, wrap);
    }
}
