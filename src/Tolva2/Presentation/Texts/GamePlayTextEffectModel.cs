namespace Tolva2.Presentation;

/// <summary>A headline in the middle of a match.</summary>
/// <param name="Strength">From 0 to 1: how wildly it moves.</param>
/// <param name="Duration">Seconds for which it trembles.</param>
/// <param name="IsInterruptable">Any other headline may replace it.</param>
public sealed record GamePlayTextEffectModel(
    string Text,
    Colour Color,
    float Strength,
    float Duration,
    bool IsInterruptable = true
);
