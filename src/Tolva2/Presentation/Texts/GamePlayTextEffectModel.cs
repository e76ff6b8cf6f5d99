namespace Tolva2.Presentation;

/// <summary>A headline during a match, for example for several kills or a new power-up.</summary>
/// <param name="Strength">How strongly the text shakes and its letters hop, from 0 to 1.</param>
/// <param name="Duration">How long the text shakes, in seconds.</param>
/// <param name="IsInterruptable">
/// Whether any other headline can replace this one. If false, only a headline that has false here too can do so.
/// </param>
public sealed record GamePlayTextEffectModel(
    string Text,
    Colour Color,
    float Strength,
    float Duration,
    bool IsInterruptable = true
);
