using System.Text.RegularExpressions;

namespace Tolva2.Tests.Sdk;

public partial class TextsTests
{
    [Fact]
    public void Every_language_says_what_English_says()
    {
        var english = Read("en");
        var faults = new List<string>();
        foreach (var file in Directory.GetFiles(DataFiles.PathOf("texts")))
        {
            var language = Path.GetFileNameWithoutExtension(file);
            var words = Read(language);
            foreach (var (term, sample) in english)
                if (string.IsNullOrWhiteSpace(words.GetValueOrDefault(term)))
                    faults.Add($"{language}: {term} is missing");
                else if (Marks(words[term]) != Marks(sample))
                    faults.Add(
                        $"{language}: {term} needs {Marks(sample)}, has {Marks(words[term])}"
                    );
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static Dictionary<string, string> Read(string language) =>
        DataFiles.Read<Dictionary<string, string>>($"texts/{language}.json");

    /// <summary>The placeholders and tags, in one order whatever the grammar does.</summary>
    static string Marks(string text) =>
        $"'{string.Join(' ', Mark().Matches(text).Select(mark => mark.Value).Order(StringComparer.Ordinal))}'";

    [GeneratedRegex("{[^}]*}|<[^>]*>")]
    private static partial Regex Mark();
}
