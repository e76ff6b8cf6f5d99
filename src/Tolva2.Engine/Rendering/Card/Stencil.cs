using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Uses the stencil buffer for masks and for <see cref="Material.DrawsEachPixelOnce"/>.</summary>
static unsafe class Stencil
{
    const uint Test = 0x0B90;
    const uint Buffer = 0x0400;
    const uint AllBuffers = Buffer | 0x0100 | 0x4000;
    const uint Equal = 0x0202;
    const uint NotEqual = 0x0205;
    const uint Keep = 0x1E00;
    const uint Replace = 0x1E01;
    const uint Increase = 0x1E02;
    const uint Decrease = 0x1E03;

    /// <summary>Bits that store which visual covers a pixel or, in the interface, how many masks cover it.</summary>
    const uint OwnerBits = 0xFF;

    /// <summary>Whether anything with <see cref="Material.DrawsEachPixelOnce"/> was drawn since the buffer was cleared.</summary>
    public static bool HasPixelOwners { get; private set; }

    public static void Clear()
    {
        if (!OpenGl.SupportsStencil)
            return;
        HasPixelOwners = false;
        Rlgl.DisableScissorTest();
        OpenGl.StencilMask(uint.MaxValue);
        OpenGl.Clear(Buffer);
    }

    /// <summary>Clears the stencil, colour and depth buffers. One call for all of them is the fastest way.</summary>
    public static void ClearAll()
    {
        if (!OpenGl.SupportsStencil)
        {
            Rlgl.ClearScreenBuffers();
            return;
        }
        HasPixelOwners = false;
        OpenGl.StencilMask(uint.MaxValue);
        OpenGl.Clear(AllBuffers);
    }

    /// <summary>Applies <see cref="Material.DrawsEachPixelOnce"/> to the triangles that are drawn next.</summary>
    /// <param name="owner">Number of the visual. Pixels that already have this number are left out.</param>
    public static void ApplyMaterial(Material material, int owner)
    {
        if (!OpenGl.SupportsStencil)
            return;
        if (!material.DrawsEachPixelOnce)
        {
            OpenGl.Disable(Test);
            return;
        }
        OpenGl.Enable(Test);
        HasPixelOwners = true;
        SetStencilTest(NotEqual, (uint)owner % OwnerBits + 1, Replace);
    }

    /// <summary>
    /// Limits the triangles that are drawn next to pixels inside exactly this many masks of the interface, and lets them add or
    /// remove a mask.
    /// </summary>
    public static void LimitToMaskLevel(int maskLevel, MaskAction action)
    {
        if (!OpenGl.SupportsStencil)
            return;
        OpenGl.Enable(Test);
        var then = action switch
        {
            MaskAction.PushMask => Increase,
            MaskAction.PopMask => Decrease,
            _ => Keep,
        };
        SetStencilTest(Equal, (uint)maskLevel, then);
    }

    public static void DisableStencilTest()
    {
        if (OpenGl.SupportsStencil)
            OpenGl.Disable(Test);
    }

    static void SetStencilTest(uint comparison, uint value, uint passOperation)
    {
        OpenGl.StencilMask(OwnerBits);
        OpenGl.StencilFunc(comparison, (int)value, OwnerBits);
        OpenGl.StencilOp(Keep, Keep, passOperation);
    }
}
