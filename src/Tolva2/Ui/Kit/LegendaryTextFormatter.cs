using System.Globalization;
using System.Text;

namespace Tolva2.Ui;

/// <summary>Words about a legendary character shimmer: each letter has a colour of its own.</summary>
public static class LegendaryTextFormatter
{
    static readonly string[] NameColours = ["#FFFFFF", "#FFF09F", "#FCDE3A", "#FFF09F"];

    static readonly string[] LegendaryLabelGradient =
    [
        "#FFFC52",
        "#FFFFFF",
        "#A5FCFF",
        "#43FFFF",
        "#FFD0FF",
    ];

    /// <summary>Paler at the end, for small letters on a dark ground.</summary>
    static readonly string[] LegendaryLevelGradient =
    [
        "#FFFC52",
        "#FFFFFF",
        "#A5FCFF",
        "#65DDFF",
        "#FFC2FE",
    ];

    /// <summary>White and gold by turns.</summary>
    public static string FormatLegendaryName(string name) =>
        Paint(name, static (letter, _) => NameColours[letter % NameColours.Length]);

    /// <summary>Once through the colours of a gem, from the first letter to the last.</summary>
    public static string FormatLegendaryLabel(string label) =>
        Paint(label, static (letter, count) =>
        {
            var colours = LegendaryLabelGradient.Length;
            var place = MathF.Round((float)colours / count * letter);
            return LegendaryLabelGradient[Math.Clamp((int)place, 0, colours - 1)];
        });

    /// <summary>The same for the level on a card.</summary>
    public static string FormatLegendaryLevel(string levelText) =>
        Paint(levelText, static (letter, count) =>
            LegendaryLevelGradient[letter * LegendaryLevelGradient.Length / count]
        );

    static readonly Memoizer<(string Words, Func<int, int, string> ColourOf), string> Painted = new(
        static key => AddColourTags(key.Words, key.ColourOf)
    );

    static string Paint(string words, Func<int, int, string> colourOf) =>
        Painted[(words, colourOf)];

    /// <summary>A letter keeps the signs that belong to it.</summary>
    static string AddColourTags(string text, Func<int, int, string> getLetterColour)
    {
        var letters = new StringInfo(text);
        var count = letters.LengthInTextElements;
        var painted = new StringBuilder();
        for (var i = 0; i < count; i++)
            painted.Append(
                $"<color={getLetterColour(i, count)}>{letters.SubstringByTextElements(i, 1)}</color>"
            );
        return painted.ToString();
    }
}
