namespace Tolva2.Presentation;

/// <summary>A tip about the game, with pictures that are shown above its text. Their positions are in canvas units.</summary>
public sealed record GameplayTip(
    string TranslationKey,
    params (Picture Picture, float X, float Y, float Size)[] Pictures
)
{
    /// <summary>
    /// Characters that demonstrate the tip in an <see cref="ArenaDemo"/>. The visible area is 13 world units wide and 6 high,
    /// with (0, 0) in the middle.
    /// </summary>
    public DemoCharacterSettings[] DemoCharacters { get; init; } = [];
}
