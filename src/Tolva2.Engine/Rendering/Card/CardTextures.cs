using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Copies of textures on the graphics card.</summary>
static unsafe class CardTextures
{
    const PixelFormat Format = PixelFormat.UncompressedR8G8B8A8;

    static readonly HashSet<Texture> Loaded = [];
    static uint _white;
    static uint _nothing;

    public static void Start()
    {
        var (white, nothing) = (uint.MaxValue, 0u);
        _white = Rlgl.LoadTexture(&white, 1, 1, Format, 1);
        _nothing = Rlgl.LoadTexture(&nothing, 1, 1, Format, 1);
    }

    public static void ForgetAll()
    {
        foreach (var texture in Loaded)
        {
            Forget(texture);
            if (texture is RenderTarget target)
                target.Samples = null;
        }
        Loaded.Clear();
    }

    /// <summary>
    /// Makes the copy, or brings it up to date. White stands for no texture, and nothing is seen of what no camera has drawn yet:
    /// its place on the card is made by that camera, since what is being drawn now would go there too.
    /// </summary>
    public static uint IdOf(Texture? texture) =>
        texture switch
        {
            null => _white,
            RenderTarget { CardId: 0 } => _nothing,
            TexturePage page => Send(page),
            _ => texture.CardId,
        };

    public static void Free(Texture texture)
    {
        if (!Loaded.Remove(texture))
            return;
        if (texture is RenderTarget target)
        {
            target.Samples?.Free();
            target.Samples = null;
            Rlgl.UnloadFramebuffer(target.Framebuffer);
        }
        Rlgl.UnloadTexture(texture.CardId);
        Forget(texture);
    }

    /// <summary>A target follows the size of the window.</summary>
    public static uint Prepare(RenderTarget target)
    {
        var (width, height) = target.PixelSize;
        if (target.CardId != 0 && target.CardSize == (width, height))
            return target.CardId;
        Free(target);
        var texture = Raylib.LoadRenderTexture(width, height);
        target.Framebuffer = texture.Id;
        target.CardId = texture.Texture.Id;
        target.CardSize = (width, height);
        if (OpenGl.HasSamples)
            target.Samples = new(width, height);
        SetFilter(target);
        Loaded.Add(target);
        return target.CardId;
    }

    static void Forget(Texture texture)
    {
        texture.CardId = 0;
        (texture as TexturePage)?.MarkChanged(0, texture.Height);
    }

    static uint Send(TexturePage page)
    {
        if (page.CardId == 0)
            Make(page);
        var (first, end) = page.ChangedRows;
        if (first < end)
            fixed (byte* pixels = &page.Pixels[first * page.Width * 4])
                Rlgl.UpdateTexture(page.CardId, 0, first, page.Width, end - first, Format, pixels);
        page.MarkSent();
        return page.CardId;
    }

    static void Make(TexturePage page)
    {
        if (page.Repeats)
        {
            var (copies, count) = SmallerCopies.With(page);
            fixed (byte* pixels = copies)
                page.CardId = Rlgl.LoadTexture(pixels, page.Width, page.Height, Format, count);
            page.MarkSent();
        }
        else
            page.CardId = Rlgl.LoadTexture(null, page.Width, page.Height, Format, 1);
        SetFilter(page);
        Loaded.Add(page);
    }

    static void SetFilter(Texture texture)
    {
        var wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        var id = texture.CardId;
        var fromAfar = texture.Repeats
            ? Rlgl.TEXTURE_FILTER_MIP_LINEAR
            : Rlgl.TEXTURE_FILTER_LINEAR;
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, fromAfar);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, wrap);
    }
}
