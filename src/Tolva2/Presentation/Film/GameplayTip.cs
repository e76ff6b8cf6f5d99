namespace Tolva2.Presentation;

/// <summary>A piece of advice, and what stands in the picture over it.</summary>
public sealed record GameplayTip(
    string TranslationKey,
    params (Picture Picture, float X, float Y, float Size)[] Pictures
)
{
    /// <summary>Those who show how it is done. The picture is 13 units of the world wide and 6 high, with 0, 0 in its middle.</summary>
    public DemoCharacterSettings[] DemoCharacters { get; init; } = [];
}
