using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>What is said to a number of kills.</summary>
public sealed record TextPerKillModel(int KillCount, string LocalizationKey, string DefaultText);

/// <param name="Percent">How much there is to shout about, from 0.1 to 1.</param>
public sealed record KillToastTextEffect(string KillToastText, float Percent, Colour Color);

/// <summary>The shouts for kills; the later ones are louder.</summary>
public sealed class KillTextEffectModel
{
    static readonly Gradient KillToastGradient = new(
        (0, Palette.Gold),
        (0.5f, "#FF8A3D"),
        (1, Palette.Danger)
    );

    public IReadOnlyList<TextPerKillModel> KillToastTexts { get; init; } =
        DataFiles.Load<TextPerKillModel[]>("kill-toasts.json");

    /// <summary>Nothing where this number is not worth a word.</summary>
    public KillToastTextEffect? GetKillToastTextEffect(int killCount)
    {
        for (var i = 0; i < KillToastTexts.Count; i++)
        {
            var (count, key, fallback) = KillToastTexts[i];
            if (count != killCount)
                continue;
            var words = LocalizationManager.GetTranslation(key);
            var percent = 0.1f + 0.9f * i / KillToastTexts.Count;
            return new(
                string.IsNullOrEmpty(words) ? fallback : words,
                percent,
                KillToastGradient.Evaluate(percent)
            );
        }
        return null;
    }
}
