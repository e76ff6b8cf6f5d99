using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>
/// Draws fire that consists of many flames. All flames of one colour are drawn before those of the next, hotter colour, so that
/// they look like one fire.
/// </summary>
static class FireDrawing
{
    /// <summary>Height of a flame's picture, relative to its width.</summary>
    const float Proportions = 1.45f;

    /// <summary>Colours from the outside to the core, and how large each one is, relative to the whole flame.</summary>
    public static readonly (Colour Colour, float Size)[] Layers =
    [
        ("#E8351F", 1),
        ("#FF8A1F", 0.74f),
        ("#FFDD55", 0.44f),
    ];

    /// <summary>Draws one colour of a flame.</summary>
    /// <param name="bottom">Middle of the round end of the flame.</param>
    /// <param name="flame">Vector from there to the tip.</param>
    public static void AddFlame(this DrawList list, Vector2 bottom, Vector2 flame, Colour colour)
    {
        var length = flame.Length();
        list.AddPicture(
            ParticleSprites.FlameTongue,
            new Vector2(1 / Proportions, 1) * length,
            Matrix4x4.CreateRotationZ(MathF.Atan2(-flame.X, flame.Y))
                * Matrix4x4.CreateTranslation((bottom + flame / 2).WithZ(0)),
            colour
        );
    }

    /// <summary>Returns a factor from 0.7 to 1.3 for the length of a flame. It changes all the time.</summary>
    public static float GetFlicker(int flameNumber) =>
        1
        + 0.2f * MathF.Sin(Clock.Time * 17 + flameNumber * 2.4f)
        + 0.1f * MathF.Sin(Clock.Time * 29 + flameNumber * 4.1f);
}
