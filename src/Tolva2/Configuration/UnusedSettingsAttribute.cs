using System.Reflection;

namespace Tolva2.Configuration;

/// <summary>Marks fields that no code reads, or a whole class if no field is named. A test checks these marks.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UnusedSettingsAttribute(params string[] fields) : Attribute
{
    public string[] Fields => fields;

    public required string Reason { get; set; }

    /// <summary>
    /// Marked classes with their unused fields, such as "PowerUpsConfig: FreeReward, RVReward", and why no code reads them.
    /// </summary>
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
