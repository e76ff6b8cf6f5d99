using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Framebuffer with several samples per pixel, so that each <see cref="RenderTarget"/> has smooth edges.</summary>
sealed unsafe partial class MultisampleFramebuffer
{
    const int SampleCount = 4;
    const uint Renderbuffer = 0x8D41;
    const uint Framebuffer = 0x8D40;
    const uint Rgba = 0x8058;
    const uint DepthAndStencil = 0x88F0;
    const uint ColourAttachment = 0x8CE0;
    const uint DepthStencilAttachment = 0x821A;
    const int ReadFramebuffer = 0x8CA8;
    const int DrawFramebuffer = 0x8CA9;
    const int ColourBuffer = 0x4000;

    readonly uint _framebuffer = Rlgl.LoadFramebuffer();
    readonly uint[] _buffers = new uint[2];

    public int Width { get; }
    public int Height { get; }

    public MultisampleFramebuffer(int width, int height)
    {
        (Width, Height) = (width, height);
        fixed (uint* buffers = _buffers)
            OpenGl.GenRenderbuffers(_buffers.Length, buffers);
        Enable();
        AttachBuffer(_buffers[0], Rgba, ColourAttachment);
        AttachBuffer(_buffers[1], DepthAndStencil, DepthStencilAttachment);
    }

    public void Enable() => Rlgl.EnableFramebuffer(_framebuffer);

    public void ResolveTo(RenderTarget target) =>
        Resolve(_framebuffer, target.FramebufferId, target.AllocatedSizeInPixels);

    /// <summary>Copies a framebuffer into another one, and averages the samples of each pixel.</summary>
    public static void Resolve(
        uint sourceFramebuffer,
        uint targetFramebuffer,
        (int Width, int Height) size
    )
    {
        var (width, height) = size;
        Rlgl.BindFramebuffer(ReadFramebuffer, sourceFramebuffer);
        Rlgl.BindFramebuffer(DrawFramebuffer, targetFramebuffer);
        CopyPixels(0, 0, width, height, 0, 0, width, height, ColourBuffer);
        Rlgl.DisableFramebuffer();
    }

    public void Free()
    {
        fixed (uint* buffers = _buffers)
            OpenGl.DeleteRenderbuffers(_buffers.Length, buffers);
        Rlgl.UnloadFramebuffer(_framebuffer);
    }

    void AttachBuffer(uint buffer, uint format, uint attachment)
    {
        OpenGl.BindRenderbuffer(Renderbuffer, buffer);
        OpenGl.RenderbufferStorageMultisample(Renderbuffer, SampleCount, format, Width, Height);
        OpenGl.FramebufferRenderbuffer(Framebuffer, attachment, Renderbuffer, buffer);
    }

    [LibraryImport(Raylib.NativeLibName, EntryPoint = "rlBlitFramebuffer")]
    private static partial void CopyPixels(
        int fromX,
        int fromY,
        int fromWidth,
        int fromHeight,
        int toX,
        int toY,
        int toWidth,
        int toHeight,
        int buffers
    );
}
