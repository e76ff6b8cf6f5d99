using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Shows and plays a splash of paint that hits the ground.</summary>
static class PaintSplash
{
    /// <summary>Radius that the particle effect has without scaling, in world units.</summary>
    const float Radius = 4;
    const float Seconds = 2;

    /// <summary>How far from the edge of the splash the player can hear it, in world units.</summary>
    const float Earshot = 10;

    public static void Show(SceneObject ground, Vector2 centre, float radius, Colour colour)
    {
        var splash = MatchParticleEffects.LoopBurstMedium.Instantiate<PlayerVfxInstanceView>(
            ground
        );
        splash.Position = centre.WithZ(0);
        splash.SetColor(colour);
        splash.SetScaleFactor(radius / Radius);
        splash.Play();
        if (VFXUtilities.IsCloseToMainPlayer(splash.Position, radius + Earshot))
            Feedback.Play("Paint_Splash");
        DelayedCall.After(Seconds, splash.Object.Destroy, owner: splash);
    }
}
