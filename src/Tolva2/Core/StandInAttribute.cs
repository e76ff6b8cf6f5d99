using System.Reflection;

namespace Tolva2.Core;

/// <summary>Marks a class that answers "off" until the real one takes its place.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Interface)]
public sealed class StandInAttribute(string replacedBy) : Attribute
{
    public string ReplacedBy => replacedBy;

    /// <summary>Every stand-in of the game, with what will replace it.</summary>
    public static IEnumerable<(Type Type, string ReplacedBy)> All =>
        from type in typeof(StandInAttribute).Assembly.GetTypes()
        let mark = type.GetCustomAttribute<StandInAttribute>()
        where mark is not null
        orderby type.FullName
        select (type, mark.ReplacedBy);
}
