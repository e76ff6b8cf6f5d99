using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Text of the headline that appears when the player has reached a certain number of kills.</summary>
public sealed record TextPerKillModel(int KillCount, string LocalizationKey, string DefaultText);

/// <summary>The headline for a certain number of kills.</summary>
/// <param name="Percent">How strongly the headline is animated, from 0.1 to 1.</param>
public sealed record KillToastTextEffect(string KillToastText, float Percent, Colour Color);

/// <summary>Finds the headline for the player's number of kills. The more kills, the stronger its animation.</summary>
public sealed class KillTextEffectModel
{
    static readonly Gradient KillToastGradient = new(
        (0, Palette.Gold),
        (0.5f, "#FF8A3D"),
        (1, Palette.Danger)
    );

    public IReadOnlyList<TextPerKillModel> KillToastTexts { get; init; } =
        DataFiles.Load<TextPerKillModel[]>("kill-toasts.json");

    /// <summary>Returns the headline for exactly this number of kills, or null if the number has none.</summary>
    public KillToastTextEffect? GetKillToastTextEffect(int killCount)
    {
        for (var i = 0; i < KillToastTexts.Count; i++)
        {
            var (count, key, fallback) = KillToastTexts[i];
            if (count != killCount)
                continue;
            var text = LocalizationManager.GetTranslation(key);
            var percent = 0.1f + 0.9f * i / KillToastTexts.Count;
            return new(
                string.IsNullOrEmpty(text) ? fallback : text,
                percent,
                KillToastGradient.Evaluate(percent)
            );
        }
        return null;
    }
}
