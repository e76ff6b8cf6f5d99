using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// Several samples for each pixel of a picture that is drawn beside the window, so that its edges are smooth. The window has its
/// own.
/// </summary>
sealed unsafe partial class SampledFrame
{
    const int SampleCount = 4;
    const uint Renderbuffer = 0x8D41;
    const uint Framebuffer = 0x8D40;
    const uint Rgba = 0x8058;
    const uint DepthAndStencil = 0x88F0;
    const uint ColourPart = 0x8CE0;
    const uint DepthAndStencilPart = 0x821A;
    const int ReadFramebuffer = 0x8CA8;
    const int DrawFramebuffer = 0x8CA9;
    const int ColourBuffer = 0x4000;

    readonly uint _frame = Rlgl.LoadFramebuffer();
    readonly uint[] _buffers = new uint[2];
    readonly (int Width, int Height) _size;

    public SampledFrame(int width, int height)
    {
        _size = (width, height);
        fixed (uint* buffers = _buffers)
            OpenGl.GenRenderbuffers(_buffers.Length, buffers);
        Enable();
        Attach(_buffers[0], Rgba, ColourPart);
        Attach(_buffers[1], DepthAndStencil, DepthAndStencilPart);
    }

    public void Enable() => Rlgl.EnableFramebuffer(_frame);

    public void CopyTo(uint frame) => Copy(_frame, frame, _size);

    /// <summary>Joins the samples of each pixel.</summary>
    public static void Copy(uint from, uint to, (int Width, int Height) size)
    {
        var (width, height) = size;
        Rlgl.BindFramebuffer(ReadFramebuffer, from);
        Rlgl.BindFramebuffer(DrawFramebuffer, to);
        CopyPixels(0, 0, width, height, 0, 0, width, height, ColourBuffer);
        Rlgl.DisableFramebuffer();
    }

    public void Free()
    {
        fixed (uint* buffers = _buffers)
            OpenGl.DeleteRenderbuffers(_buffers.Length, buffers);
        Rlgl.UnloadFramebuffer(_frame);
    }

    void Attach(uint buffer, uint format, uint part)
    {
        OpenGl.BindRenderbuffer(Renderbuffer, buffer);
        OpenGl.StoreSamples(Renderbuffer, SampleCount, format, _size.Width, _size.Height);
        OpenGl.AttachRenderbuffer(Framebuffer, part, Renderbuffer, buffer);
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
