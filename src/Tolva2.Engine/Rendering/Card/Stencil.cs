using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// Remembers for each pixel what covered it. Raylib does not offer this part of the graphics library, so it is asked for
/// directly; where that fails, masks hide nothing.
/// </summary>
static unsafe class Stencil
{
    const uint Test = 0x0B90;
    const uint Buffer = 0x0400;
    const uint Always = 0x0207;
    const uint Equal = 0x0202;
    const uint NotEqual = 0x0205;
    const uint Keep = 0x1E00;
    const uint Replace = 0x1E01;
    const uint Mark = 0x80;
    const uint OwnerBits = 0x7F;

    static delegate* unmanaged<uint, void> _enable;
    static delegate* unmanaged<uint, void> _disable;
    static delegate* unmanaged<uint, void> _clear;
    static delegate* unmanaged<uint, void> _write;
    static delegate* unmanaged<uint, int, uint, void> _compare;
    static delegate* unmanaged<uint, uint, uint, void> _then;
    static bool _isThere;

    public static void Start()
    {
        var library =
            OperatingSystem.IsWindows() ? "opengl32.dll"
            : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
            : "libGL.so.1";
        if (!NativeLibrary.TryLoad(library, out var gl))
            return;
        _enable = (delegate* unmanaged<uint, void>)NativeLibrary.GetExport(gl, "glEnable");
        _disable = (delegate* unmanaged<uint, void>)NativeLibrary.GetExport(gl, "glDisable");
        _clear = (delegate* unmanaged<uint, void>)NativeLibrary.GetExport(gl, "glClear");
        _write = (delegate* unmanaged<uint, void>)NativeLibrary.GetExport(gl, "glStencilMask");
        _compare = (delegate* unmanaged<uint, int, uint, void>)
            NativeLibrary.GetExport(gl, "glStencilFunc");
        _then = (delegate* unmanaged<uint, uint, uint, void>)
            NativeLibrary.GetExport(gl, "glStencilOp");
        _isThere = true;
    }

    public static void Clear()
    {
        if (!_isThere)
            return;
        _write(uint.MaxValue);
        _clear(Buffer);
    }

    /// <summary>Lets the next triangles through as their material asks.</summary>
    /// <param name="owner">Counts the visuals that cover each pixel once.</param>
    public static void Set(Material material, int owner)
    {
        if (!_isThere)
            return;
        if (material.Mask == Mask.None && !material.CoversOnce)
        {
            _disable(Test);
            return;
        }
        _enable(Test);
        if (material.CoversOnce)
            Use(NotEqual, (uint)owner % OwnerBits + 1, OwnerBits, Replace);
        else if (material.Mask is Mask.Marks or Mask.Unmarks)
            Use(Always, material.Mask == Mask.Marks ? Mark : 0, Mark, Replace);
        else
            Use(material.Mask == Mask.Inside ? Equal : NotEqual, Mark, Mark, Keep);
    }

    public static void End()
    {
        if (_isThere)
            _disable(Test);
    }

    static void Use(uint comparison, uint value, uint bits, uint then)
    {
        _write(bits);
        _compare(comparison, (int)value, bits);
        _then(Keep, Keep, then);
    }
}
