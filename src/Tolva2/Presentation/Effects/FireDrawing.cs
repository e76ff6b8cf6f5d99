using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>
/// Draws fire that consists of many flames. One layer of all flames is drawn before the next layer, so that they look like one
/// fire.
/// </summary>
static class FireDrawing
{
    /// <summary>Height of a flame's picture, relative to its width.</summary>
    const float Proportions = 1.29f;

    /// <summary>Number of layers that each flame consists of: a light rim, the flame and its core.</summary>
    public const int LayerCount = 3;

    /// <summary>How large the core is, relative to the whole flame.</summary>
    const float CoreSize = 0.5f;

    /// <summary>Draws one layer of a flame.</summary>
    /// <param name="layer">0 for the rim, which is drawn first.</param>
    /// <param name="bottom">Middle of the round end of the flame.</param>
    /// <param name="flame">Vector from there to the tip.</param>
    public static void AddFlame(this DrawList list, int layer, Vector2 bottom, Vector2 flame)
    {
        var picture = layer switch
        {
            0 => ParticleSprites.FlameRim,
            1 => ParticleSprites.FlameTongue,
            _ => ParticleSprites.FlameCore,
        };
        if (layer == LayerCount - 1)
            flame *= CoreSize;
        list.AddPicture(
            picture,
            new Vector2(1 / Proportions, 1) * flame.Length(),
            Matrix4x4.CreateRotationZ(MathF.Atan2(-flame.X, flame.Y))
                * Matrix4x4.CreateTranslation((bottom + flame / 2).WithZ(0)),
            Colour.White
        );
    }

    /// <summary>Returns a factor from 0.82 to 1.18 for the length of a flame. It changes all the time.</summary>
    public static float GetFlicker(int flameNumber) =>
        1
        + 0.12f * MathF.Sin(Clock.Time * 17 + flameNumber * 2.4f)
        + 0.06f * MathF.Sin(Clock.Time * 29 + flameNumber * 4.1f);
}
