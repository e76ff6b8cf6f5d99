using System.Reflection;

namespace Tolva2.Configuration;

/// <summary>These fields change nothing; without names, the whole configuration does not. A test keeps the marks true.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UnusedSettingsAttribute(params string[] fields) : Attribute
{
    public string[] Fields => fields;

    public required string Reason { get; set; }

    /// <summary>One line for each configuration that is marked, and the reason.</summary>
    public static IEnumerable<(string Marked, string Reason)> All =>
        from feature in new FeatureConfiguration().All
        let config = feature.Settings.GetType()
        let mark = config.GetCustomAttribute<UnusedSettingsAttribute>()
        where mark is not null
        orderby config.Name
        select (
            mark.Fields is [] ? config.Name : $"{config.Name}: {string.Join(", ", mark.Fields)}",
            mark.Reason
        );
}
