using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tolva2.Tests.Boot;

public sealed class UnusedInGameTests
{
    static readonly Assembly[] Assemblies =
    [
        typeof(EventBus).Assembly,
        typeof(SceneObject).Assembly,
        Assembly.Load("Tolva 2"),
    ];

    static readonly Type[] Types =
    [
        .. Assemblies[..2]
            .SelectMany(program => program.GetTypes())
            .Where(type => !type.IsNested && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
            .Where(type => !HoldsOnlyConstants(type)),
    ];

    /// <summary>
    /// If this fails because something is used now, remove its <see cref="UnusedInGameAttribute"/>. If something is no longer
    /// used, delete it or add the attribute.
    /// </summary>
    [Fact]
    public void Exactly_the_types_and_events_that_the_game_never_uses_are_marked_as_unused()
    {
        var uses = Assemblies.SelectMany(CompiledCode.FindMemberUses).ToArray();
        var usedTypes = uses.SelectMany(use =>
                GetTypesNamedBy(use.Used)
                    .Select(type => (User: GetOutermostType(use.User.DeclaringType!), Used: type))
            )
            .Concat(
                Types.SelectMany(type =>
                    GetTypesInDeclaration(type).Select(part => (User: type, Used: part))
                )
            )
            .Where(use => use.User != use.Used && GetUnusedMark(use.User) is not { Members: [] })
            .Select(use => use.Used)
            .ToHashSet();
        var heard = uses.Where(use => use.Used.Name.StartsWith("add_"))
            .Select(use => (GetOutermostType(use.Used.DeclaringType!), use.Used.Name[4..]))
            .ToHashSet();

        var unreached =
            from type in Types
            let isUsed = usedTypes.Contains(type)
            let unheard = type.GetEvents(CompiledCode.AllDeclaredMembers)
                .Select(e => e.Name)
                .Where(name => !type.IsInterface && !heard.Contains((type, name)))
            where !isUsed || unheard.Any()
            orderby type.Name
            select isUsed ? $"{type.Name}: {string.Join(", ", unheard)}" : type.Name;

        var marked =
            from type in Types
            let mark = GetUnusedMark(type)
            where mark is not null
            orderby type.Name
            select mark.Members is []
                ? type.Name
                : $"{type.Name}: {string.Join(", ", mark.Members)}";
        Assert.Equal(unreached, marked);
    }

    static UnusedInGameAttribute? GetUnusedMark(Type type) =>
        type.GetCustomAttribute<UnusedInGameAttribute>();

    /// <summary>Whether the type has only constants. The compiler copies their values, so their use cannot be found.</summary>
    static bool HoldsOnlyConstants(Type type) =>
        type.GetMembers(CompiledCode.AllDeclaredMembers)
            .All(member => member is FieldInfo { IsLiteral: true });

    static IEnumerable<Type> GetTypesNamedBy(MemberInfo member) =>
        (member is MethodInfo method ? method.GetGenericArguments() : [])
            .Append(member as Type ?? member.DeclaringType!)
            .SelectMany(GetTypeAndArguments);

    /// <summary>
    /// Returns the types that appear in the declaration of a type and its members, such as base types and parameters.
    /// </summary>
    static IEnumerable<Type> GetTypesInDeclaration(Type type)
    {
        var members = type.GetMembers(CompiledCode.AllDeclaredMembers);
        return members
            .OfType<FieldInfo>()
            .Select(field => field.FieldType)
            .Concat(
                members
                    .OfType<MethodInfo>()
                    .SelectMany(method =>
                        method
                            .GetParameters()
                            .Select(it => it.ParameterType)
                            .Append(method.ReturnType)
                    )
            )
            .Concat(type.GetInterfaces())
            .Append(type.BaseType ?? typeof(object))
            .Concat(
                members
                    .Append(type)
                    .SelectMany(member => member.GetCustomAttributesData())
                    .SelectMany(mark =>
                        mark.NamedArguments.Select(it => it.TypedValue)
                            .Concat(mark.ConstructorArguments)
                            .Select(it => it.Value)
                            .OfType<Type>()
                            .Append(mark.AttributeType)
                    )
            )
            .SelectMany(GetTypeAndArguments);
    }

    /// <summary>
    /// Returns the type itself and its generic arguments or element type, such as the type of the items in a list.
    /// </summary>
    static IEnumerable<Type> GetTypeAndArguments(Type type) =>
        type.HasElementType
            ? GetTypeAndArguments(type.GetElementType()!)
            : type.GetGenericArguments()
                .SelectMany(GetTypeAndArguments)
                .Append(GetOutermostType(type));

    static Type GetOutermostType(Type type)
    {
        while (type.DeclaringType is { } around)
            type = around;
        return type.IsGenericType ? type.GetGenericTypeDefinition() : type;
    }
}
