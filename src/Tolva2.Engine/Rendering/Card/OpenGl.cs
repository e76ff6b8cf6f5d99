using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// OpenGL functions that Raylib does not offer, loaded from the system. If they are missing, masks hide nothing, and the pictures
/// in render targets have rough edges.
/// </summary>
static unsafe class OpenGl
{
    public static delegate* unmanaged<uint, void> Enable;
    public static delegate* unmanaged<uint, void> Disable;
    public static delegate* unmanaged<uint, void> Clear;
    public static delegate* unmanaged<void> Flush;
    public static delegate* unmanaged<uint, void> StencilMask;
    public static delegate* unmanaged<uint, int, uint, void> StencilFunc;
    public static delegate* unmanaged<uint, uint, uint, void> StencilOp;
    public static delegate* unmanaged<int, uint*, void> GenRenderbuffers;
    public static delegate* unmanaged<int, uint*, void> DeleteRenderbuffers;
    public static delegate* unmanaged<uint, uint, void> BindRenderbuffer;
    public static delegate* unmanaged<
        uint,
        int,
        uint,
        int,
        int,
        void> RenderbufferStorageMultisample;
    public static delegate* unmanaged<uint, uint, uint, uint, void> FramebufferRenderbuffer;

    static nint _library;

    public static bool SupportsStencil { get; private set; }

    public static bool SupportsMultisampling { get; private set; }

    public static void Load()
    {
        var name =
            OperatingSystem.IsWindows() ? "opengl32.dll"
            : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
            : "libGL.so.1";
        if (!NativeLibrary.TryLoad(name, out _library))
            return;
        Enable = (delegate* unmanaged<uint, void>)FindFunction("glEnable");
        Disable = (delegate* unmanaged<uint, void>)FindFunction("glDisable");
        Clear = (delegate* unmanaged<uint, void>)FindFunction("glClear");
        Flush = (delegate* unmanaged<void>)FindFunction("glFlush");
        StencilMask = (delegate* unmanaged<uint, void>)FindFunction("glStencilMask");
        StencilFunc = (delegate* unmanaged<uint, int, uint, void>)FindFunction("glStencilFunc");
        StencilOp = (delegate* unmanaged<uint, uint, uint, void>)FindFunction("glStencilOp");
        GenRenderbuffers = (delegate* unmanaged<int, uint*, void>)FindFunction(
            "glGenRenderbuffers"
        );
        DeleteRenderbuffers = (delegate* unmanaged<int, uint*, void>)FindFunction(
            "glDeleteRenderbuffers"
        );
        BindRenderbuffer = (delegate* unmanaged<uint, uint, void>)FindFunction(
            "glBindRenderbuffer"
        );
        RenderbufferStorageMultisample = (delegate* unmanaged<
            uint,
            int,
            uint,
            int,
            int,
            void>)FindFunction("glRenderbufferStorageMultisample");
        FramebufferRenderbuffer = (delegate* unmanaged<uint, uint, uint, uint, void>)FindFunction(
            "glFramebufferRenderbuffer"
        );
        SupportsStencil = StencilOp != null;
        SupportsMultisampling =
            RenderbufferStorageMultisample != null && FramebufferRenderbuffer != null;
    }

    /// <summary>
    /// Returns the address of a function, or 0 if it is missing. Windows exports only the oldest functions, and wglGetProcAddress
    /// to find the others.
    /// </summary>
    static nint FindFunction(string name)
    {
        if (NativeLibrary.TryGetExport(_library, name, out var found))
            return found;
        if (!NativeLibrary.TryGetExport(_library, "wglGetProcAddress", out var finder))
            return 0;
        var text = Marshal.StringToCoTaskMemUTF8(name);
        found = ((delegate* unmanaged<nint, nint>)finder)(text);
        Marshal.FreeCoTaskMem(text);
        return found;
    }
}
