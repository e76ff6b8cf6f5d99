using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Shows and plays paint that hits the ground.</summary>
static class PaintSplash
{
    /// <summary>Radius that the flying drops have without scaling, in world units.</summary>
    const float Radius = 4;
    const float Seconds = 2;

    /// <summary>How far from the edge of the splash the player can hear it, in world units.</summary>
    const float HearingDistance = 10;

    /// <summary>Shows a thick blot of paint, and drops that fly from it.</summary>
    public static void Show(SceneObject ground, Vector2 centre, float radius, Colour colour)
    {
        AddBlot(ground, centre, Quaternion.Identity, new() { Radius = radius, Tint = colour });
        ThrowDrops(ground, centre, radius, colour);
    }

    /// <summary>Adds a blot of paint that vanishes by itself, when its paint has become land.</summary>
    public static PaintBurstView AddBlot(
        SceneObject ground,
        Vector2 centre,
        Quaternion rotation,
        PaintBurstView blot
    ) =>
        new SceneObject("Blot of Paint", ground)
        {
            Position = centre.WithZ(0),
            Rotation = rotation,
        }.Add(blot);

    public static void ThrowDrops(SceneObject ground, Vector2 centre, float radius, Colour colour)
    {
        var drops = PowerParticleEffects.PaintDrops.Instantiate<PlayerVfxInstanceView>(ground);
        drops.Position = centre.WithZ(0);
        drops.SetColor(colour);
        drops.SetScaleFactor(radius / Radius);
        drops.Play();
        if (VFXUtilities.IsCloseToMainPlayer(drops.Position, radius + HearingDistance))
            Feedback.Play("Paint_Splash");
        DelayedCall.After(Seconds, drops.Object.Destroy, owner: drops);
    }
}
