using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Paint hits the ground.</summary>
static class PaintSplash
{
    /// <summary>As large as the effect is by itself.</summary>
    const float Radius = 4;
    const float Seconds = 2;

    /// <summary>Beyond its rim.</summary>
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
