using System.Globalization;
using System.Text;

namespace Tolva2.Ui;

/// <summary>Colours texts about legendary characters letter by letter, with markup tags.</summary>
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

    /// <summary>Colours for the small word "Level" on the card of a character, which has a dark background.</summary>
    static readonly string[] LegendaryLevelGradient =
    [
        "#FFFC52",
        "#FFFFFF",
        "#A5FCFF",
        "#65DDFF",
        "#FFC2FE",
    ];

    /// <summary>Returns the name with letters that alternate between white and gold.</summary>
    public static string FormatLegendaryName(string name) =>
        Paint(name, static (letter, _) => NameColours[letter % NameColours.Length]);

    /// <summary>Returns the text in colours that change from yellow at its start to pink at its end.</summary>
    public static string FormatLegendaryLabel(string label) =>
        Paint(label, static (letter, count) =>
        {
            var colours = LegendaryLabelGradient.Length;
            var place = MathF.Round((float)colours / count * letter);
            return LegendaryLabelGradient[Math.Clamp((int)place, 0, colours - 1)];
        });

    /// <summary>Like <see cref="FormatLegendaryLabel"/>, but for the small word "Level" on a character's card.</summary>
    public static string FormatLegendaryLevel(string levelText) =>
        Paint(levelText, static (letter, count) =>
            LegendaryLevelGradient[letter * LegendaryLevelGradient.Length / count]
        );

    static readonly Memoizer<
        (string Text, Func<int, int, string> GetLetterColour),
        string
    > ColouredTexts = new(static key => AddColourTags(key.Text, key.GetLetterColour));

    static string Paint(string text, Func<int, int, string> getLetterColour) =>
        ColouredTexts[(text, getLetterColour)];

    /// <summary>Puts colour tags around each letter, together with the accents and other marks that belong to it.</summary>
    static string AddColourTags(string text, Func<int, int, string> getLetterColour)
    {
        var letters = new StringInfo(text);
        var count = letters.LengthInTextElements;
        var result = new StringBuilder();
        for (var i = 0; i < count; i++)
            result.Append(
                $"<color={getLetterColour(i, count)}>{letters.SubstringByTextElements(i, 1)}</color>"
            );
        return result.ToString();
    }
}
