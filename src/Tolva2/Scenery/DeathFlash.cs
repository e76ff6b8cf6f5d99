namespace Tolva2.Scenery;

/// <summary>The rhythm in which a cut trail, or land that has closed around the player, shows why the player died.</summary>
static class DeathFlash
{
    public const float Seconds = 0.9f;

    const int FlashCount = 2;
    const float MinStrength = 0.3f;

    /// <summary>Returns how strong the flash is, up to 1. The fraction goes from 0 at its start to 1 at its end.</summary>
    public static float GetStrength(float fraction) =>
        Maths.Lerp(MinStrength, 1, MathF.Abs(MathF.Cos(fraction * FlashCount * MathF.PI)));
}
