using System.Text.RegularExpressions;
using Tolva2.Sdk;

namespace Tolva2.Tests.Sdk;

public partial class TextsTests
{
    [Fact]
    public void Every_language_says_what_English_says()
    {
        var faults = new List<string>();
        foreach (var (term, words) in LocalizationManager.ReadRows())
        foreach (var language in Enum.GetValues<SupportedLanguage>().Select(each => each.Code))
            if (string.IsNullOrWhiteSpace(words.GetValueOrDefault(language)))
                faults.Add($"{language}: {term} is missing");
            else if (Marks(words[language]) != Marks(words["en"]))
                faults.Add(
                    $"{language}: {term} needs {Marks(words["en"])}, has {Marks(words[language])}"
                );

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>The placeholders and tags, in one order whatever the grammar does.</summary>
    static string Marks(string text) =>
        $"'{string.Join(' ', Mark().Matches(text).Select(mark => mark.Value).Order(StringComparer.Ordinal))}'";

    [GeneratedRegex("{[^}]*}|<[^>]*>")]
    private static partial Regex Mark();
}
