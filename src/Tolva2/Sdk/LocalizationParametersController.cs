using System.Text.RegularExpressions;

namespace Tolva2.Sdk;

/// <summary>Values for placeholders such as {[NAME]} in translated texts. Set a value just before you request the text.</summary>
public static partial class LocalizationParametersController
{
    static readonly Dictionary<string, string> Parameters = [];

    public static void SetParameter(string parameterName, string parameterValue) =>
        Parameters[parameterName] = parameterValue;

    public static string? GetParameterValue(string parameterName) =>
        Parameters.GetValueOrDefault(parameterName);

    /// <summary>Replaces the placeholders in a text. Those without a value remain unchanged.</summary>
    internal static string ReplacePlaceholders(string text) =>
        text.Contains("{[")
            ? PlaceholderRegex()
                .Replace(text, match => GetParameterValue(match.Groups[1].Value) ?? match.Value)
            : text;

    [GeneratedRegex(@"\{\[(\w+)\]\}")]
    private static partial Regex PlaceholderRegex();
}
