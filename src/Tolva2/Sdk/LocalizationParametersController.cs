using System.Text.RegularExpressions;

namespace Tolva2.Sdk;

/// <summary>Values that stand in translated texts as "{[NAME]}". Whoever needs one sets it just before it asks for the text.</summary>
public static partial class LocalizationParametersController
{
    static readonly Dictionary<string, string> Parameters = [];

    public static void SetParameter(string parameterName, string parameterValue) =>
        Parameters[parameterName] = parameterValue;

    public static string? GetParameterValue(string parameterName) =>
        Parameters.GetValueOrDefault(parameterName);

    /// <summary>The text with its values; a name without one stays as it is.</summary>
    internal static string Fill(string text) =>
        text.Contains("{[")
            ? PlaceholderRegex()
                .Replace(text, match => GetParameterValue(match.Groups[1].Value) ?? match.Value)
            : text;

    [GeneratedRegex(@"\{\[(\w+)\]\}")]
    private static partial Regex PlaceholderRegex();
}
