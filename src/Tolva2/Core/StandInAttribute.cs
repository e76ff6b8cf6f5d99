using System.Reflection;

namespace Tolva2.Core;

/// <summary>Marks what answers "off" until the real thing takes its place.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method | AttributeTargets.Property)]
public sealed class StandInAttribute(string replacedBy) : Attribute
{
    const BindingFlags Everything =
        BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Static
        | BindingFlags.Instance
        | BindingFlags.DeclaredOnly;

    public string ReplacedBy => replacedBy;

    /// <summary>Every stand-in of the game, with what will replace it.</summary>
    public static IEnumerable<(string Name, string ReplacedBy)> All =>
        from type in typeof(StandInAttribute).Assembly.GetTypes()
        from member in type.GetMembers(Everything).Prepend(type)
        let mark = member.GetCustomAttribute<StandInAttribute>()
        where mark is not null && (member is not Type || member == type)
        let name = member == type ? type.FullName! : $"{type.FullName}.{member.Name}"
        orderby name
        select (name, mark.ReplacedBy);
}
