using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Shows and plays drops of paint that fly from the ground.</summary>
static class PaintSplash
{
    /// <summary>Radius that the flying drops have without scaling, in world units.</summary>
    const float Radius = 4;
    const float Seconds = 2;

    /// <summary>How far from the edge of the splash the player can hear it, in world units.</summary>
    const float HearingDistance = 10;

    public static void Show(SceneObject ground, Vector2 centre, float radius, Colour colour)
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
