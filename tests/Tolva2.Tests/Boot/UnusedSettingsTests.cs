using System.Reflection;

namespace Tolva2.Tests.Boot;

public sealed class UnusedSettingsTests
{
    /// <summary>
    /// If this fails because a field is read now, remove it from the <see cref="UnusedSettingsAttribute"/> of its class. If a
    /// field is no longer read, add it there.
    /// </summary>
    [Fact]
    public void Exactly_the_configuration_settings_that_no_code_reads_are_marked_as_unused()
    {
        var uses = CompiledCode
            .FindMemberUses(typeof(FeatureConfiguration).Assembly)
            .Where(use => !IsIgnoredReader(use.User))
            .ToList();
        var read = uses.Select(use => (use.Used.DeclaringType, use.Used.Name)).ToHashSet();
        // All configurations inherit IsEnabled. Its owner is what the code used just before, or the class that contains the code.
        foreach (var (source, use) in uses.Zip(uses.Skip(1)))
            if (use.Used.Name is "IsEnabled" or "get_IsEnabled")
            {
                read.Add((GetConfigType(source.Used), "IsEnabled"));
                read.Add((use.User.DeclaringType, "IsEnabled"));
            }

        var unread =
            from feature in typeof(FeatureConfiguration).GetFields()
            let config = feature.FieldType.GetGenericArguments()[0]
            let fields = ConfigValueReader
                .GetFields(config)
                // The calendar reads IsEnabled of all events.
                .Where(field =>
                    field.DeclaringType == config
                    || field.UnderlyingName == "IsEnabled"
                        && !config.IsAssignableTo(typeof(EventConfig))
                )
                .Select(field => field.UnderlyingName!)
                .Where(name => !read.Contains((config, name)))
            let isFollowed = read.Contains((typeof(FeatureConfiguration), feature.Name))
            where !isFollowed || fields.Any()
            orderby config.Name
            select isFollowed ? $"{config.Name}: {string.Join(", ", fields)}" : config.Name;

        Assert.Equal(unread, UnusedSettingsAttribute.All.Select(mark => mark.Marked));
    }

    /// <summary>Returns the type of the field or of the method's result. For a feature, this is the type of its configuration.</summary>
    static Type? GetConfigType(MemberInfo source)
    {
        var type = (source as FieldInfo)?.FieldType ?? (source as MethodInfo)?.ReturnType;
        return type?.GetGenericArguments().FirstOrDefault(type);
    }

    /// <summary>
    /// Whether the method only lists the price IDs of a config, so that missing ones are found. This does not count as use.
    /// </summary>
    static bool IsIgnoredReader(MethodBase reader) =>
        reader.IsConstructor && reader.DeclaringType!.IsAssignableTo(typeof(FeatureConfig))
        || $"{reader.DeclaringType!.Name}.{reader.Name}" is var name
            && (
                name.Contains(nameof(IEconomyFeature.DebugTapIds))
                || name.Contains(nameof(IEconomyFeature.DebugSinkIds))
            );
}
