using System.Reflection;

namespace Tolva2.Configuration;

/// <summary>These fields change nothing; without names, the whole configuration does not. A test keeps the marks true.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NotFollowedYetAttribute(params string[] fields) : Attribute
{
    public string[] Fields => fields;

    /// <summary>They will never change anything, because of this.</summary>
    public string Why { get; init; } = "";

    /// <summary>One line for each configuration that is marked.</summary>
    public static IEnumerable<(string Fields, string Why)> All =>
        from feature in new FeatureConfiguration().All
        let config = feature.Settings.GetType()
        let mark = config.GetCustomAttribute<NotFollowedYetAttribute>()
        where mark is not null
        orderby config.Name
        select (
            mark.Fields is [] ? config.Name : $"{config.Name}: {string.Join(", ", mark.Fields)}",
            mark.Why
        );
}
